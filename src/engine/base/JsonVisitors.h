#pragma once

// For source files that work on parsed documents; everybody else takes Json.h.

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/base/Json.h"

namespace vaylorn {

using JsonNode = nlohmann::ordered_json;

/// Throws `DataError` with the source and the line. Comments are allowed.
JsonNode ParseJson(std::string_view text, std::string_view source);

/// Fills fields from a parsed document and knows the place it is at, for errors.
class JsonReader : public FieldVisitor {
public:
    JsonReader(std::string source, UnknownMembers unknown) : _source(std::move(source)), _unknown(unknown) {}
    virtual ~JsonReader() = default;

    void ReadObject(const JsonNode& node, Described& object);
    /// Fills one value; `visit` calls `VisitField` with it.
    void ReadValue(const JsonNode& node, const std::function<void(FieldVisitor&)>& visit);
    /// Names a part of the document in errors while it lives.
    class Step {
    public:
        Step(JsonReader& reader, std::string name) : _reader(reader) {
            reader._path.push_back(std::move(name));
        }
        ~Step() { _reader._path.pop_back(); }

    private:
        JsonReader& _reader;
    };
    [[noreturn]] void Fail(const std::string& what) const;
    /// "scenes/Title.json: Panel/List.Items[3]".
    virtual std::string Place() const;

    void Value(std::string_view name, bool& value) override;
    void Value(std::string_view name, int32_t& value) override;
    void Value(std::string_view name, int64_t& value) override;
    void Value(std::string_view name, float& value) override;
    void Value(std::string_view name, double& value) override;
    void Value(std::string_view name, std::string& value) override;
    void Value(std::string_view name, DateTime& value) override;
    void Value(std::string_view name, Vec2F& value) override;
    void Value(std::string_view name, Vec3F& value) override;
    void Value(std::string_view name, RectF& value) override;
    void Value(std::string_view name, Colour& value) override;
    void Value(std::string_view name, Curve& value) override;
    void Enumeration(std::string_view name, EnumSlot& slot) override;
    void Optional(std::string_view name, OptionalSlot& slot) override;
    void Record(std::string_view name, Described& record) override;
    void Object(std::string_view name, ObjectSlot& slot) override;
    void Sequence(std::string_view name, SequenceSlot& slot) override;
    void Table(std::string_view name, TableSlot& slot) override;
    void Reference(std::string_view name, ReferenceSlot& slot) override;

protected:
    const std::string& Source() const { return _source; }
    /// From the outside in: the names of fields, and "[3]" for an element of a list.
    const std::vector<std::string>& Path() const { return _path; }

    /// What a reference means depends on the file; this one refuses all but null.
    virtual void BindReference(const JsonNode& node, ReferenceSlot& slot);

private:
    /// The member for the field that is being visited; null when the document leaves it out.
    const JsonNode* Find(std::string_view name);
    template <class Number>
    void Integer(std::string_view name, Number& value);
    template <class Action>
    void With(std::string_view name, Action action);
    double Number(const JsonNode& node) const;
    template <size_t N>
    std::array<float, N> Numbers(const JsonNode& node, const std::string& others = "") const;

    std::string _source;
    UnknownMembers _unknown;
    std::vector<std::string> _path;
    const JsonNode::object_t* _object = nullptr;
    /// Set while a single value is read, whatever its name.
    const JsonNode* _value = nullptr;
    size_t _used = 0;
    size_t _nextMember = 0;
    size_t _depth = 0;
};

}  // namespace vaylorn
