#include "presentation/SoundTest.h"
#include "presentation/effects/PhysicsDebris.h"

namespace vaylorn {
namespace {

class DebrisTest : public SoundTest {
protected:
    PhysicsDebrisPiece& Throw(int32_t kind, Vec2F velocity) {
        GameObject& object = World::Get().Create("Piece");
        PhysicsDebrisPiece& piece = object.Add<PhysicsDebrisPiece>();
        piece.Kind = kind;
        piece.ScoreValue = 10;
        object.Add<RigidBody>().Velocity = velocity;
        object.Add<AudioSource>().Clip = MakeClip(1);
        return piece;
    }

    CircleCollider& Wall = World::Get().Create("Wall").Add<CircleCollider>();
    DebrisCollector& Basket = World::Get().Create("Basket").Add<DebrisCollector>();
    CircleCollider& Rim = Basket.Object().Add<CircleCollider>();
};

TEST_F(DebrisTest, PiecesAreCountedByTheirKind) {
    Label& label = World::Get().Create("Count").Add<Label>();
    CollectedCountLabels& labels = Basket.Object().Add<CollectedCountLabels>();
    labels.Collector = Basket;
    labels.Labels = {label};
    for (const int32_t kind : {0, 1, 1, 2}) {
        const Ref<PhysicsDebrisPiece> piece = Throw(kind, {});
        piece->OnCollisionEnter({Rim, nullptr, {}});
        EXPECT_FALSE(piece);
    }
    EXPECT_EQ(Basket.FirstKindCount(), 1);
    EXPECT_EQ(Basket.SecondKindCount(), 2);
    EXPECT_EQ(Basket.TotalValue(), 40);
    RunFrames(1);
    EXPECT_EQ(label.Text(), "3");
}

TEST_F(DebrisTest, OnlyFastPiecesAreHeard) {
    for (const auto& [speed, isHeard] : {std::pair(1.0f, false), {1.1f, true}}) {
        PhysicsDebrisPiece& piece = Throw(0, {speed, 0});
        piece.OnCollisionEnter({Wall, nullptr, {}});
        EXPECT_TRUE(piece.IsAlive());
        EXPECT_EQ(piece.Get<AudioSource>()->IsPlaying(), isHeard);
        EXPECT_EQ(piece.Get<RigidBody>()->GravityScale, 1) << "what was touched falls";
        piece.Release();
        EXPECT_EQ(piece.Get<RigidBody>()->Velocity, Vec2F::Zero);
    }
}

}  // namespace
}  // namespace vaylorn
