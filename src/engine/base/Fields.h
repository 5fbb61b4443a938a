#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"
#include "engine/base/List.h"
#include "engine/base/Shared.h"
#include "engine/base/Text.h"
#include "engine/base/Tracked.h"
#include "engine/base/TypeName.h"
#include "engine/base/Values.h"

// A class describes its stored fields once, own fields first, then those of its base:
//
//     class Port : public Component {
//     public:
//         FIELDS(Component, Name, DockCount, Visitors)
//
// Everything that stores, reads, copies or clears objects is a `FieldVisitor` over that description. Files
// know a private field `_dockCount` as "DockCount", and one inside a private record, `_place.Name`, as
// "Name".

namespace vaylorn {

class FieldVisitor;

/// How deep objects may lie inside one another in data: far more than any do, far less than the stack bears.
constexpr size_t deepestNesting = 200;

/// What a file hands to a method that it names.
struct CallArgument {
    double Number = 0;
    std::string Text;
    Ref<Tracked> Object;
};

/// Base of every class with `FIELDS` or `CALLS`.
class Described {
public:
    virtual ~Described() = default;
    virtual void VisitFields(FieldVisitor&) {}
    virtual std::string_view ClassName() const { return "Described"; }
    /// A fresh object of the same class as its constructor makes it; null when it needs arguments.
    virtual std::shared_ptr<Described> NewOfSameClass() const { return nullptr; }
    /// Runs a method that the class lists in `CALLS`; false when it has none of that name.
    virtual bool Call(std::string_view, const CallArgument&) { return false; }
};

/// The names of an enumeration in files; `ENUM_NAMES` makes it.
struct EnumNames {
    std::string_view Type;
    std::span<const std::pair<int64_t, std::string_view>> Values;

    std::optional<int64_t> Find(std::string_view name) const;
    /// Empty for a value without a name.
    std::string_view NameOf(int64_t value) const;
};

class EnumSlot {
public:
    virtual int64_t Get() const = 0;
    virtual void Set(int64_t value) = 0;
    /// Null for an enumeration that files hold as numbers.
    virtual const EnumNames* Names() const = 0;

protected:
    ~EnumSlot() = default;
};

/// A value that may be absent.
class OptionalSlot {
public:
    virtual bool HasValue() const = 0;
    /// Makes a default value, or takes the value away.
    virtual void SetHasValue(bool hasValue) = 0;
    virtual void VisitValue(std::string_view name, FieldVisitor& visitor) = 0;

protected:
    ~OptionalSlot() = default;
};

/// A `Shared` record.
class ObjectSlot {
public:
    virtual Described* Get() const = 0;
    /// The object for somebody who keeps it.
    virtual std::shared_ptr<Described> Share() const = 0;
    virtual void Clear() = 0;
    /// A new object in the place of the present one.
    virtual Described& Create() = 0;
    virtual std::string_view TypeName() const = 0;

protected:
    ~ObjectSlot() = default;
};

/// A list of any kind; only a `List` can be absent.
class SequenceSlot {
public:
    virtual bool IsPresent() const = 0;
    virtual void SetAbsent() = 0;
    /// A new list that holds nothing; an array of fixed length keeps its elements.
    virtual void MakeEmpty() = 0;
    virtual size_t Count() const = 0;
    virtual void VisitElement(size_t index, FieldVisitor& visitor) = 0;
    /// Adds an element as its constructor makes it and visits it.
    virtual void Append(FieldVisitor& visitor) = 0;
    /// Gives a list that others share a copy of its own.
    virtual void Unshare() = 0;

protected:
    ~SequenceSlot() = default;
};

/// A map with text, number or enumeration keys, which files hold as texts.
class TableSlot {
public:
    virtual void Clear() = 0;
    virtual void VisitEntries(const std::function<void(const std::string& key)>& before,
                              FieldVisitor& visitor) = 0;
    /// False when the text is no such key.
    virtual bool Insert(std::string_view key, FieldVisitor& visitor) = 0;

protected:
    ~TableSlot() = default;
};

/// A `Ref` to a scene object, component or asset.
class ReferenceSlot {
public:
    virtual Tracked* Get() const = 0;
    virtual void Clear() = 0;
    /// False, and unchanged, when the target is of another type.
    virtual bool Set(Tracked& target) = 0;
    virtual std::string_view TypeName() const = 0;

protected:
    ~ReferenceSlot() = default;
};

/// Where a field lies, and how to copy one of its type; see `FieldVisitor::Take`.
struct FieldPlace {
    void* Address;
    void (*Copy)(void* to, const void* from);
};

class FieldVisitor {
public:
    FieldVisitor() = default;
    virtual ~FieldVisitor() = default;

