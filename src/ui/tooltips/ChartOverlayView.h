#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "state/IGameState.h"
#include "ui/tooltips/ITooltipView.h"

namespace vaylorn {

/// The tooltip: a panel beside what the gamepad has selected, or beside what the pointer meets, on the side
/// where there is room. Every part of it but the panel itself may be missing.
class ChartOverlayView final : public Component, public ITooltipView {
public:
    FIELDS(Component, _motion, _pointerOffset, _column, _widest, _head, _title, _body, _picture, _icon,
           _icons)
    using NeededTransform = RectTransform;

    void ShowText(const std::string& title, const std::string& body) override { Show(title, body, {}); }
    void ShowWithSprite(const std::string& title, const std::string& body, Ref<Sprite> picture) override;
    void ShowLive(const std::string& title, std::function<std::string()> body) override;
    void ShowWithQualityIcon(const std::string& title, const std::string& body, int32_t id) override;
    /// What it shows, or showed last, at the place where it belongs now.
    void RefreshTexts();
    void Hide() override;
    bool IsShown() const override { return _isShown; }
    bool GoesBySelection() const override;
    /// The player has turned to the mouse.
    Stream<Unit> MouseTaken() const { return _mouseTaken.AsStream(); }
    /// Where it belongs now, with the size that it has now.
    void Reposition();

    void Awake() override { SetShown(false); }
    void Update() override;

private:
    struct Extras {
        Ref<Sprite> Picture = {};
        std::function<std::string()> LiveBody = {};
        int32_t QualityId = 0;
    };
    void Show(const std::string& title, const std::string& body, Extras extras);
    void SetShown(bool isShown);
    void FollowDevice();
    void FitWidth();
    /// In pixels, y down from the top of the screen.
    RectF FindAnchor(Vec2F& offset);

    Ref<Animator> _motion;
    Vec2F _pointerOffset;
    /// Holds the texts; they break their lines at the widest it may get.
    Ref<LayoutElement> _column;
    float _widest = 560;
    /// Holds icon and title.
    Ref<GameObject> _head;
    Ref<Label> _title;
    Ref<Label> _body;
    Ref<Image> _picture;
    Ref<Image> _icon;
    /// By the ids of the kinds of slots.
    std::map<int32_t, Ref<Sprite>> _icons;

    Service<IGameState> _state{this};
    Subject<> _mouseTaken;
    bool _hasMouse = false;
    bool _isShown = false;
    std::function<std::string()> _liveBody;
    int32_t _qualityId = 0;
    /// What it follows; empty where the pointer placed it.
    Ref<GameObject> _target;
    Vec3F _lastTargetPosition;
};

}  // namespace vaylorn
