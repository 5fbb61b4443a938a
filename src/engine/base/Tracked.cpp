#include "engine/base/Tracked.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "engine/base/Errors.h"

namespace vaylorn {

namespace {

FieldNamer fieldNamer = nullptr;

}  // namespace

Tracked::~Tracked() {
    if (!_life) return;
    _life->IsAlive = false;
    _life->Object = nullptr;
    if (_life->Holders == 0) delete _life;
}

std::string Tracked::Describe() const {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr), &std::free);
    return std::string(WithoutScope(name ? name.get() : typeid(*this).name()));
}

void Tracked::MarkDestroyed() {
    _isDestroyed = true;
    if (_life) _life->IsAlive = false;
}

Life* LifeOf(const Tracked& object) {
    if (!object._life) {
        object._life = new Life{const_cast<Tracked*>(&object), 0, object.IsAlive()};
    }
    return object._life;
}

void ReleaseLife(Life* life) {
    if (--life->Holders == 0 && !life->Object) delete life;
}

void ThrowUntracked(std::string_view (*typeName)()) {
    throw InvalidCast("no reference can be made to an object of " + std::string(typeName()) +
                      ": it is not tracked");
}

void SetFieldNamer(FieldNamer namer) { fieldNamer = namer; }

void ThrowEmptyRef(const void* ref, std::string_view (*typeName)(), bool wasSet) {
    const std::string field = fieldNamer ? fieldNamer(ref) : "";
    throw NullReference((wasSet ? "use of a destroyed " : "use of an empty reference to ") +
                        std::string(typeName()) + (field.empty() ? "" : ", the " + field));
}

}  // namespace vaylorn
