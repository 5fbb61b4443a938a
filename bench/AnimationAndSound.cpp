#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/time/FrameLoop.h"
#include "presentation/animation/SpriteFrameAnimation.h"

namespace vaylorn {
namespace {

namespace fs = std::filesystem;

/// A graph as a ship has it: leaning by a parameter, a loop with curves, and ways out by triggers.
Ref<AnimationGraph> ShipGraph() {
    const fs::path folder = fs::temp_directory_path() / "vaylorn-bench";
    fs::create_directories(folder);
    std::ofstream(folder / "Ship.json") << R"({"type": "AnimationGraph",
        "Parameters": {"Turn": 0, "Thrust": 0, "Moving": 0}, "Triggers": ["Hit", "Fire", "Die"],
        "Layers": [{"States": {"Idle": {"Transitions": [{"To": "Moving", "When": ["Moving"]}]},
            "Moving": {"Length": 1, "Loops": true, "Transitions": [{"To": "Idle", "When": ["!Moving"]}],
                "Curves": {"Transform.Position.X": [[0, 0], [1, 5]], "Transform.Position.Y": [[0, 0], [1, 5]],
                           "Transform.Scale.X": [[0, 1], [0.5, 2], [1, 1]], "Transform.Angle": [[0, 0], [1, 9]]}}},
            "FromAny": [{"To": "Idle", "When": ["Hit"]}, {"To": "Idle", "When": ["Die"]}]}]})";
    Assets::SetFolder(folder);
    RegisterAnimationTypes();
    return Assets::Load<AnimationGraph>("Ship");
}

/// A thousand animators that stand still, or move four fields and are told three parameters in each frame.
void Animators(benchmark::State& state) {
    const Ref<AnimationGraph> graph = ShipGraph();
    const bool isMoving = state.range(0) != 0;
    std::vector<Ref<Animator>> animators;
    for (int i = 0; i < 1'000; ++i) {
        Animator& animator = World::Get().Create("ship").Add<Animator>();
        animator.Graph = graph;
        animators.emplace_back(animator);
    }
    for (auto _ : state) {
        for (const Ref<Animator>& animator : animators) {
            if (!isMoving) continue;
            animator->SetFloat("Turn", 0.5f);
            animator->SetFloat("Thrust", 1);
            animator->SetBool("Moving", true);
        }
        FrameLoop::Get().RunFrame(0.016f);
    }
    World::Get().Clear();
    Assets::Clear();
}
BENCHMARK(Animators)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// As many small creatures as several schools have.
void FrameAnimations(benchmark::State& state) {
    const auto picture = Assets::Add("frame", std::make_unique<Sprite>()).As<Sprite>();
    for (int i = 0; i < 1'000; ++i) {
        GameObject& object = World::Get().Create("fish");
        object.SetActive(false);
        object.Add<SpriteRenderer>();
        SpriteFrameAnimation& animation = object.Add<SpriteFrameAnimation>();
        animation.Frames.assign(8, picture);
        object.SetActive(true);
        animation.SetPaused(false);
    }
    for (auto _ : state) FrameLoop::Get().RunFrame(0.016f);
    World::Get().Clear();
    Assets::Clear();
}
BENCHMARK(FrameAnimations)->Unit(benchmark::kMicrosecond);

/// The longest sound there is. To be started in the project's folder.
void LoadMusic(benchmark::State& state) {
    for (auto _ : state) AudioClip::FromFile("assets/sounds/music/Voyage.ogg")->Samples();
}
BENCHMARK(LoadMusic)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
