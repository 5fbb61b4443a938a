#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace vaylorn {

/// The categories of qualities that code tells apart.
namespace Categories {
inline constexpr int32_t Officer = 106, Papers = 150, Cargo = 200, Skill = 1000, Progress = 5000;
inline constexpr int32_t Errand = 5002, Rumour = 5004, Attention = 5025, Condition = 5050, Hardship = 5100;
inline constexpr int32_t Luck = 5200, Experience = 5500, Account = 6000, Ambition = 7000, Quirk = 8000;
inline constexpr int32_t Port = 9000, Habit = 34000, Region = 36000, Favour = 37000;
/// Never told of.
inline constexpr int32_t Hidden = 6661;
/// Can't be thrown overboard.
inline constexpr int32_t FixedCargo = 18000;
inline constexpr int32_t Journal = 35000;
/// The steps of a story in the journal.
inline constexpr int32_t JournalEntry = 40000;
// The slots of a ship, and what fits into them.
inline constexpr int32_t EngineRoom = 70004, Plating = 70005, Bridge = 70006;
inline constexpr int32_t LightWeapon = 70007, HeavyWeapon = 70008, Scout = 70009, SpecialFitting = 70010;
}  // namespace Categories

/// The categories of qualities, their names, and the groups of them that rules and texts treat alike.
class CategoryCodes {
public:
    /// In the order of their names.
    static std::vector<int32_t> AllCodes();
    static std::string NameOf(int32_t code);
    static std::string DisplayNameOf(int32_t code);
    /// `kind` is the quality's `Number7`.
    static std::string DisplayNameOf(int32_t code, int32_t kind);
    /// Of a quality's `Number7`.
    static std::string DescribeKind(int32_t kind);

    /// Of a quality's `Number7`.
    static bool IsOwnedKind(int32_t kind);
    static bool IsKnownKind(int32_t kind);

    /// Don't change while the character's changes are held.
    static bool IsProtected(int32_t code);
    static bool IsMeasureOfCondition(int32_t code);
    /// And never taken off unless forced.
    static bool IsGainedOnce(int32_t code);
    static bool IsPossession(int32_t code);
    static bool IsShownOnSheet(int32_t code);
    static bool IsToldInOwnWords(int32_t code);
    static bool IsMarkOfStory(int32_t code);
    /// The slots of a ship, each named by a category.
    static constexpr bool IsSlotKind(int32_t code) {
        return code >= Categories::EngineRoom && code <= Categories::SpecialFitting;
    }
    /// False for milestones, whose levels are told in words.
    static bool HasNumberedLevels(int32_t code);
};

}  // namespace vaylorn
