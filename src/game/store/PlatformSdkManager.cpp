#include "game/store/PlatformSdkManager.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

constexpr const char* objectName = "Store client";

Ref<PlatformSdkManager> manager;
Ref<PersistentPlatformComponent> marker;
/// A client can't be started twice by one program.
bool wasStarted = false;

/// The first component of a class stays for good; a later one goes, with its object.
template <class T>
bool IsTheOne(T& component, Ref<T>& first) {
    if (first) {
        World::Get().Destroy(component.Object());
        return false;
    }
    first = component;
    World::Get().KeepAcrossScenes(component.Object());
    return true;
}

}  // namespace

PlatformSdkManager& PlatformSdkManager::Instance() {
    return manager ? *manager : World::Get().Create(objectName).Add<PlatformSdkManager>();
}

void PlatformSdkManager::Reset() { wasStarted = false; }

void PlatformSdkManager::Awake() {
    if (!IsTheOne(*this, manager)) return;
    if (wasStarted) throw GameError("the store client was started before and can't be started again");
    if (_client) StartClient();
}

void PlatformSdkManager::StartClient() {
    try {
        if (!_client->TestRecords())
            Log::Error("the store client is of another version than the game expects");
        _isInitialized = _client->Start();
    } catch (const std::exception& error) {
        Log::Warning(std::string("the store client can't be used: ") + error.what());
    }
    if (!_isInitialized) return Log::Warning("the store client didn't start; the game runs without it");
    wasStarted = true;
    _client->SetWarningHook(OnStoreWarning);
    const bool hasStatistics = _client->RequestStatistics();
    Log::Info(std::string("the store client has started, ") + (hasStatistics ? "with" : "without") +
              " statistics");
}

void PlatformSdkManager::Update() {
    if (_isInitialized) _client->RunCallbacks();
}

void PlatformSdkManager::OnDestroy() {
    if (_isInitialized) _client->Shutdown();
}

void PlatformSdkManager::OnStoreWarning(int32_t, const std::string& text) { Log::Warning(text); }

void PersistentPlatformComponent::Awake() { IsTheOne(*this, marker); }

}  // namespace vaylorn
