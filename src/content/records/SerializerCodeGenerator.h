#pragma once

#include <filesystem>

#include "content/records/ContentLists.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Fields.h"

namespace vaylorn {

/// Writes out the reading and writing of records as plain source code, a class for each entity: what the
/// field descriptions come to, for a developer to read. The game goes by the descriptions themselves; a test
/// compiles the code and holds the two against each other.
class SerializerCodeGenerator {
public:
    /// A header with the serializers of all content lists, and of whatever lies in them.
    static void GenerateAll(const std::filesystem::path& file);
    /// The same for lists of other classes, each given by an object.
    static std::string Generate(const std::vector<std::shared_ptr<Described>>& listed);

private:
    struct Methods {
        std::string Read;
        std::string Write;
    };
    class MemberVisitor;

    void CollectType(Described& fresh);

    /// In the order in which the classes were first met.
    Dictionary<std::string, Methods> _classes;
};

}  // namespace vaylorn
