#pragma once

#include "engine/text/Font.h"
#include "support/EngineTest.h"

namespace vaylorn {

/// An engine test with the game's fonts.
class FontTest : public EngineTest {
protected:
    FontTest() {
        std::filesystem::create_directories(AssetFolder / "fonts");
        for (const char* name : {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf"}) {
            std::filesystem::create_symlink(std::filesystem::absolute("assets/fonts") / name,
                                            AssetFolder / "fonts" / name);
        }
        RegisterFonts();
    }
};

}  // namespace vaylorn
