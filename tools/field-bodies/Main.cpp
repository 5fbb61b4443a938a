// field-bodies OUTPUT FOLDER HEADER...: writes a source with the bodies that FIELDS and ENTITY only declare
// in the headers. A source that stays the same is left alone.

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <string>
#include <vector>

namespace {

bool IsWord(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; }

std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Finds the classes with a list of fields, by their whole names.
class HeaderScanner {
public:
    explicit HeaderScanner(const std::string& text) : _text(text) {}

    std::vector<std::string> Classes() {
        for (_at = 0; _at < _text.size(); ++_at) Step();
        return _found;
    }

private:
    void Step() {
        const char letter = _text[_at];
        if (_text.compare(_at, 2, "//") == 0 || (letter == '#' && IsAtLineStart())) return SkipLine();
        if (letter == '"' || letter == '\'') return SkipQuoted(letter);
        if (IsWord(letter)) return TakeWord();
        if (letter == '{') {
            _scopes.push_back(_name);
        } else if (letter == '}' && !_scopes.empty()) {
            _scopes.pop_back();
        }
        if (letter == '{' || letter == '}' || letter == ';') _name = _before = "";
    }
    void TakeWord() {
        const size_t start = _at;
        const bool isNumber = std::isdigit(static_cast<unsigned char>(_text[start]));
        // A number may have marks between its digits.
        while (IsWord(_text[_at]) || (isNumber && _text[_at] == '\'') || _text.compare(_at, 2, "::") == 0)
            _at += _text[_at] == ':' ? 2 : 1;
        const std::string word = _text.substr(start, _at - start);
        const bool isNamed = _before == "class" || _before == "struct" || _before == "namespace";
        if (isNamed && _name.empty()) _name = word;
        if (word == "enum" || word == "template") _name = "-";
        if ((word == "FIELDS" || word == "ENTITY") && _text[_at] == '(') _found.push_back(ScopeName());
        _before = word;
        --_at;
    }
    std::string ScopeName() const {
        std::string name;
        for (const std::string& scope : _scopes) {
            if (!scope.empty()) name += "::" + scope;
        }
        return name.substr(2);
    }
    bool IsAtLineStart() const {
        const size_t previous = _at == 0 ? std::string::npos : _text.find_last_not_of(" \t", _at - 1);
        return previous == std::string::npos || _text[previous] == '\n';
    }
    /// With the lines that continue it.
    void SkipLine() {
        while (_at < _text.size() && (_text[_at] != '\n' || _text[_at - 1] == '\\')) ++_at;
    }
    void SkipQuoted(char mark) {
        for (++_at; _at < _text.size() && _text[_at] != mark; ++_at) {
            if (_text[_at] == '\\') ++_at;
        }
    }

    const std::string& _text;
    size_t _at = 0;
    std::vector<std::string> _scopes;
    /// Of the class or namespace whose brace comes next.
    std::string _name;
    std::string _before;
    std::vector<std::string> _found;
};

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return 2;
    const std::filesystem::path output = arguments[1];
    const std::filesystem::path folder = arguments[2];
    std::string includes, bodies;
    for (int i = 3; i < count; ++i) {
        const std::string text = ReadFile(arguments[i]);
        const std::vector<std::string> classes = HeaderScanner(text).Classes();
        if (classes.empty()) continue;
        includes += "#include \"" + std::filesystem::relative(arguments[i], folder).string() + "\"\n";
        for (const std::string& name : classes) bodies += "FIELD_BODIES(" + name + ")\n";
    }
    const std::string source = includes + "\n" + bodies;
    if (std::filesystem::exists(output) && ReadFile(output) == source) return 0;
    std::filesystem::create_directories(output.parent_path());
    std::ofstream(output) << source;
    return 0;
}
