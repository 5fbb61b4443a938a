#pragma once

#include "engine/render/Camera.h"

namespace vaylorn {

/// The game is composed for 16:9: keeps its object's camera in that shape, with black bars where the window
/// has another.
class AspectLetterbox final : public Component {
public:
    FIELDS(Component)

    static constexpr float Aspect = 16.0f / 9;

    /// For devices that draw badly into a part of the screen: the cameras share a picture of the right shape
    /// instead, which is shown behind the interface.
    static inline bool UseRenderTexture = false;
    static bool HasRenderTexture();
    /// Empty unless such a picture is used.
    static Ref<Texture> GetRenderTexture();
    /// The largest picture of the shape that fits the screen.
    static std::unique_ptr<Texture> MakeFittingTexture();

    static void ApplyAll();
    static void Apply(Camera& camera);
    /// True when the screen has another size than last time.
    static bool EnsureUpToDate();

    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    static void Rebuild();
    static void ShowBars(bool areShown);
    static void ShowSharedTexture();
};

}  // namespace vaylorn
