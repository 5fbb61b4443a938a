#include "content/records/ContentPack.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "content/records/ContentLists.h"
#include "content/records/Records.h"
#include "content/storage/IFileStorage.h"
#include "engine/base/JsonVisitors.h"

namespace vaylorn {

namespace {

/// Finds references to entities of the lists that don't say which one they mean.
class ReferenceCheck final : public FieldWalker {
public:
    void Object(std::string_view name, ObjectSlot& slot) override {
        const auto* const entity = dynamic_cast<const IdentifiedEntity*>(slot.Get());
        if (!entity) return;
        if (entity->Id == 0 && IsListed(entity->ClassName())) {
            throw DataError(std::string(name) + ": a reference to a " + std::string(entity->ClassName()) +
                            " needs its Id");
        }
        slot.Get()->VisitFields(*this);
    }

private:
    static bool IsListed(std::string_view name) {
        bool isListed = false;
        ForEachContentList([&]<class T>() { isListed = isListed || name == TypeName<T>(); });
        return isListed;
    }
};

class Packer {
public:
    template <ListedEntity T>
    void Pack(const std::filesystem::path& folder) {
        const std::string file = std::string(TypeName<T>()) + ".json";
        Guard([&] {
            std::ifstream stream(folder / file, std::ios::binary);
            if (!stream) throw DataError(file + ": there is no such list");
            const JsonNode document = ParseJson(ReadToEnd(stream), file);
            if (!document.is_array()) throw DataError(file + ": a list was expected");
            ByteWriter writer;
            WriteRecords(writer, ReadEntities<T>(document, file));
            Lists.emplace_back(std::string(TypeName<T>()) + ".bytes", writer.Bytes());
        });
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
    List<Shared<T>> ReadEntities(const JsonNode& document, const std::string& file) {
        List<Shared<T>> entities = List<Shared<T>>::Empty();
        std::set<int32_t> ids;
        for (size_t i = 0; i < document.size(); ++i) {
            const JsonNode& node = document[i];
            Guard([&] {
                JsonReader reader(file, UnknownMembers::Refuse);
                const std::string id = node.is_object() ? node.value("Id", JsonNode()).dump() : "null";
                const JsonReader::Step step(reader, "Id " + id);
                const auto entity = MakeShared<T>();
                reader.ReadObject(node, *entity);
                if (entity->Id == 0) reader.Fail("entry " + std::to_string(i) + " has no Id");
                if (!ids.insert(entity->Id).second) reader.Fail("another entry has this Id");
                try {
                    ReferenceCheck check;
                    entity->VisitFields(check);
                } catch (const DataError& error) {
                    reader.Fail(error.what());
                }
                entities.Add(entity);
            });
        }
        return entities;
    }
};

std::vector<std::string> FindStrayFiles(const std::filesystem::path& folder) {
    std::vector<std::string> faults;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::filesystem::path& path = entry.path();
        bool isKnown = path.extension() != ".json";
        ForEachContentList([&]<class T>() { isKnown = isKnown || path.stem() == TypeName<T>(); });
        if (!isKnown) faults.push_back(path.filename().string() + ": there is no list of that name");
    }
    return faults;
}

}  // namespace

std::vector<std::string> PackContent(const std::filesystem::path& from, const std::filesystem::path& to) {
    Packer packer{.Faults = FindStrayFiles(from), .Lists = {}};
    ForEachContentList([&]<class T>() { packer.Pack<T>(from); });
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
