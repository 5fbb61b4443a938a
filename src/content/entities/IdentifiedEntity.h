#pragma once

#include "engine/base/Fields.h"

// Entities describe their fields in the order of their stored records, which never changes:
//
//     class Port : public NamedEntity {
//     public:
//         ENTITY(NamedEntity, Title, DockCount)

namespace vaylorn {

/// Base of everything that content is made of. Two entities are equal when they are of one class and have one
/// id, so a reference that knows only its id equals the entity that it stands for. Without an id (0) an
/// entity equals only itself.
class IdentifiedEntity : public Described, public std::enable_shared_from_this<IdentifiedEntity> {
public:
    FIELDS(Described, Id)

    int32_t Id = 0;

    bool Equals(const Described& other) const;
    size_t HashCode() const;
    /// Another object of the same class, which shares this one's lists and references.
    virtual Shared<IdentifiedEntity> Clone() const;

    /// The one field that stored records have no room for, if there is one.
    virtual std::string_view FieldOutsideRecords() const { return {}; }
    /// Records store no times. An entity read from one keeps the time of its making, or has none at all.
    virtual bool LosesTimesInRecords() const { return false; }
};

/// The handle of an entity that was made by `MakeShared`.
template <class T>
Shared<T> HandleOf(const T& entity) {
    return std::static_pointer_cast<T>(const_cast<T&>(entity).shared_from_this());
}

class NamedEntity : public IdentifiedEntity {
public:
    FIELDS(IdentifiedEntity, Name)

    /// As the player reads it.
    std::optional<std::string> Name;
};

}  // namespace vaylorn

#define VAYLORN_CLONE                                                              \
    ::vaylorn::Shared<::vaylorn::IdentifiedEntity> Clone() const override {        \
        return ::vaylorn::MakeShared<std::remove_cvref_t<decltype(*this)>>(*this); \
    }

/// `FIELDS` of an entity.
#define ENTITY(Base, ...)                   \
    FIELDS(Base __VA_OPT__(, ) __VA_ARGS__) \
    VAYLORN_CLONE

/// `FIELDS_DECLARED` of an entity; `DEFINE_FIELDS` in its source file lists them.
#define ENTITY_DECLARED \
    FIELDS_DECLARED     \
    VAYLORN_CLONE
