#pragma once

#include "narrative/text/QualityChangeText.h"

// Characters and words in composed lines that the player never sees.

namespace vaylorn::marks {

/// Around parts that look different on the screen. Nobody can type them into a content file by mistake.
constexpr std::string_view NameOpen = "\x11", NameClose = "\x12";
constexpr std::string_view AsideOpen = "\x13", AsideClose = "\x14";
constexpr std::string_view ListOpen = "\x15", ListClose = "\x16";
constexpr std::string_view CurrentItem = "\x17", OtherItem = "\x18", ItemClose = "\x19";

constexpr TextReplacement Markup[] = {
    {NameOpen, "<b>"}, {NameClose, "</b>"}, {AsideOpen, "<i>"},       {AsideClose, "</i>"},
    {ListOpen, ""},    {ListClose, ""},     {OtherItem, "\n\u2022 "}, {CurrentItem, "\n\u25b8 "},
    {ItemClose, ""},
};

// Writers put these into the texts of journal entries; only the game reads them.
constexpr std::string_view Finished = "[done]";
constexpr std::string_view MainStory = "[main]";
/// In the heading of a quality: its changes are told as those of a journal's story.
constexpr std::string_view ToldAsStory = "[story]";

/// Whatever the parts of a line bring along, no two blanks stand side by side.
constexpr TextReplacement Substitutions[] = {{"  ", " "}};

}  // namespace vaylorn::marks
