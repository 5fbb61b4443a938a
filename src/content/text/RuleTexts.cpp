#include "content/text/RuleTexts.h"

namespace vaylorn {

const RuleTexts& RuleTexts::Get() { return *Assets::Load<RuleTexts>("texts/Rules"); }

}  // namespace vaylorn
