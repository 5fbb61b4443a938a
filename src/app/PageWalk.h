#pragma once

#include <array>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// Steers through the open page as a player does, with the arrow keys, or with the D-pad where a gamepad is
/// connected, until each way from each control that it comes to was tried. Logs an error for whatever a click
/// would meet and no way leads to, for what is passed over, and for each press that leaves nothing selected.
/// Ends where it began.
class PageWalk {
public:
    /// Unless it must walk, it leaves out a page that is like one that was walked before.
    explicit PageWalk(bool isMust) : _isMust(isMust) {}

    /// Once in each frame; true when it is done.
    bool Advance();

private:
    /// Where each direction led, by the names of the controls, the last time at the end; empty while it
    /// wasn't tried.
    using Ways = std::array<std::vector<std::string>, 4>;
    struct Press {
        std::string From;
        Direction Way = Direction::Down;
        bool operator==(const Press&) const = default;
    };

    // Each is asked in each frame; the first waits until the page is there.
    bool Begin();
    bool Walk();
    bool End();
    using Stage = bool (PageWalk::*)();
    void Enter(Stage stage);
    bool IsInUse() const;
    /// Down with 1 and up with 0.
    void Push(float value);
    /// Notes where the last press has led.
    void Arrive();
    void ComeTo(const std::string& name);
    /// The next press on the shortest way to one that wasn't tried; nothing when all were.
    std::optional<Press> FindPress();
    /// From where no way leads on, as a click would, to a control that isn't done yet; false when all are.
    bool GoBack();
    void GiveUp(const Press& goal);
    /// What lies between two controls on the way back, but not on the way there.
    void FindPassedOver();
    void Report();
    static std::string Describe(const Press& press);

    bool _isMust;
    bool _isWithGamepad = false;
    Stage _stage = &PageWalk::Begin;
    /// Of the stage.
    int _frame = 0;
    std::string _page;
    /// Since when the page hasn't changed.
    int _stable = 0;
    Ref<GameObject> _start;
    std::map<std::string, Ways> _ways;
    /// Each control that a click would meet, and what was selected when it was first seen.
    std::map<std::string, std::string> _offered;
    std::set<std::string> _deadEnds;
    std::set<std::string> _faults;
    std::optional<Press> _last;
    Press _goal;
    /// How often the way to the goal has led elsewhere than before.
    int _detours = 0;
};

}  // namespace vaylorn
