#pragma once

#include <cstdint>
#include <functional>

namespace vaylorn {

/// The shared dice of challenges and expressions; they draw from the game's random source.
class DiceRoller {
public:
    static DiceRoller& Instance();

    /// From 1 to `sides`, both included; 1 for no sides. Throws `InvalidArgument` for a negative number.
    int32_t Roll(int32_t sides);

    /// Every roll gives this result, whatever the sides; 0 lets the dice roll again.
    DiceRoller& SetForcedResult(int32_t result);
    DiceRoller& ClearForcedResult() { return SetForcedResult(0); }
    /// Replaces the dice; an empty function brings them back.
    void SetDice(std::function<int32_t(int32_t sides)> dice) { _dice = std::move(dice); }

private:
    std::function<int32_t(int32_t sides)> _dice;
    int32_t _forcedResult = 0;
};

}  // namespace vaylorn
