#pragma once

#include "engine/assets/Texture.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/IFileStorage.h"
#include "game/files/DataFileStore.h"
#include "state/ISettingsStore.h"

namespace vaylorn {

struct Controller;

/// Keeps the player's files in a single one of the user folder: read at the start, written by `Save`, which
/// also runs when the game ends. Behind them stand files that the game ships, which can be read but not
/// changed. A folder is there as long as something lies in it; deleting one takes all of that.
class PersistentDataManager final : public Component, public IFileStorage {
public:
    FIELDS(Component)

    /// The first one; it lives until the game ends.
    static inline Ref<PersistentDataManager> Instance;
    static DataFileStore& Store();

    void Awake() override;
    /// Reads the file again, if there is one. A damaged one is set aside, and what it still holds is kept.
    void Init();
    /// Throws when the file can't be written; the changes are still there for the next time.
    void Save();
    void WriteBlobFile(std::string_view bytes) const;

    std::string GetFullPath(const std::string& path) const override { return path; }
    bool Exists(const std::string& path) const override;
    std::string ReadAllBytes(const std::string& path) const override;
    void WriteAllBytes(const std::string& bytes, const std::string& path) const override;
    /// Folders come with their files.
    void EnsureFolderFor(const std::string&) const override {}
    std::unique_ptr<std::istream> OpenRead(const std::string& path) const override;
    std::unique_ptr<PendingFile> OpenWrite(const std::string& path) const override;
    void Delete(const std::string& path) const override;
    void Move(const std::string& from, const std::string& to) const override;
    void Copy(const std::string& from, const std::string& to, bool overwrite) const override;
    void DeleteFolder(const std::string& path) const override;
    std::vector<std::string> GetFolders(const std::string& path) const override;
    std::vector<std::string> GetFiles(const std::string& path) const override;
    std::optional<FileDescription> GetNewestFile(const std::string& path) const override;
    std::optional<std::string> GetNewestFolderName(const std::string& path) const override;
    DateTime GetLastWriteTime(const std::string& path) const override;
    void SetLastWriteTime(const std::string& path, DateTime time) const override;

    /// As PNG; without a picture, the stand-in.
    void SaveTexture(const std::string& path, const Ref<Texture>& picture) const;
    /// An empty one when the file is missing or no picture.
    std::unique_ptr<Texture> LoadTexture(const std::string& path) const;

    /// The gamepad that the player holds; -1 for none.
    int32_t ActiveControllerId() const { return _activeControllerId; }
    /// Gives the player the first gamepad that is plugged in, and no other; only then `changeToGamepad` runs.
    void AssignFirstJoystick(const std::function<void()>& changeToGamepad);
    /// For a gamepad that was plugged in: from now on all of them work.
    void ShowControllerId(const Controller& plugged) const;
    void ClearControllerId(const Controller& unplugged);

private:
    Service<ISettingsStore> _settings{this};
    int32_t _activeControllerId = -1;
};

}  // namespace vaylorn
