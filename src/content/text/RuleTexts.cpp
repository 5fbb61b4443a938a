#include "content/text/RuleTexts.h"

namespace vaylorn {

const RuleTexts& RuleTexts::Get() { return *Assets::Load<RuleTexts>("texts/Rules"); }

std::string DateTexts::Ordinal(int32_t number) const {
    std::string digits = std::to_string(number);
    if (number < 1) return digits;
    const int32_t last = number % 10;
    const bool isTeen = number % 100 / 10 == 1;
    return digits.append(OrdinalSuffixes.at(isTeen || last > 3 ? 0 : static_cast<size_t>(last)));
}

}  // namespace vaylorn
