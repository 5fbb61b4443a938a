#pragma once

#include <unordered_set>

#include "ai/navigation/AiRoutePlanner.h"
#include "chart/RegionChart.h"
#include "engine/base/Scratch.h"
#include "engine/reactive/Subscription.h"

namespace vaylorn {

class AgentMovementBase;
class ICharacterProvider;
class IGameState;
class IRegionDataLookup;

/// The places of the region that have waypoints: which of them lies where, and the ways into and out of them.
class AiLocationRegistry final : public Tracked {
public:
    AiLocationRegistry(IRegionDataLookup& regions, ICharacterProvider& characters, IGameState& state)
        : _regions(regions), _characters(characters), _state(state) {}

    /// At each start of the world; a second call changes nothing.
    void Initialise();
    /// Takes in the scene of a chart entry, once it stands in its place.
    void RegisterLocation(ChartEntryInfo& entry);
    /// Forgets all places.
    void Clear();
    void DisposeSubscriptions() { _subscriptions.Dispose(); }

    /// The place whose zones hold the point, else the one that its chart cell belongs to; or empty.
    Ref<AiNavigationGraph> FindLocationAt(Vec2F position);
    /// What stands for the place among all places; empty for one that isn't known.
    Ref<AiNavNode> GetLocationNode(const Ref<AiNavigationGraph>& location) const;
    /// The same for all that are known.
    std::vector<Ref<AiNavNode>> GetLocations() const;
    Ref<AiNavigationGraph> FindAnchorOf(const Ref<AiNavNode>& locationNode) const;
    /// Who is afloat, whatever place they belong to: a hunter follows its prey into the next one. Those of
    /// `first` begin, also when that isn't known here.
    Scratch<Ref<AgentMovementBase>> GetAgents(const Ref<AiNavigationGraph>& first = nullptr) const;
    /// From place to place. Throws `KeyNotFound` for one that isn't known.
    AiRoute GetLocationRoute(const Ref<AiNavigationGraph>& from, const Ref<AiNavigationGraph>& to) const;

    /// Of the waypoints through which agents come and go; empty when the place has none.
    static Ref<AiNavNode> NearestEntry(Vec3F position, AiNavigationGraph& location);
    /// The way to a waypoint of the same place, or to where this place is left for another one.
    AiRoute GetExitRoute(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to);
    Routine GetExitRouteRoutine(Ref<AiNavNode> from, Ref<AiNavNode> to, AiRoutePlanner::Callback callback);
    /// The way to the waypoint from where its place is entered, or from one of the same place.
    AiRoute GetArrivalRoute(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to);

private:
    /// The last answer, good for as long as both ends stay where they were.
    struct KnownRoute {
        AiRoute Route;
        Ref<AiNavigationGraph> Location;
        Vec2F Start;
        Vec2F End;
    };

    void LinkNeighbours(ChartCell& cell, AiNavNode& node);
    Ref<AiNavigationGraph> FindLocationOfCell(Vec2F position);
    static Ref<AiNavNode> FindExit(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to);
    static AiRoute RouteBetween(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to, KnownRoute& known);

    IRegionDataLookup& _regions;
    ICharacterProvider& _characters;
    IGameState& _state;
    Dictionary<Ref<AiNavigationGraph>, Ref<AiNavNode>> _locations;
    Dictionary<Ref<ChartCell>, Ref<AiNavigationGraph>> _cellAnchors;
    std::unordered_set<Ref<ChartEntryInfo>> _entries;
    /// What stands for the places; those of forgotten ones stay, so that the numbers remain right.
    AiNavNodes _locationNodes = AiNavNodes::Empty();
    KnownRoute _exit;
    KnownRoute _arrival;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
