#pragma once

#include "content/entities/Quality.h"
#include "content/results/QualityChange.h"
#include "content/results/RuleEntries.h"
#include "narrative/viewmodels/EntityViewModel.h"

namespace vaylorn {

/// One line about what a rule did.
class TextLineViewModel {
public:
    virtual ~TextLineViewModel() = default;
    std::string Text;
    bool IsQualityChange = false;
};

/// How far a quality has come on the way between levels: from one level and fill, in percent, to another.
struct ProgressBar {
    int32_t FromLevel, ToLevel;
    double FromFill, ToFill;
};

/// A change of a quality.
class QualityViewModel final : public TextLineViewModel {
public:
    QualityViewModel(const Quality& quality, const QualityChangeEntry& change, const QualityChangeText& text);

    /// Which section tells of it: 1 the first, 2 the second, 3 none.
    int32_t ChangeKind = 0;
    int32_t QualityCategory = 0;
    int32_t QualityKind = 0;
    std::string QualityName;
    /// Image name, for the new level.
    std::string LevelIcon;
    std::string ProgressText;
    int32_t PreviousLevel = 0;
    int32_t NewLevel = 0;
    std::string SpecialText;
    bool BelongsToGroup = false;
    /// The journal entry under which the line stands; 0 for none.
    int32_t MilestoneQualityId = 0;
    bool IsFinished = false;

    /// 0 fell, 1 rose, 2 began, 3 ended, 4 stayed.
    int32_t ChangeDirection() const;
    static bool ShowsProgressFor(const QualityChangeEntry& change, const Quality& quality);
    /// For a change that shows progress.
    static ProgressBar ComputeProgressBar(const QualityChangeEntry& change, const Quality& quality,
                                          const QualityChangeText& text);
    void RefreshMilestoneText(const Quality& quality, const QualityChangeText& text,
                              const QualityChangeEntry& change, int32_t level);
};

/// A line with an icon.
class IconLine : public TextLineViewModel {
public:
    IconLine(std::string text, std::string icon, std::string tooltip)
        : IconName(std::move(icon)), Tooltip(std::move(tooltip)) {
        Text = std::move(text);
    }
    std::string IconName;
    std::string Tooltip;
};

class PlainLine final : public TextLineViewModel {
public:
    explicit PlainLine(std::string text) { Text = std::move(text); }
};

/// The name of a level, in the words of its quality.
class LevelLine final : public TextLineViewModel {
public:
    explicit LevelLine(const QualityChangeEntry& change) { Text = change.LevelInfo.value_or(""); }
};

/// What became of a challenge.
class PairLine final : public TextLineViewModel {
public:
    PairLine(const RequirementTermEntry& outcome, const Quality& quality, const QualityChangeText& text);
    std::string QualityImage;
    std::string Description;
    bool IsPassed = false;
};

/// Something that was handed over.
class ExchangeLine final : public TextLineViewModel {
public:
    ExchangeLine(const QualityValueEntry& exchange, const Quality& quality, const QualityChangeText& text);
    std::string QualityName;
    std::string QualityImage;
    int32_t Value = 0;
};

}  // namespace vaylorn
