#pragma once

#include <optional>

#include "chart/IGameConfiguration.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/graphics/WorldText.h"
#include "state/IGameState.h"

namespace vaylorn {

/// A text in the world that appears beside something, stays for a while and fades away.
class WorldTextPopup : public Component {
public:
    FIELDS(Component, Label, Box, Shadow, ShownColour, HiddenColour, GoesAlong)

    Ref<WorldText> Label;
    /// As large as the text.
    Ref<BoxCollider> Box;
    /// Optional. Lies under the text, which can then be read over a lit quay, or over another text.
    Ref<SpriteRenderer> Shadow;
    Colour ShownColour = {0.87f, 0.87f, 0.87f, 1};
    Colour HiddenColour = {0.87f, 0.87f, 0.87f, 0};
    /// It keeps its place beside the anchor, so that it can be read under way.
    bool GoesAlong = false;

    /// Beside the anchor, where nothing is in its way, unless a position is given. False, and nothing
    /// changes, when there is no room.
    bool Show(const Ref<Transform>& anchor, const std::string& text, std::optional<Vec3F> position = {});
    void Hide();
    /// It goes early when this no longer holds; empty for always.
    void ShowWhile(std::function<bool()> holds) { _holds = std::move(holds); }
    /// Once, when the text that is shown now has faded away; not when it is hidden or replaced before.
    void WhenFinished(std::function<void()> action) { _whenFinished.push_back(std::move(action)); }

    void Awake() override;
    void LateUpdate() override;
    void OnDisable() override { Hide(); }

private:
    std::optional<Vec3F> FindPosition(const Transform& anchor) const;
    /// The text fits there.
    bool IsFree(Vec2F point) const;
    bool MeetsText(Vec2F point) const;
    /// To a free side of the anchor, when a text that stands in the world comes near.
    void StepAside();
    void FitShadow() const;
    Routine FadeInAndOut();
    Routine Fade(Colour from, Colour to);

    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _state{this};
    Ref<Transform> _anchor;
    Vec3F _offset;
    Vec3F _wantedOffset;
    double _nextLook = 0;
    Subscription _transition;
    std::vector<std::function<void()>> _whenFinished;
    std::function<bool()> _holds;
};

}  // namespace vaylorn
