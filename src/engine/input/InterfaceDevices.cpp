#include <algorithm>

#include "engine/input/Actions.h"
#include "engine/input/ControlLetters.h"
#include "engine/input/Controls.h"
#include "engine/input/DeviceState.h"
#include "engine/input/Input.h"
#include "engine/input/InterfaceInput.h"

namespace vaylorn {

namespace {

constexpr std::pair<Key, EditKey> editKeys[] = {
    {Key::Left, EditKey::Left},        {Key::Right, EditKey::Right},         {Key::Up, EditKey::Up},
    {Key::Down, EditKey::Down},        {Key::Home, EditKey::Home},           {Key::End, EditKey::End},
    {Key::Delete, EditKey::Delete},    {Key::Backspace, EditKey::Backspace}, {Key::Return, EditKey::Enter},
    {Key::KeypadEnter, EditKey::Enter}};

class InterfaceDevices final : public IInterfaceInput {
public:
    void Read(InterfaceInput& input) override {
        const DeviceState& state = DeviceState::Get();
        input.Pointer = state.Pointer;
        input.HasPointer = state.HasPointer && state.IsCursorVisible && !state.HasLeft;
        for (size_t i = 0; i < input.Buttons.size(); ++i) {
            input.Buttons[i] = {.IsHeld = state.MouseButtons.IsHeld(i),
                                .WentDown = state.MouseButtons.WentDown(i),
                                .WentUp = state.MouseButtons.WentUp(i),
                                .DownAt = state.PressPlaces[i],
                                .UpAt = state.ReleasePlaces[i]};
        }
        input.Wheel = state.Wheel;
        const InputSetup& setup = Controls::Setup();
        input.Navigation = {Actions::RawValue(setup.HorizontalAction),
                            Actions::RawValue(setup.VerticalAction)};
        input.Submit = Actions::WentDown(setup.SubmitAction);
        input.SubmitButton = Actions::CauseOf(setup.SubmitAction).value_or(Key::Return);
        input.Cancel = Actions::WentDown(setup.CancelAction) ||
                       (!state.IsTyping && Actions::WentDown(setup.EscapeAction));
        for (const KeyStroke& stroke : state.Strokes) {
            input.Text += stroke.Text;
            // By the letter on the player's own keyboard.
            if (stroke.HasControl && InputElement(stroke.Key).Label() == "A") input.Text += selectAllLetter;
            const auto edit = std::find_if(std::begin(editKeys), std::end(editKeys),
                                           [&](const auto& known) { return known.first == stroke.Key; });
            if (edit != std::end(editKeys)) input.EditKeys.push_back(edit->second);
        }
    }

    void SetTyping(bool isTyping) override {
        DeviceState& state = DeviceState::Get();
        // The key that ended the typing means nothing else.
        if (std::exchange(state.IsTyping, isTyping) && !isTyping) state.Keys.MuteHeld();
    }
};

static_assert(static_cast<int>(PointerButton::Middle) == static_cast<int>(MouseButton::Middle));

}  // namespace

IInterfaceInput& Input::ForInterface() {
    static InterfaceDevices devices;
    return devices;
}

}  // namespace vaylorn
