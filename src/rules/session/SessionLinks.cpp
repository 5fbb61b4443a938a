#include "rules/session/SessionLinks.h"

#include "chart/ChartDealer.h"
#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "content/entities/Branch.h"
#include "content/records/ContentLists.h"
#include "engine/base/Log.h"
#include "rules/session/Offers.h"

namespace vaylorn {

namespace {

/// Walks through a character up to where the content begins; `Action` is called with each place that refers
/// to the content.
template <class Action>
class ContentPlaces final : public FieldWalker {
public:
    explicit ContentPlaces(Action action) : _action(std::move(action)) {}

    void Object(std::string_view, ObjectSlot& slot) override {
        if (!slot.Get() || IsTaken<ContentRoot>(slot)) return;
        bool isContent = false;
        ForEachContentList([&]<class T>() { isContent = isContent || IsTaken<T>(slot); });
        if (!isContent) slot.Get()->VisitFields(*this);
    }

private:
    template <class T>
    bool IsTaken(ObjectSlot& slot) {
        auto* const found = dynamic_cast<fields::ObjectSlotOf<T>*>(&slot);
        if (found) _action(found->Place);
        return found;
    }

    Action _action;
};

/// An outcome is in no list: it lies in the storylet, at any depth.
Shared<Storylet> FindOutcome(const Storylet& storylet, int32_t id) {
    if (!storylet.Branches) return nullptr;
    for (const Shared<Branch>& branch : storylet.Branches) {
        for (const Shared<Storylet>& outcome : branch->AllOutcomes()) {
            if (outcome->Id == id) return outcome;
            if (const Shared<Storylet> further = FindOutcome(*outcome, id)) return further;
        }
    }
    return nullptr;
}

template <class T>
Shared<T> MakeStub(int32_t id) {
    if constexpr (std::is_constructible_v<T, int32_t>) {
        return MakeShared<T>(id);
    } else {
        const auto stub = MakeShared<T>();
        stub->Id = id;
        return stub;
    }
}

/// Every question about the character would fail at such an entry, at each start anew.
void CheckHeld(const List<Shared<CharacterQuality>>& entries) {
    if (!entries) return;
    for (const Shared<CharacterQuality>& entry : entries) {
        if (!entry->Quality) throw DataError("something that the character holds is no quality");
    }
}

}  // namespace

DetachedSession::DetachedSession(CharacterEquipmentModel& character) {
    for (const Shared<EquipmentSlot>& slot : character.EquipmentSlots) {
        if (slot->Item) slot->StoredValue = slot->Item->ItemQuality()->Id;
    }
    character.QualityValueIds.clear();
    for (const auto& [quality, value] : character.QualityValues) {
        character.QualityValueIds.emplace(quality->Id, value);
    }
    ContentPlaces places([this]<class T>(Shared<T>& place) {
        const Shared<T> stub = MakeStub<T>(place->Id);
        _restore.push_back([&place, entity = std::exchange(place, stub)] { place = entity; });
    });
    character.VisitFields(places);
}

DetachedSession::~DetachedSession() {
    for (auto restore = _restore.rbegin(); restore != _restore.rend(); ++restore) (*restore)();
}

void SessionLinker::Attach(CharacterEquipmentModel& character) {
    CheckHeld(character.Qualities);
    if (character.CharacterRecord) CheckHeld(character.CharacterRecord->Qualities);
    if (character.CurrentStorylet) character.CurrentStorylet = FindCurrent(character.CurrentStorylet->Id);
    std::set<int32_t> missing;
    ContentPlaces places([&]<class T>(Shared<T>& place) {
        if constexpr (std::is_same_v<T, Quality>) {
            if (const Shared<Quality> quality = _qualities.Get(place->Id)) {
                place = quality;
            } else if (missing.insert(place->Id).second) {
                Log::Warning("the content has no quality " + std::to_string(place->Id) + " any more");
            }
        } else if constexpr (std::is_same_v<T, Storylet>) {
            if (&place != &character.CurrentStorylet) place = _storylets.Get(place->Id);
        } else if constexpr (std::is_same_v<T, StoryContext>) {
            place = _contexts.Get(place->Id);
        } else if constexpr (std::is_same_v<T, ContentGroup>) {
            place = _groups.Get(place->Id);
        } else if constexpr (std::is_same_v<T, StoryletDeck>) {
            place = _decks.Get(place->Id);
        } else if constexpr (std::is_same_v<T, Venture>) {
            place = _ventures.Get(place->Id);
        } else if constexpr (std::is_same_v<T, QualityMilestone>) {
            place = _milestones.Get(place->Id);
        } else if constexpr (std::is_same_v<T, ContentRoot>) {
            place = _roots.CurrentRoot();
        }
    });
    character.VisitFields(places);
    LinkPlaces(character);
    LinkEquipment(character);
    RelinkCharts(*character.ChartSet);
    character.ForgetLookup();
}

Shared<Storylet> SessionLinker::FindCurrent(int32_t id) {
    if (const Shared<Storylet> storylet = _storylets.Get(id)) return storylet;
    for (const Shared<Storylet>& storylet : _storylets.GetAll()) {
        if (const Shared<Storylet> outcome = FindOutcome(*storylet, id)) return outcome;
    }
    return nullptr;
}

void SessionLinker::LinkPlaces(CharacterEquipmentModel& character) {
    if (!character.CurrentContext)
        character.CurrentContext = _contexts.Get(_configuration.DefaultStoryContextId);
    if (!character.CurrentGroup) character.CurrentGroup = _groups.Get(_configuration.DefaultContentGroupId);
    const auto hasGone = [](const auto& offer) { return !offer->Location || !offer->Template; };
    character.ContextRecords.RemoveWhere(hasGone);
    character.DrawnRecords.RemoveWhere(hasGone);
    const List<Shared<SharedStorylet>> shared = character.SharedEntries();
    shared.RemoveWhere([](const Shared<SharedStorylet>& entry) { return !entry->Storylet; });
    character.SetSharedEntries(shared);
}

void SessionLinker::LinkEquipment(CharacterEquipmentModel& character) {
    for (const Shared<CharacterQuality>& entry : character.Qualities) {
        // What is worn is one of the things that the character holds, not a copy of it. It may wear
        // something, too, but never what wears it in the end.
        if (!entry->EquippedEntry) continue;
        if (!entry->EquippedEntry->Quality)
            Log::Warning("what is worn as " + entry->Quality->Name.value_or("") + " is no quality");
        const auto held =
            std::find_if(character.Qualities.begin(), character.Qualities.end(), [&](const auto& other) {
                return other->Quality == entry->EquippedEntry->Quality && other->EffectiveAmount() > 0;
            });
        Shared<CharacterQuality> last = held == character.Qualities.end() ? nullptr : *held;
        entry->EquippedEntry = last;
        while (last && last != entry) last = last->EquippedEntry;
        if (last) entry->EquippedEntry = nullptr;
    }
    for (const Shared<EquipmentSlot>& slot : character.EquipmentSlots) {
        if (slot->StoredValue != 0) slot->Item = _equipment.Get(slot->StoredValue);
    }
    character.QualityValues.Clear();
    for (const auto& [id, value] : character.QualityValueIds) {
        if (const Shared<Quality> quality = _qualities.Get(id)) character.QualityValues[quality] = value;
    }
}

void SessionLinker::RelinkCharts(ChartRingData& charts) {
    // The game may have other regions than when the session was stored.
    const std::vector<Ref<RegionData>>& regions = _regions.GetAllRegionData();
    const auto placeOf = [&](const Shared<RegionChart>& chart) {
        return std::ranges::find(regions, chart->Key,
                                 [](const Ref<RegionData>& region) { return region->Key; });
    };
    charts.Charts.RemoveWhere(
        [&](const Shared<RegionChart>& chart) { return placeOf(chart) == regions.end(); });
    for (const Ref<RegionData>& region : regions) {
        if (!charts.FindChartByKey(region->Key)) charts.AddChart(*region, _configuration);
    }
    // The chart screen finds a region and its chart by the same number.
    std::ranges::stable_sort(charts.Charts.Items(), {}, placeOf);
    for (size_t i = 0; i < charts.Charts.Count(); ++i) {
        const std::string key = charts.Charts[i]->Key;
        const Ref<RegionData> region = _regions.GetRegionData(*charts.Charts[i]);
        const bool isWhole =
            charts.Charts[i]->Cells.Count() == ChartRingTables::GetTable(charts.Charts[i]->Kind).size();
        if (!isWhole) {
            charts.ReplaceChart(*region, _configuration, i);
            _dealer.ReassignUnvisitedCells(*charts.Charts[i]);
            if (charts.CurrentRegionKey == key) charts.CurrentCell = {};
        }
        RegionChart& chart = *charts.Charts[i];
        chart.SizeMeasure = _regions.GetSizeMeasure(chart);
        chart.SpanA = _regions.GetSpanA(chart);
        chart.SpanB = _regions.GetSpanB(chart);
        chart.Relink();
        for (const Shared<ChartCell>& cell : chart.GetAllCells()) {
            if (cell->Entry && !_regions.GetSceneData(cell->Entry)) _dealer.ReplaceEntry(*cell);
        }
    }
}

}  // namespace vaylorn
