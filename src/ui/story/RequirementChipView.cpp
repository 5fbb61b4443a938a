#include "ui/story/RequirementChipView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/story/StoryTexts.h"

namespace vaylorn {

namespace {

constexpr Colour good = {0.54f, 0.78f, 0.42f, 1};
constexpr Colour doubtful = {0.83f, 0.53f, 0.2f, 1};
constexpr Colour poor = {0.8f, 0.23f, 0.23f, 1};

}  // namespace

void RequirementChipView::Setup(const RequirementCheckViewModel& check) {
    _icon->SetSprite(ResourceLoader::Load(check.QualityImage, SpriteKind::Icon));
    _tint->SetColour(check.ChanceTier == 3 ? poor : check.ChanceTier == 2 ? doubtful : good);
    Tooltips().Bind(Object(), "", Sentence(StoryTexts::Get().OddsHint, {check.QualityName, check.Chance}));
}

}  // namespace vaylorn
