#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/ScreenPresenterBase.h"
#include "ui/UiUtility.h"
#include "ui/port/IPresenterHub.h"
#include "ui/ship/ItemIconView.h"
#include "world/above/IEventScreen.h"
#include "world/captain/IAchievementService.h"

namespace vaylorn {

/// What the captain owns and who serves him, by kinds. In port things are put to use here, and put away.
class ItemGridScreenPresenter final : public ScreenPresenterBase {
public:
    FIELDS(ScreenPresenterBase)

    ItemGridScreenPresenter(ICharacterProvider& characters, IKnownQualities& known,
                            IQualityRepository& qualities, IAchievementService& achievements);

protected:
    Parts Build(Transform& parent) override;
    void ShowPrompts(ButtonPromptBar& prompts) override;
    void RegisterActions() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnClosed() override { _usedLast = 0; }

private:
    void AddKind(const Shared<Quality>& kind, Transform& parent);
    ItemIconView& AddItem(const HeldQualityViewModel& item, Transform& parent);
    void Highlight(ItemIconView& item);
    void OpenStory(int32_t storyletId);
    void ToggleItemInUse(int32_t qualityId);
    bool CanChangeHere() const;
    Ref<GameObject> FirstSelection() const;

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IQualityRepository& _qualities;
    IAchievementService& _achievements;
    Service<IEventScreen> _stories{this};
    Service<ITooltipBinder> _tooltips{this};

    std::vector<Ref<ItemIconView>> _items;
    std::vector<Selectables> _rows;
    Ref<ItemIconView> _highlighted;
    /// The gamepad finds it again after it was used.
    int32_t _usedLast = 0;
    /// A click that brings the screen to the front uses nothing.
    int64_t _focusFrame = 0;
};

}  // namespace vaylorn
