#pragma once

#include "content/storage/IEntitySerializer.h"
#include "content/storage/IEntityStore.h"
#include "engine/platform/FileStorage.h"

namespace vaylorn {

/// Lists as binary records.
class BinaryEntityStore : public IEntityStore {
public:
    BinaryEntityStore(IFileStorage& files, const StorageFolders& folders)
        : _files(files), _folder(folders.Content) {}

    std::string Extension() const override { return ".bytes"; }
    /// Of the file of a list; one that is missing is made, and is empty.
    ByteReader OpenReader(const std::string& name) const;

protected:
    void LoadList(const std::string& name, std::string_view type, SequenceSlot& list) const override;
    void LoadList(ByteReader& reader, std::string_view type, SequenceSlot& list) const override;
    void SaveList(const std::string& name, std::string_view type, SequenceSlot& list) const override;

private:
    std::string PathOf(const std::string& name) const;

    IFileStorage& _files;
    std::filesystem::path _folder;
};

/// Lists, and any other values, in the serializer's form.
class SerializedEntityStore : public IEntityStore {
public:
    SerializedEntityStore(IEntitySerializer& serializer, const StorageFolders& folders)
        : _serializer(serializer), _folder(folders.Content) {}

    std::string Extension() const override { return _serializer.Extension(); }
    std::string GetPath(const std::string& name) const;
    template <class T>
    T LoadValue(const std::string& name) const {
        return _serializer.Load<T>(GetPath(name));
    }

protected:
    void LoadList(const std::string& name, std::string_view type, SequenceSlot& list) const override;
    void LoadList(ByteReader& reader, std::string_view type, SequenceSlot& list) const override;
    void SaveList(const std::string& name, std::string_view type, SequenceSlot& list) const override;

private:
    IEntitySerializer& _serializer;
    std::filesystem::path _folder;
};

}  // namespace vaylorn
