#pragma once

#include <span>

#include "chart/libraries/SerializedRecords.h"
#include "engine/base/Random.h"

namespace vaylorn {

class GameObject;
class IInputDeviceService;

/// Lines that are shown one below the other.
struct MessageVariant : Described {
    FIELDS(Described, Lines)
    std::vector<std::string> Lines;
};

/// What was picked from a table of messages; without lines, nothing.
struct MessagePick {
    std::vector<std::string> Lines;
    bool IsDated = false;
    /// Whoever doesn't meet these any more would be told something wrong.
    std::vector<SerializedQualityRequirement> Requirements = {};

    bool HoldsFor(const IQualityState& character) const;
};

/// Something that may be said to a character who meets the requirements.
struct MessageEntry : Described {
    FIELDS(Described, Weight, Requirements, Variants, IsPreferred, IsDated)
    int32_t Weight = 10;
    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<MessageVariant> Variants;
    /// Goes before all that are not.
    bool IsPreferred = false;
    bool IsDated = false;

    bool IsAvailableFor(const IQualityState& character) const;
    MessagePick PickVariant(IRandomSource& random) const;
};

/// A condition of data assets on one quality.
struct QualityCondition : Described {
    FIELDS(Described, QualityId, MinLevel, MaxLevel, RejectsUnheld, RejectsHeld)
    int32_t QualityId = 0;
    /// -1 for no bound.
    int32_t MinLevel = -1;
    int32_t MaxLevel = -1;
    /// Whatever the level: the quality must be among those that are held, or must not.
    bool RejectsUnheld = false;
    bool RejectsHeld = false;

    bool Evaluate(IQualityRepository& qualities, const IQualityState& subject,
                  std::span<const int32_t> heldIds) const;
};

class GameUtilities {
public:
    /// "14th of March 1905" for day 0; the short form leaves the year out.
    static std::string FormatGameDate(int32_t day, bool isLong);
    /// "On the 14th of March: …".
    static std::string FormatGameDateWith(const std::string& text, int32_t day);
    /// Towards zero; a negative count cuts places before the point.
    static float TruncateToDecimals(float value, int32_t decimals);
    /// False for an object that is gone.
    static bool HasTag(const Ref<GameObject>& object, std::string_view tag);

    /// By weight, among the messages about the quality that the character meets.
    static MessagePick PickEntry(const std::vector<MessageEntry>& table, IRandomSource& random,
                                 const IQualityState& character, const Quality& about);
    /// By weight, among all that the character meets; preferred ones first.
    static MessagePick PickEntryByKey(const std::vector<MessageEntry>& table, IRandomSource& random,
                                      const IQualityState& character);
    /// Puts the keys and buttons of the player's device in the place of tokens such as "[scout]".
    static std::string ReplaceActionTokens(std::string text, const IInputDeviceService& input);
    /// With its brackets.
    static bool IsActionToken(std::string_view token);
};

}  // namespace vaylorn