    /// Asked first about every field; a visitor that needs no more than its place says true.
    virtual bool Take(std::string_view, FieldPlace) { return false; }
    /// False for visitors that must be fast and never take one.
    const bool MayTake = true;

    virtual void Value(std::string_view name, bool& value) = 0;
    virtual void Value(std::string_view name, int32_t& value) = 0;
    virtual void Value(std::string_view name, int64_t& value) = 0;
    virtual void Value(std::string_view name, float& value) = 0;
    virtual void Value(std::string_view name, double& value) = 0;
    virtual void Value(std::string_view name, std::string& value) = 0;
    virtual void Value(std::string_view name, DateTime& value) = 0;
    virtual void Value(std::string_view name, Vec2F& value) = 0;
    virtual void Value(std::string_view name, Vec3F& value) = 0;
    virtual void Value(std::string_view name, RectF& value) = 0;
    virtual void Value(std::string_view name, Colour& value) = 0;
    virtual void Value(std::string_view name, Curve& value) = 0;
    virtual void Enumeration(std::string_view name, EnumSlot& slot) = 0;
    virtual void Optional(std::string_view name, OptionalSlot& slot) = 0;
    virtual void Record(std::string_view name, Described& record) = 0;
    virtual void Object(std::string_view name, ObjectSlot& slot) = 0;
    virtual void Sequence(std::string_view name, SequenceSlot& slot) = 0;
    virtual void Table(std::string_view name, TableSlot& slot) = 0;
    virtual void Reference(std::string_view name, ReferenceSlot& slot) = 0;

protected:
    explicit FieldVisitor(bool mayTake) : MayTake(mayTake) {}
};

/// Shows a value of any describable type to the visitor.
template <class T>
void VisitField(FieldVisitor& visitor, std::string_view name, T& value);

/// For visitors that look for one kind of field: everything does nothing but walk into records, and into the
/// elements of lists and tables.
class FieldWalker : public FieldVisitor {
public:
    void Value(std::string_view, bool&) override {}
    void Value(std::string_view, int32_t&) override {}
    void Value(std::string_view, int64_t&) override {}
    void Value(std::string_view, float&) override {}
    void Value(std::string_view, double&) override {}
    void Value(std::string_view, std::string&) override {}
    void Value(std::string_view, DateTime&) override {}
    void Value(std::string_view, Vec2F&) override {}
    void Value(std::string_view, Vec3F&) override {}
    void Value(std::string_view, RectF&) override {}
    void Value(std::string_view, Colour&) override {}
    void Value(std::string_view, Curve&) override {}
    void Enumeration(std::string_view, EnumSlot&) override {}
    void Optional(std::string_view name, OptionalSlot& slot) override;
    void Record(std::string_view name, Described& record) override;
    void Object(std::string_view, ObjectSlot&) override {}
    void Sequence(std::string_view name, SequenceSlot& slot) override;
    void Table(std::string_view name, TableSlot& slot) override;
    void Reference(std::string_view, ReferenceSlot&) override {}
};

/// Copies every described field from one object to another of the same class, as assignment would.
void CopyFields(Described& from, Described& to);

// What stands behind the macros.
namespace fields {

/// The name of a field in files, made from that in the code.
struct FileName {
    consteval explicit FileName(std::string_view field) {
        field.remove_prefix(field.rfind('.') + 1);
        const bool isPrivate = field[0] == '_';
        if (isPrivate) field.remove_prefix(1);
        for (const char letter : field) Letters[Length++] = letter;
        if (isPrivate && Letters[0] >= 'a' && Letters[0] <= 'z') Letters[0] += 'A' - 'a';
    }
    constexpr operator std::string_view() const { return {Letters, Length}; }

