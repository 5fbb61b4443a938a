#pragma once

#include "engine/ui/graphics/Label.h"
#include "narrative/text/InterfaceTexts.h"
#include "narrative/text/Sentence.h"
#include "ui/UiViewBase.h"
#include "ui/port/PortTexts.h"

namespace vaylorn {

/// Below the offers of the exchange: what the player can spend, and how long they last.
class ItemListSummaryView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _count, _summary)

    /// Home ports count the days for their prospects, others for their bargains. The same may come again.
    void Show(int32_t days, bool isHomePort) {
        const ProspectTexts& texts = PortTexts::Get().Prospects;
        _summary->SetText(days < 1 ? ""
                                   : Sentence(isHomePort ? texts.ProspectsStand : texts.NewBargains, {days}));
    }
    void SetCount(int32_t funds) { _count->SetText(Sentence(InterfaceTexts::Get().Funds, {funds})); }

private:
    Ref<Label> _count;
    Ref<Label> _summary;
};

}  // namespace vaylorn
