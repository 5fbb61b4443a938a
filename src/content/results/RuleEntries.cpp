#include "content/results/RuleEntries.h"

#include "content/entities/Quality.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

const CostTexts& Texts() { return RuleTexts::Get().Costs; }

std::string CostText(int32_t fromReserve, int32_t fromPurse) {
    if (fromReserve <= 0 && fromPurse <= 0) return Texts().Nothing;
    const std::string first = std::to_string(fromReserve), second = std::to_string(fromPurse);
    if (fromPurse <= 0) return ReplaceAll(Texts().FromReserve, "{0}", first);
    if (fromReserve <= 0) return ReplaceAll(Texts().FromPurse, "{0}", second);
    return ReplaceAll(ReplaceAll(Texts().FromBoth, "{0}", first), "{1}", second);
}

}  // namespace

RequirementTermEntry::RequirementTermEntry(const Quality& quality, int32_t level, int32_t target)
    : TermQualityId(quality.Id), TestedLevel(level), TargetLevel(target) {
    QualityId = quality.Id;
}

RequirementTermEntry::RequirementTermEntry(const Quality& quality, int32_t level, int32_t target, bool flag)
    : RequirementTermEntry(quality, level, target) {
    IsPassed = true;
    CouldNotFail = flag;
}

CostEntry::CostEntry(int32_t firstAmount, int32_t secondAmount, Shared<IdentifiedEntity> subject,
                     int32_t kind)
    : TotalChange(-firstAmount - secondAmount),
      CostSubject(std::move(subject)),
      FirstAmount(firstAmount),
      SecondAmount(secondAmount),
      CostKind(kind) {
    Text = CostText(firstAmount, secondAmount);
    QualityText = Texts().Purse;
    Emphasis = "(" + std::to_string(firstAmount) + " + " + std::to_string(secondAmount) + ")";
}

void CostEntry::Apply(IRuleEntryTarget* target) {
    if (target) target->HandleEntry(*this);
}

CostEntryWithTarget::CostEntryWithTarget(int32_t firstAmount, int32_t secondAmount,
                                         Shared<IdentifiedEntity> subject, int32_t kind,
                                         Shared<QualityAmount> target)
    : CostEntry(firstAmount, secondAmount, std::move(subject), kind), Target(std::move(target)) {}

void CostEntryWithTarget::Apply(IRuleEntryTarget* target) {
    const bool isHandedOver = Target && Target->Amount != 0;
    if (!isHandedOver) CostEntry::Apply(target);
}

KindEntry::KindEntry(int32_t kind) : EntryKind(kind) {
    const std::string number = std::to_string(kind);
    Text = ReplaceAll(Texts().MoreActions, "{0}", number);
    QualityText = Texts().Actions;
    Emphasis = ReplaceAll(Texts().More, "{0}", number);
}

TextEntry::TextEntry(std::string text, std::string qualityText, std::string compositeText,
                     std::optional<std::string> plainText) {
    PlainTextOverride = plainText ? std::move(plainText) : text;
    Text = std::move(text);
    QualityText = std::move(qualityText);
    CompositeText = std::move(compositeText);
}

LinkedEntry::LinkedEntry(Shared<IdentifiedEntity> linked) : Linked(std::move(linked)) {
    const Shared<QualityReference> about = Linked.As<QualityReference>();
    if (!about) return;
    LinkedQualityId = about->Quality->Id;
    Text = about->Quality->Name;
    QualityText = about->Quality->Text4;
}

void LinkedEntry::Apply(IRuleEntryTarget* target) {
    if (!target) {
        Log::Error("nobody is there to learn of " + Text.value_or(""));
        return;
    }
    if (target->IsKnown(*Linked)) {
        Text.reset();
        QualityText.reset();
    }
    target->HandleEntry(*this);
}

QualityValueEntry::QualityValueEntry(const Quality& quality, Shared<Character> owner, int32_t firstValue,
                                     int32_t secondValue)
    : ValueQualityId(quality.Id),
      ValueOwner(std::move(owner)),
      FirstValue(firstValue),
      SecondValue(secondValue) {}

}  // namespace vaylorn
