#include "narrative/above/ICharacterProvider.h"
#include "support/GameTest.h"

namespace vaylorn {
namespace {

namespace fs = std::filesystem;

enum class Harm { Gone, Emptied, Folder };

struct Damage {
    const char* Path;
    Harm What;
    /// What the player does on the title, and what must come of it.
    const char* Steps;
};

constexpr const char* sailsOn = "click Continue\nwait 900 object GaugeView\n";
constexpr const char* isToldOfTheOlderSave =
    "click Continue\nwait 60 text the one before it\nframes 20\ntap Return\nwait 900 object GaugeView\n";
constexpr const char* seesTheList = "click Stored voyages\nwait 60 text Ida Harrow\nwait 1 object Back\n";

/// A player with one voyage, saved twice, whose files have come to harm.
class DamagedFilesTest : public GameTest, public testing::WithParamInterface<Damage> {};

TEST_P(DamagedFilesTest, TheGameGoesOnOrSaysWhyNot) {
    StartGame();
    auto& characters = Services.Resolve<ICharacterProvider>();
    characters.StartNewCharacter("Ida Harrow", true, "voyage-1", false);
    characters.SaveCurrent();
    characters.SaveCurrent();
    const fs::path path = User.Path / "storage" / GetParam().Path;
    fs::remove_all(path);
    fs::create_directories(GetParam().What == Harm::Folder ? path : path.parent_path());
    if (GetParam().What == Harm::Emptied) std::ofstream{path};

    const LogCapture log;
    EnterScene(SceneNames::Title);
    Play("frames 5\nwait 60 object Quit\nframes 70\n");
    Play(GetParam().Steps);
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:"))) << GetParam().Path;
}

INSTANTIATE_TEST_SUITE_P(
    , DamagedFilesTest,
    testing::Values(Damage{"sessions/voyage-1/state.json", Harm::Emptied, isToldOfTheOlderSave},
                    Damage{"sessions/voyage-1/state.json", Harm::Gone, isToldOfTheOlderSave},
                    Damage{"sessions/voyage-1/summary.json", Harm::Emptied, sailsOn},
                    Damage{"sessions/voyage-1/summary.json", Harm::Folder, sailsOn},
                    Damage{"pictures/voyage-1.png", Harm::Folder, seesTheList},
                    Damage{"pictures", Harm::Emptied, sailsOn},
                    Damage{"sessions", Harm::Emptied,
                           "click New game\nwait 90 object With heirs\nframes 60\nclick With heirs\n"
                           "wait 60 text could not be begun\n"}));

using FirstStartTest = GameTest;

TEST_F(FirstStartTest, NeedsNoVersionFile) {
    fs::create_directories(User.Path / "storage/content/version.txt");
    std::ofstream{User.Path / "storage/content/Quality.bytes"};
    const LogCapture log;
    StartGame();
    EXPECT_THAT(log.Text(), testing::HasSubstr("version.txt"));
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("steps:")));
}

}  // namespace
}  // namespace vaylorn
