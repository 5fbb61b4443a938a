#pragma once

#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"

namespace vaylorn {

/// Files in memory, and all of them as one run of bytes. Paths take either slash and any case. Folders are
/// only the beginnings that paths share. Safe on every thread.
class DataFileStore {
public:
    /// Shared with whoever reads it; nobody changes it.
    using Bytes = std::shared_ptr<const std::string>;

    struct Times {
        DateTime Created;
        DateTime Modified;
    };

    /// How files are known here: "Saves\\Game1.DAT" is "saves/game1.dat".
    static std::string NormalizePath(std::string_view path);

    /// There are changes that `Serialize` has not given away yet.
    bool IsDirty() const;
    void MarkDirty();
    size_t Count() const;
    bool FileExists(std::string_view path) const;
    /// A file or a folder.
    bool Exists(std::string_view path) const;
    /// Null when there is no such file.
    Bytes Get(std::string_view path) const;
    std::optional<Times> GetTimes(std::string_view path) const;
    /// All files below the folder, in the order in which they came. Here, and for the newest ones, no folder
    /// means the whole store.
    std::vector<std::string> Keys(std::string_view folder = "") const;
    /// The file that was written last, anywhere below the folder or directly in it.
    std::optional<std::string> FindNewest(std::string_view folder = "") const;
    std::optional<std::string> FindNewestInFolder(std::string_view folder = "") const;

    void Put(std::string bytes, std::string_view path);
    /// False when there is no such file.
    bool SetModified(std::string_view path, DateTime time);
    /// Nothing happens without a file at `from`. Throws `DuplicateKey` for another one at `to`.
    void Move(std::string_view from, std::string_view to);
    // False when there was nothing to delete.
    bool DeleteFile(std::string_view path);
    bool DeleteFolder(std::string_view path);
    /// The file and the folder of that name.
    bool Delete(std::string_view path);
    /// Forgets all files, so that there is nothing to save either.
    void Clear();

    std::string Serialize();
    /// Takes these files in place of its own. Throws when the bytes are damaged; what could be read up to
    /// there is in the store.
    void LoadFromBytes(std::string bytes);

private:
    struct Record {
        DateTime Created;
        DateTime Modified;
        Bytes Data;
    };

    template <class Test>
    std::optional<std::string> Newest(std::string_view folder, Test test) const;
    template <class Test>
    bool DeleteWhere(Test test);

    mutable std::mutex _mutex;
    bool _isDirty = false;
    Dictionary<std::string, Record> _records;
};

}  // namespace vaylorn
