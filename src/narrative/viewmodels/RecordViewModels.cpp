#include "narrative/viewmodels/RecordViewModels.h"

#include "content/results/RuleEntry.h"
#include "narrative/text/QualityChangeText.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

QualityListViewModel::QualityListViewModel(Shared<IdentifiedEntity> owner,
                                           std::vector<Shared<CharacterQuality>> held,
                                           SessionStateModel* character, const QualityChangeText& text,
                                           std::optional<int32_t> displayMode)
    : Owner(std::move(owner)) {
    DisplayMode = displayMode.value_or(text.DisplayModeFor(held.empty() ? nullptr : held.front()->Quality));
    std::ranges::stable_sort(held, {}, [](const auto& entry) { return entry->Quality->Number1; });
    for (const Shared<CharacterQuality>& entry : held) Qualities.emplace_back(entry, character, text);
}

QualityInfoViewModel::QualityInfoViewModel(const Quality& quality, const QualityChangeText& text,
                                           const Shared<CharacterQuality>& held)
    : EntityViewModel(&quality),
      Name(quality.Name.value_or("")),
      Caption(quality.Text4.value_or("")),
      QualityCategory(quality.Category),
      QualityKind(quality.Number7),
      Description(text.QualityDescriptionText(quality)) {
    if (!held) return;
    DisplayLevel = held->EffectiveAmount();
    Name = held->NameLabel(true);
    Caption = quality.FindLevelIcon(DisplayLevel).value_or("");
    ProgressPercent = text.HeldProgressPercent(*held);
    LevelText = text.LevelWithModifierText(*held);
    LevelName = text.LevelNameText(*held);
    NoteLine = text.QualityNoteLine(*held);
    RecordId = held->Id;
}

PendingChangeViewModel::PendingChangeViewModel(const RuleEntry& entry)
    : Text(entry.Text.value_or("")), Value(entry.QualityId.value_or(0)), Subject(entry.Subject) {}

EntityViewRecord::EntityViewRecord(const Character& record)
    : Id(record.Id),
      LongValue1(record.LongValue1),
      LongValue2(record.LongValue2),
      Number1(record.Number1),
      Number2(record.Number2),
      Name(record.Name),
      UniqueKey(record.UniqueKey),
      Text1(record.Text1),
      Text2(record.Text2),
      Root(record.Root) {}

CharacterViewModel::CharacterViewModel(const SessionStateModel* character, const QualityChangeText& text,
                                       bool withDetails)
    : EntityViewModel(character) {
    if (!character) return;
    IsGroupFree = character->IsExtended();
    Name = character->Name.value_or("");
    ActionPoints = character->ActionPoints;
    ReservePoints = character->ReservePoints;
    FreePlay = character->FreePlay;
    if (character->CurrentStorylet)
        CurrentStorylet.emplace(*character->CurrentStorylet, *character, text, BranchList::None);
    if (!withDetails) return;

    const Character& record = *character->CharacterRecord;
    RecordFlag1 = record.Flag1;
    RecordFlag2 = record.Flag2;
    LinkedRecord.emplace(record);
    if (character->CurrentGroup) CurrentGroup.emplace(character->CurrentGroup, *character);
}

}  // namespace vaylorn
