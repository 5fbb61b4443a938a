#include "narrative/text/Sentence.h"

namespace vaylorn {

namespace {

constexpr size_t placeLength = 3;  // {0}
constexpr std::string_view stops = ".!?";

}  // namespace

std::string Sentence(std::string_view pattern, std::initializer_list<SentencePart> parts) {
    size_t length = pattern.size();
    for (const SentencePart& part : parts) length += part.Text().size();
    std::string sentence;
    sentence.reserve(length);
    for (size_t place = pattern.find('{'); place != std::string_view::npos; place = pattern.find('{')) {
        sentence += pattern.substr(0, place);
        sentence += parts.begin()[pattern[place + 1] - '0'].Text();
        pattern.remove_prefix(place + placeLength);
        const bool isEnded = !sentence.empty() && stops.find(sentence.back()) != std::string_view::npos;
        if (isEnded && pattern.starts_with('.')) pattern.remove_prefix(1);
    }
    return sentence.append(pattern);
}

}  // namespace vaylorn
