#include "narrative/viewmodels/LineViewModels.h"

#include "content/CategoryCodes.h"
#include "narrative/text/Marks.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/ViewModelTools.h"

namespace vaylorn {

namespace {

/// It heads its own lines.
bool IsToldAsStory(const Quality& quality) {
    return quality.Category == Categories::Journal ||
           quality.Text6.value_or("").find(marks::ToldAsStory) != std::string::npos;
}

}  // namespace

QualityViewModel::QualityViewModel(const Quality& quality, const QualityChangeEntry& change,
                                   const QualityChangeText& text) {
    IsQualityChange = true;
    ChangeKind = change.ChangeKindCode == 1 || change.ChangeKindCode == 3 ? change.ChangeKindCode : 2;
    PreviousLevel = change.LevelBefore;
    NewLevel = change.LevelAfter;
    QualityName = quality.Name.value_or("");
    LevelIcon = quality.FindLevelIcon(NewLevel).value_or("");
    Text = text.DescribeChange(change, quality);
    QualityCategory = quality.Category;
    QualityKind = quality.Number7;
    BelongsToGroup = quality.BelongsToGroup();
    if (quality.Category == Categories::Port) SpecialText = quality.Text8.value_or("");
    ProgressText = text.DescribeProgress(change, quality);
    if (IsJournal(quality) || IsToldAsStory(quality)) RefreshMilestoneText(quality, text, change, NewLevel);
}

bool QualityViewModel::ShowsProgressFor(const QualityChangeEntry& change, const Quality& quality) {
    return quality.Category != Categories::Quirk && quality.UsesChangePoints && change.LimitKind == 0 &&
           dynamic_cast<const ChangePointsEntry*>(&change);
}

ProgressBar QualityViewModel::ComputeProgressBar(const QualityChangeEntry& change, const Quality& quality,
                                                 const QualityChangeText& text) {
    const int32_t before = change.LevelBefore, after = change.LevelAfter;
    const double fillBefore = text.ProgressPercentBefore(change, quality);
    const double fillAfter = text.ProgressPercentAfter(change, quality);
    if (after > before) return {before, after, 0, 100};
    if (before - after > 1) return {after, before, 100, 0};
    if (before - after == 1) return {after, before, 100, std::abs(fillAfter)};
    if (fillBefore < fillAfter) return {before, after + 1, fillBefore, fillAfter};
    if (fillAfter < fillBefore) return {after, before + 1, fillBefore, std::abs(fillAfter)};
    return {before, after, 100, 100};
}

int32_t QualityViewModel::ChangeDirection() const {
    if (PreviousLevel == NewLevel) return 4;
    if (PreviousLevel == 0) return 2;
    if (NewLevel == 0) return 3;
    return NewLevel > PreviousLevel ? 1 : 0;
}

void QualityViewModel::RefreshMilestoneText(const Quality& quality, const QualityChangeText& text,
                                            const QualityChangeEntry& change, int32_t level) {
    if (IsToldAsStory(quality)) {
        MilestoneQualityId = quality.Id;
    } else {
        if (quality.QualityLink3) MilestoneQualityId = quality.QualityLink3->Id;
        if (level == 0) Text = quality.FindConditionalText(level, change.IsDecrease).value_or("");
    }
    Text = text.StripMarks(Text);
    IsFinished = text.IsFinishedEntry(quality, level);
}

PairLine::PairLine(const RequirementTermEntry& outcome, const Quality& quality, const QualityChangeText& text)
    : QualityImage(quality.Text4.value_or("")),
      Description(text.QualityDescriptionText(quality)),
      IsPassed(outcome.IsPassed) {
    Text = text.DescribeChallenge(outcome, quality);
}

ExchangeLine::ExchangeLine(const QualityValueEntry& exchange, const Quality& quality,
                           const QualityChangeText& text)
    : QualityName(quality.Name.value_or("")),
      QualityImage(quality.Text4.value_or("")),
      Value(exchange.SecondValue) {
    Text = text.ExchangeText(quality, quality, true, Value);
}

}  // namespace vaylorn
