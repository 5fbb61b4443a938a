#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

namespace vaylorn {

/// Writes beside the file and then takes its place: whatever happens, the old content or the new one is
/// there. Throws `GameError` with the file and the reason; the old file stays.
void ReplaceFile(const std::filesystem::path& file, std::string_view content);

/// A record that lies in a file of the player's folder and is read and written whole.
class UserFile {
public:
    explicit UserFile(std::string name) : _name(std::move(name)) {}

    /// A fresh record when there is no file. A damaged file is set aside, for people to look at.
    template <class T>
    T Load() const {
        T record;
        if (!Read([&](std::string_view text, const std::string& source) {
                Json::Read(text, record, source);
            })) {
            record = T();
        }
        return record;
    }
    /// False, with an error in the log, when the file can't be written.
    template <class T>
    bool Save(const T& record) const {
        return Write(Json::Write(record, {.EnumsAsNumbers = false, .KeepDefaults = true, .Indent = 2}));
    }

    /// For other kinds of records. A file that the reader throws at is damaged, too. False when there is no
    /// file, or no whole one.
    using Reader = std::function<void(std::string_view content, const std::string& source)>;
    bool Read(const Reader& reader) const;

private:
    bool Write(std::string_view content) const;
    std::filesystem::path Path() const;

    std::string _name;
};

}  // namespace vaylorn