    char Letters[80] = {};
    size_t Length = 0;
};

template <class T>
struct IsSequence : std::false_type {};
template <class T>
struct IsSequence<std::vector<T>> : std::true_type {};
template <class T>
struct IsSequence<List<T>> : std::true_type {};
template <class T, size_t N>
struct IsSequence<std::array<T, N>> : std::true_type {};

template <class T>
struct IsTable : std::false_type {};
template <class K, class V>
struct IsTable<std::map<K, V>> : std::true_type {};
template <class K, class V>
struct IsTable<std::unordered_map<K, V>> : std::true_type {};
template <class K, class V>
struct IsTable<Dictionary<K, V>> : std::true_type {};

template <class T>
const EnumNames* NamesOf() {
    if constexpr (requires(T value) { EnumNamesOf(value); }) {
        return &EnumNamesOf(T());
    } else {
        return nullptr;
    }
}

template <class T>
struct EnumSlotOf final : EnumSlot {
    explicit EnumSlotOf(T& value) : Place(value) {}
    int64_t Get() const override { return static_cast<int64_t>(Place); }
    void Set(int64_t value) override { Place = static_cast<T>(value); }
    const EnumNames* Names() const override { return NamesOf<T>(); }
    T& Place;
};

template <class T>
struct OptionalSlotOf final : OptionalSlot {
    explicit OptionalSlotOf(std::optional<T>& value) : Place(value) {}
    bool HasValue() const override { return Place.has_value(); }
    void SetHasValue(bool hasValue) override { hasValue ? void(Place.emplace()) : Place.reset(); }
    void VisitValue(std::string_view name, FieldVisitor& visitor) override {
        VisitField(visitor, name, *Place);
    }
    std::optional<T>& Place;
};

template <class T>
struct ObjectSlotOf final : ObjectSlot {
    explicit ObjectSlotOf(Shared<T>& value) : Place(value) {}
    Described* Get() const override { return Place.TryGet(); }
    std::shared_ptr<Described> Share() const override { return Place.Pointer(); }
    void Clear() override { Place = nullptr; }
    Described& Create() override {
        if constexpr (std::is_default_constructible_v<T>) {
            Place = MakeShared<T>();
            return *Place;
        } else {
            throw InvalidCast("no object of class " + std::string(TypeName()) + " can be made from data");
        }
    }
    std::string_view TypeName() const override { return vaylorn::TypeName<T>(); }
    Shared<T>& Place;
};

template <class T>
struct ReferenceSlotOf final : ReferenceSlot {
    explicit ReferenceSlotOf(Ref<T>& value) : Place(value) {}
    Tracked* Get() const override { return Place ? dynamic_cast<Tracked*>(Place.TryGet()) : nullptr; }
    void Clear() override { Place = nullptr; }
    bool Set(Tracked& target) override {
        T* found = dynamic_cast<T*>(&target);
        if (found) Place = found;
        return found;
    }
    std::string_view TypeName() const override { return vaylorn::TypeName<T>(); }
    Ref<T>& Place;
};

template <class Items>
struct SequenceSlotOf final : SequenceSlot {
    explicit SequenceSlotOf(Items& value) : Place(value) {}
    static constexpr bool CanBeAbsent = requires(Items items) { items == nullptr; };
    static constexpr bool IsFixed = !requires(Items items) { items.push_back(items[0]); }
    &&!CanBeAbsent;

