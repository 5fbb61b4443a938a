#include "content/results/RuleValue.h"

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr std::string_view textSeparator = " ";

std::string JoinTexts(const RuleValue::Entries& entries) {
    std::vector<std::string> texts;
    for (const auto& entry : entries) texts.push_back(entry->Text.value_or(""));
    return Join(texts, textSeparator);
}

}  // namespace

RuleValue& RuleValue::AddItem(Shared<RuleEntry> entry) {
    if (entry) Items.push_back(std::move(entry));
    return *this;
}

RuleValue& RuleValue::AddSecondItem(Shared<RuleEntry> entry) {
    if (entry) SecondItems.push_back(std::move(entry));
    return *this;
}

RuleValue& RuleValue::InsertItemAtFront(Shared<RuleEntry> entry) {
    if (entry) Items.insert(Items.begin(), std::move(entry));
    return *this;
}

RuleValue& RuleValue::InsertSecondItemAtFront(Shared<RuleEntry> entry) {
    if (entry) SecondItems.insert(SecondItems.begin(), std::move(entry));
    return *this;
}

RuleValue& RuleValue::AppendFrom(const RuleValue& other) {
    Items.insert(Items.end(), other.Items.begin(), other.Items.end());
    SecondItems.insert(SecondItems.end(), other.SecondItems.begin(), other.SecondItems.end());
    return *this;
}

RuleValue& RuleValue::PrependFrom(const RuleValue& other) {
    Items.insert(Items.begin(), other.Items.rbegin(), other.Items.rend());
    SecondItems.insert(SecondItems.begin(), other.SecondItems.rbegin(), other.SecondItems.rend());
    return *this;
}

std::string RuleValue::JoinItemTexts() const { return JoinTexts(Items); }
std::string RuleValue::JoinSecondItemTexts() const { return JoinTexts(SecondItems); }

}  // namespace vaylorn
