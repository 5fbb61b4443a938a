#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the outfitting screen says: texts/Outfitting.
class OutfittingTexts final : public Asset {
public:
    FIELDS(Asset, Title, Hold, HoldNote, Hull, HullNote, MoneyNote, OutOf, TooMuch, Pair, PairNote, Economy,
           Ratio, RatioNote, LowRatio, NormalRatio, HighRatio, Deliveries, Stowed, Papers, BackToShip,
           Discard, PointerHint, GamepadHint, Notes, Fit, GiveUp, Move, MoveKind, RefusedTitle, UnusableTitle,
           UnusableText, GiveUpTitle, GiveUpText, KeepDelivery)

    static const OutfittingTexts& Get() { return *Assets::Load<OutfittingTexts>("texts/Outfitting"); }

    std::string Title;

    // The figures, and their tooltips.
    std::string Hold;
    std::string HoldNote;
    std::string Hull;
    std::string HullNote;
    std::string MoneyNote;
    /// A count and its limit; the second marks a count that is beyond it.
    std::string OutOf;
    std::string TooMuch;
    /// Two names, or two levels; the note has name and level of each.
    std::string Pair;
    std::string PairNote;
    /// How long fuel lasts, against a usual engine. The note has the figure and one of the three verdicts.
    std::string Economy;
    std::string Ratio;
    std::string RatioNote;
    std::string LowRatio;
    std::string NormalRatio;
    std::string HighRatio;

    // Headings, buttons and prompts.
    std::string Deliveries;
    std::string Stowed;
    std::string Papers;
    std::string BackToShip;
    std::string Discard;
    std::string PointerHint;
    std::string GamepadHint;
    std::string Notes;
    std::string Fit;
    std::string GiveUp;
    std::string Move;
    std::string MoveKind;

    // Messages.
    std::string RefusedTitle;
    std::string UnusableTitle;
    std::string UnusableText;
    std::string GiveUpTitle;
    /// {0} is the delivery.
    std::string GiveUpText;
    std::string KeepDelivery;
};

}  // namespace vaylorn