    bool IsPresent() const override {
        if constexpr (CanBeAbsent) return bool(Place);
        return true;
    }
    void SetAbsent() override {
        if constexpr (!IsFixed) Place = Items();
    }
    void MakeEmpty() override {
        if constexpr (CanBeAbsent) {
            Place = Items::Empty();
        } else if constexpr (!IsFixed) {
            Place.clear();
        }
        _filled = 0;
    }
    size_t Count() const override { return Elements().size(); }
    void VisitElement(size_t index, FieldVisitor& visitor) override {
        VisitField(visitor, "", Elements()[index]);
    }
    void Append(FieldVisitor& visitor) override {
        if constexpr (IsFixed) {
            if (_filled >= Place.size()) throw IndexOutOfRange("more elements than the array holds");
            VisitField(visitor, "", Place[_filled++]);
        } else {
            Elements().emplace_back();
            VisitField(visitor, "", Elements().back());
        }
    }
    void Unshare() override {
        if constexpr (CanBeAbsent) {
            if (Place) Place = Place.Copy();
        }
    }
    auto& Elements() const {
        if constexpr (CanBeAbsent) {
            return Place.Items();
        } else {
            return Place;
        }
    }
    Items& Place;

private:
    size_t _filled = 0;
};

template <class Key>
std::string KeyText(const Key& key) {
    if constexpr (std::is_enum_v<Key>) {
        const EnumNames* names = NamesOf<Key>();
        const std::string_view name = names ? names->NameOf(static_cast<int64_t>(key)) : std::string_view();
        return name.empty() ? std::to_string(static_cast<int64_t>(key)) : std::string(name);
    } else if constexpr (std::is_integral_v<Key>) {
        return std::to_string(key);
    } else {
        return key;
    }
}

template <class Key>
std::optional<Key> ParseKey(std::string_view text) {
    if constexpr (std::is_enum_v<Key>) {
        const EnumNames* names = NamesOf<Key>();
        std::optional<int64_t> value = names ? names->Find(text) : std::nullopt;
        if (!value) value = ParseInt64(text);
        return value ? std::optional(static_cast<Key>(*value)) : std::nullopt;
    } else if constexpr (std::is_integral_v<Key>) {
        const std::optional<int64_t> value = ParseInt64(text);
        return value && std::in_range<Key>(*value) ? std::optional(static_cast<Key>(*value)) : std::nullopt;
    } else {
        return Key(text);
    }
}

template <class Map>
struct TableSlotOf final : TableSlot {
    explicit TableSlotOf(Map& value) : Place(value) {}
    void Clear() override { Place = Map(); }
    void VisitEntries(const std::function<void(const std::string& key)>& before,
                      FieldVisitor& visitor) override {
        for (auto& [key, value] : Place) {
            const std::string name = KeyText(key);
            before(name);
            VisitField(visitor, name, value);
        }
    }
    bool Insert(std::string_view text, FieldVisitor& visitor) override {
        using Key = std::remove_cvref_t<decltype(KeyOf(*Place.begin()))>;
        const std::optional<Key> key = ParseKey<Key>(text);
        if (!key) return false;
        VisitField(visitor, text, Place[*key]);
        return true;
    }
    template <class Entry>
    static auto& KeyOf(const Entry& entry) {
        const auto& [key, value] = entry;
        return key;
    }
    Map& Place;
};

template <class Parameter>
Parameter ArgumentAs(const CallArgument& argument) {
    if constexpr (std::is_same_v<Parameter, bool>) {
        return argument.Number != 0;
    } else if constexpr (std::is_integral_v<Parameter> || std::is_enum_v<Parameter>) {
        return static_cast<Parameter>(RoundToInt(argument.Number));
    } else if constexpr (std::is_floating_point_v<Parameter>) {
        return static_cast<Parameter>(argument.Number);
    } else if constexpr (std::is_constructible_v<Parameter, const std::string&>) {
        return Parameter(argument.Text);
    } else {
        return Parameter(
            dynamic_cast<std::remove_reference_t<decltype(*Parameter())>*>(argument.Object.TryGet()));
    }
}

template <class Object, class Owner, class Result, class... Parameters>
bool Invoke(Object& object, Result (Owner::*method)(Parameters...), const CallArgument& argument) {
    static_assert(sizeof...(Parameters) <= 1, "files can hand over one argument at most");
    (object.*method)(ArgumentAs<std::remove_cvref_t<Parameters>>(argument)...);
    return true;
}

template <class T>
void CopyValue(void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

}  // namespace fields

template <class T>
void VisitField(FieldVisitor& visitor, std::string_view name, T& value) {
    const auto show = [&](auto slot, auto method) { (visitor.*method)(name, slot); };
    if (visitor.MayTake && visitor.Take(name, {&value, &fields::CopyValue<T>})) return;
    if constexpr (std::is_enum_v<T>) {
        show(fields::EnumSlotOf<T>(value), &FieldVisitor::Enumeration);
    } else if constexpr (std::is_base_of_v<Described, T>) {
        visitor.Record(name, value);
    } else if constexpr (fields::IsSequence<T>::value) {
        show(fields::SequenceSlotOf<T>(value), &FieldVisitor::Sequence);
    } else if constexpr (fields::IsTable<T>::value) {
        show(fields::TableSlotOf<T>(value), &FieldVisitor::Table);
    } else if constexpr (requires { fields::OptionalSlotOf(value); }) {
        show(fields::OptionalSlotOf(value), &FieldVisitor::Optional);
    } else if constexpr (requires { fields::ObjectSlotOf(value); }) {
        show(fields::ObjectSlotOf(value), &FieldVisitor::Object);
    } else if constexpr (requires { fields::ReferenceSlotOf(value); }) {
        show(fields::ReferenceSlotOf(value), &FieldVisitor::Reference);
    } else {
        visitor.Value(name, value);
    }
}

}  // namespace vaylorn

#define VAYLORN_PARENS ()
#define VAYLORN_EXPAND(...) VAYLORN_EXPAND4(VAYLORN_EXPAND4(VAYLORN_EXPAND4(VAYLORN_EXPAND4(__VA_ARGS__))))
#define VAYLORN_EXPAND4(...) VAYLORN_EXPAND3(VAYLORN_EXPAND3(VAYLORN_EXPAND3(VAYLORN_EXPAND3(__VA_ARGS__))))
#define VAYLORN_EXPAND3(...) VAYLORN_EXPAND2(VAYLORN_EXPAND2(VAYLORN_EXPAND2(VAYLORN_EXPAND2(__VA_ARGS__))))
#define VAYLORN_EXPAND2(...) VAYLORN_EXPAND1(VAYLORN_EXPAND1(VAYLORN_EXPAND1(VAYLORN_EXPAND1(__VA_ARGS__))))
#define VAYLORN_EXPAND1(...) __VA_ARGS__
#define VAYLORN_EACH(macro, ...) __VA_OPT__(VAYLORN_EXPAND(VAYLORN_EACH_STEP(macro, __VA_ARGS__)))
#define VAYLORN_EACH_STEP(macro, first, ...) \
    macro(first) __VA_OPT__(VAYLORN_EACH_AGAIN VAYLORN_PARENS(macro, __VA_ARGS__))
#define VAYLORN_EACH_AGAIN() VAYLORN_EACH_STEP
#define VAYLORN_VISIT_FIELD(field)                                     \
    {                                                                  \
        static constexpr ::vaylorn::fields::FileName fileName(#field); \
        ::vaylorn::VisitField(visitor, fileName, this->field);         \
    }

#define VAYLORN_CLASS_FACTS(Class)                                                              \
    std::string_view ClassName() const override { return ::vaylorn::TypeName<Class>(); }        \
    std::shared_ptr<::vaylorn::Described> NewOfSameClass() const override {                     \
        if constexpr (std::is_default_constructible_v<Class>) return std::make_shared<Class>(); \
        return nullptr;                                                                         \
    }

/// For a `VisitFields` written out: shows these fields to its `visitor`.
#define VISIT_FIELDS(...) VAYLORN_EACH(VAYLORN_VISIT_FIELD, __VA_ARGS__)

/// Lists the stored fields of a class in their order; its base's follow by themselves. For headers: it only
/// declares what the list makes: the build compiles that once (tools/field-bodies), not in every source that
/// includes the header.
#define FIELDS(Base, ...)                                \
    using DescribedBase = Base;                          \
    FIELDS_DECLARED                                      \
    template <class Visitor>                             \
    void ShowFields([[maybe_unused]] Visitor& visitor) { \
        VAYLORN_EACH(VAYLORN_VISIT_FIELD, __VA_ARGS__)   \
    }

/// The same with the bodies in place: for classes in sources, for templates, and in tests.
#define FIELDS_HERE(Base, ...)                                    \
    using DescribedBase = Base;                                   \
    VAYLORN_CLASS_FACTS(std::remove_cvref_t<decltype(*this)>)     \
    void VisitFields(::vaylorn::FieldVisitor& visitor) override { \
        VAYLORN_EACH(VAYLORN_VISIT_FIELD, __VA_ARGS__)            \
        Base::VisitFields(visitor);                               \
    }

/// What a list in a header has left to do.
#define FIELD_BODIES(Class)                                                                     \
    std::string_view Class::ClassName() const { return ::vaylorn::TypeName<Class>(); }          \
    std::shared_ptr<::vaylorn::Described> Class::NewOfSameClass() const {                       \
        if constexpr (std::is_default_constructible_v<Class>) return std::make_shared<Class>(); \
        return nullptr;                                                                         \
    }                                                                                           \
    void Class::VisitFields(::vaylorn::FieldVisitor& visitor) {                                 \
        ShowFields(visitor);                                                                    \
        DescribedBase::VisitFields(visitor);                                                    \
    }

/// The same in two places, for a class whose header only declares the types that it refers to.
#define FIELDS_DECLARED                                                    \
    std::string_view ClassName() const override;                           \
    std::shared_ptr<::vaylorn::Described> NewOfSameClass() const override; \
    void VisitFields(::vaylorn::FieldVisitor& visitor) override;
#define DEFINE_FIELDS(Class, Base, ...)                                                         \
    std::string_view Class::ClassName() const { return ::vaylorn::TypeName<Class>(); }          \
    std::shared_ptr<::vaylorn::Described> Class::NewOfSameClass() const {                       \
        if constexpr (std::is_default_constructible_v<Class>) return std::make_shared<Class>(); \
        return nullptr;                                                                         \
    }                                                                                           \
    void Class::VisitFields(::vaylorn::FieldVisitor& visitor) {                                 \
        VAYLORN_EACH(VAYLORN_VISIT_FIELD, __VA_ARGS__)                                          \
        Base::VisitFields(visitor);                                                             \
    }

#define VAYLORN_CALL(method)                                                                              \
    if (name == #method) {                                                                                \
        return ::vaylorn::fields::Invoke(*this, &std::remove_cvref_t<decltype(*this)>::method, argument); \
    }

/// Lists the methods that files may name: in animation events, buttons and the like.
#define CALLS(Base, ...)                                                                 \
    bool Call(std::string_view name, const ::vaylorn::CallArgument& argument) override { \
        VAYLORN_EACH(VAYLORN_CALL, __VA_ARGS__)                                          \
        return Base::Call(name, argument);                                               \
    }

#define VAYLORN_ENUM_NAME(name) {static_cast<int64_t>(EnumType::name), #name},

/// Behind an enumeration, in its namespace: the names by which files give its values.
#define ENUM_NAMES(Type, ...)                                                             \
    inline const ::vaylorn::EnumNames& EnumNamesOf(Type) {                                \
        using EnumType = Type;                                                            \
        static constexpr std::pair<int64_t, std::string_view> values[] = {                \
            VAYLORN_EACH(VAYLORN_ENUM_NAME, __VA_ARGS__)};                                \
        static constexpr ::vaylorn::EnumNames names{::vaylorn::TypeName<Type>(), values}; \
        return names;                                                                     \
    }
