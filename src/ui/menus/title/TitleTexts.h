#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// One of the three choices of the difficulty: names and descriptions by the number that is stored.
struct DifficultyTexts : Described {
    FIELDS(Described, Label, Names, Descriptions)
    std::string Label;
    std::vector<std::string> Names;
    std::vector<std::string> Descriptions;
};

/// What the title says: texts/Title. A "{0}" stands for what the text tells of.
class TitleTexts final : public Asset {
public:
    FIELDS(Asset, Continue, NewGame, Load, Options, Credits, Quit, Back, Select, Choose, Faster, NewGameTitle,
           NewGameText, WithHeirsText, WithoutHeirsText, WithHeirs, WithoutHeirs, Difficulty, Nameless,
           UsualLabel, SessionTitle, SessionDetails, OldVersion, LoadSession, DeleteSession, DeleteTitle,
           DeleteText, DeleteAction, KeepAction, Unreadable, NoSessions, NoRoom, LastUnreadable,
           OldSessionWarning, EarlySessionWarning, ProblemTitle, ContentProblem, OldContent, FolderProblem,
           LoadProblem, OlderSave, DeleteProblem, StartProblem, Version)

    static const TitleTexts& Get() { return *Assets::Load<TitleTexts>("texts/Title"); }

    // Entries of the menu.
    std::string Continue;
    std::string NewGame;
    std::string Load;
    std::string Options;
    std::string Credits;
    std::string Quit;

    std::string Back;
    // Of the gamepad's prompts.
    std::string Select;
    std::string Choose;
    std::string Faster;

    // A new game.
    std::string NewGameTitle;
    std::string NewGameText;
    std::string WithHeirsText;
    std::string WithoutHeirsText;
    std::string WithHeirs;
    std::string WithoutHeirs;
    std::vector<DifficultyTexts> Difficulty;

    // Stored sessions.
    std::string Nameless;
    std::string UsualLabel;
    std::string SessionTitle;
    /// Place, time and version.
    std::string SessionDetails;
    std::string OldVersion;
    std::string LoadSession;
    std::string DeleteSession;
    std::string DeleteTitle;
    std::string DeleteText;
    std::string DeleteAction;
    std::string KeepAction;
    /// Their number and their folder.
    std::string Unreadable;
    std::string NoSessions;
    /// For a new game; with the number that there is room for.
    std::string NoRoom;
    /// Why there is nothing to continue.
    std::string LastUnreadable;
    std::string OldSessionWarning;
    std::string EarlySessionWarning;

    // What can go wrong.
    std::string ProblemTitle;
    std::string ContentProblem;
    std::string OldContent;
    std::string FolderProblem;
    std::string LoadProblem;
    std::string OlderSave;
    std::string DeleteProblem;
    std::string StartProblem;

    std::string Version;
};

}  // namespace vaylorn
