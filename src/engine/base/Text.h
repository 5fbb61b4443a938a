#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

// Texts are UTF-8. Comparisons are ordinal; changes of case know Latin, Greek and Cyrillic letters.

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
/// The first letter made upper case, the rest as it is.
std::string Capitalized(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
std::string_view Trim(std::string_view text);
bool IsBlank(std::string_view text);
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
/// Replaces from left to right; what was put in is not looked at again.
std::string ReplaceAll(std::string_view text, std::string_view part, std::string_view replacement);

bool IsUtf8(std::string_view text);
/// Code points of a text; broken bytes count as the replacement character.
std::u32string ToCodePoints(std::string_view text);
std::string ToUtf8(std::u32string_view codePoints);
/// Characters as UTF-16 counts them, which is how text limits are stated.
size_t Utf16Length(std::string_view text);
/// The longest beginning within that many UTF-16 units; never cuts a character apart.
std::string_view Utf16Prefix(std::string_view text, size_t units);

/// The whole text must be the number, but for white space around it.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
/// The shortest form that reads back as the same number, with a point, whatever the system's language.
std::string ToText(double value);
std::string ToText(float value);
/// A fixed number of decimals, rounded half to even.
std::string ToText(double value, int decimals);
/// Digits in groups of three: 1,234,567.
std::string ToGroupedText(int64_t value);

}  // namespace vaylorn
