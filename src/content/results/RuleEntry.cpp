#include "content/results/RuleEntry.h"

#include "content/entities/Quality.h"
#include "content/text/NarrativeText.h"

namespace vaylorn {

namespace {

constexpr std::string_view compositeSeparator = "\n";
constexpr std::string_view defaultNote = "";
constexpr std::string_view emphasisOpening = "<b>";
constexpr std::string_view emphasisClosing = "</b>";

}  // namespace

void RuleEntry::InitFrom(const Quality& quality) {
    QualityId = quality.Id;
    CompositeText = quality.Name.value_or("")
                        .append(compositeSeparator)
                        .append(quality.Text3.value_or(""))
                        .append(compositeSeparator)
                        .append(quality.Text10.value_or(""));
    QualityText = quality.Text4;
}

std::string RuleEntry::PlainText() const {
    return PlainTextOverride ? *PlainTextOverride : NarrativeText::StripPattern(Text);
}

std::string RuleEntry::DecoratedText() const {
    return std::string(emphasisOpening).append(Emphasis.value_or("")).append(emphasisClosing);
}

std::string RuleEntry::NoteText() const { return Note.value_or(std::string(defaultNote)); }

EntityEntry::EntityEntry(const IdentifiedEntity& entity) : EntityId(entity.Id) {}

void CounterEntry::Apply(IRuleEntryTarget* target) {
    if (target) target->Counter(CounterKey) += Amount;
}

}  // namespace vaylorn
