// survey ASSETS: writes what the chart knows of each place of each region anew, from the place's scene: its
// markers, its areas and the drawing of its coasts. The regions' own scenes get their coasts too.

#include <fstream>
#include <iostream>

#include "Coasts.h"
#include "Palette.h"
#include "app/GameInstaller.h"
#include "chart/GameConfiguration.h"
#include "engine/objects/ObjectFile.h"
#include "engine/objects/World.h"
#include "engine/start/Engine.h"
#include "world/things/ChartRecords.h"
#include "world/things/SceneMarker.h"

namespace vaylorn {
namespace {

using Record = nlohmann::ordered_json;

/// The objects of a scene, which never wake.
class SleepingScene {
public:
    explicit SleepingScene(const std::string& name) {
        const std::string file = "scenes/" + name + ".json";
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        AssetReader reader(document, file);
        ObjectFile(reader, &_scene).Build(document.at("objects"), _roots);
    }
    /// The one that the game puts in its place; other roots are no part of the water.
    const GameObject& Root() const {
        const auto placed = std::ranges::find_if(
            _roots, [](const auto& root) { return bool(root->template Get<SceneMarker>()); });
        return placed == _roots.end() ? *_roots.at(0) : **placed;
    }

private:
    Scene _scene;
    std::vector<std::unique_ptr<GameObject>> _roots;
};

Record Numbers(std::initializer_list<float> values) {
    Record numbers;
    for (const float value : values) numbers.push_back(RoundToInt(value));
    return numbers;
}

Record RecordOf(const RectF& rect) { return Numbers({rect.X, rect.Y, rect.Width, rect.Height}); }

Record RecordOf(const std::vector<ChartMarker>& markers) {
    constexpr const char* kinds[] = {"Label", "Port", "Discovery", "Other"};
    Record records = Record::array();
    for (const ChartMarker& marker : markers) {
        const Record all = {{"Name", marker.Name},
                            {"Target", marker.Target},
                            {"Kind", kinds[static_cast<size_t>(marker.Kind)]},
                            {"Position", Numbers({marker.Position.X, marker.Position.Y})},
                            {"StateCode", marker.StateCode},
                            {"LabelText", marker.LabelText},
                            {"LabelStyle", marker.LabelStyle},
                            {"EntityId", marker.EntityId},
                            {"ContentId", marker.ContentId},
                            {"PortFlag", marker.PortFlag},
                            {"Caption", marker.Caption},
                            {"Description", marker.Description}};
        Record& record = records.emplace_back();
        for (const auto& [key, value] : all.items()) {
            if (value != Record("") && value != Record(0) && value != Record(false)) record[key] = value;
        }
    }
    return records;
}

std::string OnOneLine(const Record& value) {
    if (!value.is_structured()) return value.dump();
    std::vector<std::string> parts;
    for (const auto& [key, part] : value.items())
        parts.push_back((value.is_object() ? Record(key).dump() + ": " : "") + OnOneLine(part));
    return value.is_object() ? "{" + Join(parts, ", ") + "}" : "[" + Join(parts, ", ") + "]";
}

/// What stays the same isn't written: the build looks at the files' times.
void Store(const std::string& file, const std::string& bytes) {
    const std::filesystem::path path = Assets::Folder() / file;
    if (std::filesystem::exists(path) && Assets::ReadFile(file) == bytes) return;
    std::filesystem::create_directories(path.parent_path());
    if (!(std::ofstream(path, std::ios::binary) << bytes).flush()) throw GameError("can't write " + file);
}

/// The other fields of the asset's file stay; an empty one is left out.
void Update(const Asset& asset, const Record& changes) {
    Record fields = Record::parse(Assets::ReadFile(asset.Path() + ".json"));
    for (const auto& [key, value] : changes.items())
        value.empty() ? void(fields.erase(key)) : void(fields[key] = value);
    std::vector<std::string> lines;
    for (const auto& [key, value] : fields.items()) {
        std::vector<std::string> rows;
        if (value.is_array() && !value.empty() && value.front().is_object())
            std::ranges::transform(value, std::back_inserter(rows), OnOneLine);
        lines.push_back("  " + Record(key).dump() + ": " +
                        (rows.empty() ? OnOneLine(value) : "[\n    " + Join(rows, ",\n    ") + "\n  ]"));
    }
    Store(asset.Path() + ".json", "{\n" + Join(lines, ",\n") + "\n}\n");
}

void AddCoasts(Record& changes, const GameObject& root, const std::string& sceneName) {
    const DrawnCoasts coasts = DrawCoasts(root);
    const std::string picture = "pictures/chart/coasts/" + sceneName;
    changes["ChartTexture"] = coasts.Picture ? Record(picture) : Record();
    changes["ChartInsets"] = Record::array();
    for (const ChartInset& inset : coasts.Insets)
        changes["ChartInsets"].push_back({{"Part", RecordOf(inset.Part)}, {"Area", RecordOf(inset.Area)}});
    if (!coasts.Picture) return;
    const std::unique_ptr<Texture> old = Texture::Open(Assets::Folder() / (picture + ".png"));
    if (!old || !LookAlike(*old, *coasts.Picture))
        Store(picture + ".png", EncodeInFewColours(*coasts.Picture));
}

void Survey(SceneData& place) {
    const SleepingScene scene(place.SceneName);
    RefreshChartData(place, scene.Root());
    Record changes = {{"ChartMarkers", RecordOf(place.ChartMarkers)}, {"Areas", Record::array()}};
    for (const ChartAreaRecord& area : place.Areas) {
        Record tags = Record::array();
        for (const Ref<ZoneTag>& tag : area.AreaName) tags.push_back(tag->Path());
        changes["Areas"].push_back({{"AreaName", tags}, {"Markers", RecordOf(area.Markers)}});
    }
    AddCoasts(changes, scene.Root(), place.SceneName);
    Update(place, changes);
    std::cout << place.Path() << ": " << place.ChartMarkers.size() << " markers\n";
}

void Survey(const RegionData& region) {
    for (const Ref<SceneData>& place : region.AllItems()) {
        if (place) Survey(*place);
    }
    if (!Assets::Exists("scenes/" + region.MainSceneName + ".json")) return;
    Record changes;
    AddCoasts(changes, SleepingScene(region.MainSceneName).Root(), region.MainSceneName);
    Update(region, changes);
}

}  // namespace
}  // namespace vaylorn

int main(int argumentCount, char** arguments) {
    using namespace vaylorn;
    if (argumentCount != 2) return std::cerr << "usage: survey ASSETS\n", 2;
    const bool isDone = Guarded("the survey", [&] {
        Assets::SetFolder(arguments[1]);
        Engine::RegisterTypes();
        GameInstaller::RegisterTypes();
        for (const Ref<RegionData>& region : Assets::Load<GameConfiguration>("data/Configuration")->Regions)
            Survey(*region);
    });
    Assets::Clear();
    return isDone ? 0 : 1;
}
