#include "engine/assets/Texture.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;
using testing::SizeIs;

/// Each pixel another colour, some of them transparent.
Texture MakePicture(int32_t width, int32_t height) {
    Texture picture(width, height);
    for (size_t i = 0; i < picture.Bytes().size(); ++i) picture.Bytes()[i] = static_cast<uint8_t>(i * 37);
    return picture;
}

class Poster : public Asset {
public:
    FIELDS_HERE(Asset, Picture)
    Ref<Texture> Picture;
};

class TextureTest : public EngineTest {
protected:
    TextureTest() {
        RegisterTextures();
        Assets::Register<Poster>();
    }
};

TEST_F(TextureTest, ComesBackFromPngAsItWas) {
    const Texture picture = MakePicture(5, 3);
    Texture read;
    const uint32_t version = read.Version();
    ASSERT_TRUE(read.DecodePng(picture.EncodePng()));
    EXPECT_EQ(read.Size(), picture.Size());
    EXPECT_TRUE(std::ranges::equal(read.Bytes(), picture.Bytes()));
    EXPECT_NE(read.Version(), version);
}

TEST_F(TextureTest, StaysAsItIsWhenAFileIsBroken) {
    const std::string png = MakePicture(40, 40).EncodePng();
    std::string huge = png;
    huge.replace(16, 8, std::string("\0\0\x3f\xff\0\0\x3f\xff", 8));
    Texture picture = MakePicture(2, 2);
    const std::vector<uint8_t> before(picture.Bytes().begin(), picture.Bytes().end());
    for (const std::string& broken : {std::string(), std::string("no picture"), png.substr(0, 30),
                                      png.substr(0, png.size() / 2), huge, Texture(2049, 1).EncodePng()}) {
        EXPECT_FALSE(picture.DecodePng(broken));
    }
    EXPECT_TRUE(std::ranges::equal(picture.Bytes(), before));
}

TEST_F(TextureTest, AFileIsDecodedWhenItsPixelsAreAskedFor) {
    const Texture picture = MakePicture(7, 4);
    for (const bool isReadAhead : {false, true}) {
        WriteAsset("Ship.png", MakePicture(7, 4).EncodePng().substr(0, 40));
        const std::unique_ptr<Texture> read = Texture::Open(AssetFolder / "Ship.png");
        ASSERT_TRUE(read);
        EXPECT_EQ(read->Size(), picture.Size());
        const uint32_t version = read->Version();
        WriteAsset("Ship.png", picture.EncodePng());
        if (isReadAhead) read->ReadAhead();
        EXPECT_TRUE(std::ranges::equal(std::as_const(*read).Bytes(), picture.Bytes()));
        EXPECT_EQ(read->Version(), version);
    }
}

TEST_F(TextureTest, PixelsEndAtTheBorder) {
    Texture picture(2, 2);
    picture.SetPixel(1, 0, {1, 0.5f, 0, 1});
    picture.SetPixel(2, 0, {1, 1, 1, 1});
    EXPECT_EQ(picture.GetPixel(9, -3).R, 1);
    EXPECT_NEAR(picture.GetPixel(1, 0).G, 0.5f, 0.01f);
    EXPECT_EQ(picture.GetPixel(0, 1).A, 0);
    EXPECT_THROW(Texture(-1, 4), InvalidArgument);
}

TEST_F(TextureTest, TellsWhichRowsAreNew) {
    Texture picture(4, 10);
    const auto take = [&](uint32_t known) {
        const auto [first, end] = picture.TakeChanges(known);
        return std::pair(first, end);
    };
    EXPECT_EQ(take(0), std::pair(0, 10));
    uint32_t known = picture.Version();
    picture.Apply(6, 2);
    picture.Apply(3, 1);
    EXPECT_EQ(take(known), std::pair(3, 8));
    const uint32_t old = std::exchange(known, picture.Version());
    picture.Apply(9, 1);
    EXPECT_EQ(take(old), std::pair(0, 10)) << "for one who missed a change";
    picture = Texture(4, 10);
    EXPECT_EQ(take(known), std::pair(0, 10)) << "for another picture in its place";
}

TEST_F(TextureTest, CopiesAPartAlsoBeyondTheBorder) {
    const Texture picture = MakePicture(5, 4);
    const std::unique_ptr<Texture> part = picture.CopyArea(3, -1, 4, 3);
    EXPECT_EQ(part->Size(), (Vec2F{4, 3}));
    EXPECT_EQ(part->GetPixel(0, 1), picture.GetPixel(3, 0));
    EXPECT_EQ(part->GetPixel(1, 2), picture.GetPixel(4, 1));
    EXPECT_EQ(part->GetPixel(0, 0).A, 0);
    EXPECT_EQ(part->GetPixel(2, 2).A, 0);
}

TEST_F(TextureTest, MissingAndBrokenFilesAreOneWarningAndAStandIn) {
    WriteAsset("pictures/Good.png", MakePicture(7, 4).EncodePng());
    WriteAsset("pictures/Broken.png", "no picture");
    const std::string png = MakePicture(40, 40).EncodePng();
    WriteAsset("pictures/Torn.png", png.substr(0, png.size() / 2));
    WriteAsset("data/Missing.json", R"({"type": "Poster", "Picture": "pictures/Lost"})");
    WriteAsset("data/Broken.json", R"({"type": "Poster", "Picture": "pictures/Broken"})");
    WriteAsset("data/Torn.json", R"({"type": "Poster", "Picture": "pictures/Torn"})");
    EXPECT_EQ(Assets::Load<Texture>("pictures/Good")->Width(), 7);
    for (const char* poster : {"data/Missing", "data/Broken", "data/Torn"}) {
        const LogCapture log;
        const Ref<Texture> picture = Assets::Load<Poster>(poster)->Picture;
        ASSERT_TRUE(picture);
        EXPECT_GT(picture->GetPixel(0, 0).A, 0);
        ASSERT_THAT(log.Lines, SizeIs(1));
        EXPECT_EQ(log.Lines[0].Kind, LogKind::Warning);
        EXPECT_THAT(log.Text(), HasSubstr("stand-in"));
    }
    EXPECT_FALSE(Assets::Find<Texture>("pictures/Lost"));
}

}  // namespace
}  // namespace vaylorn
