#pragma once

namespace vaylorn {

/// What a button was pressed for lately. A press is meant for what was there when the player decided on it: the other
/// half of a double press for what its first half was for, and a button that is in use, as the guns' is, for nothing
/// that has just come by itself.
class ButtonUse {
public:
    /// From one half of a double press to the other at the most. All times are in seconds.
    static constexpr double DoublePress = 0.3;
    /// How long something must stand there before anybody can have read it,
    static constexpr double Reading = 0.15;
    /// until a player has noticed what came by itself,
    static constexpr double Noticing = 0.6;
    /// and until he can't have overlooked it, though he goes on with what he was doing.
    static constexpr double Insisting = 2.2;
    /// Before everything.
    static constexpr double LongAgo = -1e6;

    /// It goes down now.
    void Press(double now) {
        if (now >= _begunAt + DoublePress) _begunAt = now;
        if (now >= _pressedAt + rest) _inUseSince = now;
        _pressedAt = now;
    }
    /// The next press is no other half.
    void EndDoublePress() { _begunAt = LongAgo; }
    /// Whether the last press is the other half of a double press.
    bool IsOtherHalf() const { return _pressedAt > _begunAt; }
    /// Whether the last press can be meant for what came at that time.
    bool IsMeantFor(double since, bool cameByItself) const {
        if (!cameByItself) return _begunAt > since;
        return _pressedAt >= since + (_inUseSince > since ? Noticing : Insisting);
    }

private:
    /// Longer than any gun takes to reload.
    static constexpr double rest = 1.2;

    double _pressedAt = LongAgo;
    double _begunAt = LongAgo;
    /// The first press of those that came without a rest between them.
    double _inUseSince = LongAgo;
};

}  // namespace vaylorn
