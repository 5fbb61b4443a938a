#include "ui/developer/ReadoutPanelView.h"

#include <ranges>

#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"

namespace vaylorn {

namespace {

const ReadoutTexts& Words() { return InterfaceTexts::Get().Readout; }

std::string TextOf(const NumberedName& item) { return Sentence(Words().Item, {item.Name, item.Number}); }

}  // namespace

void ReadoutPanelView::ShowEntry(int32_t x, int32_t y, const std::optional<NumberedName>& entry) {
    _entry->SetText(Sentence(Words().Cell, {x, y, entry ? TextOf(*entry) : Words().Empty}));
}

void ReadoutPanelView::ShowCounts(int32_t first, int32_t second) {
    _firstCount->SetText(Sentence(Words().Visited, {first}));
    _secondCount->SetText(Sentence(Words().Unvisited, {second}));
}

void ReadoutPanelView::ShowList(const std::vector<NumberedName>& items) {
    std::string text = Words().Heading;
    for (const NumberedName& item : std::views::reverse(items)) text += "\n" + TextOf(item);
    _list->SetText(text);
}

}  // namespace vaylorn
