#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the story screen says of its own: texts/Story.
class StoryTexts final : public Asset {
public:
    FIELDS(Asset, Choose, Details, Back, Leave, GoOn, Refused, Odds, OddsHint, Lacking, Locked, Failed)

    static const StoryTexts& Get();

    // Prompts.
    std::string Choose;
    /// Explains what a choice asks for.
    std::string Details;
    std::string Back;

    // Buttons below a page.
    /// Before anything was chosen.
    std::string Leave;
    std::string GoOn;

    /// Title of the message that says why something can't be done.
    std::string Refused;
    /// The quality that is tested, the odds in words, and in percent.
    std::string Odds;
    /// The quality, and the odds in percent.
    std::string OddsHint;
    /// A price, and the quality that there is not enough of.
    std::string Lacking;
    /// Of a choice without a requirement that says it.
    std::string Locked;
    /// After an error.
    std::string Failed;
};

}  // namespace vaylorn
