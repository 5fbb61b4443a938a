#include "engine/input/SystemDevices.h"

#include <SDL2/SDL.h>

#include "engine/base/Log.h"
#include "engine/input/DeviceState.h"
#include "engine/input/InputScript.h"
#include "engine/platform/Application.h"
#include "engine/platform/Screen.h"
#include "engine/platform/SystemEvents.h"

namespace vaylorn {

namespace {

constexpr float axisEnd = SDL_JOYSTICK_AXIS_MAX;

static_assert(static_cast<int>(Key::Up) == SDL_SCANCODE_UP);
static_assert(static_cast<int>(Key::RightAlt) == SDL_SCANCODE_RALT);
static_assert(static_cast<int>(GamepadButton::Right) == SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
static_assert(static_cast<int>(GamepadAxis::RightTrigger) == SDL_CONTROLLER_AXIS_TRIGGERRIGHT);

/// In the order of `SDL_JoystickType`.
constexpr const char* kinds[] = {"Unknown",   "Gamepad", "Wheel",    "Arcade stick", "Flight stick",
                                 "Dance pad", "Guitar",  "Drum kit", "Arcade pad",   "Throttle"};
static_assert(std::size(kinds) == SDL_JOYSTICK_TYPE_THROTTLE + 1);

/// Window coordinates count from the top, and in larger steps than pixels on some displays.
Vec2F ToScreen(int32_t x, int32_t y) {
    int width = Screen::Width();
    int height = Screen::Height();
    if (Screen::Window()) SDL_GetWindowSize(Screen::Window(), &width, &height);
    if (width <= 0 || height <= 0) return {};
    const float top = static_cast<float>(Screen::Height()) - 1;
    return {static_cast<float>(x) * Screen::Size().X / static_cast<float>(width),
            top - static_cast<float>(y) * Screen::Size().Y / static_cast<float>(height)};
}

std::optional<MouseButton> ToButton(uint8_t button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return MouseButton::Left;
        case SDL_BUTTON_RIGHT:
            return MouseButton::Right;
        case SDL_BUTTON_MIDDLE:
            return MouseButton::Middle;
        case SDL_BUTTON_X1:
            return MouseButton::Back;
        case SDL_BUTTON_X2:
            return MouseButton::Forward;
        default:
            return std::nullopt;
    }
}

float ToValue(const SDL_ControllerAxisEvent& axis) {
    const bool isVertical = axis.axis == SDL_CONTROLLER_AXIS_LEFTY || axis.axis == SDL_CONTROLLER_AXIS_RIGHTY;
    return static_cast<float>(axis.value) / (isVertical ? -axisEnd : axisEnd);
}

/// What a person did with a device; nothing for other events.
std::optional<DeviceEvent> Translate(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return DeviceEvent{.Element = static_cast<Key>(event.key.keysym.scancode),
                               .Value = event.type == SDL_KEYDOWN ? 1.0f : 0.0f};
        case SDL_TEXTINPUT:
            return DeviceEvent{.What = DeviceEvent::Kind::Text, .Text = event.text.text};
        case SDL_MOUSEMOTION:
            return DeviceEvent{.What = DeviceEvent::Kind::Pointer,
                               .Position = ToScreen(event.motion.x, event.motion.y)};
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            const std::optional<MouseButton> button = ToButton(event.button.button);
            if (!button) return std::nullopt;
            return DeviceEvent{.Element = *button, .Value = event.type == SDL_MOUSEBUTTONDOWN ? 1.0f : 0.0f};
        }
        case SDL_MOUSEWHEEL: {
            const float way = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.0f : 1.0f;
            return DeviceEvent{.Element = InputElement::Wheel(),
                               .Value = event.wheel.preciseY * way,
                               .Position = {event.wheel.preciseX * way, 0}};
        }
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            return DeviceEvent{.Element = static_cast<GamepadButton>(event.cbutton.button),
                               .Value = event.type == SDL_CONTROLLERBUTTONDOWN ? 1.0f : 0.0f,
                               .Gamepad = {.Id = event.cbutton.which}};
        case SDL_CONTROLLERAXISMOTION:
            return DeviceEvent{.Element = static_cast<GamepadAxis>(event.caxis.axis),
                               .Value = ToValue(event.caxis),
                               .Gamepad = {.Id = event.caxis.which}};
        case SDL_WINDOWEVENT:
            if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) return std::nullopt;
            return DeviceEvent{.What = DeviceEvent::Kind::Leave};
        default:
            return std::nullopt;
    }
}

}  // namespace

