#include "content/entities/QualityMilestone.h"

#include "content/entities/ContentRoot.h"

namespace vaylorn {

namespace {

/// Where a sentence ends, and what the excerpt puts behind the separator's first character.
struct SentenceEnd {
    std::string_view Separator;
    std::string_view Ending;
};
constexpr SentenceEnd sentenceEnds[] = {{". ", ".."}, {"? ", " ..."}, {"! ", ""}};
constexpr size_t longestExcerpt = 200;
constexpr std::string_view cutEnding = "...";

}  // namespace

std::string_view QualityMilestone::ClassName() const { return "QualityMilestone"; }

std::shared_ptr<Described> QualityMilestone::NewOfSameClass() const {
    return std::make_shared<QualityMilestone>();
}

void QualityMilestone::VisitFields(FieldVisitor& visitor) {
    VISIT_FIELDS(Root, Text1, Text2, Quality, Number1, Text3, Requirements)
    _shownExcerpt = Text2Excerpt();
    VisitField(visitor, "Text2Excerpt", _shownExcerpt);
    NamedEntity::VisitFields(visitor);
}

std::optional<std::string> QualityMilestone::Text2Excerpt() const {
    if (!Text2) return std::nullopt;
    size_t first = std::string::npos;
    std::string_view ending;
    for (const SentenceEnd& end : sentenceEnds) {
        const size_t position = Text2->find(end.Separator);
        if (position >= first) continue;
        first = position;
        ending = end.Ending;
    }
    if (first != std::string::npos) return Text2->substr(0, first + 1).append(ending);
    const std::string_view cut = Utf16Prefix(*Text2, longestExcerpt);
    return cut.size() == Text2->size() ? *Text2 : std::string(cut).append(cutEnding);
}

}  // namespace vaylorn
