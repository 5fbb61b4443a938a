#include "chart/libraries/ContentLibraries.h"

#include "engine/platform/Application.h"

namespace vaylorn {

namespace {

constexpr const char* webPage = "https://vaylorn.example/";

}  // namespace

Ref<GameObject> ContentLibraries::SafeGetGameObject(const Ref<Component>& component) {
    try {
        return component->Object();
    } catch (const NullReference& error) {
        Log::Info(std::string("an object can't be reached: ") + error.what());
        return nullptr;
    }
}

void ContentLibraries::OpenWebPage() { Application::OpenUrl(webPage); }

}  // namespace vaylorn
