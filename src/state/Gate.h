#pragma once

#include <variant>

#include "state/IGameState.h"

namespace vaylorn {

/// One flag of the game state, whatever its kind.
class StateFlag {
public:
    template <class Flag>
    StateFlag(Flag IGameState::*flag) : _flag(flag) {}

    bool IsSet(const IGameState& state) const {
        return std::visit([&](auto flag) -> bool { return state.*flag; }, _flag);
    }
    bool operator==(const StateFlag&) const = default;

private:
    std::variant<bool IGameState::*, LinkedFlag IGameState::*, ReactiveProperty<bool> IGameState::*> _flag;
};

/// What keeps the player from something: it is open while none of its flags is set.
class Gate {
public:
    Gate(std::initializer_list<StateFlag> flags) : _flags(flags) {}

    bool IsOpen(const IGameState& state) const;
    Gate With(const Gate& other) const;
    Gate Without(const Gate& other) const;

    /// Of every panel.
    static const Gate& OfPanels();
    /// Of the screens in the two panels of the main view: the same, and whatever else can be open.
    static const Gate& OfScreens();

private:
    std::vector<StateFlag> _flags;
};

}  // namespace vaylorn
