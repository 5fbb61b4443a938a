#pragma once

#include "content/CategoryCodes.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// A thing in its frame, as all lists and cards show it: its icon, how many there are, and what tells cargo
/// from the rest.
class ItemPicture final : public Component {
public:
    FIELDS(Component, _icon, _frame, _usualFrame, _cargoFrame, _sign, _badge, _count)

    /// Of qualities.
    static constexpr int32_t Cargo = Categories::Cargo;
    static constexpr int32_t FixedCargo = Categories::FixedCargo;

    /// With the frame for its kind, and for fixed cargo the sign. What has no icon shows a sack of goods.
    void Show(const std::string& icon, int32_t kind, int32_t category);
    void ShowIcon(const std::string& name);
    /// For things that have no icon of that name, but a picture among the scenes.
    static Ref<Sprite> FindSceneInstead(const std::string& name);
    /// False when nothing changes.
    bool ShowSceneInstead(const std::string& name);
    void ShowUsualFrame() { _frame->SetSprite(_usualFrame); }
    void ShowCargoFrame() { _frame->SetSprite(_cargoFrame); }
    /// Hidden below 1.
    void SetCount(int32_t count);
    void SetCountText(std::string_view text);
    /// Icon and count shine through.
    void SetFaint(bool isFaint);
    void HideCount() { _badge->SetActive(false); }

    Image& Icon() const { return *_icon; }

private:
    Ref<Image> _icon;
    Ref<Image> _frame;
    Ref<Sprite> _usualFrame;
    Ref<Sprite> _cargoFrame;
    Ref<GameObject> _sign;
    Ref<GameObject> _badge;
    Ref<Label> _count;
};

}  // namespace vaylorn
