#include "engine/base/Fields.h"

namespace vaylorn {

namespace {

/// Walks through two objects in turn: notes where the fields of the first lie, then copies them.
class FieldCopier final : public FieldWalker {
public:
    bool Take(std::string_view, FieldPlace place) override {
        if (IsCopying) {
            place.Copy(place.Address, _places.at(_next++));
        } else {
            _places.push_back(place.Address);
        }
        return true;
    }
    bool IsCopying = false;

private:
    std::vector<void*> _places;
    size_t _next = 0;
};

}  // namespace

std::optional<int64_t> EnumNames::Find(std::string_view name) const {
    for (const auto& [value, text] : Values) {
        if (text == name) return value;
    }
    return std::nullopt;
}

std::string_view EnumNames::NameOf(int64_t value) const {
    for (const auto& [number, text] : Values) {
        if (number == value) return text;
    }
    return {};
}

void FieldWalker::Optional(std::string_view name, OptionalSlot& slot) {
    if (slot.HasValue()) slot.VisitValue(name, *this);
}

void FieldWalker::Record(std::string_view, Described& record) { record.VisitFields(*this); }

void FieldWalker::Sequence(std::string_view, SequenceSlot& slot) {
    if (!slot.IsPresent()) return;
    for (size_t i = 0; i < slot.Count(); ++i) slot.VisitElement(i, *this);
}

void FieldWalker::Table(std::string_view, TableSlot& slot) {
    slot.VisitEntries([](const std::string&) {}, *this);
}

void CopyFields(Described& from, Described& to) {
    if (typeid(from) != typeid(to))
        throw InvalidCast("fields can only be copied between objects of one class");
    FieldCopier copier;
    from.VisitFields(copier);
    copier.IsCopying = true;
    to.VisitFields(copier);
}

}  // namespace vaylorn
