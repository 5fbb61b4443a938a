#pragma once

#include "content/entities/Venture.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "ui/EntryViewBase.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

/// Room for a delivery that the character has taken on.
class SlotEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture)

    void Setup(const Shared<Venture>& venture, int32_t number);
    /// Absent while the room is free.
    const Shared<Venture>& Entity() const { return _venture; }
    bool HasEntity() const { return _venture != nullptr; }
    /// The venture's name, as the player reads it.
    const std::string& Title() const { return _title; }
    /// In the next frame, when the entry has its place.
    void Select();
    void StopSelect() { _selecting.Stop(); }

    void Awake() override { _picture->Object().SetActive(false); }

private:
    Ref<ItemPicture> _picture;

    Service<ICharacterProvider> _characters{this};
    Service<QualityChangeText> _text{this};
    Shared<Venture> _venture;
    std::string _title;
    RoutineHandle _selecting;
};

}  // namespace vaylorn
