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
#include "engine/base/JsonVisitors.h"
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

/// Finds references to entities of the lists that lead nowhere, and choices that do.
class ReferenceCheck final : public FieldWalker {
public:
    explicit ReferenceCheck(const KnownIds& known) : _known(known) {}

    void Object(std::string_view name, ObjectSlot& slot) override {
        const auto* const entity = dynamic_cast<const IdentifiedEntity*>(slot.Get());
        if (!entity) return;
        const auto list = _known.find(entity->ClassName());
        if (name.starts_with("Outcome")) {
            CheckOutcome(name, *entity);
        } else if (list != _known.end()) {
            const std::string what = std::string(name) + ": a reference to a " + std::string(list->first);
            if (entity->Id == 0) throw DataError(what + " needs its Id");
            if (!list->second.contains(entity->Id)) {
                throw DataError(what + " leads nowhere: " + std::to_string(entity->Id));
            }
        }
        if (const auto* const branch = dynamic_cast<const Branch*>(entity); branch && !branch->Outcome2) {
            throw DataError("the choice " + std::to_string(branch->Id) + " needs an Outcome2");
        }
        slot.Get()->VisitFields(*this);
    }

private:
    /// Outcomes stand inside the choices that lead to them: an id alone would be a blank page.
    static void CheckOutcome(std::string_view field, const IdentifiedEntity& entity) {
        const auto& outcome = dynamic_cast<const Storylet&>(entity);
        const std::string what = std::string(field) + ": an outcome";
        if (outcome.Id == 0) throw DataError(what + " needs its Id");
        const bool hasEffects = outcome.Effects && !outcome.Effects.IsEmpty();
        if (outcome.Name || outcome.Text3 || outcome.StoryletLink || hasEffects) return;
        if (outcome.Text5 != SpecialActions::None || !outcome.HasNoBranches()) return;
        throw DataError(what + " is written in place, and " + std::to_string(outcome.Id) +
                        " is empty; StoryletLink leads on to another storylet");
    }

    const KnownIds& _known;
};

/// The one in the folder itself, then those in its subfolders, in the order of their names.
std::vector<std::string> FilesOfList(const std::filesystem::path& folder, const std::string& file) {
    std::vector<std::string> files = {file};
    for (const auto& theme : std::filesystem::directory_iterator(folder)) {
        if (theme.is_directory() && std::filesystem::exists(theme.path() / file))
            files.push_back((theme.path().filename() / file).string());
    }
    std::sort(files.begin() + 1, files.end());
    return files;
}

class Packer {
public:
    template <ListedEntity T>
    void Pack(const std::filesystem::path& folder) {
        const std::string name(TypeName<T>());
        List<Shared<T>> list = List<Shared<T>>::Empty();
        for (const std::string& file : FilesOfList(folder, name + ".json")) {
            Guard([&] {
                std::ifstream stream(folder / file, std::ios::binary);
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
            try {
                ReferenceCheck check(_known);
                entity->VisitFields(check);
            } catch (const DataError& error) {
                Faults.push_back(file + ": Id " + std::to_string(entity->Id) + ": " + error.what());
            }
        }
    }

    template <class T>
    List<Shared<T>> ReadEntities(const JsonNode& document, const std::string& file) {
        List<Shared<T>> entities = List<Shared<T>>::Empty();
        std::map<int32_t, std::string>& ids = _known[TypeName<T>()];
        for (size_t i = 0; i < document.size(); ++i) {
            const JsonNode& node = document[i];
            Guard([&] {
                JsonReader reader(file, UnknownMembers::Refuse);
                const std::string id = node.is_object() ? node.value("Id", JsonNode()).dump() : "null";
                const JsonReader::Step step(reader, "Id " + id);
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
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        const std::filesystem::path& path = entry.path();
        bool isKnown = path.extension() != ".json";
        ForEachContentList([&]<class T>() { isKnown = isKnown || path.stem() == TypeName<T>(); });
        if (!isKnown)
            faults.push_back(path.lexically_relative(folder).string() + ": there is no list of that name");
    }
    return faults;
}

}  // namespace

std::vector<std::string> PackContent(const std::filesystem::path& from, const std::filesystem::path& to,
                                     std::vector<std::string> faults) {
    Packer packer;
    packer.Faults = std::move(faults);
    for (std::string& fault : FindStrayFiles(from)) packer.Faults.push_back(std::move(fault));
    ForEachContentList([&]<class T>() { packer.Pack<T>(from); });
    if (packer.Faults.empty()) packer.CheckReferences();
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
