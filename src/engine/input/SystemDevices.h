#pragma once

// For the sources of this folder only.

#include <map>

#include "engine/reactive/Subscription.h"

union SDL_Event;
typedef struct _SDL_GameController SDL_GameController;

namespace vaylorn {

/// The real keyboard, mouse and gamepads: hands what the window system tells to the device state.
class SystemDevices {
public:
    SystemDevices();
    ~SystemDevices();
    SystemDevices(const SystemDevices&) = delete;
    SystemDevices& operator=(const SystemDevices&) = delete;

private:
    void Take(const SDL_Event& event);
    void Open(int deviceIndex);
    void Close(int32_t id);

    std::map<int32_t, SDL_GameController*> _gamepads;
    Subscription _events;
};

}  // namespace vaylorn
