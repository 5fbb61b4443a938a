// Packs the content lists for the game: content-pack FROM TO.

#include <cstdio>

#include "content/records/ContentPack.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: content-pack FOLDER-OF-JSON-LISTS FOLDER-FOR-PACKED-LISTS\n");
        return 2;
    }
    try {
        const std::vector<std::string> faults = vaylorn::PackContent(argv[1], argv[2]);
        for (const std::string& fault : faults)
            std::fprintf(stderr, "%s: error: %s\n", argv[1], fault.c_str());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
