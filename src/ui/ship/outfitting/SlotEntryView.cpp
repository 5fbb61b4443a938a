#include "ui/ship/outfitting/SlotEntryView.h"

#include "engine/ui/events/UiSelection.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/StoryletViewModels.h"

namespace vaylorn {

namespace {

Routine SelectNextFrame(Ref<GameObject> object) {
    co_yield NextFrame();
    UiSelection::Select(object);
}

}  // namespace

void SlotEntryView::Setup(const Shared<Venture>& venture, int32_t number) {
    _venture = venture;
    const Quality& quality = *venture->Quality;
    const VentureViewModel shown(*venture, *_characters->Current(), *_text, number);
    _title = shown.Name;
    _picture->Object().SetActive(true);
    _picture->Show(quality.Text4.value_or(""), quality.Number7, quality.Category);
    _picture->ShowSceneInstead(quality.Text4.value_or(""));
    _picture->SetCount(number);
    Tooltips().Bind(Object(), shown.Name, Sentence(InterfaceTexts::Get().Delivery, {shown.Text, number}));
}

void SlotEntryView::Select() {
    _selecting.Stop();
    _selecting = StartRoutine(SelectNextFrame(Button->Object()));
}

}  // namespace vaylorn
