#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What a report is about.
struct ReportCategory : Described {
    FIELDS(Described, Name, Code, Description)
    std::string Name;
    /// One letter, by which reports are sorted.
    std::string Code;
    std::string Description;
};

/// What the report form says: texts/Reports.
class ReportTexts final : public Asset {
public:
    FIELDS(Asset, Categories, Labels, Counter, Progress, Finishing, Sent, Choose, Back)

    static const ReportTexts& Get() { return *Assets::Load<ReportTexts>("texts/Reports"); }

    std::vector<ReportCategory> Categories;
    /// Those that never change, by their place in the form.
    std::map<std::string, std::string> Labels;
    /// Letters written, and how many there may be.
    std::string Counter;
    std::string Progress;
    /// Follows the progress at its end.
    std::string Finishing;
    /// With the report's folder.
    std::string Sent;
    // For the gamepad.
    std::string Choose;
    std::string Back;
};

}  // namespace vaylorn
