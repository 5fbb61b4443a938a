#include "content/results/RuleEntries.h"

#include "content/entities/Quality.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

std::string CostText(int32_t firstAmount, int32_t secondAmount) {
    std::string text = firstAmount > 0 || secondAmount > 0 ? "You pay " : "You pay nothing";
    if (firstAmount > 0) text += std::to_string(firstAmount) + " from your reserve";
    if (firstAmount > 0 && secondAmount > 0) text += " and ";
    if (secondAmount > 0) text += std::to_string(secondAmount) + " from your purse";
    return text + ".";
}

}  // namespace

RequirementTermEntry::RequirementTermEntry(const Quality& quality, int32_t level, int32_t target)
    : TermQualityId(quality.Id), TermData(level), TermValue(target) {
    QualityId = quality.Id;
}

RequirementTermEntry::RequirementTermEntry(const Quality& quality, int32_t level, int32_t target, bool flag)
    : RequirementTermEntry(quality, level, target) {
    IsSecondMode = true;
    TermFlag = flag;
}

CostEntry::CostEntry(int32_t firstAmount, int32_t secondAmount, Shared<IdentifiedEntity> subject,
                     int32_t kind)
    : TotalChange(-firstAmount - secondAmount),
      CostSubject(std::move(subject)),
      FirstAmount(firstAmount),
      SecondAmount(secondAmount),
      CostKind(kind) {
    Text = CostText(firstAmount, secondAmount);
    QualityText = "purse";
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
    Text = "You have " + number + " more to spend.";
    QualityText = "actions";
    Emphasis = number + " more";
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
