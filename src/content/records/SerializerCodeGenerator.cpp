#include "content/records/SerializerCodeGenerator.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "engine/platform/IFileStorage.h"

namespace vaylorn {

namespace {

/// Made from other fields: stored like a text, and dropped when read.
constexpr std::string_view computedText = "Text2Excerpt";

constexpr std::string_view header = R"(// Made by the serializer generator.
#pragma once

#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Encounter.h"
#include "content/entities/Location.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "engine/base/ByteStreams.h"

namespace vaylorn::serializers {
)";

constexpr std::string_view declaration = R"(
struct @Serializer {
    static Shared<@> Read(ByteReader& reader);
    static void Write(ByteWriter& writer, const Shared<@>& value);
)";

constexpr std::string_view listMethods = R"(
    static void WriteList(ByteWriter& writer, const List<Shared<@>>& values) {
        writer.WriteInt32(static_cast<int32_t>(values.Count()));
        for (const auto& value : values) Write(writer, value);
    }
    static List<Shared<@>> ReadList(ByteReader& reader) {
        auto values = List<Shared<@>>::Empty();
        for (int32_t left = reader.ReadInt32(); left > 0; --left) values.Add(Read(reader));
        return values;
    }
)";

constexpr std::string_view definitions = R"(
inline Shared<@> @Serializer::Read(ByteReader& reader) {
    auto value = MakeShared<@>();
    if (!reader.ReadBool()) return nullptr;
#READ    return value;
}

inline void @Serializer::Write(ByteWriter& writer, const Shared<@>& value) {
    writer.WriteBool(bool(value));
    if (!value) return;
#WRITE}
)";

// Of a list field; "$" is what reads or writes an entry.
constexpr std::string_view readList = R"(if (reader.ReadBool()) {
        value->@ = decltype(value->@)::Empty();
        for (int32_t left = reader.ReadInt32(); left > 0; --left) value->@.Add($);
    })";
constexpr std::string_view writeList = R"(writer.WriteBool(bool(value->@));
    if (value->@) {
        writer.WriteInt32(static_cast<int32_t>(value->@.Count()));
        for (const auto& item : value->@) $
    })";

std::string ForClass(std::string_view code, std::string_view name) { return ReplaceAll(code, "@", name); }

}  // namespace

/// Adds the statements for each field of one class.
class SerializerCodeGenerator::MemberVisitor final : public FieldWalker {
public:
    MemberVisitor(SerializerCodeGenerator& generator, const IdentifiedEntity& owner)
        : _generator(generator), _owner(owner) {}

    bool Take(std::string_view name, FieldPlace) override {
        if (name == computedText) {
            Add("if (reader.ReadBool()) reader.ReadString();",
                "writer.WriteBool(value->@().has_value());\n    if (value->@()) "
                "writer.WriteString(*value->@());",
                name);
        }
        return name == computedText || (!name.empty() && name == _owner.FieldOutsideRecords());
    }
    void Value(std::string_view name, bool&) override { Simple(name, "Bool"); }
    void Value(std::string_view name, int32_t&) override { Simple(name, "Int32"); }
    void Value(std::string_view name, int64_t&) override { Simple(name, "Int64"); }
    void Value(std::string_view name, float&) override { Simple(name, "Single"); }
    void Value(std::string_view name, std::string&) override { Simple(name, "String"); }
    void Value(std::string_view name, DateTime&) override {
        if (_isPart) {
            _part = {"DateTime()", ""};
        } else if (_owner.LosesTimesInRecords()) {
            Add("value->@ = DateTime();", "", name);
        }
    }
    void Enumeration(std::string_view name, EnumSlot&) override {
        Add("value->@ = static_cast<decltype(value->@)>(reader.ReadInt32());",
            "writer.WriteInt32(static_cast<int32_t>(value->@));", name);
    }
    void Optional(std::string_view name, OptionalSlot& slot) override {
        slot.SetHasValue(true);
        const Methods part = PartOf([&] { slot.VisitValue(name, *this); });
        Add("if (reader.ReadBool()) value->@ = " + part.Read + ";",
            "writer.WriteBool(value->@.has_value());" +
                (part.Write.empty() ? "" : "\n    if (value->@) " + ReplaceAll(part.Write, "$", "*value->@")),
            name);
    }
    void Object(std::string_view name, ObjectSlot& slot) override {
        _generator.CollectType(slot.Create());
        const std::string serializer = std::string(slot.TypeName()) + "Serializer";
        const Methods part{serializer + "::Read(reader)", serializer + "::Write(writer, $);"};
        if (_isPart) {
            _part = part;
            return;
        }
        Add("if (reader.ReadBool()) value->@ = " + part.Read + ";",
            "writer.WriteBool(bool(value->@));\n    if (value->@) " + ReplaceAll(part.Write, "$", "value->@"),
            name);
    }
    void Sequence(std::string_view name, SequenceSlot& slot) override {
        slot.MakeEmpty();
        const Methods part = PartOf([&] { slot.Append(*this); });
        Add(ReplaceAll(readList, "$", part.Read),
            ReplaceAll(writeList, "$", ReplaceAll(part.Write, "$", "item")), name);
    }

