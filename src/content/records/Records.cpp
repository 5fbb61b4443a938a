#include "content/records/Records.h"

#include <cassert>

#include "content/entities/IdentifiedEntity.h"

namespace vaylorn {

namespace {

/// What reading and writing share: knowing the place they are at, and what the current entity leaves out.
class RecordVisitor : public FieldVisitor {
public:
    RecordVisitor() : FieldVisitor(false) {}

    /// Ends a list that failed with the place where it did.
    [[noreturn]] void Fail(const RecordError& error, std::string_view source, std::string_view list) const {
        std::string place = source.empty() ? "" : std::string(source) + ": ";
        place += list;
        for (const Step& step : _steps) {
            if (!step.Field.empty()) place += "." + std::string(step.Field);
            if (step.Index >= 0) place += "[" + std::to_string(step.Index) + "]";
        }
        if (!_field.empty()) place += "." + std::string(_field);
        throw RecordError(error.Reason, place + ": " + error.what());
    }

    void Value(std::string_view, double&) override { RefuseKind(); }
    void Value(std::string_view, Vec2F&) override { RefuseKind(); }
    void Value(std::string_view, Vec3F&) override { RefuseKind(); }
    void Value(std::string_view, RectF&) override { RefuseKind(); }
    void Value(std::string_view, Colour&) override { RefuseKind(); }
    void Value(std::string_view, Curve&) override { RefuseKind(); }
    void Record(std::string_view, Described&) override { RefuseKind(); }
    void Table(std::string_view, TableSlot&) override { RefuseKind(); }
    void Reference(std::string_view, ReferenceSlot&) override { RefuseKind(); }

protected:
    void VisitEntity(Described& object) {
        assert(dynamic_cast<const IdentifiedEntity*>(&object) && "records are about entities");
        const auto& entity = static_cast<const IdentifiedEntity&>(object);
        if (++_depth > deepestNesting) {
            throw RecordError(RecordError::Kind::TooDeep, "records lie too deep inside one another");
        }
        const std::string_view outerLeftOut = std::exchange(_leftOut, entity.FieldOutsideRecords());
        const bool outerLosesTimes = std::exchange(_losesTimes, entity.LosesTimesInRecords());
        object.VisitFields(*this);
        _losesTimes = outerLosesTimes;
        _leftOut = outerLeftOut;
        --_depth;
    }

    /// Notes the field, in case that it fails.
    void At(std::string_view field) { _field = field; }
    /// It is always a reference.
    bool IsLeftOut(std::string_view field) const { return !_leftOut.empty() && field == _leftOut; }
    /// The steps of a failed visit are left as they are, so that they tell where it failed.
    void Enter(std::string_view field, int32_t index = -1) {
        _steps.push_back({field, index});
        _field = {};
    }
    void Leave() { _steps.pop_back(); }
    void MoveTo(int32_t index) { _steps.back().Index = index; }

    bool _losesTimes = false;

private:
    [[noreturn]] void RefuseKind() const {
        throw InvalidCast("records have no room for the field " + std::string(_field));
    }

    struct Step {
        std::string_view Field;
        int32_t Index;
    };
    std::vector<Step> _steps;
    std::string_view _field;
    std::string_view _leftOut;
    size_t _depth = 0;
};

/// An absent value leaves the field as the constructor made it.
class RecordReader final : public RecordVisitor {
public:
    explicit RecordReader(ByteReader& reader) : _reader(reader) {}

    void ReadElements(SequenceSlot& slot) {
        const int32_t count = _reader.ReadInt32();
        for (int32_t i = 0; i < count; ++i) {
            MoveTo(i);
            slot.Append(*this);
        }
    }
    using RecordVisitor::Enter;

