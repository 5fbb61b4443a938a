#pragma once

#include "engine/base/Fields.h"

namespace vaylorn {

/// Gives every field a value of its own, down to some level of nested entities.
class EntityFiller final : public FieldWalker {
public:
    explicit EntityFiller(int depth) : _depth(depth) {}
    void Value(std::string_view, bool& value) override { value = ++_last % 2; }
    void Value(std::string_view, int32_t& value) override { value = ++_last; }
    void Value(std::string_view, int64_t& value) override { value = ++_last * 10'000'000'000; }
    void Value(std::string_view, float& value) override { value = static_cast<float>(++_last) / 4; }
    void Value(std::string_view, std::string& value) override { value = "Text " + std::to_string(++_last); }
    void Optional(std::string_view name, OptionalSlot& slot) override {
        if (++_last % 5 != 0) slot.SetHasValue(true);
        FieldWalker::Optional(name, slot);
    }
    void Object(std::string_view name, ObjectSlot& slot) override {
        if (name == "EquippedEntry" || _depth == 0) return;
        --_depth;
        slot.Create().VisitFields(*this);
        ++_depth;
    }
    void Sequence(std::string_view, SequenceSlot& slot) override {
        slot.MakeEmpty();
        for (int i = 0; i < 2; ++i) slot.Append(*this);
    }

private:
    int32_t _last = 0;
    int _depth;
};

}  // namespace vaylorn
