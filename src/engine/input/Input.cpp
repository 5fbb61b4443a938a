#include "engine/input/Input.h"

#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/input/DeviceState.h"
#include "engine/input/InputScript.h"
#include "engine/input/SystemDevices.h"
#include "engine/time/FrameLoop.h"

namespace vaylorn {

namespace {

struct InputState {
    std::unique_ptr<SystemDevices> Devices;
    Subscription Frames;
} state;

}  // namespace

void Input::Start(bool hasDevices) {
    Stop();
    Assets::Register<InputSetup>();
    Controls::Start();
    Actions::Start();
    if (hasDevices) state.Devices = std::make_unique<SystemDevices>();
    state.Frames = FrameLoop::Get().During(FramePhase::Input).Subscribe(RunFrame);
}

void Input::Stop() {
    state = InputState();
    InputScript::Stop();
    Controls::Stop();
    Actions::Stop();
    DeviceState::Get() = DeviceState();
}

void Input::RunFrame() {
    InputScript::Advance();
    DeviceState::Get().Advance();
    Actions::Advance();
    Controls::AnswerListener();
}

}  // namespace vaylorn
