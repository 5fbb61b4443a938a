#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

namespace vaylorn {

// All that the game reads, writes, makes or deletes in the player's folder goes through here. Recordings,
// voyages and whole folders come from other people, too: neither a name nor a link in them leads to anybody's
// own files.

/// Where a file or folder lies in the given one, by its name with the subfolders before it. Throws for a name
/// that leads anywhere else, and for a link in place of a subfolder. Only those in `linkable` may be links:
/// players keep them elsewhere. What has the name itself may be one, which none of the functions below
/// follows.
std::filesystem::path PathInside(const std::filesystem::path& folder, std::string_view name,
                                 std::initializer_list<std::string_view> linkable = {});
/// The same in the player's folder.
std::filesystem::path UserPath(std::string_view name);
/// Whether it names something in the very folder that it is looked for in.
bool IsPlainName(std::string_view name);

/// The one way to write a file. It is written beside the old one, brought to the disk, and then takes its
/// place: whatever happens, the old content or the new one is there, and after the call the new one outlasts
/// a power cut. Throws `GameError` with the file and the reason; the old file stays.
void ReplaceFile(const std::filesystem::path& file, std::string_view content);
/// For what is written line by line, and may break off with the game. Throws as `ReadWholeFile` does.
void AppendToFile(const std::filesystem::path& file, std::string_view text);
enum class Links { Refuse, Follow };
/// All of it, or a `filesystem_error`, once a fault that may pass has lasted. What is no file, or larger than
/// any of its kind, is a `DataError`.
std::string ReadWholeFile(const std::filesystem::path& file, Links links = Links::Refuse);

/// Why the folder, made if it is missing, can't take a file of so many bytes; empty when it can.
std::string WhyUnwritable(const std::filesystem::path& folder, size_t bytes);
/// Keeps other games out of the folder, until this one ends in whatever way. False when another has it
/// already.
bool HoldFolder(const std::filesystem::path& folder);
/// Brings to the disk which files the folder has, after one was renamed.
void SyncFolder(const std::filesystem::path& folder);
/// The same for what was written into a file line by line.
void SyncFile(const std::filesystem::path& file);
/// What `ReplaceFile` is writing, or was when its program was killed.
bool IsUnfinishedFile(const std::filesystem::path& file);
/// Those that programs which no longer run have left in the folder, and in the few levels below it.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

/// A record that lies in a file of the player's folder and is read and written whole. Players who keep all of
/// their settings in one place have a link there.
class UserFile {
public:
    explicit UserFile(std::string name) : _name(std::move(name)) {}

    /// A fresh record when there is no file. A damaged file is set aside, for people to look at. One
    /// that only can't be read now, or a link that leads nowhere, is left alone, also by `Save`.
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
    /// False, with an error in the log, when the file can't be written. Where a link leads
    /// to such a record, that one is replaced; otherwise the link is.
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
    std::filesystem::path Path() const { return UserPath(_name); }

    std::string _name;
    mutable bool _isUnread = false;
};

}  // namespace vaylorn
