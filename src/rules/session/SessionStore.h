#pragma once

#include <set>

#include "content/storage/IEntitySerializer.h"
#include "engine/platform/IFileStorage.h"
#include "rules/session/ISessionService.h"
#include "rules/session/SessionLinks.h"

namespace vaylorn {

/// Keeps each session in a folder: its state, the state before that, and a summary. Where the state can't be
/// used, the session goes on from the one before. Its next save sets the other aside, or makes it a session
/// of its own when it can be read again.
class SessionStore final : public ISessionService {
public:
    SessionStore(IFileStorage& files, IEntitySerializer& serializer, SessionLinker& linker,
                 IRegionDataLookup& regions, IGameConfiguration& configuration, ISavingIndicator& indicator)
        : _files(files),
          _serializer(serializer),
          _linker(linker),
          _regions(regions),
          _configuration(configuration),
          _indicator(indicator) {}

    std::string NextFreeKey() override;
    void DeleteSession(const CharacterEquipmentModel& character) override;
    Shared<CharacterEquipmentModel> LoadSession(const std::string& key) override;
    bool HasFallenBack(const std::string& key) const override;
    void SaveSession(CharacterEquipmentModel& character, const std::string& key) override;
    std::string LatestKey() override;
    std::vector<SessionSummary> GetSessions() override;
    std::string SnapshotSession(CharacterEquipmentModel& character) override;
    std::optional<SessionSummary> GetSummary(const std::string& key) override;
    int32_t CountSessions() override { return static_cast<int32_t>(SessionKeys().size()); }
    std::string SessionsPath() const override;
    std::unique_ptr<Texture> LoadSessionImage(const std::string& key) override;
    void SaveSessionImage(const std::string& key, std::unique_ptr<Texture> image) override;
    std::string StateFilePath(const std::string& key, bool full) const override;
    std::string SummaryFilePath(const std::string& key, bool full) const override;

private:
    std::string PathOf(const std::string& key, std::string_view file) const;
    /// Folders that hold a session, whatever else lies among them.
    std::vector<std::string> SessionKeys();
    bool IsSession(const std::string& key);
    bool HasState(const std::string& key) const;
    /// Gives the next state the place of the present one, and that one the place of the one before.
    void TakeOverNext(const std::string& key);
    /// Where the present state can go, once the one before has been deleted.
    std::string MakeRoomForBackup(const std::string& key) const;
    /// Whole states that the session was continued without, because of a fault that has passed.
    void MoveReadableOut(const std::string& key);
    /// The same for those that were set aside before it passed.
    void MoveMendedOut(const std::string& key);
    void MakeSessionOf(const std::string& key, const std::vector<std::string>& files);
    /// Gives the file a name that no other one has.
    void SetAside(const std::string& key, std::string_view file);
    bool TryToStoreImage(const std::string& key);
    /// Linked; absent for a file that is missing. Throws for one that can't be used.
    Shared<CharacterEquipmentModel> Read(const std::string& key, std::string_view file);
    /// The same for the session to go on from, and absent for a file that can't be used. That decides what
    /// the next save does with the file: it is set aside, or becomes a session of its own. Throws when the
    /// content fails.
    Shared<CharacterEquipmentModel> ReadState(const std::string& key, std::string_view file);
    /// Decides nothing.
    bool CanBeUsed(const std::string& key, std::string_view file);
    Shared<CharacterEquipmentModel> ReadNewestState(const std::string& key);
    Shared<CharacterEquipmentModel> ReadOldState(const std::string& key);
    /// As the summary tells it. Of a session that has none, the time of its newest file.
    DateTime LastSaveTime(const std::string& key);
    DateTime LastFileTime(const std::string& key) const;
    SessionSummary Summarise(const CharacterEquipmentModel& character) const;
    std::optional<SessionSummary> ReadSummary(const std::string& key) const;

    IFileStorage& _files;
    IEntitySerializer& _serializer;
    SessionLinker& _linker;
    IRegionDataLookup& _regions;
    IGameConfiguration& _configuration;
    ISavingIndicator& _indicator;
    /// States that were there when their session was last looked for, and couldn't be read or linked.
    std::set<std::string> _unusable;
    /// Since the program began, in place of missing or damaged ones.
    int32_t _summariesMade = 0;
    /// By the session's key: those that couldn't be stored yet.
    std::map<std::string, std::unique_ptr<Texture>> _unstoredImages;
};

}  // namespace vaylorn
