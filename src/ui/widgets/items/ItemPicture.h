#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// A thing in its frame, as all lists and cards show it: its icon, how many there are, and what tells cargo
/// from the rest.
class ItemPicture final : public Component {
public:
    FIELDS(Component, _icon, _frames, _usualFrames, _cargoFrames, _sign, _badge, _count)

    /// Of qualities.
    static constexpr int32_t Cargo = 200;
    static constexpr int32_t FixedCargo = 18000;

    /// With the frames for its kind, and for fixed cargo the sign.
    void Show(const std::string& icon, int32_t kind, int32_t category);
    void ShowIcon(const std::string& name);
    void ShowUsualFrames() { ShowFrames(_usualFrames); }
    void ShowCargoFrames() { ShowFrames(_cargoFrames); }
    void SetSigned(bool isSigned) { _sign->SetActive(isSigned); }
    /// Hidden below 1.
    void SetCount(int32_t count);
    void SetCountText(std::string_view text);
    void HideCount() { _badge->SetActive(false); }

    Image& Icon() const { return *_icon; }
    Label& Count() const { return *_count; }

private:
    using Sprites = std::vector<Ref<Sprite>>;

    void ShowFrames(const Sprites& sprites);

    Ref<Image> _icon;
    std::vector<Ref<Image>> _frames;
    /// One for each of them.
    Sprites _usualFrames;
    Sprites _cargoFrames;
    Ref<GameObject> _sign;
    Ref<GameObject> _badge;
    Ref<Label> _count;
};

}  // namespace vaylorn
