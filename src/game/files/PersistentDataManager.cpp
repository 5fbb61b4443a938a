#include "game/files/PersistentDataManager.h"

#include <sstream>

#include "engine/base/Text.h"
#include "engine/input/Gamepads.h"
#include "engine/objects/World.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "presentation/runtime/DebugOverlay.h"

namespace vaylorn {

namespace {

constexpr const char* blobFile = "files.dat";
/// Below the assets folder.
constexpr std::string_view shippedFolder = "files/";
constexpr const char* standInPicture = "pictures/StandIn";

std::string ShippedPath(const std::string& path) {
    return std::string(shippedFolder) + ReplaceAll(path, "\\", "/");
}

std::string TexturePath(std::string_view path) {
    if (path.starts_with('/') || path.starts_with('\\')) path.remove_prefix(1);
    return "pictures/" + std::string(path) + ".png";
}

/// All files below the folder; a shipped one only when the store has none of its path.
std::vector<std::string> FilesBelow(const std::string& folder) {
    const DataFileStore& store = PersistentDataManager::Store();
    std::vector<std::string> files = store.Keys(folder);
    for (const std::string& file : Assets::Files(ShippedPath(folder))) {
        const std::string path = file.substr(shippedFolder.size());
        if (!store.FileExists(path)) files.push_back(path);
    }
    return files;
}

/// Where the slash after the name of a folder in this folder is; nowhere for files directly in it.
size_t EndOfSubfolder(const std::string& file, const std::string& folder) {
    const size_t start = folder.empty() ? 0 : DataFileStore::NormalizePath(folder + "/").size();
    return file.find('/', file.find_first_not_of('/', start));
}

std::string NameOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

/// Collects what is written and hands it to the store, each time that it is finished.
class ValueCopyHelper final : public PendingFile {
public:
    explicit ValueCopyHelper(std::string path) : _path(std::move(path)) { rdbuf(&_bytes); }
    void Finish() override {
        if (!good()) throw DataError("not all of the file " + _path + " could be written");
        PersistentDataManager::Store().Put(_bytes.str(), _path);
    }

private:
    std::stringbuf _bytes{std::ios::out};
    std::string _path;
};

}  // namespace

DataFileStore& PersistentDataManager::Store() {
    static DataFileStore store;
    return store;
}

void PersistentDataManager::Awake() {
    if (Instance) {
        return Log::Write({LogKind::Error, "another object keeps the player's files already", Describe()});
    }
    Instance = *this;
    World::Get().KeepAcrossScenes(Object());
    Application::Quitting().Subscribe(*this, [this] { Save(); });
    Init();
}

void PersistentDataManager::Init() {
    const bool isWhole = UserFile(blobFile).Read(
        [](std::string_view bytes, const std::string&) { Store().LoadFromBytes(std::string(bytes)); });
    // What a damaged file still held has no file any more.
    if (!isWhole && Store().Count() > 0) Store().MarkDirty();
    if (_settings) _settings->SetFileStorage(*this);
}

void PersistentDataManager::Save() {
    if (!Store().IsDirty()) return;
    const std::string bytes = Store().Serialize();
    try {
        WriteBlobFile(bytes);
    } catch (...) {
        Store().MarkDirty();
        throw;
    }
    Log::Info("the player's files are saved: " + std::to_string(Store().Count()) + " in " +
              std::to_string(bytes.size()) + " bytes");
}

void PersistentDataManager::WriteBlobFile(std::string_view bytes) const {
    ReplaceFile(UserPath(blobFile), bytes);
}

bool PersistentDataManager::Exists(const std::string& path) const {
    return Store().FileExists(path) || Assets::Exists(ShippedPath(path)) || !FilesBelow(path).empty();
}

std::string PersistentDataManager::ReadAllBytes(const std::string& path) const {
    const DataFileStore::Bytes bytes = Store().Get(path);
    return bytes ? *bytes : Assets::ReadFile(ShippedPath(path));
}

void PersistentDataManager::WriteAllBytes(const std::string& bytes, const std::string& path) const {
    Store().Put(bytes, path);
}

std::unique_ptr<std::istream> PersistentDataManager::OpenRead(const std::string& path) const {
    if (!Exists(path)) Store().Put("", path);
    return std::make_unique<std::istringstream>(ReadAllBytes(path));
}

std::unique_ptr<PendingFile> PersistentDataManager::OpenWrite(const std::string& path) const {
    return std::make_unique<ValueCopyHelper>(path);
}

void PersistentDataManager::Delete(const std::string& path) const { Store().DeleteFile(path); }

void PersistentDataManager::Move(const std::string& from, const std::string& to) const {
    Store().Move(from, to);
}

void PersistentDataManager::Copy(const std::string& from, const std::string& to, bool overwrite) const {
    if (Store().FileExists(to) && !overwrite) return;
    if (Store().FileExists(from) || Assets::Exists(ShippedPath(from))) Store().Put(ReadAllBytes(from), to);
}

void PersistentDataManager::DeleteFolder(const std::string& path) const { Store().Delete(path); }

std::vector<std::string> PersistentDataManager::GetFolders(const std::string& path) const {
    std::vector<std::string> folders;
    for (const std::string& file : FilesBelow(path)) {
        const size_t end = EndOfSubfolder(file, path);
        if (end == std::string::npos) continue;
        std::string folder = file.substr(0, end);
        if (std::find(folders.begin(), folders.end(), folder) == folders.end()) {
            folders.push_back(std::move(folder));
        }
    }
    return folders;
}

std::vector<std::string> PersistentDataManager::GetFiles(const std::string& path) const {
    std::vector<std::string> files = FilesBelow(path);
    std::erase_if(files,
                  [&](const std::string& file) { return EndOfSubfolder(file, path) != std::string::npos; });
    return files;
}

std::optional<FileDescription> PersistentDataManager::GetNewestFile(const std::string& path) const {
    const std::optional<std::string> newest = Store().FindNewestInFolder(path);
    if (!newest) return std::nullopt;
    return FileDescription{*newest, NameOf(*newest), GetLastWriteTime(*newest)};
}

std::optional<std::string> PersistentDataManager::GetNewestFolderName(const std::string& path) const {
    std::optional<std::string> name;
    DateTime newestTime;
    for (const std::string& folder : GetFolders(path)) {
        const std::optional<std::string> newest = Store().FindNewest(folder);
        const DateTime time = newest ? GetLastWriteTime(*newest) : DateTime();
        if (time <= newestTime) continue;
        name = "/" + NameOf(folder);
        newestTime = time;
    }
    return name;
}

DateTime PersistentDataManager::GetLastWriteTime(const std::string& path) const {
    const std::optional<DataFileStore::Times> times = Store().GetTimes(path);
    return times ? times->Modified : DateTime();
}

void PersistentDataManager::SetLastWriteTime(const std::string& path, DateTime time) const {
    // Folders have no time of their own.
    Store().SetModified(path, time);
}

void PersistentDataManager::SaveTexture(const std::string& path, const Ref<Texture>& picture) const {
    const Ref<Texture> shown = picture ? picture : Assets::Load<Texture>(standInPicture);
    Store().Put(shown->EncodePng(), TexturePath(path));
}

std::unique_ptr<Texture> PersistentDataManager::LoadTexture(const std::string& path) const {
    auto picture = std::make_unique<Texture>();
    const std::string file = TexturePath(path);
    if (Exists(file)) picture->DecodePng(ReadAllBytes(file));
    return picture;
}

void PersistentDataManager::AssignFirstJoystick(const std::function<void()>& changeToGamepad) {
    const std::vector<Controller> connected = Gamepads::Connected();
    if (connected.empty()) return;
    _activeControllerId = connected.front().Id;
    DebugOverlay::Log("the player's gamepad: " + std::to_string(_activeControllerId));
    Gamepads::AssignOnly(_activeControllerId);
    changeToGamepad();
}

void PersistentDataManager::ShowControllerId(const Controller& plugged) const {
    DebugOverlay::Log("a gamepad was plugged in: " + std::to_string(plugged.Id));
    for (const Controller& connected : Gamepads::Connected()) Gamepads::Assign(connected.Id);
}

void PersistentDataManager::ClearControllerId(const Controller& unplugged) {
    if (unplugged.Id != _activeControllerId) return;
    _activeControllerId = -1;
    DebugOverlay::Log("the player has no gamepad");
}

}  // namespace vaylorn
