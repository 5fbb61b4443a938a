#pragma once

#include "chart/ChartDealer.h"
#include "engine/time/Time.h"
#include "engine/wiring/Service.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "world/captain/GameEventHub.h"
#include "world/captain/IUnsavedTime.h"
#include "world/captain/SessionCharacter.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

class CharacterSessionService final : public ICharacterProvider, public IUnsavedTime, public Wired {
public:
    CharacterSessionService(ISessionService& sessions, IKnownQualities& known, IGameEventSink& events,
                            IGameConfiguration& configuration, IGameState& state,
                            IQualityRepository& qualities, IStoryContextRepository& contexts,
                            IContentGroupRepository& groups, ICharacterTemplateSource& templates,
                            ChartDealer& charts, QualityChangeText& text, IEquipmentCatalog& items,
                            IRandomSource& random)
        : _sessions(sessions),
          _known(known),
          _events(events),
          _configuration(configuration),
          _state(state),
          _qualities(qualities),
          _contexts(contexts),
          _groups(groups),
          _templates(templates),
          _charts(charts),
          _text(text),
          _items(items),
          _random(random) {}

    Shared<CharacterEquipmentModel> Current() const override { return _current; }
    void SetCurrent(const Shared<CharacterEquipmentModel>& character) override;
    Shared<CharacterEquipmentModel> CreateCharacter(const std::string& name, bool withHeirs,
                                                    bool skipStartingSetup, bool skipDefaultItem) override;
    void StartNewCharacter(const std::string& name, bool withHeirs, const std::string& sessionKey,
                           bool prologueStart) override;
    bool LoadSession(const std::string& sessionKey, bool resetChart) override;
    bool LoadLatestSession(bool resetChart) override;
    Shared<CharacterEquipmentModel> LoadSessionCharacter(const std::string& sessionKey) override;
    Shared<CharacterEquipmentModel> LoadLatestCharacter() override;
    std::string GetLatestSessionKey() override { return _sessions.LatestKey(); }
    std::optional<SessionChartSummary> GetSessionChartSummary(const std::string& sessionKey) override;
    bool CanSave() const override;
    void SaveCurrent() override;
    double UnsavedTime() const override { return Time::UnscaledNow() - _savedAt; }

    void EquipStartingLoadout() override;
    void ReapplySpecialSlot(ISpecialSlotListener* listener) override;
    Ref<IEquippableItem> GetWeaponInSlot(int32_t mount) const override;
    Ref<EquipmentItem> FindSpareScout(CharacterEquipmentModel& character) const override;
    Ref<EquipmentItem> FindSpareLightWeapon(CharacterEquipmentModel& character) const override;
    void GrantDefaultSpecialItem() override;

    void ApplyChartRegionFlags() override;
    void SyncLevel() override;
    void RecordHistoryEntry(int32_t value) override;
    void RecomputeItemBonuses() override;
    void RecomputeCargoLoad() override;

    ViewModels BuildAmountViewModels(const Dictionary<int32_t, int32_t>& amounts) const override;
    ViewModels BuildFacetViewModels() const override;
    HeldQualityViewModel GetQualityViewModel(const Shared<Quality>& quality) const override;
    HeldQualityViewModel GetSlotContentViewModel(const Shared<Quality>& slot) const override;
    ViewModels GetHoldingsOfGroup(const Shared<Quality>& group) const override;
    ViewModels GetHoldingsInCategories(const std::vector<int32_t>& categories) const override;
    ViewModels GetHoldingsLinkedTo(int32_t qualityId) const override;
    std::vector<Shared<CharacterQuality>> FindUnknownQualities(const SessionSummary& session) override;

private:
    int32_t Level(const Shared<Quality>& quality) const { return _current->GetEffectiveLevel(quality); }
    void Set(const Shared<Quality>& quality, int32_t level) const {
        _current->SetQualityValue(quality, level);
    }
    bool IsShipBeingLost() const;
    void FillGauges(CharacterEquipmentModel& character) const;
    void NameShip(CharacterEquipmentModel& character, const std::string& name) const;
    void RepairQualities();
    HeldQualityViewModel Show(const Shared<CharacterQuality>& held) const;
    template <class Test>
    ViewModels ShowWhere(Test test) const;

    ISessionService& _sessions;
    IKnownQualities& _known;
    IGameEventSink& _events;
    IGameConfiguration& _configuration;
    IGameState& _state;
    IQualityRepository& _qualities;
    IStoryContextRepository& _contexts;
    IContentGroupRepository& _groups;
    ICharacterTemplateSource& _templates;
    ChartDealer& _charts;
    QualityChangeText& _text;
    IEquipmentCatalog& _items;
    IRandomSource& _random;
    Service<IEquipmentService> _equipment{this};
    Service<IGameSettings> _settings{this};
    Shared<CharacterEquipmentModel> _current;
    double _savedAt = 0;
};

}  // namespace vaylorn
