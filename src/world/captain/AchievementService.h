#pragma once

#include "engine/assets/Assets.h"
#include "engine/platform/StoreClient.h"
#include "narrative/AchievementEntries.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/captain/GameEventHub.h"
#include "world/captain/IAchievementService.h"

namespace vaylorn {

/// The docks that count for an achievement, by the kind of waters that they lie in.
class DockLists final : public Asset {
public:
    FIELDS(Asset, Kinds)

    std::vector<std::vector<std::string>> Kinds;
};

/// Tells the store what the character has achieved. Without a store nothing happens; the next look at the
/// same thing catches up.
class AchievementService final : public IAchievementService {
public:
    AchievementService(IQualityChangeSource& changes, ICharacterProvider& characters, IGameState& state,
                       IKnownQualities& known, IStoreClient& store)
        : _changes(changes), _characters(characters), _state(state), _known(known), _store(store) {}

    void SubscribeAll() override;
    void DisposeAll() override { _subscriptions.Dispose(); }

    void Unlock(int32_t achievement) override;
    void ProgressAtTurningPoint() override;
    void CheckAll() override;
    void ProgressDebtFree() override;
    void ProgressDockStats() override;
    void CheckOwnFlag() override;
    void CheckAllWaters() override;

private:
    using Qualities = std::vector<Shared<Quality>>;

    void Progress(int32_t achievement, const Shared<Quality>& source);
    /// When the character has all of them, at that level or above.
    void CheckSet(int32_t achievement, const Qualities& set, int32_t level = 1);
    void CheckAdmiralty();
    void ProgressRank();
    void CountVisitedDocks();
    void Watch(const Shared<Quality>& quality, std::function<void()> check);
    int32_t Level(const Shared<Quality>& quality) const;
    Qualities DockCounters() const;
    Qualities Songs() const;

    IQualityChangeSource& _changes;
    ICharacterProvider& _characters;
    IGameState& _state;
    IKnownQualities& _known;
    IStoreClient& _store;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
