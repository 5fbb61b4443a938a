#pragma once

#include "engine/ui/graphics/Image.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// An icon as high as its parent, and perhaps another picture over it. Both change gently, in real time.
class ScaledIconView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _icon, _overlay)

    /// At once; what lies over it fades away.
    void SetIcon(const Ref<Sprite>& icon);
    void SetIcons(const Ref<Sprite>& icon, const Ref<Sprite>& overlay);
    /// After the parent got another height.
    void Fit();

    void Start() override;

private:
    void ShowOverlay(const Ref<Sprite>& sprite);

    Ref<Image> _icon;
    Ref<Image> _overlay;

    /// Only once it has come in, and until it is gone.
    bool _isOverlayShown = false;
};

}  // namespace vaylorn
