#pragma once

#include <functional>
#include <string>

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// The one tooltip. Each way to show it takes the place of what was there.
class ITooltipView {
public:
    virtual ~ITooltipView() = default;

    virtual void ShowText(const std::string& title, const std::string& body) = 0;
    virtual void ShowWithSprite(const std::string& title, const std::string& body, Ref<Sprite> picture) = 0;
    /// The body is asked for in each frame.
    virtual void ShowLive(const std::string& title, std::function<std::string()> body) = 0;
    /// With the sign of the kind of slot; see `CategoryLabels`.
    virtual void ShowWithQualityIcon(const std::string& title, const std::string& body, int32_t id) = 0;
    virtual void Hide() = 0;
    virtual bool IsShown() const = 0;
    /// The player goes by what is selected. What lies under the pointer has come there by itself.
    virtual bool GoesBySelection() const = 0;
};

}  // namespace vaylorn
