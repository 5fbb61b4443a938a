#include "engine/assets/Assets.h"

#include <fstream>
#include <sstream>

#include "engine/assets/AssetReader.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

namespace fs = std::filesystem;

/// JSON files without a "type" are object trees.
constexpr std::string_view usualClass = "Prefab";

struct Loader {
    std::string Ending;
    Assets::FileLoader Load;
};

struct State {
    fs::path Folder = "assets";
    std::unordered_map<std::string, std::unique_ptr<Asset>> Loaded;
    std::unordered_map<std::string, std::function<std::unique_ptr<Asset>()>> Classes;
    std::vector<Loader> Loaders;
    /// Paths by class names.
    std::unordered_map<std::string, std::string> StandIns;
} state;

/// The file inside the assets folder; a path that leads out of it is refused.
fs::path FileOf(std::string_view path) {
    const fs::path relative = fs::path(path).lexically_normal();
    if (relative.is_absolute() || relative.string().starts_with("..")) {
        throw DataError("\"" + std::string(path) + "\" leads out of the assets folder");
    }
    return state.Folder / relative;
}

/// Broken or not.
bool IsThere(const std::string& path) {
    return state.Loaded.contains(path) || Assets::Exists(path + ".json") ||
           std::any_of(state.Loaders.begin(), state.Loaders.end(),
                       [&](const Loader& loader) { return Assets::Exists(path + loader.Ending); });
}

}  // namespace

void Asset::Read(AssetReader& reader) {
    JsonNode fields = reader.Document;
    fields.erase("type");
    reader.ReadObject(fields, *this);
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto entry =
             fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink);
         entry != fs::end(entry); ++entry) {
        if (entry->path().filename().string().starts_with('.')) {
            entry.disable_recursion_pending();
        } else if (entry->is_regular_file()) {
            files.push_back(entry->path());
        }
    }
    return files;
}

void Assets::SetFolder(fs::path folder) { state.Folder = std::move(folder); }
const fs::path& Assets::Folder() { return state.Folder; }

Ref<Asset> Assets::Find(std::string_view path) {
    const std::string key(path);
    if (const auto loaded = state.Loaded.find(key); loaded != state.Loaded.end()) return loaded->second.get();
    if (!IsThere(key)) return nullptr;
    Ref<Asset> asset;
    Guarded("assets", [&] { asset = Load(path); });
    return asset;
}

Ref<Asset> Assets::Load(std::string_view path) {
    const std::string key(path);
    if (const auto loaded = state.Loaded.find(key); loaded != state.Loaded.end()) return loaded->second.get();
    for (const Loader& loader : state.Loaders) {
        if (Exists(key + loader.Ending)) return Add(key, loader.Load(FileOf(key + loader.Ending)));
    }
    const std::string file = key + ".json";
    if (!Exists(file)) throw DataError("there is no asset \"" + key + "\"");
    const JsonNode document = ParseJson(ReadFile(file), file);
    AssetReader reader(document, file);
    const std::string type(document.is_object() ? document.value("type", usualClass) : usualClass);
    const auto known = state.Classes.find(type);
    if (known == state.Classes.end()) reader.Fail("there is no kind of asset named \"" + type + "\"");
    // Known before it is read, for assets that refer to one another.
    const Ref<Asset> asset = Add(key, known->second());
    try {
        asset->Read(reader);
    } catch (...) {
        state.Loaded.erase(key);
        throw;
    }
    return asset;
}

bool Assets::Exists(std::string_view file) {
    std::error_code error;
    return !file.empty() && fs::is_regular_file(FileOf(file), error);
}

std::string Assets::ReadFile(std::string_view file) {
    std::ifstream stream(FileOf(file), std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    if (!stream || !content) throw DataError("the file \"" + std::string(file) + "\" can't be read");
    return content.str();
}

std::vector<std::string> Assets::Files(std::string_view folder) {
    std::vector<std::string> files;
    const fs::path root = folder.empty() ? state.Folder : FileOf(folder);
    if (!fs::is_directory(root)) return files;
    for (const fs::path& file : FilesBelow(root))
        files.push_back(file.lexically_relative(state.Folder).generic_string());
    std::sort(files.begin(), files.end());
    return files;
}

Ref<Asset> Assets::Add(std::string_view path, std::unique_ptr<Asset> asset) {
    asset->_path = path;
    return state.Loaded.insert_or_assign(std::string(path), std::move(asset)).first->second.get();
}

void Assets::Clear() {
    // Assets may refer to one another: all stay until the last is forgotten.
    const auto old = std::exchange(state.Loaded, {});
}

void Assets::RegisterClass(std::string_view name, std::function<std::unique_ptr<Asset>()> make) {
    state.Classes.insert_or_assign(std::string(name), std::move(make));
}

void Assets::RegisterLoader(std::string_view ending, FileLoader loader) {
    std::erase_if(state.Loaders, [&](const Loader& known) { return known.Ending == ending; });
    state.Loaders.push_back({std::string(ending), std::move(loader)});
}

void Assets::SetStandIn(std::string_view type, std::string_view path) {
    state.StandIns.insert_or_assign(std::string(type), path);
}

Ref<Asset> Assets::StandInFor(std::string_view type) {
    const auto known = state.StandIns.find(std::string(type));
    return known == state.StandIns.end() ? nullptr : Find(known->second);
}

void Assets::ThrowWrongClass(std::string_view path, std::string_view type) {
    throw DataError("the asset \"" + std::string(path) + "\" is no " + std::string(type));
}

Ref<Asset> AssetReader::Load(const std::string& path) const {
    if (path.starts_with("scenes/")) Fail("\"" + path + "\" is a scene, and no asset");
    if (!IsThere(path)) Fail("there is no asset \"" + path + "\"");
    return Assets::Load(path);
}

void AssetReader::BindReference(const JsonNode& node, ReferenceSlot& slot) {
    if (!node.is_string()) Fail("the path of an asset was expected");
    const std::string& path = node.get_ref<const std::string&>();
    Ref<Asset> asset;
    try {
        asset = Load(path);
    } catch (const std::exception& error) {
        asset = Assets::StandInFor(slot.TypeName());
        if (!asset) throw;
        Log::Warning(std::string(error.what()) + "; a stand-in is shown");
    }
    if (!asset->BindTo(slot)) Fail("\"" + path + "\" is no " + std::string(slot.TypeName()));
}

}  // namespace vaylorn
