#pragma once

#include <cstdint>

namespace vaylorn {

/// The bar of buttons that open the screens of the ship.
class IHudButtonBarPresenter {
public:
    virtual ~IHudButtonBarPresenter() = default;
    virtual void Show() = 0;
    virtual void Close() = 0;
    virtual void ClearSubscriptions() = 0;
    /// The figure at the chart's button: what is new there.
    virtual void ShowBadge(int32_t count) = 0;
    virtual void AddToBadge(int32_t count) = 0;
    /// The sign of the hints.
    virtual void SetHintsHidden(bool isHidden) = 0;
};

}  // namespace vaylorn
