#pragma once

#include <functional>
#include <string>

#include "engine/base/Fields.h"

namespace vaylorn {

/// Values of every describable type as texts and files.
class IEntitySerializer {
public:
    virtual ~IEntitySerializer() = default;

    /// Of its files, with the dot.
    virtual std::string Extension() const = 0;

    template <class T>
    std::string Serialize(const T& value) const {
        return SerializeShown(Shown(const_cast<T&>(value)));
    }
    /// An empty text gives a value as its constructor makes it: a null reference, an absent list.
    template <class T>
    T Deserialize(const std::string& text) const {
        T value{};
        DeserializeShown(text, Shown(value));
        return value;
    }
    /// Replaces the file; when that fails, it stays as it was.
    template <class T>
    void Save(const std::string& path, const T& value) const {
        SaveShown(path, Shown(const_cast<T&>(value)));
    }
    /// A file that is missing is made, and is empty.
    template <class T>
    T Load(const std::string& path) const {
        T value{};
        LoadShown(path, Shown(value));
        return value;
    }

    /// For callers that are no templates: shows the value to a visitor.
    using ShowValue = std::function<void(FieldVisitor&)>;
    virtual std::string SerializeShown(const ShowValue& show) const = 0;
    virtual void DeserializeShown(const std::string& text, const ShowValue& show) const = 0;
    virtual void SaveShown(const std::string& path, const ShowValue& show) const = 0;
    virtual void LoadShown(const std::string& path, const ShowValue& show) const = 0;

private:
    template <class T>
    static ShowValue Shown(T& value) {
        return [&value](FieldVisitor& visitor) { VisitField(visitor, "", value); };
    }
};

}  // namespace vaylorn
