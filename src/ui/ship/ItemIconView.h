#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "state/IGameState.h"
#include "ui/EntryViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

/// A possession: a click opens what belongs to it, and a small button of its own puts it to use, or back.
class ItemIconView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _name, _use, _inUse, _idle, _tinted, _tint)

    void Setup(const HeldQualityViewModel& entry);
    int32_t ItemId() const { return _entry->QualityId; }
    int32_t LinkedId() const { return _entry->LinkedStoryletId; }
    bool IsUsable() const { return _entry->IsUsable(); }
    ControlEvent<>& UseClicks() const { return _use->Clicked(); }
    /// Shows whether it is in use.
    void RefreshState();

    void Awake() override { SoundClicks(Button); }

private:
    Ref<ItemPicture> _picture;
    Ref<Label> _name;
    Ref<vaylorn::Button> _use;
    Ref<GameObject> _inUse;
    Ref<GameObject> _idle;
    /// At sea nothing can be put to use.
    Ref<Graphic> _tinted;
    Colour _tint;

    Service<IGameState> _state{this};
    std::optional<HeldQualityViewModel> _entry;
};

}  // namespace vaylorn
