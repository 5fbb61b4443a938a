#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

class Quality;

/// What the numbers in `Quality.Category` stand for, and the sets of them that get special treatment.
class CategoryCodes {
public:
    /// In the order of their names.
    static std::vector<int32_t> AllCodes();
    /// The number itself for a code without a name.
    static std::string NameOf(int32_t code);
    /// As the player reads it; a thing that can be counted has names of its own.
    static std::string DisplayNameOf(int32_t code);
    static std::string DisplayNameOf(int32_t code, const Quality& quality);

    /// Changes only while protected changes are allowed.
    static bool IsInSetOfSixA(int32_t code);
    /// Holds others without being a container.
    static bool IsInSetOfSixB(int32_t code);
    /// Gained once, and taken off only by force.
    static bool IsInSetOfFourA(int32_t code);
    /// Tells the story so far.
    static bool IsInSetOfTwentyFour(int32_t code);
    /// May be shown at all.
    static bool IsInSetOfThirtyNine(int32_t code);
    /// Weighs on the character.
    static bool IsInSetOfFourB(int32_t code);
    /// Belongs to the character.
    static bool IsInSetOfEighteen(int32_t code);
    /// False for levels that are told in words alone.
    static bool IsNotInSetOfFourC(int32_t code);

    // Kinds of holders, as in `Quality.Number6`.

    static bool IsInKindSetA(int32_t kind);
    static bool IsInKindSetB(int32_t kind);
    static std::string DescribeKind(int32_t kind);
};

}  // namespace vaylorn
