#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What the chart says: texts/Chart.
class ChartTexts final : public Asset {
public:
    FIELDS(Asset, Undiscovered, Sells, Fuel, Supplies, Soundings, Comma, And, End, BelongsTo, ZoomIn, ZoomOut,
           FullScreen, Close, Keys)

    static const ChartTexts& Get() { return *Assets::Load<ChartTexts>("texts/Chart"); }

    // The tooltips of the marks.
    std::string Undiscovered;
    std::string Sells;
    std::string Fuel;
    std::string Supplies;
    std::string Soundings;
    std::string Comma;
    std::string And;
    std::string End;
    std::string BelongsTo;

    // What the gamepad's buttons do.
    std::string ZoomIn;
    std::string ZoomOut;
    std::string FullScreen;
    std::string Close;
    /// The same for the keyboard; a number in braces stands for the key of that action.
    std::string Keys;
};

}  // namespace vaylorn
