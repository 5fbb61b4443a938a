#pragma once

#include "engine/assets/Texture.h"
#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

/// What the menus tell of a stored session.
struct SessionSummary : Described {
    FIELDS(Described, CharacterName, Label, Place, Region, SavedAt, Version)
    std::string CharacterName;
    /// The kind of game.
    std::string Label;
    std::string Place;
    std::string Region;
    DateTime SavedAt;
    /// Of the program that stored it.
    std::string Version;
    std::string Key;
};

/// The player's stored sessions, each a character with all that belongs to it. A key is the name of a
/// session's folder.
class ISessionService {
public:
    /// Of whoever tries out a single scene: no voyage that a player could continue.
    static constexpr const char* TrialKey = "scene-trial";

    virtual ~ISessionService() = default;

    virtual std::string NextFreeKey() = 0;
    /// By the character's `SessionKey`.
    virtual void DeleteSession(const CharacterEquipmentModel& character) = 0;
    /// Absent when there is none that can be read.
    virtual Shared<CharacterEquipmentModel> LoadSession(const std::string& key) = 0;
    /// What `LoadSession` gave is the save before the last one, which is damaged or gone.
    virtual bool HasFallenBack(const std::string& key) const = 0;
    /// Throws when it can't be stored. The character stays as it is, and the session as it was.
    virtual void SaveSession(CharacterEquipmentModel& character, const std::string& key) = 0;
    /// Of the session that was stored last; empty when there is none.
    virtual std::string LatestKey() = 0;
    /// The newest first.
    virtual std::vector<SessionSummary> GetSessions() = 0;
    /// The character as text, for reports.
    virtual std::string SnapshotSession(CharacterEquipmentModel& character) = 0;
    /// One that is missing or damaged is made anew from the session.
    virtual std::optional<SessionSummary> GetSummary(const std::string& key) = 0;
    virtual int32_t CountSessions() = 0;
    /// Where they lie on the disk.
    virtual std::string SessionsPath() const = 0;
    virtual std::unique_ptr<Texture> LoadSessionImage(const std::string& key) = 0;
    /// One that can't be stored now is kept, and stored with the session. None stands for one that is
    /// missing.
    virtual void SaveSessionImage(const std::string& key, std::unique_ptr<Texture> image) = 0;
    /// The file's name, or with `full` its path in the storage.
    virtual std::string StateFilePath(const std::string& key, bool full) const = 0;
    virtual std::string SummaryFilePath(const std::string& key, bool full) const = 0;
};

/// Shows the player that something is being stored. The calls come in pairs, which may nest.
class ISavingIndicator {
public:
    virtual ~ISavingIndicator() = default;
    virtual void BeginSaving() = 0;
    virtual void EndSaving() = 0;
};

}  // namespace vaylorn
