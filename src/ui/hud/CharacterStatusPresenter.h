#pragma once

#include "rules/session/ISessionService.h"
#include "ui/PresenterBase.h"
#include "ui/hud/ActionCardView.h"
#include "ui/hud/HudScreens.h"
#include "ui/hud/ICharacterStatusPresenter.h"
#include "world/captain/IAchievementService.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

/// Keeps the captain's card in step with the character.
class CharacterStatusPresenter final : public PresenterBase, public ICharacterStatusPresenter {
public:
    FIELDS(PresenterBase)

    CharacterStatusPresenter(HudScreens& screens, IProgressionService& progression, IKnownQualities& known,
                             ISessionService& sessions, ICharacterProvider& characters,
                             IQualityChangeSource& changes, IAchievementService& achievements)
        : _screens(screens),
          _progression(progression),
          _known(known),
          _sessions(sessions),
          _characters(characters),
          _changes(changes),
          _achievements(achievements) {}

    void Open() override;
    void RefreshHeader() override;
    void Close() override;

private:
    void ConnectButtons(bool isLocked);
    void RefreshEntries();
    void ShowGroup(size_t kind, const Shared<Quality>& group, bool isLocked);
    void UpdateCounters();
    void UpdateLevelIndicator();
    void UpdateVisibility();

    HudScreens& _screens;
    IProgressionService& _progression;
    IKnownQualities& _known;
    ISessionService& _sessions;
    ICharacterProvider& _characters;
    IQualityChangeSource& _changes;
    IAchievementService& _achievements;
    Ref<ActionCardView> _card;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
