#pragma once

#include <functional>
#include <string>

#include "engine/assets/Sprite.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

class DelayedPointerEvents;

/// Gives objects their tooltips. With the mouse one shows where the pointer rests; with the gamepad it shows
/// beside what is selected, while the player wants tooltips. An object has one tooltip: binding another takes
/// its place. Without a target nothing happens.
class ITooltipBinder {
public:
    virtual ~ITooltipBinder() = default;

    /// At each start of the world.
    virtual void Initialize() = 0;

    void BindTitle(const Ref<GameObject>& target, const std::string& title) { Bind(target, title, ""); }
    void Bind(const Ref<GameObject>& target, const std::string& title, const std::string& body) {
        BindTooltip(target, title, body);
    }
    virtual Ref<DelayedPointerEvents> BindTooltip(const Ref<GameObject>& target, const std::string& title,
                                                  const std::string& body) = 0;
    /// Shows after that many seconds.
    virtual void BindDelayed(const Ref<GameObject>& target, const std::string& title, const std::string& body,
                             float seconds) = 0;
    /// With the sign of a slot's kind.
    virtual void BindEntry(const Ref<GameObject>& target, const std::string& title, const std::string& body,
                           int32_t qualityId) = 0;
    /// The same for a control whose tooltip the pointer finds elsewhere: beside the selection only.
    virtual void BindSelected(const Ref<GameObject>& control, const std::string& title,
                              const std::string& body, int32_t qualityId) = 0;
    /// The text is asked for in each frame while it shows.
    virtual void BindText(const Ref<GameObject>& target, const std::string& title,
                          std::function<std::string()> text) = 0;
    virtual void BindDetailed(const Ref<GameObject>& target, const std::string& title,
                              const std::string& body, const Ref<Sprite>& picture) = 0;

    virtual void DismissTooltip() = 0;
    virtual bool IsTooltipShown() const = 0;
    /// What is selected has one.
    virtual bool HasSelectedTooltip() const = 0;

    /// With the gamepad: whether what is selected shows its tooltip.
    virtual void SetSelectionMode(bool isOn) = 0;
    virtual void ToggleTooltip() = 0;
    /// For the prompt that tells of it: whether there is one to show.
    std::function<bool()> IsForSelection() const {
        return [this] { return HasSelectedTooltip(); };
    }
};

}  // namespace vaylorn