SystemDevices::SystemDevices() {
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0) {
        Log::Warning(std::string("gamepads can't be used: ") + SDL_GetError());
    }
    _events = SystemEvents().Subscribe([this](const SDL_Event& event) { Take(event); });
}

SystemDevices::~SystemDevices() {
    for (const auto& [id, gamepad] : _gamepads) SDL_GameControllerClose(gamepad);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SystemDevices::Take(const SDL_Event& event) {
    if (event.type == SDL_JOYDEVICEADDED && !SDL_IsGameController(event.jdevice.which)) {
        const char* const name = SDL_JoystickNameForIndex(event.jdevice.which);
        Log::Warning(std::string("the controller \"") + (name ? name : "without a name") +
                     "\" is of an unknown kind and can't be used");
    } else if (event.type == SDL_CONTROLLERDEVICEADDED) {
        Open(event.cdevice.which);
    } else if (event.type == SDL_CONTROLLERDEVICEREMOVED) {
        Close(event.cdevice.which);
    } else if (event.type == SDL_KEYMAPCHANGED) {
        // The same keys have other letters now.
        Controls::Changed().Send();
    } else if (std::optional<DeviceEvent> told = Translate(event)) {
        // A person's hands would disturb a recording that plays, and belong to the window that has the focus;
        // but nothing may stay held. Of a stick only the way back is told without the focus, and that ends
        // near 0, not at it.
        const bool isElement = told->What == DeviceEvent::Kind::Element;
        const bool isRelease = isElement && told->Value == 0;
        const bool isStick = event.type == SDL_CONTROLLERAXISMOTION;
        const bool isMeant = !InputScript::IsPlaying() && (Application::IsFocused() || isStick || !isElement);
        if (isRelease || isMeant) DeviceState::Get().Queue(std::move(*told));
    }
}

void SystemDevices::Open(int deviceIndex) {
    SDL_GameController* const gamepad = SDL_GameControllerOpen(deviceIndex);
    if (!gamepad) return Log::Warning(std::string("a gamepad can't be used: ") + SDL_GetError());
    SDL_Joystick* const joystick = SDL_GameControllerGetJoystick(gamepad);
    const int32_t id = SDL_JoystickInstanceID(joystick);
    if (!_gamepads.try_emplace(id, gamepad).second) return SDL_GameControllerClose(gamepad);
    char identifier[33];
    SDL_JoystickGetGUIDString(SDL_JoystickGetGUID(joystick), identifier, sizeof(identifier));
    const char* const name = SDL_GameControllerName(gamepad);
    DeviceState::Get().Queue({.What = DeviceEvent::Kind::Connect,
                              .Gamepad = {.Id = id,
                                          .Name = name ? name : "Gamepad",
                                          .Identifier = identifier,
                                          .Kind = kinds[SDL_JoystickGetType(joystick)]}});
}

void SystemDevices::Close(int32_t id) {
    const auto found = _gamepads.find(id);
    if (found == _gamepads.end()) return;
    SDL_GameControllerClose(found->second);
    _gamepads.erase(found);
    DeviceState::Get().Queue({.What = DeviceEvent::Kind::Disconnect, .Gamepad = {.Id = id}});
}

}  // namespace vaylorn
