#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"

namespace vaylorn {

class AssetReader;

/// Something that lies in a file under the assets folder and is shared by all who use it: data that a person
/// wrote, a prefab, a picture, a sound. It is known by its path without the ending: "data/Theme".
class Asset : public Tracked, public Described {
public:
    FIELDS(Described)

    const std::string& Path() const { return _path; }
    /// Reads the asset's JSON file; the usual form is its fields.
    virtual void Read(AssetReader& reader);
    /// Points the slot at the asset, or at what it stands for; false when it is of another type.
    virtual bool BindTo(ReferenceSlot& slot) { return slot.Set(*this); }

private:
    friend class Assets;
    std::string _path;
};

/// All files below a folder, in no order. Left out is what editors hide among them.
std::vector<std::filesystem::path> FilesBelow(const std::filesystem::path& folder);

/// Every file under the assets folder, loaded when first asked for and kept until the end.
class Assets {
public:
    static void SetFolder(std::filesystem::path folder);
    static const std::filesystem::path& Folder();

    /// The asset, or what it stands for as that class: a prefab's component, a sprite of a picture. Null when
    /// there is none; a broken file is an error in the log.
    template <class T>
    static Ref<T> Find(std::string_view path) {
        return BoundTo<T>(Find(path));
    }
    static Ref<Asset> Find(std::string_view path);
    /// Throws `DataError` for a missing or broken file.
    template <class T>
    static Ref<T> Load(std::string_view path) {
        const Ref<T> asset = BoundTo<T>(Load(path));
        if (!asset) ThrowWrongClass(path, TypeName<T>());
        return asset;
    }
    static Ref<Asset> Load(std::string_view path);

    /// A file as it is; its path has the ending.
    static bool Exists(std::string_view file);
    static std::string ReadFile(std::string_view file);
    /// All files below a folder, with their endings, in the order of their names.
    static std::vector<std::string> Files(std::string_view folder = "");

    /// Adds an asset that has no file.
    static Ref<Asset> Add(std::string_view path, std::unique_ptr<Asset> asset);
    /// A JSON file whose "type" is the class's name becomes such an object.
    template <class T>
    static void Register() {
        RegisterClass(TypeName<T>(), [] { return std::unique_ptr<Asset>(std::make_unique<T>()); });
    }
    /// Files with another ending, such as ".png".
    using FileLoader = std::function<std::unique_ptr<Asset>(const std::filesystem::path& file)>;
    template <class T>
    static void RegisterFiles(std::string_view ending, FileLoader loader, std::string_view standIn = "") {
        RegisterLoader(ending, std::move(loader));
        SetStandIn<T>(standIn);
    }
    /// The path of the asset that serves where a file refers to a missing one of the class; that is a
    /// warning, not an error.
    template <class T>
    static void SetStandIn(std::string_view path) {
        SetStandIn(TypeName<T>(), path);
    }
    /// Forgets all assets, but no registration.
    static void Clear();

private:
    friend class AssetReader;

    static void RegisterClass(std::string_view name, std::function<std::unique_ptr<Asset>()> make);
    static void RegisterLoader(std::string_view ending, FileLoader loader);
    static void SetStandIn(std::string_view type, std::string_view path);
    static Ref<Asset> StandInFor(std::string_view type);
    template <class T>
    static Ref<T> BoundTo(const Ref<Asset>& asset) {
        Ref<T> bound;
        fields::ReferenceSlotOf<T> slot(bound);
        if (asset) asset->BindTo(slot);
        return bound;
    }
    [[noreturn]] static void ThrowWrongClass(std::string_view path, std::string_view type);
};

}  // namespace vaylorn
