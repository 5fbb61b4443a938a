#pragma once

#include <string>
#include <vector>

namespace vaylorn {

class HeldQualityViewModel;

/// What the player could do here, and the action that does it.
struct ActionPrompt {
    std::string Text;
    int32_t Action = 0;
};

/// The prompt at the vessel: "dock", "search the wreck". It stays away while scenes change and while the
/// right panel or the upgrade screen is open, and comes back afterwards.
class INoticePopup {
public:
    virtual ~INoticePopup() = default;

    /// At each start of the world; hides it.
    virtual void Initialize() = 0;

    /// With what it takes to do it.
    virtual void Show(const std::string& text, int32_t action,
                      const std::vector<HeldQualityViewModel>& needed) = 0;
    void ShowPrompt(const std::string& text, int32_t action) { SetPrompts({{text, action}}); }
    void ShowPrompts(const std::string& first, int32_t firstAction, const std::string& second,
                     int32_t secondAction) {
        SetPrompts({{first, firstAction}, {second, secondAction}});
    }
    /// Two at most are seen.
    virtual void SetPrompts(const std::vector<ActionPrompt>& prompts) = 0;
    /// As it was when it was hidden.
    virtual void Reveal() = 0;
    virtual void Hide() = 0;
    /// Also while something keeps it away.
    virtual bool IsShowing() const = 0;

    /// Something is missing that it takes.
    virtual void SetUnmet(bool isUnmet) = 0;
    virtual void ClearEntries() = 0;
};

}  // namespace vaylorn
