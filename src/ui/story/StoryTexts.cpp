#include "ui/story/StoryTexts.h"

namespace vaylorn {

const StoryTexts& StoryTexts::Get() { return *Assets::Load<StoryTexts>("texts/Story"); }

}  // namespace vaylorn
