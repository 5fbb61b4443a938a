#pragma once

#include <map>

#include "engine/assets/Assets.h"

// Texts that the game draws from or shows as they stand; they lie in assets/texts.

namespace vaylorn {

/// What other vessels are called.
class NameLists final : public Asset {
public:
    FIELDS(Asset, FirstNames, SecondNames)

    static const NameLists& Get();

    std::vector<std::string> FirstNames;
    std::vector<std::string> SecondNames;
};

/// What the player's vessel may be called, when the player has no name for it.
class FlavourTextTable final : public Asset {
public:
    FIELDS(Asset, Lines)

    static const FlavourTextTable& Get();

    std::vector<std::string> Lines;
};

struct TextPair : Described {
    FIELDS(Described, Title, Body)
    std::string Title;
    std::string Body;
};

/// The end titles, from top to bottom. A pair without texts is a gap.
class TextPairTable final : public Asset {
public:
    FIELDS(Asset, Pairs)

    static std::vector<TextPair> Build();

    std::vector<TextPair> Pairs;
};

class ICategoryLabels {
public:
    virtual ~ICategoryLabels() = default;
    /// Empty for a category without one.
    virtual std::string Get(int32_t category) const = 0;
};

/// What the kinds of equipment are called.
class CategoryLabels final : public Asset, public ICategoryLabels {
public:
    FIELDS(Asset, Labels)

    std::map<int32_t, std::string> Labels;

    std::string Get(int32_t category) const override;
};

}  // namespace vaylorn
