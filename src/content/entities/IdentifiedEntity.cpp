#include "content/entities/IdentifiedEntity.h"

namespace vaylorn {

bool IdentifiedEntity::Equals(const Described& other) const {
    if (this == &other) return true;
    if (Id == 0 || typeid(*this) != typeid(other)) return false;
    return Id == static_cast<const IdentifiedEntity&>(other).Id;
}

size_t IdentifiedEntity::HashCode() const {
    if (Id == 0) return std::hash<const void*>()(this);
    // Without the class, whose hash is slow: maps hardly ever mix classes.
    return std::hash<int32_t>()(Id);
}

Shared<IdentifiedEntity> IdentifiedEntity::Clone() const { return MakeShared<IdentifiedEntity>(*this); }

}  // namespace vaylorn
