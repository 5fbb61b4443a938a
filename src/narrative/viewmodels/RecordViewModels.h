#pragma once

#include "content/entities/Character.h"
#include "narrative/viewmodels/StoryletViewModels.h"

// View models of whole records: a list of qualities, a character, what a rule reported.

namespace vaylorn {

class RuleEntry;

/// Held qualities in the order that their writers gave them.
class QualityListViewModel {
public:
    /// Without a mode of its own the list is shown as its first quality asks.
    QualityListViewModel(Shared<IdentifiedEntity> owner, std::vector<Shared<CharacterQuality>> held,
                         SessionStateModel* character, const QualityChangeText& text,
                         std::optional<int32_t> displayMode = std::nullopt);

    Shared<IdentifiedEntity> Owner;
    std::vector<HeldQualityViewModel> Qualities;
    int32_t DisplayMode = 0;
};

/// A quality, and how far somebody has come in it if anybody holds it.
class QualityInfoViewModel : public EntityViewModel {
public:
    QualityInfoViewModel(const Quality& quality, const QualityChangeText& text,
                         const Shared<CharacterQuality>& held = nullptr);

    std::string Name;
    /// Image name of the icon.
    std::string Caption;
    int32_t QualityCategory = 0;
    int32_t QualityKind = 0;
    std::string Description;

    // Only of one that is held.
    int32_t DisplayLevel = 0;
    int32_t ProgressPercent = 0;
    std::string LevelText;
    std::string LevelName;
    std::string NoteLine;
    int32_t RecordId = 0;
};

/// What a rule reported, before it is put into words for the player.
class PendingChangeViewModel {
public:
    explicit PendingChangeViewModel(const RuleEntry& entry);

    std::string Text;
    /// The id of the quality that it is about; 0 for none.
    int32_t Value = 0;
    Shared<IdentifiedEntity> Subject;
    int32_t Count = 0;
    int32_t Flag = 1;
};

/// The stored record of a character, by its id and its first number.
class EntityNumberViewModel : public EntityViewModel {
public:
    explicit EntityNumberViewModel(const Character& record)
        : EntityViewModel(&record), Number(record.Number1) {}

    int32_t Number = 0;
};

/// What may be shown of a character's stored record. Who makes it fills in the rest.
struct EntityViewRecord {
    explicit EntityViewRecord(const Character& record);

    std::optional<int32_t> Id;
    std::optional<int64_t> LongValue1, LongValue2;
    int32_t Number1 = 0, Number2 = 0;
    std::optional<std::string> Name, UniqueKey, Text1, Text2;
    Shared<ContentRoot> Root;

    std::optional<std::string> Heading, Note, ImageName;
    int64_t Stamp = 0;
    bool IsMarked = false;
};

/// A character in play: who it is, where, and in the middle of what.
class CharacterViewModel : public EntityViewModel {
public:
    /// Without a character, a missing one. The details are its stored record and its surroundings.
    CharacterViewModel(const SessionStateModel* character, const QualityChangeText& text,
                       bool withDetails = true);

    bool DetailsShown = false;
    bool IsGroupFree = false;
    std::string Name;
    std::optional<StoryletViewModel> CurrentStorylet;
    int32_t ActionPoints = 0;
    int32_t ReservePoints = 0;
    bool FreePlay = false;

    bool RecordFlag1 = false, RecordFlag2 = false;
    std::optional<EntityNumberViewModel> LinkedRecord;
    std::optional<ContentGroupViewModel> CurrentGroup;

    void ShowDetails() { DetailsShown = true; }
    /// Empty until the details are shown.
    Shared<IdentifiedEntity> Attachment() const { return DetailsShown ? _attachment : nullptr; }
    void SetAttachment(Shared<IdentifiedEntity> attachment) { _attachment = std::move(attachment); }

private:
    Shared<IdentifiedEntity> _attachment;
};

}  // namespace vaylorn
