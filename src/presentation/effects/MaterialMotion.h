#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Lets the surface beside it grow brighter and back.
class MaterialColorPulse final : public Component {
public:
    FIELDS(Component, Speed)

    float Speed = 1;

    void Start() override;
    void Update() override;

private:
    Ref<Renderer> _renderer;
    Colour _baseColour;
};

/// Moves the texture of the surface beside it: water, smoke.
class UvScroller final : public Component {
public:
    FIELDS(Component, MaterialIndex, Speed, TextureName)

    int32_t MaterialIndex = 0;
    /// Textures a second.
    Vec2F Speed = {1, 0};
    std::string TextureName = Material::MainTexture;

    void Update() override;

private:
    Vec2F _offset;
};

/// Hands two numbers, which an animation may change, to a surface that others may share.
class MaterialFloatDriver final : public Component {
public:
    // Names in the surface.
    static constexpr const char* FirstNumber = "First";
    static constexpr const char* FirstPartNumber = "FirstPart";
    static constexpr const char* SecondNumber = "Second";

    FIELDS(Component, ValueA, ValueB, Target)

    float ValueA = 0;
    float ValueB = 0;
    Ref<GameObject> Target;

    void Start() override;
    void Update() override;

private:
    Ref<Renderer> _renderer;
};

}  // namespace vaylorn
