#include "presentation/effects/EdgeMeshBuilder.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

class GroundTest : public EngineTest {
protected:
    GroundTest() {
        Ground.PointCount = 3;
        Ground.HeightScale = 1;
        Ground.UnitsPerCurveTime = 10;
    }

    GameObject& Object = World::Get().Create("Ground");
    EdgeMeshBuilder& Ground = Object.Add<EdgeMeshBuilder>();
    const EdgeCollider& Edge = Object.Add<EdgeCollider>();
    Texture Grass{32, 64};
};

TEST_F(GroundTest, GroundFollowsItsProfile) {
    Ground.Profile = Curve::Linear(0, 0, 1, 4);
    RunFrames(1);
    EXPECT_THAT(Edge.Points, ElementsAre(Vec2F{0, 0}, Vec2F{5, 2}, Vec2F{10, 4}));
    EXPECT_EQ(Ground.EndPoint(), Vec3F(10, 4));
    const Mesh& mesh = Ground.BuiltMesh();
    EXPECT_THAT(mesh.Vertices, ElementsAre(Vec3F(0, 0), Vec3F(0, -5), Vec3F(5, 2), Vec3F(5, -5), Vec3F(10, 4),
                                           Vec3F(10, -5)));
    EXPECT_THAT(mesh.TexturePositions, ElementsAre(Vec2F{0, 1}, Vec2F{0, 0}, Vec2F{0.5f, 1}, Vec2F{0.5f, 0},
                                                   Vec2F{1, 1}, Vec2F{1, 0}));
    EXPECT_THAT(mesh.Triangles, ElementsAre(2, 4, 5, 5, 3, 2, 0, 2, 3, 3, 1, 0));
}

TEST_F(GroundTest, ItsBorderHangsOneTextureDeep) {
    Material look;
    look.Textures[Material::MainTexture].Texture = Grass;
    Object.Add<MeshRenderer>().Materials = {look};
    Ground.UvMode = StripUvMode::Tiled;
    RunFrames(1);
    EXPECT_EQ(Ground.EndPoint(), Vec3F(10, 0)) << "without a profile it is level";
    const Ref<Transform> border = Ground.GetTransform().FindChild("Edge");
    EXPECT_NEAR(border->Position.Y, 0.1f, 1e-6f);
    const Mesh& mesh = *border->Object().Get<MeshRenderer>()->Mesh;
    EXPECT_THAT(mesh.Vertices[0], Vec3F(0, 0));
    EXPECT_THAT(mesh.Vertices[1], Vec3F(0, -2));
    EXPECT_EQ(Ground.BuiltMesh().TexturePositions[5], Vec2F(10, -2.5f));

    Ground.SetPoints({{0, Ground.BottomY}, {5, Ground.BottomY}, {10, 0}});
    EXPECT_THAT(mesh.Vertices[3], Vec3F(5, Ground.BottomY - 2))
        << "also where the profile touches the bottom";
    Ground.Initialise(3, false, 0);
    EXPECT_TRUE(mesh.Vertices.empty());
}

TEST_F(GroundTest, OnePointMakesNoGround) {
    Ground.PointCount = 1;
    RunFrames(1);
    EXPECT_EQ(Ground.BuiltMesh().Vertices.size(), 2u);
    EXPECT_TRUE(Ground.BuiltMesh().Triangles.empty());
}

}  // namespace
}  // namespace vaylorn
