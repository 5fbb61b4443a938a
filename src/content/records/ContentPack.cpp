#include "content/records/ContentPack.h"

#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "content/records/ContentLists.h"
#include "content/records/Records.h"
#include "content/storage/Repositories.h"
#include "engine/assets/Assets.h"
#include "engine/base/JsonVisitors.h"
#include "engine/base/Text.h"
#include "engine/platform/IFileStorage.h"

namespace vaylorn {

namespace {

/// The ids of each list, with the files that they stand in.
using KnownIds = std::map<std::string_view, std::map<int32_t, std::string>>;

/// What every list belongs to that names nothing else.
constexpr int32_t rootId = 1;

Shared<ContentRoot> MakeRoot() {
    const auto root = MakeShared<ContentRoot>();
    root->Id = rootId;
    return root;
}

/// How a storylet comes, as its `Profile` says it in short.
struct ProfileWords {
    std::optional<std::string> Text1 = std::nullopt;
    int32_t Number2 = 0;
};
const std::map<int32_t, ProfileWords> profiles = {
    {1, {.Number2 = ContentProfile::ListedInPorts}},
    {2, {.Text1 = std::string(IStoryletRepository::ProfileKeyText)}},
    {3, {.Text1 = "sailing"}},
    {4, ProfileWords()},
};

/// A record that writes no more than the `Id` of its profile gets all of it.
void FillIn(Storylet& storylet, JsonReader& reader) {
    if (!storylet.Profile || storylet.Profile->Root) return;
    const auto words = profiles.find(storylet.Profile->Id);
    if (words == profiles.end())
        reader.Fail("there is no Profile " + std::to_string(storylet.Profile->Id) + ", but 1 to 4");
    storylet.Profile->Root = MakeRoot();
    storylet.Profile->Text1 = words->second.Text1;
    storylet.Profile->Number2 = words->second.Number2;
}

std::string PlaceOf(const std::string& file, const std::string& id) { return file + ": Id " + id; }

/// Names what it reads as its author thinks of it.
class AuthoredRecordReader final : public JsonReader {
public:
    AuthoredRecordReader(std::string file, const JsonNode& record)
        : JsonReader(std::move(file), UnknownMembers::Refuse), _record(record) {}

    std::string Place() const override {
        std::string place = PlaceOf(Source(), IdOf(_record).dump());
        std::string_view field;
        const JsonNode* part = &_record;
        for (const std::string& step : Path()) {
            const std::optional<int32_t> element =
                step.starts_with('[') ? ParseInt(step.substr(1, step.size() - 2)) : std::nullopt;
            if (!element) field = step;
            part = element ? &part->at(static_cast<size_t>(*element)) : &part->at(step);
            const JsonNode id = IdOf(*part);
            if (!part->is_array())
                place = PlaceOfPart(place, field, id.is_number_integer() ? id.get<int32_t>() : 0);
        }
        if (part->is_array()) place = PlaceOfPart(place, field, 0);
        return place;
    }

private:
    static JsonNode IdOf(const JsonNode& node) {
        return node.is_object() ? node.value("Id", JsonNode()) : JsonNode();
    }

    const JsonNode& _record;
};

/// Finds references to entities of the lists that lead nowhere, and choices that do.
class ReferenceCheck final : public FieldWalker {
public:
    ReferenceCheck(const KnownIds& known, std::string place, std::vector<std::string>& faults)
        : _known(known), _place(std::move(place)), _faults(faults) {}

    void Sequence(std::string_view name, SequenceSlot& slot) override {
        const std::string_view outer = std::exchange(_list, name);
        FieldWalker::Sequence(name, slot);
        _list = outer;
    }

    void Object(std::string_view name, ObjectSlot& slot) override {
        const auto* const entity = dynamic_cast<const IdentifiedEntity*>(slot.Get());
        if (!entity) return;
        const std::string_view field = name.empty() ? _list : name;
        const std::string outer = _place;
        _place = PlaceOfPart(outer, field, entity->Id);
        const auto list = _known.find(entity->ClassName());
        if (field.starts_with("Outcome")) {
            CheckOutcome(*entity);
        } else if (list != _known.end()) {
            const std::string what = "a reference to a " + std::string(list->first);
            if (entity->Id == 0) {
                Fault(what + " needs its Id");
            } else if (!list->second.contains(entity->Id)) {
                Fault(what + " leads nowhere: " + std::to_string(entity->Id));
            }
        }
        if (const auto* const branch = dynamic_cast<const Branch*>(entity); branch && !branch->Outcome2)
            Fault("a choice needs an Outcome2");
        slot.Get()->VisitFields(*this);
        _place = outer;
    }

private:
    void Fault(const std::string& text) { _faults.push_back(_place + ": " + text); }

    /// Outcomes stand inside the choices that lead to them: an id alone would be a blank page.
    void CheckOutcome(const IdentifiedEntity& entity) {
        const auto& outcome = dynamic_cast<const Storylet&>(entity);
        if (outcome.Id == 0) return Fault("an outcome needs its Id");
        const bool hasEffects = outcome.Effects && !outcome.Effects.IsEmpty();
        if (outcome.Name || outcome.Text3 || outcome.StoryletLink || hasEffects) return;
        if (outcome.Text5 != SpecialActions::None || !outcome.HasNoBranches()) return;
        Fault("an outcome is written in place, and this one is empty; StoryletLink leads on to another one");
    }

