#include "engine/base/Log.h"
#include "engine/objects/ObjectFile.h"
#include "engine/objects/Prefab.h"
#include "engine/objects/WorldImpl.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

std::string FileOfScene(const std::string& name) {
    const std::string usual = "scenes/" + name + ".json";
    const Ref<SceneList> list = Assets::Find<SceneList>("scenes");
    if (!list || Assets::Exists(usual)) return usual;
    for (const std::string& folder : list->OtherFolders) {
        if (const std::string file = folder + "/" + name + ".json"; Assets::Exists(file)) return file;
    }
    return usual;
}

}  // namespace

std::shared_ptr<SceneOperation> World::LoadScene(std::string_view name) {
    int32_t buildIndex = -1;
    if (const Ref<SceneList> list = Assets::Find<SceneList>("scenes")) {
        for (const auto& [index, known] : list->Names) {
            if (known == name) buildIndex = index;
        }
    }
    auto operation = std::make_shared<SceneOperation>();
    _impl->Requests.push_back({operation, std::string(name), buildIndex, nullptr, Time::Frame()});
    return operation;
}

std::shared_ptr<SceneOperation> World::LoadScene(int32_t buildIndex) {
    const Ref<SceneList> list = Assets::Find<SceneList>("scenes");
    const auto found = list ? list->Names.find(buildIndex) : std::map<int32_t, std::string>::iterator();
    if (list && found != list->Names.end()) return LoadScene(found->second);
    return LoadScene("number " + std::to_string(buildIndex));
}

std::shared_ptr<SceneOperation> World::UnloadScene(Ref<Scene> scene) {
    auto operation = std::make_shared<SceneOperation>();
    if (!scene || scene->_isUnloading) {
        operation->IsDone = true;
        operation->HasFailed = !scene;
        return operation;
    }
    scene->_isUnloading = true;
    if (scene == _activeScene) {
        // New objects must not go down with the old scene.
        _activeScene = FindScene(0);
        if (!_activeScene) {
            const auto other = std::find_if(_scenes.begin(), _scenes.end(),
                                            [](const auto& candidate) { return !candidate->_isUnloading; });
            _activeScene = other == _scenes.end() ? nullptr : other->get();
        }
    }
    _impl->Requests.push_back({operation, "", -1, scene, Time::Frame(), true});
    return operation;
}

Scene& World::CreateScene(std::string name) {
    Scene& scene = *_scenes.emplace_back(std::make_unique<Scene>());
    scene.Name = std::move(name);
    if (!_activeScene) _activeScene = scene;
    return scene;
}

Ref<Scene> World::FindScene(std::string_view name) const {
    Ref<Scene> leaving;
    for (const auto& scene : _scenes) {
        if (scene->Name != name) continue;
        if (!scene->_isUnloading) return *scene;
        leaving = *scene;
    }
    return leaving;
}

Ref<Scene> World::FindScene(int32_t buildIndex) const {
    for (const auto& scene : _scenes) {
        if (scene->BuildIndex == buildIndex && !scene->_isUnloading) return *scene;
    }
    return nullptr;
}

std::vector<Ref<Scene>> World::Scenes() const {
    std::vector<Ref<Scene>> scenes;
    for (const auto& scene : _scenes) scenes.emplace_back(*scene);
    return scenes;
}

void World::MoveToScene(GameObject& root, Scene& scene) {
    if (root._transform->_parent)
        throw InvalidArgument(root.Path() + " is no root and can't change its scene");
    if (root._scene == &scene) return;
    auto& from = root._transform->Siblings();
    const auto place = from.begin() + static_cast<std::ptrdiff_t>(root._transform->SiblingIndex());
    std::unique_ptr<GameObject> object = std::move(*place);
    from.erase(place);
    object->_scene = &scene;
    scene.LivingRoots().push_back(std::move(object));
}

void World::Impl::RunRequests(World& world) {
    while (!Requests.empty() && Requests.front().Frame < Time::Frame()) {
        const SceneRequest request = std::move(Requests.front());
        Requests.pop_front();
        if (request.IsUnloading) {
            if (request.Leaving) Unload(world, *request.Leaving);
        } else if (!Guarded("scenes/" + request.Name, [&] { Load(world, request); })) {
            request.Operation->HasFailed = true;
        }
        request.Operation->IsDone = true;
    }
}

void World::Impl::Load(World& world, const SceneRequest& request) {
    const std::string file = FileOfScene(request.Name);
    const JsonNode document = ParseJson(Assets::ReadFile(file), file);
    AssetReader reader(document, file);
    const JsonNode& objects = ObjectFile::ObjectsOf(reader);
    auto made = std::make_unique<Scene>();
    Scene& scene = *made;
    scene.Name = request.Name;
    scene.BuildIndex = request.BuildIndex;
    // A file that fails leaves nothing behind: the scene joins the others only when it is whole.
    ObjectFile(reader, &scene).Build(objects, scene._roots);
    world._scenes.push_back(std::move(made));
    if (!world._activeScene) world._activeScene = scene;
    request.Operation->Scene = scene;

    std::vector<GameObject*> roots;
    for (const auto& root : scene._roots) roots.push_back(root.get());
    world.WakeTrees(roots);
    world._sceneLoaded.Send(Ref<Scene>(scene));
}

void World::Impl::Unload(World& world, Scene& scene) {
    for (const Ref<GameObject>& root : scene.Roots()) world.Destroy(*root);
    const auto place = std::find_if(world._scenes.begin(), world._scenes.end(),
                                    [&](const auto& known) { return known.get() == &scene; });
    scene.MarkUnloaded();
    DeadScenes.push_back(std::move(*place));
    world._scenes.erase(place);
}

}  // namespace vaylorn
