#pragma once

#include "engine/base/Log.h"
#include "engine/wiring/Container.h"
#include "state/IGameState.h"
#include "world/above/IActivationGate.h"

namespace vaylorn {

/// Begins and ends what runs while there is a world. One service that fails doesn't take the others with it.
class WorldServices final : public Tracked, public IActivationGate {
public:
    WorldServices(Container& services, IGameState& state) : _services(services), _state(state) {}

    bool IsOpen() const override { return _isRunning || _state.IsStandaloneScene; }
    /// With the game scene; all ends with the next change of scenes.
    void BeginWorld();
    void WelcomeVessel() override;
    /// A vessel that no dock waits for: there, or nearer to the middle if that lies outside its region.
    void SpawnVesselAtSea(Vec3F place);

private:
    void Stop();
    void OnRegionLoaded();
    template <class T>
    void Call(void (T::*method)()) {
        Guarded(TypeName<T>(), [&] { (_services.Resolve<T>().*method)(); });
    }

    Container& _services;
    IGameState& _state;
    Subscriptions _subscriptions;
    bool _isRunning = false;
};

}  // namespace vaylorn
