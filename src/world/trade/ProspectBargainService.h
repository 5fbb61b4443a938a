#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/base/Random.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/above/IScreenPresenter.h"
#include "world/trade/IProspectBargainService.h"

namespace vaylorn {

/// Ports with `IsHomePort` offer the usual prospects, and all others offer bargains and contraband. A
/// template is on offer in one place at a time.
class ProspectBargainService final : public IProspectBargainService {
public:
    ProspectBargainService(ICharacterProvider& characters, IVentureRepository& prospects,
                           IQualityMilestoneRepository& bargains, IKnownQualities& known, IGameState& state,
                           IGameConfiguration& configuration, IRandomSource& random)
        : _characters(characters),
          _prospects(prospects),
          _bargains(bargains),
          _known(known),
          _state(state),
          _configuration(configuration),
          _random(random) {}

    /// Of a port, in lower case. Nothing is trimmed.
    static std::vector<std::string> TagsIn(const std::string& locationTags);
    /// Whether ports of this kind ever offer a prospect with that name and tag.
    static bool IsOfferedIn(bool isHomePort, std::string_view name, std::string_view tag);

    void Initialize() override { _tags.clear(); }
    void SetListScreen(IScreenPresenter& screen) override { _listScreen = screen; }
    void SetStoryletScreen(IScreenPresenter& screen) override { _storyletScreen = screen; }

    void VisitLocation(const std::string& tags) override;
    void SetLocationTags(const std::string& tags) override;
    int32_t DaysUntilRefresh() const override;

    Shared<Venture> GetProspectTemplate(int32_t id) const override;
    int32_t GetProspectDemand(int32_t id) const override;
    void ReduceProspectDemand(int32_t id, int32_t amount) override;
    void RemoveProspect(const Shared<Venture>& prospect) override;

    std::vector<Shared<QualityMilestone>> GetBargainsHere() const override;
    Shared<QualityMilestone> GetBargainTemplate(int32_t id) const override;
    int32_t GetBargainStock(int32_t id) const override;
    void BuyBargain(int32_t id, int32_t amount) override;

private:
    CharacterEquipmentModel& Character() const { return *_characters.Current(); }
    int32_t Today() const { return Character().GetEffectiveLevel(_known.Day()); }
    bool IsHere(const Shared<StoryContext>& place) const { return place == Character().CurrentContext; }
    bool IsTagOfThisPort(const std::optional<std::string>& tag) const;

    void DrawBargains();
    void DrawProspects();
    /// What could be drawn here now.
    std::vector<Shared<QualityMilestone>> BargainPool() const;
    std::vector<Shared<Venture>> ProspectPool(bool isSecondPool) const;

    ICharacterProvider& _characters;
    IVentureRepository& _prospects;
    IQualityMilestoneRepository& _bargains;
    IKnownQualities& _known;
    IGameState& _state;
    IGameConfiguration& _configuration;
    IRandomSource& _random;

    Ref<IScreenPresenter> _listScreen;
    Ref<IScreenPresenter> _storyletScreen;
    /// In lower case.
    std::vector<std::string> _tags;
};

}  // namespace vaylorn
