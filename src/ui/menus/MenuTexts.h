#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// A line of the list of keys. An axis has one for each way.
struct KeyRowText : Described {
    FIELDS(Described, Action, IsNegative, Label)

    int32_t Action = 0;
    bool IsNegative = false;
    std::string Label;
};

struct KeyGroupText : Described {
    FIELDS(Described, Heading, Rows)

    std::string Heading;
    std::vector<KeyRowText> Rows;
};

struct PauseTexts : Described {
    FIELDS(Described, Title, Resume, Options, Report, SaveAndQuit, OnlyInPort, Quit, SaveAndQuitQuestion,
           QuitQuestion, QuitSoonQuestion, Stay, SaveFailed, CloseFailedTitle, CloseFailed, TryAgain)

    std::string Title;
    std::string Resume;
    std::string Options;
    std::string Report;
    std::string SaveAndQuit;
    /// Why it is switched off.
    std::string OnlyInPort;
    std::string Quit;
    std::string SaveAndQuitQuestion;
    /// 0 the minutes since the voyage was saved.
    std::string QuitQuestion;
    /// In the first minute.
    std::string QuitSoonQuestion;
    std::string Stay;
    /// 0 the reason.
    std::string SaveFailed;
    /// The same for whoever closes the window.
    std::string CloseFailedTitle;
    std::string CloseFailed;
    std::string TryAgain;
};

struct DisplayTexts : Described {
    FIELDS(Described, Title, Resolution, FullScreen, LargeText, MovingDepths, Textures, VerticalSync, Apply,
           Defaults, Off, On, Normal, Large, Reduced, Waits)

    std::string Title;
    std::string Resolution;
    std::string FullScreen;
    std::string LargeText;
    std::string MovingDepths;
    std::string Textures;
    std::string VerticalSync;
    std::string Apply;
    std::string Defaults;
    // Choices.
    std::string Off;
    std::string On;
    std::string Normal;
    std::string Large;
    std::string Reduced;
    /// That all but the size of the text is only done by `Apply`.
    std::string Waits;
};

struct ControlsTexts : Described {
    FIELDS(Described, Title, Gamepad, UsesGamepad, Apply, NoGamepad, Reset, Press, Unset, Swapped, Kept,
           Groups, Fixed)

    std::string Title;
    std::string Gamepad;
    std::string UsesGamepad;
    std::string Apply;
    std::string NoGamepad;
    std::string Reset;
    /// While a key is waited for.
    std::string Press;
    /// No key works it.
    std::string Unset;
    /// 0 a key, 1 what it did until now, 2 what does that from now on.
    std::string Swapped;
    /// The same for a key that can't be taken from there.
    std::string Kept;
    std::vector<KeyGroupText> Groups;
    /// What has no row, for the key can't be changed.
    std::vector<KeyRowText> Fixed;
};

/// What the pause menu and the options say: texts/Menus.
class MenuTexts final : public Asset {
public:
    FIELDS(Asset, Options, Back, Choose, Sound, Music, Effects, Ambience, Play, HintsShown, HintsHidden,
           ResetHints, Pause, Display, Controls)

    static const MenuTexts& Get();

    std::string Options;
    std::string Back;
    std::string Choose;

    std::string Sound;
    std::string Music;
    std::string Effects;
    std::string Ambience;

    std::string Play;
    std::string HintsShown;
    std::string HintsHidden;
    std::string ResetHints;

    PauseTexts Pause;
    DisplayTexts Display;
    ControlsTexts Controls;
};

}  // namespace vaylorn
