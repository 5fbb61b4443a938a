#pragma once

#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/input/InterfaceInput.h"
#include "engine/platform/Application.h"
#include "support/EngineTest.h"

namespace vaylorn {

/// An engine with recorded input and with a few actions of the test's own.
class InputTest : public EngineTest {
protected:
    static constexpr int32_t Turn = 0;
    static constexpr int32_t Fire = 7;
    static constexpr int32_t Open = 17;

    explicit InputTest(
        std::string_view setup = R"({"type": "InputSetup", "AxisSensitivity": 5, "AxisGravity": 2,
        "HorizontalAction": 0, "SubmitAction": 17, "Actions": [
        {"Id": 0, "Name": "Turn", "IsAxis": true, "IsSteering": true, "Keys": ["D", "-A", "Left Stick X"]},
        {"Id": 7, "Name": "Fire", "Keys": ["Space", "Right Trigger"]},
        {"Id": 17, "Name": "Open", "Keys": ["Return", "A Button"]}]})") {
        WriteAsset("data/Input.json", setup);
        Application::SetUserFolder(AssetFolder / "user");
        Input::Start(false);
    }
    ~InputTest() override { Input::Stop(); }

    /// Plays steps as recordings have them, for as many frames as they take and at least one.
    void Do(const std::string& steps) {
        WriteAsset("steps", steps);
        InputScript::Play(AssetFolder / "steps");
        do {
            RunFrames();
        } while (InputScript::IsPlaying());
    }
};

}  // namespace vaylorn
