#pragma once

#include "content/TextTables.h"
#include "content/entities/Character.h"

namespace vaylorn {

class ContentGroup;
class ContentRoot;
class QualityNestedPossession;
class Storylet;

/// The definition of one thing that the story keeps count of: a stat, a possession, a mark of progress.
class Quality : public NamedEntity, public QualityHolder {
public:
    ENTITY_DECLARED

    /// The heading of qualities that name none.
    static constexpr std::string_view DefaultHeading = "Other";

    /// Of `Number7`: what can lie in a container; what has a count, as equipment and containers do.
    static constexpr int32_t ContentKind = 1, CountedKind = 2;

    Quality();
    Quality(std::string name, bool flag5, std::string text3, std::string text2, int32_t number6,
            int32_t number7);
    /// Stands for the quality of that id until it is linked; has no lists.
    explicit Quality(int32_t id);

    /// Qualities held inside this one; they gain and lose levels with it.
    List<Shared<QualityNestedPossession>> Possessions;
    /// What lies in a container, or the bonuses of an item.
    List<Shared<QualityAmount>> Amounts;

    /// A status: effects of storylets change what their source gives, and the most is the level.
    bool Flag1 = false;
    /// Heirs keep it.
    bool Flag2 = false;
    /// It is an equipment slot, which changes only in its `Group`.
    bool Flag3 = false;
    bool Flag4 = false, Flag5 = false;

    /// Plural of the name; may be empty.
    std::optional<std::string> Text1;
    /// Heading of a category.
    std::optional<std::string> Text2;
    /// Description.
    std::optional<std::string> Text3;
    /// Image name of the icon.
    std::optional<std::string> Text4;
    /// A line of its own above other texts.
    std::optional<std::string> Text5;
    /// Heading under which screens group entries.
    std::optional<std::string> Text6;
    /// Expression of `MaxLevel`.
    std::optional<std::string> Text7;
    std::optional<std::string> Text8, Text9;
    /// Description of the contents, written anew whenever `Amounts` change.
    std::optional<std::string> Text10;
    /// Tables of texts for levels: as held, after a rise, after a fall.
    std::optional<std::string> Text11, Text12, Text13;
    /// Table of image names for levels.
    std::optional<std::string> Text14;
    /// Table of entries under keys.
    std::optional<std::string> Text15;

    /// Levels cost points: one more for each, up to `PointsCap`.
    bool UsesChangePoints = false;
    int32_t PointsCap = 0;
    /// Absent: there is no highest level.
    std::optional<int32_t> MaxLevel;
    /// Place in lists.
    int32_t Number1 = 0;
    /// Kind of change that effects report, and the level from which on they report another.
    int32_t Number2 = 0;
    std::optional<int32_t> OptionalNumber1;
    int32_t Number3 = 0;
    /// Kind number of the holder that it belongs to.
    int32_t Number6 = 0;
    /// Its kind: `CountedKind`, `ContentKind`, or another one that just has a level.
    int32_t Number7 = 0;
    /// Challenges: 0 broad, 1 narrow, anything else certain.
    int32_t ChallengeKind = 0;
    int32_t ChallengeScaler = 0;
    /// Selects special treatment; see `CategoryCodes`.
    int32_t Category = 0;

    Shared<ContentRoot> Root;
    Shared<ContentGroup> Group;
    /// The group that it belongs to; for equipment the slot.
    Shared<Quality> QualityLink1;
    /// What a challenge on this one takes.
    Shared<Quality> QualityLink2;
    /// Shown in its place.
    Shared<Quality> QualityLink3;
    Shared<Storylet> StoryletLink;

    bool HasText2(const std::optional<std::string>& text) const { return Text2 == text; }
    /// Challenges on such qualities train them.
    bool IsSkill() const { return Category == 1000; }
    bool BelongsToGroup() const { return QualityLink1 != nullptr; }
    /// Storylets neither show nor draw by such qualities.
    bool HasHiddenHeading() const;
    /// A condition of the character, not a thing.
    bool IsSpecialContainer() const;
    /// Works `MaxLevel` out anew for a holder, where `Text7` has an expression for it.
    void ResolveMaxLevel(const IQualityState& state) {
        if (Text7 && !Text7->empty()) EvaluateMaxLevel(state);
    }

    // Texts for levels. A table that cannot be read is logged and counts as empty.
    /// "a wound", where `Text11` has a text for the level.
    std::optional<std::string> FindLevelText(int32_t level) const;
    std::string GetLevelTextOrNumber(int32_t level) const;
    /// "3 - a wound"; some categories leave the number out.
    std::string DescribeLevel(int32_t level) const;
    /// " (a wound)", or nothing.
    std::string FormatLevelText(int32_t level) const;
    /// The same with the number in its place in the text; without a text, the contents.
    std::string ComposeContentText(int32_t level) const;
    /// What is told when a level is reached, by rising or by falling.
    std::optional<std::string> FindConditionalText(int32_t level, bool hasFallen) const;
    /// Image name for a level.
    std::optional<std::string> FindLevelIcon(int32_t level) const;
    /// What `Text15` has under a key for a level.
    std::string FindEntryValue(const std::string& key, int32_t level) const;
    // The whole tables: `Text11`, `Text12`, `Text14` and `Text15`.
    EntryList GetLevelTexts() const;
    EntryList GetAlternativeTexts() const;
    EntryList GetLevelIcons() const;
    EntryTable GetEntryTable() const;

    /// Puts more of an item into a container. A quality that takes none logs it.
    void AddContent(const Shared<Quality>& item, int32_t amount);
    void RemoveContent(const Shared<Quality>& item);
    /// "[Rope +3, Stealth -1]"; nothing for what is no container.
    std::string DescribeContents() const;

    int32_t KindNumber() const override { return HolderKinds::Container; }

protected:
    size_t EntryCount() const override;
    CharacterQuality& EntryAt(size_t index) const override;
    Shared<CharacterQuality> AddEntry(const Shared<Quality>& quality) override;

private:
    void EvaluateMaxLevel(const IQualityState& state);
};

/// A quality held inside another.
class QualityNestedPossession : public CharacterQuality {
public:
    ENTITY_DECLARED

    Shared<vaylorn::Quality> LinkedQuality;
};

}  // namespace vaylorn
