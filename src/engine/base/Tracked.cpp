#include "engine/base/Tracked.h"

#include "engine/base/Errors.h"

namespace vaylorn {

namespace {

/// "T = vaylorn::Quality" out of the signature that a template passes on.
std::string TargetType(const std::string& signature) {
    const size_t start = signature.find("T = ");
    if (start == std::string::npos) return signature;
    return signature.substr(start + 4, signature.find_first_of(";]", start) - start - 4);
}

}  // namespace

Tracked::~Tracked() {
    if (!_life) return;
    _life->IsAlive = false;
    _life->Object = nullptr;
    if (_life->Holders == 0) delete _life;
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

void ThrowUntracked(const char* type) {
    throw InvalidCast("no reference can be made to an object of " + TargetType(type) + ": it is not tracked");
}

void ThrowEmptyRef(const char* type, bool wasSet) {
    throw NullReference((wasSet ? "use of a destroyed " : "use of an empty reference to ") +
                        TargetType(type));
}

}  // namespace vaylorn