    Methods Statements;

private:
    void Simple(std::string_view name, const std::string& kind) {
        const Methods part{"reader.Read" + kind + "()", "writer.Write" + kind + "($);"};
        if (_isPart) {
            _part = part;
        } else {
            Add("value->@ = " + part.Read + ";", ReplaceAll(part.Write, "$", "value->@"), name);
        }
    }
    void Add(std::string_view read, std::string_view write, std::string_view name) {
        if (!read.empty()) Statements.Read += "    " + ForClass(read, name) + "\n";
        if (!write.empty()) Statements.Write += "    " + ForClass(write, name) + "\n";
    }
    /// How the value in an optional field, or the entries of a list, are read and written.
    template <class Action>
    Methods PartOf(Action visit) {
        _isPart = true;
        visit();
        _isPart = false;
        return _part;
    }

    SerializerCodeGenerator& _generator;
    const IdentifiedEntity& _owner;
    Methods _part;
    bool _isPart = false;
};

void SerializerCodeGenerator::CollectType(Described& fresh) {
    const std::string name(fresh.ClassName());
    if (_classes.Contains(name)) return;
    // Known before its fields are looked at: they may lead back to it.
    _classes.Add(name, {});
    MemberVisitor visitor(*this, dynamic_cast<const IdentifiedEntity&>(fresh));
    fresh.VisitFields(visitor);
    _classes[name] = visitor.Statements;
}

std::string SerializerCodeGenerator::Generate(const std::vector<std::shared_ptr<Described>>& listed) {
    SerializerCodeGenerator generator;
    std::set<std::string_view> lists;
    for (const std::shared_ptr<Described>& fresh : listed) {
        generator.CollectType(*fresh);
        lists.insert(fresh->ClassName());
    }
    std::string code(header);
    for (const auto& [name, methods] : generator._classes) {
        code += ForClass(declaration, name);
        if (lists.contains(name)) code += ForClass(listMethods, name);
        code += "};\n";
    }
    for (const auto& [name, methods] : generator._classes) {
        code += ReplaceAll(ReplaceAll(ForClass(definitions, name), "#READ", methods.Read), "#WRITE",
                           methods.Write);
    }
    return code + "\n}  // namespace vaylorn::serializers\n";
}

void SerializerCodeGenerator::GenerateAll(const std::filesystem::path& file) {
    std::vector<std::shared_ptr<Described>> listed;
    ForEachContentList([&]<class T>() { listed.push_back(std::make_shared<T>()); });
    FileWriter writer(file);
    writer << Generate(listed);
    writer.Finish();
}

}  // namespace vaylorn
