#pragma once

#include "engine/objects/GameObject.h"
#include "engine/platform/StoreClient.h"

namespace vaylorn {

/// Starts the store client, keeps it talking and shuts it down. There is one, made when it is first asked
/// for; it lives until the game ends. When the client doesn't start, the game goes on without it.
class PlatformSdkManager final : public Component {
public:
    FIELDS(Component)

    static PlatformSdkManager& Instance();
    /// Whether the client has started.
    static bool Initialized() { return Instance()._isInitialized; }
    /// As if no client had ever been started; for tests.
    static void Reset();

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

private:
    static void OnStoreWarning(int32_t severity, const std::string& text);
    void StartClient();

    Service<IStoreClient> _client{this};
    bool _isInitialized = false;
};

/// Marks an object that lives until the game ends; of several, the first one stays.
class PersistentPlatformComponent final : public Component {
public:
    FIELDS(Component)

    void Awake() override;
};

}  // namespace vaylorn
