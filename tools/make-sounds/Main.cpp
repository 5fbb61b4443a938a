// Makes all sounds of the sample world: `make-sounds assets/sounds`, or `make-sounds assets/sounds Horn` only
// those whose names contain the word.

#include <cstdio>
#include <exception>
#include <filesystem>

#include "Recipes.h"

namespace {

struct Folder {
    const char* Name;
    /// Of the files: noise bears more losses than notes do.
    double Quality;
    /// What the game's volume takes away at first, in decibels.
    double Volume;
    std::vector<sounds::Recipe> Recipes;
};

}  // namespace

int main(int count, char** arguments) {
    using namespace sounds;
    if (count < 2 || count > 3) {
        std::fprintf(stderr, "usage: make-sounds FOLDER [NAME]\n");
        return 1;
    }
    const std::filesystem::path root = arguments[1];
    const std::string wanted = count == 3 ? arguments[2] : "";
    const Folder folders[] = {{"music", 0.1, 9, MusicRecipes()},
                              {"ui", 0.2, 0, InterfaceRecipes()},
                              {"world", 0.05, 0, WorldRecipes()},
                              {"world/vessel", 0.05, 0, VesselRecipes()}};
    try {
        for (const Folder& folder : folders) {
            std::filesystem::create_directories(root / folder.Name);
            for (const Recipe& recipe : folder.Recipes) {
                const std::string name = recipe.Name;
                if (name.find(wanted) == std::string::npos) continue;
                Track track = recipe.Make();
                track.SetLoudness(recipe.Loudness + folder.Volume);
                track.Write(root / folder.Name / (name + ".ogg"), folder.Quality);
            }
        }
        // Stands in for sounds that are missing.
        Track(0.1).Write(root / "Silence.ogg", 0);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