    using RecordVisitor::Value;
    void Value(std::string_view name, bool& value) override {
        At(name);
        value = _reader.ReadBool();
    }
    void Value(std::string_view name, int32_t& value) override {
        At(name);
        value = _reader.ReadInt32();
    }
    void Value(std::string_view name, int64_t& value) override {
        At(name);
        value = _reader.ReadInt64();
    }
    void Value(std::string_view name, float& value) override {
        At(name);
        value = _reader.ReadSingle();
    }
    void Value(std::string_view name, std::string& value) override {
        At(name);
        value = _reader.ReadString();
    }
    void Value(std::string_view, DateTime& value) override {
        if (_losesTimes) value = DateTime();
    }
    void Enumeration(std::string_view name, EnumSlot& slot) override {
        At(name);
        slot.Set(_reader.ReadInt32());
    }
    void Optional(std::string_view name, OptionalSlot& slot) override {
        At(name);
        if (!_reader.ReadBool()) return;
        slot.SetHasValue(true);
        slot.VisitValue(name, *this);
    }
    void Object(std::string_view name, ObjectSlot& slot) override {
        if (IsLeftOut(name)) return;
        At(name);
        // A field says whether it is set, and its record says so again; an entry of a list is a record alone.
        const bool isField = !name.empty();
        if (isField && !_reader.ReadBool()) return;
        if (!_reader.ReadBool()) return slot.Clear();
        if (isField) Enter(name);
        VisitEntity(slot.Create());
        if (isField) Leave();
    }
    void Sequence(std::string_view name, SequenceSlot& slot) override {
        At(name);
        if (!_reader.ReadBool()) return;
        // Mostly there is the empty list of a fresh entity.
        if (!slot.IsPresent() || slot.Count() > 0) slot.MakeEmpty();
        Enter(name);
        ReadElements(slot);
        Leave();
    }

private:
    ByteReader& _reader;
};

class RecordWriter final : public RecordVisitor {
public:
    explicit RecordWriter(ByteWriter& writer) : _writer(writer) {}

    void WriteElements(SequenceSlot& slot) {
        const size_t count = slot.Count();
        _writer.WriteInt32(static_cast<int32_t>(count));
        for (size_t i = 0; i < count; ++i) {
            MoveTo(static_cast<int32_t>(i));
            slot.VisitElement(i, *this);
        }
    }
    using RecordVisitor::Enter;

    using RecordVisitor::Value;
    void Value(std::string_view, bool& value) override { _writer.WriteBool(value); }
    void Value(std::string_view, int32_t& value) override { _writer.WriteInt32(value); }
    void Value(std::string_view, int64_t& value) override { _writer.WriteInt64(value); }
    void Value(std::string_view, float& value) override { _writer.WriteSingle(value); }
    void Value(std::string_view name, std::string& value) override {
        At(name);
        _writer.WriteString(value);
    }
    void Value(std::string_view, DateTime&) override {}
    void Enumeration(std::string_view, EnumSlot& slot) override {
        _writer.WriteInt32(static_cast<int32_t>(slot.Get()));
    }
    void Optional(std::string_view name, OptionalSlot& slot) override {
        _writer.WriteBool(slot.HasValue());
        if (slot.HasValue()) slot.VisitValue(name, *this);
    }
    void Object(std::string_view name, ObjectSlot& slot) override {
        if (IsLeftOut(name)) return;
        Described* const object = slot.Get();
        const bool isField = !name.empty();
        if (isField) _writer.WriteBool(object);
        if (isField && !object) return;
        _writer.WriteBool(object);
        if (!object) return;
        if (isField) Enter(name);
        if (object->ClassName() != slot.TypeName()) {
            // Its further fields would be taken for what follows.
            throw RecordError(RecordError::Kind::WrongClass, "a " + std::string(object->ClassName()) +
                                                                 " stands where records have a " +
                                                                 std::string(slot.TypeName()));
        }
        if (std::find(_open.begin(), _open.end(), object) != _open.end()) {
            throw RecordError(RecordError::Kind::Cycle,
                              "the " + std::string(object->ClassName()) + " contains itself");
        }
        _open.push_back(object);
        VisitEntity(*object);
        _open.pop_back();
        if (isField) Leave();
    }
    void Sequence(std::string_view name, SequenceSlot& slot) override {
        _writer.WriteBool(slot.IsPresent());
        if (!slot.IsPresent()) return;
        Enter(name);
        WriteElements(slot);
        Leave();
    }

private:
    ByteWriter& _writer;
    std::vector<const Described*> _open;
};

}  // namespace

void ReadRecordList(ByteReader& reader, std::string_view list, SequenceSlot& entities) {
    RecordReader visitor(reader);
    visitor.Enter({});
    try {
        visitor.ReadElements(entities);
    } catch (const RecordError& error) {
        visitor.Fail(error, reader.Source(), list);
    }
}

void WriteRecordList(ByteWriter& writer, std::string_view list, SequenceSlot& entities) {
    if (!entities.IsPresent()) throw InvalidArgument("there is no " + std::string(list) + " list to write");
    RecordWriter visitor(writer);
    visitor.Enter({});
    try {
        visitor.WriteElements(entities);
    } catch (const RecordError& error) {
        visitor.Fail(error, {}, list);
    }
}

}  // namespace vaylorn