    const KnownIds& _known;
    std::string _place;
    /// Whose elements are being shown.
    std::string_view _list;
    std::vector<std::string>& _faults;
};

/// "content/tale/Quality.json".
std::string NameBelow(const std::filesystem::path& folder, const std::filesystem::path& file) {
    return (folder.filename() / file.lexically_relative(folder)).generic_string();
}

/// The one in the folder itself, then those below it, in the order of their names.
std::vector<std::filesystem::path> FilesOfList(const std::filesystem::path& folder, std::string_view list) {
    const std::filesystem::path own = folder / (std::string(list) + ".json");
    std::vector<std::filesystem::path> files;
    for (const std::filesystem::path& file : FilesBelow(folder)) {
        if (file.filename() == own.filename() && file != own) files.push_back(file);
    }
    std::sort(files.begin(), files.end());
    files.insert(files.begin(), own);
    return files;
}

class Packer {
public:
    template <ListedEntity T>
    void Pack(const std::filesystem::path& folder) {
        const std::string name(TypeName<T>());
        List<Shared<T>> list = List<Shared<T>>::Empty();
        for (const std::filesystem::path& path : FilesOfList(folder, name)) {
            const std::string file = NameBelow(folder, path);
            Guard([&] {
                std::ifstream stream(path, std::ios::binary);
                if (!stream) throw DataError(file + ": there is no such list");
                const JsonNode document = ParseJson(ReadToEnd(stream), file);
                if (!document.is_array()) throw DataError(file + ": a list was expected");
                const List<Shared<T>> entities = ReadEntities<T>(document, file);
                for (const Shared<T>& entity : entities) list.Add(entity);
                _checks.push_back([this, entities, file] { Check(entities, file); });
            });
        }
        Guard([&] {
            ByteWriter writer;
            WriteRecords(writer, list);
            Lists.emplace_back(name + ".bytes", writer.Bytes());
        });
    }
    /// Once all lists are known.
    void CheckReferences() {
        for (const std::function<void()>& check : _checks) check();
    }

    std::vector<std::string> Faults;
    std::vector<std::pair<std::string, std::string>> Lists;

private:
    template <class Action>
    void Guard(Action action) {
        try {
            action();
        } catch (const DataError& error) {
            Faults.emplace_back(error.what());
        }
    }

    template <class T>
    void Check(const List<Shared<T>>& entities, const std::string& file) {
        for (const Shared<T>& entity : entities) {
            ReferenceCheck check(_known, PlaceOf(file, std::to_string(entity->Id)), Faults);
            entity->VisitFields(check);
        }
    }

    template <class T>
    List<Shared<T>> ReadEntities(const JsonNode& document, const std::string& file) {
        List<Shared<T>> entities = List<Shared<T>>::Empty();
        std::map<int32_t, std::string>& ids = _known[TypeName<T>()];
        for (size_t i = 0; i < document.size(); ++i) {
            const JsonNode& node = document[i];
            Guard([&] {
                AuthoredRecordReader reader(file, node);
                const auto entity = MakeShared<T>();
                reader.ReadObject(node, *entity);
                if (entity->Id == 0) reader.Fail("entry " + std::to_string(i) + " has no Id");
                if (const auto [other, isNew] = ids.emplace(entity->Id, file); !isNew)
                    reader.Fail("another entry has this Id, in " + other->second);
                if constexpr (std::is_same_v<T, Storylet>) FillIn(*entity, reader);
                if constexpr (requires { entity->Root; } && !std::is_same_v<T, Quality>) {
                    if (!entity->Root) entity->Root = MakeRoot();
                }
                entities.Add(entity);
            });
        }
        return entities;
    }

    KnownIds _known;
    std::vector<std::function<void()>> _checks;
};

std::vector<std::string> FindStrayFiles(const std::filesystem::path& folder) {
    std::vector<std::string> faults;
    for (const std::filesystem::path& path : FilesBelow(folder)) {
        bool isKnown = path.extension() != ".json";
        ForEachContentList([&]<class T>() { isKnown = isKnown || path.stem() == TypeName<T>(); });
        if (!isKnown) faults.push_back(NameBelow(folder, path) + ": there is no list of that name");
    }
    return faults;
}

}  // namespace

std::string PlaceOfPart(const std::string& place, std::string_view field, int32_t id) {
    const std::string kind = field == "Branches" ? "choice " : field.starts_with("Outcome") ? "outcome " : "";
    const bool isNumbered = !kind.empty() && id != 0;
    return place + ", " + (isNumbered ? kind + std::to_string(id) : std::string(field));
}

std::vector<std::string> PackContent(const std::filesystem::path& from, const std::filesystem::path& to,
                                     const std::function<std::vector<std::string>()>& review) {
    Packer packer;
    packer.Faults = FindStrayFiles(from);
    ForEachContentList([&]<class T>() { packer.Pack<T>(from); });
    // What follows from a field that can't be read would only hide it.
    if (!packer.Faults.empty()) return packer.Faults;
    packer.CheckReferences();
    if (review) std::ranges::move(review(), std::back_inserter(packer.Faults));
    if (!packer.Faults.empty()) return packer.Faults;
    std::filesystem::create_directories(to);
    for (const auto& [name, bytes] : packer.Lists) {
        FileWriter file(to / name);
        file << bytes;
        file.Finish();
    }
    return {};
}

}  // namespace vaylorn
