#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/ButtonPromptBar.h"

namespace vaylorn {

/// The frame of the whole interface: the places for views, two panel slots, and full-screen fades.
class IMainUiView {
public:
    virtual ~IMainUiView() = default;

    /// Holds the open side screen; without children there is none.
    virtual Transform& TabContainer() const = 0;
    virtual ButtonPromptBar& PromptBar() const = 0;
    virtual Button& StepButton(bool forwards) const = 0;
    virtual Button& CloseButton() const = 0;
    virtual Label& TitleLabel() const = 0;

    /// What back does: hides the focused panel, else the fallback. An action, no object.
    virtual std::function<void()> GetDefaultSelection(std::function<void()> fallback) const = 0;
};

}  // namespace vaylorn
