#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/reactive/Stream.h"

namespace vaylorn {

class ByteReader;

/// Brings the content lists into the game.
class IContentService {
public:
    virtual ~IContentService() = default;

    /// Copies each list that came with the program, where the player's is missing or another one.
    virtual void ProvisionAll() = 0;
    /// Those that could not be copied the last time, so that an earlier one is in use.
    virtual std::vector<std::string> GetOutdatedNames() const = 0;
    /// Fetches all lists as their writers have them from `DataDownloadPrefix`, and packs them for the loads
    /// that follow. Waits for the server. Throws when anything fails; the packed lists stay as they were.
    virtual void ReprovisionAllAndReindex() = 0;

    /// Of the player's copies.
    virtual std::string GetFolder() const = 0;
    virtual bool AreAllComplete() const = 0;
    /// The names of the lists that could not be loaded.
    virtual std::vector<std::string> GetFailedNames() const = 0;
    virtual std::vector<std::string> GetStoreNames() const = 0;
    /// Loads all lists, each on a thread of its own. `onDone` runs once all stand: at once, or later on the
    /// main thread; never if one fails.
    virtual void StartAll(std::function<void()> onDone = {}) = 0;
    /// Returns when each list stands or has failed.
    virtual void WaitForAll() = 0;
    /// Loads the lists that have a reader from there, at once.
    using NamedReader = std::pair<std::string, ByteReader*>;
    virtual void StartNamed(std::function<void()> onDone, const std::vector<NamedReader>& readers) = 0;
    /// Forgets failed loads, so that they can start again.
    virtual void ForgetFailed() = 0;
    /// Completes when all lists stand.
    virtual Stream<Unit> CompletionObservable() const = 0;
};

}  // namespace vaylorn
