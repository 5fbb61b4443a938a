#pragma once

#include "chart/GameConfiguration.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "presentation/above/IMusicDirector.h"
#include "state/SettingsDefaults.h"
#include "support/StubVessel.h"
#include "ui/flow/ScreensTest.h"
#include "ui/menus/MenuTypes.h"
#include "ui/menus/PauseMenuPresenter.h"
#include "ui/menus/options/GraphicsOptionsPresenter.h"

namespace vaylorn {

/// A player before the pause menu and the options.
class MenusTest : public ScreensTest {
protected:
    MenusTest() {
        Services.BindInstance(Vessel).As<IVesselProvider>();
        BindMenuServices(Services);
        Pause();
    }

    PauseMenuPresenter& Pause() { return Services.Resolve<PauseMenuPresenter>(); }
    /// The game lies paused below them.
    void OpenOptions() {
        Play("tap Escape\n");
        Click("Options");
        // Or the next click would count as the other half of this one.
        Play("frames 20\n");
    }

    /// Empty when nothing on the screen says that.
    Ref<Label> FindText(const std::string& text) {
        for (const Ref<Label>& label : Frame().GetAllInChildren<Label>()) {
            if (label->Text() == text) return label;
        }
        return nullptr;
    }
    bool Shows(const std::string& text) { return bool(FindText(text)); }
    static std::string MiddleOf(const Component& shown) {
        const auto& rect = static_cast<const RectTransform&>(shown.GetTransform());
        const Vec3F middle = rect.ToWorld().Apply(rect.Rect().Center());
        return std::to_string(static_cast<int>(middle.X)) + " " + std::to_string(static_cast<int>(middle.Y));
    }
    void Click(const Component& shown) { Play("click " + MiddleOf(shown)); }
    void Click(const std::string& text) {
        const Ref<Label> label = FindText(text);
        ASSERT_TRUE(label) << text;
        Click(*label);
    }
    std::string SelectedText() {
        const Ref<GameObject> selected = UiSelection::GetSelected();
        const Ref<Label> label = selected ? selected->GetInChildren<Label>() : nullptr;
        return label ? label->Text() : "";
    }

    StubVessel Vessel;
};

}  // namespace vaylorn
