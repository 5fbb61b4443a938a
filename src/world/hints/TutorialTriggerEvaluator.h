#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "world/captain/GameEventHub.h"
#include "world/hints/ITutorialTriggers.h"

namespace vaylorn {

class TutorialTriggerEvaluator final : public ITutorialTriggers {
public:
    TutorialTriggerEvaluator(IQualityChangeSource& changes, ICharacterProvider& characters, IGameState& state,
                             TutorialLibrary& library)
        : _changes(changes), _characters(characters), _state(state), _library(library) {}

    void SetZoneKind(int32_t zoneKind) override;
    void AddFinds(int32_t count) override;
    void NoteFirstApproach() override;
    void SetScreenStack(const IScreenStack& screens) override;
    void Evaluate() override;

    void Initialize() override;
    void Reset() override;
    void TakeDown() override;

    Tutorials GetPendingTutorials() const override;
    Tutorials GetShownTutorials() const override;

    Shared<Tutorial> GetHintThatIsUp() const override { return _up; }
    void PutAway() override { _up = nullptr; }

    /// Whatever the tutorial waits for; but no captain is told twice.
    void TryShow(const Shared<Tutorial>& tutorial);
    /// The captain knows it already.
    void MarkShown(const Shared<Tutorial>& tutorial);

    Stream<Shared<Tutorial>> Fired() const override { return _fired.AsStream(); }
    Stream<Unit> ShownCleared() const override { return _shownCleared.AsStream(); }
    Stream<Unit> ShownChanged() const override { return _shownChanged.AsStream(); }

private:
    void SetHeat(int32_t heat);
    void SetDocked(bool isDocked);

    IQualityChangeSource& _changes;
    ICharacterProvider& _characters;
    IGameState& _state;
    TutorialLibrary& _library;
    Subscriptions _subscriptions;
    Subscription _later;
    /// Whose world it is.
    Shared<CharacterEquipmentModel> _captain;
    TutorialMoment _now;
    Shared<Tutorial> _up;
    Subject<Shared<Tutorial>> _fired;
    Subject<> _shownCleared, _shownChanged;
};

}  // namespace vaylorn
