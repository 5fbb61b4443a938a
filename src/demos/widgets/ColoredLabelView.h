#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// An icon on a button whose colour, and a sign, tell the chosen one from the others.
class ColoredLabelView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _icon, _plate, _sign, _usual, _highlighted)

    void Setup(const HeldQualityViewModel& entry, bool isHighlighted);
    /// In place of any other action. The tooltip describes the entry, and ends with the suffix.
    void SetClickAction(std::function<void()> action, const std::string& suffix);
    const HeldQualityViewModel& Entry() const { return *_entry; }

private:
    Ref<Image> _icon;
    Ref<Graphic> _plate;
    Ref<GameObject> _sign;
    Colour _usual;
    Colour _highlighted;

    std::optional<HeldQualityViewModel> _entry;
};

}  // namespace vaylorn
