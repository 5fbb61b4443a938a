#pragma once

#include <functional>
#include <string>

#include "engine/base/Tracked.h"

namespace vaylorn {

/// What shows a message or question; see `IDialogService`.
class IPopupView;

/// Messages and questions over everything else. One that is shown while another is open comes in front of it
/// and gives the focus back when it closes. An empty label stands for the usual one.
class IDialogService {
public:
    virtual ~IDialogService() = default;

    struct Choice {
        std::string Label = {};
        std::function<void()> Action = {};
        bool Closes = true;
    };

    virtual bool IsOpen() const = 0;
    virtual Ref<IPopupView> ShowMessage(const std::string& title, const std::string& text,
                                        std::function<void()> onClose = {}) = 0;
    /// One button closes it, the other acts. With `fades` the screen is covered before `fadeAction` runs, and
    /// then cleared again.
    virtual Ref<IPopupView> ShowQuestion(const std::string& title, const std::string& text,
                                         const std::string& actionLabel, const std::string& closeLabel,
                                         std::function<void()> action, bool fades = false,
                                         std::function<void()> fadeAction = {}) = 0;
    virtual Ref<IPopupView> ShowChoice(const std::string& title, const std::string& text,
                                       const Choice& second, const Choice& first) = 0;
    virtual void Close(const Ref<IPopupView>& popup) = 0;
    /// The one in front.
    virtual void CloseCurrent() = 0;
};

}  // namespace vaylorn
