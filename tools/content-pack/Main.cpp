// Reviews the content and packs its lists for the game: content-pack ASSETS TO.

#include <cstdio>

#include "content/records/ContentPack.h"
#include "game/authoring/ContentReview.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: content-pack FOLDER-OF-ASSETS FOLDER-FOR-PACKED-LISTS\n");
        return 2;
    }
    try {
        const std::filesystem::path assets = argv[1];
        const std::vector<std::string> faults =
            vaylorn::PackContent(assets / "content", argv[2], vaylorn::ReviewContent(assets));
        for (const std::string& fault : faults) std::fprintf(stderr, "error: %s\n", fault.c_str());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
