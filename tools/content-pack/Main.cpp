// Reviews all that authors write, and packs the content lists for the game: content-pack ASSETS TO.

#include <cstdio>

#include "app/GameInstaller.h"
#include "content/records/ContentPack.h"
#include "engine/input/InputSetup.h"
#include "engine/start/Engine.h"
#include "game/authoring/AssetReview.h"
#include "game/authoring/BrokenFiles.h"
#include "game/authoring/ContentReview.h"

namespace vaylorn {
namespace {

/// Each step only when the one before found nothing: one mistake should be told once, where it is.
std::vector<std::string> Pack(const std::filesystem::path& assets, const std::filesystem::path& to) {
    std::vector<std::string> broken = FindBrokenFiles(assets);
    if (!broken.empty()) return broken;
    return PackContent(assets / "content", to, [&] {
        Assets::SetFolder(assets);
        Assets::Register<InputSetup>();
        Engine::RegisterTypes();
        GameInstaller::RegisterTypes();
        std::vector<std::string> faults = ReviewAssets();
        Assets::Clear();
        return faults.empty() ? ReviewContent(assets) : faults;
    });
}

}  // namespace
}  // namespace vaylorn

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: content-pack FOLDER-OF-ASSETS FOLDER-FOR-PACKED-LISTS\n");
        return 2;
    }
    try {
        const std::vector<std::string> faults = vaylorn::Pack(argv[1], argv[2]);
        for (const std::string& fault : faults) std::fprintf(stderr, "error: %s\n", fault.c_str());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
