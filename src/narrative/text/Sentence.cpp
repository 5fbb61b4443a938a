#include "narrative/text/Sentence.h"

namespace vaylorn {

namespace {

constexpr size_t placeLength = 3;  // {0}
constexpr std::string_view stops = ".!?";
/// More than any line of the game has.
constexpr size_t mostParts = 5;

/// The number of the place that the pattern begins with.
std::optional<size_t> PlaceAtStart(std::string_view pattern) {
    const bool isPlace =
        pattern.size() >= placeLength && pattern[1] >= '0' && pattern[1] <= '9' && pattern[2] == '}';
    return isPlace ? std::optional<size_t>(pattern[1] - '0') : std::nullopt;
}

}  // namespace

std::string Sentence(std::string_view pattern, std::initializer_list<SentencePart> parts) {
    size_t length = pattern.size();
    for (const SentencePart& part : parts) length += part.Text().size();
    std::string sentence;
    sentence.reserve(length);
    for (size_t place = pattern.find('{'); place != std::string_view::npos; place = pattern.find('{')) {
        sentence += pattern.substr(0, place);
        pattern.remove_prefix(place);
        const std::optional<size_t> number = PlaceAtStart(pattern);
        if (!number || *number >= parts.size()) {
            sentence += '{';
            pattern.remove_prefix(1);
            continue;
        }
        sentence += parts.begin()[*number].Text();
        pattern.remove_prefix(placeLength);
        const bool isEnded = !sentence.empty() && stops.find(sentence.back()) != std::string_view::npos;
        if (isEnded && pattern.starts_with('.')) pattern.remove_prefix(1);
    }
    return sentence.append(pattern);
}

std::string FaultOfPlaces(std::string_view text) {
    for (size_t brace = text.find_first_of("{}"); brace != std::string_view::npos;
         brace = text.find_first_of("{}")) {
        text.remove_prefix(brace);
        const size_t end = text.find('}');
        if (end == 0 || end == std::string_view::npos) return "a brace has no partner";
        const std::string place(text.substr(0, end + 1));
        if (place.find_first_not_of("{0123456789}") != std::string::npos)
            return place + " is no place such as {0}";
        if (const std::optional<size_t> number = PlaceAtStart(text); number && *number >= mostParts)
            return place + ": no line has so many parts";
        text.remove_prefix(end + 1);
    }
    return "";
}

}  // namespace vaylorn
