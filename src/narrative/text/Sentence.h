#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

namespace vaylorn {

/// A text or a number that goes into a sentence.
class SentencePart {
public:
    SentencePart(std::string_view text) : _text(text) {}
    SentencePart(const std::string& text) : _text(text) {}
    SentencePart(const char* text) : _text(text) {}
    SentencePart(std::integral auto number) : _digits(std::to_string(number)) {}

    std::string_view Text() const { return _digits.empty() ? _text : _digits; }

private:
    std::string_view _text;
    std::string _digits;
};

/// Puts the parts into their places in the pattern, {0} to {9}. Braces in the parts themselves mean nothing,
/// and no full stop follows a part that ends with a stop. A place for which there is no part stays as it is
/// written.
std::string Sentence(std::string_view pattern, std::initializer_list<SentencePart> parts);
/// What is wrong with the places of a text from the tables, or nothing. Some texts have other ones, which
/// their readers fill: {} and {20}, the key of an action.
std::string FaultOfPlaces(std::string_view text);

}  // namespace vaylorn
