#pragma once

#include "ai/agents/IAgentSpawner.h"
#include "engine/base/Random.h"
#include "engine/objects/Routine.h"
#include "engine/wiring/Service.h"
#include "narrative/text/QualityChangeText.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/above/IEventScreen.h"
#include "world/above/INoticePopup.h"
#include "world/things/Discovery.h"
#include "world/things/messages/IMessageService.h"

namespace vaylorn {

class PropInteractionService final : public IPropInteractionService, public Tracked, public Wired {
public:
    PropInteractionService(IKnownQualities& known, IQualityRepository& qualities, QualityChangeText& texts,
                           ICharacterProvider& characters, IGameState& state,
                           IGameConfiguration& configuration, IRandomSource& random)
        : _known(known),
          _qualities(qualities),
          _texts(texts),
          _characters(characters),
          _state(state),
          _configuration(configuration),
          _random(random) {}

    void AddProp(int32_t eventId, const Ref<Discovery>& prop) override;
    void RemoveProp(const Ref<Discovery>& prop, int32_t eventId) override;
    void Interact(bool force) override;
    void Reset() override;
    void Clear() override;
    Ref<Discovery> CurrentProp() const override { return _current; }
    void HidePrompt() override;
    void RefreshPrompt() override;
    void TriggerProp(const Ref<Discovery>& prop) override;

private:
    struct Pending {
        Ref<Discovery> Prop;
        int32_t EventId;
        bool operator==(const Pending&) const = default;
    };
    /// What a thing holds, for it may be gone before that is given.
    struct Find;

    std::vector<HeldQualityViewModel> FindUnmet(const Discovery& prop) const;
    bool IsUsable(const Discovery& prop) const;
    void Use(const Pending& used);
    /// At a thing that the vessel can lie at.
    void DockOrLeave(Discovery& prop);
    void Resolve(const Discovery& prop, int32_t eventId);

    /// Whoever leaves a storylet without a choice may come back another day.
    Routine AwaitChoice(Shared<ChartCellRef> onChart);
    Routine GiveLater(std::shared_ptr<Find> find);
    void Give(const Find& find);
    const PropRewardEntry* Pick(const std::vector<PropRewardEntry>& entries) const;
    void Grant(const QualityGrant& grant, int32_t index);
    void Spawn(const Ref<GameObject>& prefab, const PropRewardEntry& entry, const Find& find);
    /// What the hull can still take.
    int32_t MissingHull() const;

    IKnownQualities& _known;
    IQualityRepository& _qualities;
    QualityChangeText& _texts;
    ICharacterProvider& _characters;
    IGameState& _state;
    IGameConfiguration& _configuration;
    IRandomSource& _random;
    Service<IEventScreen> _events{this};
    Service<INoticePopup> _prompt{this};
    Service<IVesselProvider> _vessels{this};
    Service<IChartPresenter> _chart{this};
    Service<IAgentSpawner> _agents{this};
    Service<IMessageService> _messages{this};
    Service<ISoundCueService> _sounds{this};

    /// In reach; the newest is the last.
    std::vector<Pending> _pending;
    Ref<Discovery> _current;
};

}  // namespace vaylorn
