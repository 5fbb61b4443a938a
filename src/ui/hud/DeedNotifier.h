#pragma once

#include "chart/libraries/DeedLibrary.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "ui/hud/IDeedNotifier.h"
#include "ui/hud/NotificationToastView.h"
#include "world/above/IMainUiView.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

class DeedNotifier final : public IDeedNotifier {
public:
    DeedNotifier(DeedLibrary& library, IQualityRepository& qualities, IQualityChangeSource& changes,
                 ICharacterProvider& characters, IGameState& state, IMainUiView& mainView)
        : _library(library),
          _qualities(qualities),
          _changes(changes),
          _characters(characters),
          _state(state),
          _mainView(mainView) {}

    void Initialize() override;
    void CheckDeeds() override;
    void ResetView() override;
    void Dispose() override { _subscriptions.Dispose(); }

private:
    void Tell(const DeedEntry& deed);

    DeedLibrary& _library;
    IQualityRepository& _qualities;
    IQualityChangeSource& _changes;
    ICharacterProvider& _characters;
    IGameState& _state;
    IMainUiView& _mainView;
    Ref<NotificationToastView> _toast;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
