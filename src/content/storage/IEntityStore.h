#pragma once

#include "content/records/ContentLists.h"
#include "content/records/Records.h"

namespace vaylorn {

/// The content lists, each under a name. Safe on every thread.
class IEntityStore {
public:
    virtual ~IEntityStore() = default;

    /// Of the files of lists, with the dot.
    virtual std::string Extension() const = 0;

    template <ListedEntity T>
    List<Shared<T>> Load(const std::string& name) const {
        return Filled<T>([&](SequenceSlot& list) { LoadList(name, TypeName<T>(), list); });
    }
    /// From a reader of the caller's, which may hold more than the list.
    template <ListedEntity T>
    List<Shared<T>> Load(ByteReader& reader) const {
        return Filled<T>([&](SequenceSlot& list) { LoadList(reader, TypeName<T>(), list); });
    }
    /// Replaces what was stored under the name; when that fails, it stays as it was.
    template <ListedEntity T>
    void Save(const std::string& name, List<Shared<T>> entities) const {
        fields::SequenceSlotOf<List<Shared<T>>> list(entities);
        SaveList(name, TypeName<T>(), list);
    }

protected:
    /// `type` is the class of the entries, to name the list in errors.
    virtual void LoadList(const std::string& name, std::string_view type, SequenceSlot& list) const = 0;
    virtual void LoadList(ByteReader& reader, std::string_view type, SequenceSlot& list) const = 0;
    virtual void SaveList(const std::string& name, std::string_view type, SequenceSlot& list) const = 0;

private:
    template <class T, class Action>
    static List<Shared<T>> Filled(Action fill) {
        List<Shared<T>> entities = List<Shared<T>>::Empty();
        fields::SequenceSlotOf<List<Shared<T>>> list(entities);
        fill(list);
        return entities;
    }
};

}  // namespace vaylorn
