#include "rules/challenges/DiceRoller.h"

#include "engine/base/Random.h"

namespace vaylorn {

DiceRoller& DiceRoller::Instance() {
    static DiceRoller roller;
    return roller;
}

int32_t DiceRoller::Roll(int32_t sides) {
    if (_forcedResult != 0) return _forcedResult;
    if (sides < 0) throw InvalidArgument("a die cannot have " + std::to_string(sides) + " sides");
    return _dice ? _dice(sides) : 1 + GameRandom::Shared().Next(sides);
}

DiceRoller& DiceRoller::SetForcedResult(int32_t result) {
    _forcedResult = result;
    return *this;
}

}  // namespace vaylorn
