#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace vaylorn {

struct JsonStyle {
    /// Numbers instead of names for enumerations. Both are read.
    bool EnumsAsNumbers = false;
    /// Also writes members that a fresh object has anyway.
    bool KeepDefaults = false;
    /// Spaces for each level; -1 writes all on one line.
    int Indent = -1;
};

/// What `Read` does with a member that the class has no field for.
enum class UnknownMembers { Ignore, Refuse };

/// Texts to and from any value that a field can hold. Absent values, and members with the default of their
/// type, are left out where a fresh object of the class has the same; so are references back into an object
/// that is being written.
class Json {
public:
    template <class T>
    static std::string Write(const T& value, JsonStyle style = {}) {
        return WriteValue([&](FieldVisitor& writer) { VisitField(writer, "", const_cast<T&>(value)); },
                          style);
    }
    /// Fills the value; members that the text leaves out stay as they are. Throws `DataError` with `source`
    /// and the place in it.
    template <class T>
    static void Read(std::string_view text, T& value, std::string_view source = "",
                     UnknownMembers unknown = UnknownMembers::Ignore) {
        ReadValue(
            text, [&](FieldVisitor& reader) { VisitField(reader, "", value); }, source, unknown);
    }

    /// The same for callers that are no templates: `visit` shows the value by `VisitField`.
    static std::string WriteValue(const std::function<void(FieldVisitor&)>& visit, JsonStyle style);
    static void ReadValue(std::string_view text, const std::function<void(FieldVisitor&)>& visit,
                          std::string_view source, UnknownMembers unknown);
};

}  // namespace vaylorn
