#include "ui/story/TimedTextEntry.h"

#include "narrative/text/InterfaceTexts.h"

namespace vaylorn {

namespace {

// In real time: the game stands still behind the screen.
constexpr Seconds beforeText = {0.3, ClockKind::Real};
constexpr Seconds afterText = {0.3, ClockKind::Real};
constexpr Seconds betweenEntries = {0.2, ClockKind::Real};

}  // namespace

void TimedTextEntry::SetText(const std::string& text, bool isEmpty) {
    std::string shown = text;
    if (isEmpty) {
        if (!shown.empty()) shown += "\n\n";
        shown += InterfaceTexts::Get().NothingToDo;
    }
    _text->SetText(shown);
}

Routine TimedTextEntry::RevealEach(std::vector<Ref<IconLabelView>> entries) const {
    co_yield beforeText;
    if (_motion) _motion->SetBool("Shown", true);
    co_yield afterText;
    for (const Ref<IconLabelView>& entry : entries) {
        co_yield betweenEntries;
        if (entry) entry->Highlight();
        co_yield NextFrame();
    }
}

}  // namespace vaylorn
