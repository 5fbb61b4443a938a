#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// The five pages on which a captain is made.
struct WizardTexts : Described {
    FIELDS(Described, Tabs, Previous, Next, Finish, Random, Choose, Page, NoPastYet, FollowUpHeader,
           PossessionTitle, PossessionText, SummaryHeader, Unfinished, Blanks, PastMark, Layers, Option,
           NoOption, RandomLooks, RandomName, NameHint, Names, NotSavedTitle, NotSaved)

    std::vector<std::string> Tabs;
    // Buttons, and the gamepad's prompts.
    std::string Previous, Next, Finish, Random, Choose, Page;
    std::string NoPastYet;
    /// A title and what is told of it.
    std::string FollowUpHeader;
    std::string PossessionTitle, PossessionText;
    std::string SummaryHeader, Unfinished;
    /// For each of the three choices, while it is not made.
    std::vector<std::string> Blanks;
    /// In the names of the qualities that stand for a past.
    std::string PastMark;
    /// The parts of a portrait, one of a part's pictures by number, and none of them.
    std::vector<std::string> Layers;
    std::string Option, NoOption;
    std::string RandomLooks, RandomName, NameHint;
    std::vector<std::string> Names;
    std::string NotSavedTitle, NotSaved;
};

struct LossChoiceTexts : Described {
    FIELDS(Described, Text, Picture, Button)
    std::string Text, Picture, Button;
};

/// A loss in a game without heirs.
struct LossTexts : Described {
    FIELDS(Described, Title, Text, First, Second, Leave, NoSave)
    std::string Title, Text;
    LossChoiceTexts First, Second;
    std::string Leave, NoSave;
};

/// What the heir is told; one way after a loss, another after a captain who has stepped down.
struct IntroTexts : Described {
    FIELDS(Described, Title, Kept, Purse, Charts, ChartsKept, Rank, Goals)
    /// `Kept`: things that every heir gets.
    std::string Title, Kept, Purse, Charts, ChartsKept, Rank, Goals;
};

/// What is said where captains come and go: texts/Creation. A "{0}" stands for what the text tells of.
class CreationTexts final : public Asset {
public:
    FIELDS(Asset, Wizard, Loss, AfterLoss, AfterLeave, ItemKept, ItemLost, Skip, Continue, Difficulty)

    static const CreationTexts& Get() { return *Assets::Load<CreationTexts>("texts/Creation"); }

    WizardTexts Wizard;
    LossTexts Loss;
    IntroTexts AfterLoss, AfterLeave;
    std::string ItemKept, ItemLost;
    std::string Skip, Continue, Difficulty;
};

}  // namespace vaylorn
