#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/libraries/SerializedRecords.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "state/IGameState.h"
#include "world/TickSource.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IDialogService.h"
#include "world/things/IPropInteractionService.h"
#include "world/things/InteractableBase.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// What kind of thing it is, which is heard when it is used.
enum class InteractionKind {
    Usual,
    /// Something to pick up: it goes when it is used, after a while, and when the vessel sails away.
    Loot,
    BreakOpen,
    Search
};
ENUM_NAMES(InteractionKind, Usual, Loot, BreakOpen, Search)

enum class AudioOverrideKind { Default, None, First, Second, Usual };
ENUM_NAMES(AudioOverrideKind, Default, None, First, Second, Usual)

/// A quality is set to something between two levels, both included.
struct QualityRoll : Described {
    FIELDS(Described, QualityId, Minimum, Maximum)
    int32_t QualityId = 0;
    int32_t Minimum = 0;
    int32_t Maximum = 0;
};

struct QualityGrant : Described {
    FIELDS(Described, QualityId, Amount)
    int32_t QualityId = 0;
    int32_t Amount = 0;
};

/// One thing that may be found; one of them is.
struct PropRewardEntry : Described {
    FIELDS(Described, Weight, Requirements, Grants, Spawns, SpawnRadius, Provocation, FollowUpMessage)
    int32_t Weight = 0;
    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<QualityGrant> Grants;
    /// Agents that come out of it, and how far from it at most.
    std::vector<Ref<GameObject>> Spawns;
    float SpawnRadius = 0;
    /// How angry they are with the player.
    int32_t Provocation = 0;
    std::string FollowUpMessage;
};

/// Something in a region that the vessel can find and use: wreckage to loot, a crate to break open, a gate.
class Discovery final : public InteractableBase {
public:
    FIELDS_DECLARED
    CALLS(InteractableBase, EndInteraction, Despawn)

    /// The storylet that it opens, -1 for none.
    int32_t EventId = -1;
    vaylorn::InteractionKind InteractionType = vaylorn::InteractionKind::Usual;
    /// Used as soon as the vessel comes near.
    bool AutoUse = false;
    AudioOverrideKind AudioOverride = AudioOverrideKind::Default;
    /// Days until loot is gone, -1 for never.
    int32_t DespawnTicks = -1;
    /// Where a spawner brings it. Otherwise it stands as the spawner does.
    bool TurnsAtRandom = false;
    /// The vessel can dock at it, again and again. Such a thing needs `Content`.
    bool Repeatable = false;
    /// It can be used again.
    bool StaysActive = false;
    bool Used = false;
    Ref<vaylorn::Animator> Animator;
    Ref<SoundPlayer> Sound;
    /// What the vessel lies at.
    Ref<GameObject> Content;

    /// What the prompt says; empty for the text of its type.
    std::string Label;
    std::vector<SerializedQualityRequirement> Requirements;
    /// Before anything else comes of it.
    std::vector<QualityRoll> QualityRolls;
    std::vector<PropRewardEntry> RewardEntries;

    // What the chart tells of it.

    std::string Caption;
    bool IsDiscoverable = false;
    bool IsExcluded = false;

    /// Begins the life of one that doesn't come with its scene, again when it was in a pool. -1 keeps the
    /// event.
    void Setup(int32_t eventId);

    /// The vessel docks at it. `whenOpen` runs once a screen is open.
    void BeginInteraction(std::function<void()> whenOpen);
    /// The vessel leaves.
    void CloseInteraction();
    /// The same when something else has taken the player away from it.
    void EndInteraction();

    void MarkUsed() { Used |= !StaysActive; }
    /// Where the voyage remembers that it was used; nowhere for what can be used again, or drifts by.
    Shared<ChartCellRef> OnChart() const;
    bool IsSpawned() const { return _isSpawned; }
    void PlayInteractionCue();
    /// Ends it, unless it was taken back already.
    void Despawn();
    void DestroyProp();
    /// Takes it back without destroying it: for pools.
    void Remove();

    void Start() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void BeginLife();
    void OfferUse();
    void ForgetVessel();
    /// Null for silence.
    const SoundCue* InteractionCue() const;
    /// It is not there any more once it was used.
    bool GoesWithUse() const {
        return InteractionType == vaylorn::InteractionKind::Loot ||
               InteractionType == vaylorn::InteractionKind::BreakOpen;
    }
    /// The vessel lies here now, and the thing is used.
    void ArriveHere();
    bool IsVesselNear() const;
    /// What is below it is only shown near the vessel.
    void UpdateVisibility();
    Routine DespawnWatch();

    Service<IPropInteractionService> _props{this};
    Service<ICharacterProvider> _characters{this};
    Service<IChartPresenter> _chart{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Service<IVesselProvider> _vessels{this};
    Service<ISoundCueService> _sounds{this};
    Service<ITickSource> _ticks{this};
    Service<IDialogService> _dialogs{this};
    Subscriptions _subscriptions;
    /// Those that were active when its life began.
    std::vector<Ref<GameObject>> _children;
    int32_t _age = 0;
    bool _isSetUp = false;
    bool _isSpawned = false;
    bool _isVesselInside = false;
    Subscription _vesselFreed;
    bool _wasHidden = false;
    bool _isRemoved = false;
};

}  // namespace vaylorn
