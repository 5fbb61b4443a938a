#pragma once

#include "content/storage/Repositories.h"
#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

class ChartDealer;
class IEquipmentCatalog;
class IRegionDataLookup;

/// While it lives, the character refers to the content by ids only, so that it can be written. Then
/// everything is as it was, also when the writing failed.
class DetachedSession {
public:
    explicit DetachedSession(CharacterEquipmentModel& character);
    ~DetachedSession();
    DetachedSession(const DetachedSession&) = delete;
    DetachedSession& operator=(const DetachedSession&) = delete;

private:
    std::vector<std::function<void()>> _restore;
};

/// The content and the charts that stored characters are linked to.
class SessionLinker {
public:
    SessionLinker(IStoryletRepository& storylets, IQualityRepository& qualities,
                  IStoryContextRepository& contexts, IContentGroupRepository& groups,
                  IStoryletDeckRepository& decks, IVentureRepository& ventures,
                  IQualityMilestoneRepository& milestones, IContentRootProvider& roots,
                  IEquipmentCatalog& equipment, IRegionDataLookup& regions, ChartDealer& dealer,
                  IGameConfiguration& configuration)
        : _storylets(storylets),
          _qualities(qualities),
          _contexts(contexts),
          _groups(groups),
          _decks(decks),
          _ventures(ventures),
          _milestones(milestones),
          _roots(roots),
          _equipment(equipment),
          _regions(regions),
          _dealer(dealer),
          _configuration(configuration) {}

    /// Links a character that was read. What the content no longer has is left out or replaced by what every
    /// character has; of qualities the id is kept, for the day that they come back. Throws `DataError` where
    /// something that is held has no quality at all.
    void Attach(CharacterEquipmentModel& character);

private:
    Shared<Storylet> FindCurrent(int32_t id);
    void LinkPlaces(CharacterEquipmentModel& character);
    void LinkEquipment(CharacterEquipmentModel& character);
    void RelinkCharts(ChartRingData& charts);

    IStoryletRepository& _storylets;
    IQualityRepository& _qualities;
    IStoryContextRepository& _contexts;
    IContentGroupRepository& _groups;
    IStoryletDeckRepository& _decks;
    IVentureRepository& _ventures;
    IQualityMilestoneRepository& _milestones;
    IContentRootProvider& _roots;
    IEquipmentCatalog& _equipment;
    IRegionDataLookup& _regions;
    ChartDealer& _dealer;
    IGameConfiguration& _configuration;
};

}  // namespace vaylorn
