#include "content/CategoryCodes.h"
#include "content/TextTables.h"
#include "content/entities/EntityLists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr std::string_view hiddenHeading = "Hidden";
constexpr std::string_view levelMark = "[level]";

/// Looks something up in a text table; what cannot be read gives nothing and is logged.
template <class Find>
auto Look(const Quality& quality, Find find) -> decltype(find()) {
    try {
        return find();
    } catch (const GameError& error) {
        Log::Write({LogKind::Error, error.what(),
                    "Quality " + std::to_string(quality.Id) + " (" + quality.Name.value_or("") + ")"});
        return {};
    }
}

std::optional<std::string> TextFor(const Quality& quality, const std::optional<std::string>& table,
                                   int32_t level) {
    if (!table) return std::nullopt;
    return Look(quality, [&] { return FindByKey(table, std::to_string(level)); });
}

}  // namespace

bool Quality::HasHiddenHeading() const { return Text6 == hiddenHeading; }

bool Quality::IsSpecialContainer() const {
    return CategoryCodes::IsMeasureOfCondition(Category) && Number7 != CountedKind;
}

std::optional<std::string> Quality::FindLevelText(int32_t level) const {
    return TextFor(*this, Text11, level);
}

std::string Quality::GetLevelTextOrNumber(int32_t level) const {
    return FindLevelText(level).value_or(std::to_string(level));
}

std::string Quality::DescribeLevel(int32_t level) const {
    const std::string number = std::to_string(level);
    const std::string text = FindLevelText(level).value_or("");
    if (text.empty()) return number;
    return CategoryCodes::HasNumberedLevels(Category) ? number + " - " + text : text;
}

std::string Quality::FormatLevelText(int32_t level) const {
    const std::string text = FindLevelText(level).value_or("");
    return text.empty() ? "" : " (" + text + ")";
}

std::string Quality::ComposeContentText(int32_t level) const {
    const std::string text = FormatLevelText(level);
    return text.empty() ? DescribeContents() : ReplaceAll(text, levelMark, std::to_string(level));
}

std::optional<std::string> Quality::FindConditionalText(int32_t level, bool hasFallen) const {
    const std::optional<std::string> text = hasFallen ? TextFor(*this, Text13, level) : std::nullopt;
    return text ? text : TextFor(*this, Text12, level);
}

std::optional<std::string> Quality::FindLevelIcon(int32_t level) const {
    const std::optional<std::string> image = TextFor(*this, Text14, level);
    return image ? image : Text4;
}

std::string Quality::FindEntryValue(const std::string& key, int32_t level) const {
    return Look(*this, [&] { return FindTableValue(Text15, key, level); });
}

EntryList Quality::GetLevelTexts() const {
    return Look(*this, [&] { return ParseList(Text11); });
}
EntryList Quality::GetAlternativeTexts() const {
    return Look(*this, [&] { return ParseList(Text12); });
}
EntryList Quality::GetLevelIcons() const {
    return Look(*this, [&] { return ParseList(Text14); });
}
EntryTable Quality::GetEntryTable() const {
    return Look(*this, [&] { return ParseTable(Text15); });
}

void Quality::AddContent(const Shared<Quality>& item, int32_t amount) {
    if (Number7 != CountedKind && item->Number7 != ContentKind) {
        Log::Error(item->Name.value_or("") + " cannot be put into " + Name.value_or(""));
        return;
    }
    if (Number6 == HolderKinds::Container) {
        Log::Error("nothing can be put into " + Name.value_or(""));
        return;
    }
    if (!Amounts) Amounts = List<Shared<QualityAmount>>::Empty();
    Shared<QualityAmount> content = FindForQuality(Amounts, item);
    if (!content) {
        content = NewForQuality<QualityAmount>(item);
        Amounts.Add(content);
    }
    content->Amount = ClampToInt(int64_t{content->Amount} + amount);
    Text10 = DescribeContents();
}

void Quality::RemoveContent(const Shared<Quality>& item) {
    if (!Amounts) return;
    Amounts.RemoveWhere([&](const Shared<QualityAmount>& content) { return content->Quality == item; });
    Text10 = DescribeContents();
}

std::string Quality::DescribeContents() const {
    if (Number7 != CountedKind || !Amounts || Amounts.IsEmpty()) return "";
    std::vector<std::string> contents;
    for (const Shared<QualityAmount>& content : Amounts) {
        const std::string name = content->Quality ? content->Quality->Name.value_or("") + " " : "";
        contents.push_back(name + (content->Amount >= 1 ? "+" : "") + std::to_string(content->Amount));
    }
    return "[" + Join(contents, ", ") + "]";
}

std::string CharacterQuality::NameLabel(bool withLevels) const {
    const std::string name = Text && !Text->empty() ? *Text : Quality->Name.value_or("");
    if (!withLevels) return name;
    const std::optional<std::string> level = Quality->FindLevelText(EffectiveAmount());
    return name + (level ? ": " + *level : " " + std::to_string(EffectiveAmount()));
}

}  // namespace vaylorn
