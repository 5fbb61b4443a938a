#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

#include "engine/base/Errors.h"

namespace vaylorn {

/// A record, or a list of them, that cannot be read or written. The text says where: file, list, entry,
/// field.
struct RecordError : DataError {
    enum class Kind { EndOfStream, BadLengthPrefix, NegativeLength, BrokenText, Cycle, TooDeep, WrongClass };

    RecordError(Kind reason, const std::string& text) : DataError(text), Reason(reason) {}
    Kind Reason;
};

/// Takes numbers and texts from a run of bytes, one after the other; numbers lie there lowest byte first.
class ByteReader {
public:
    /// `source` names the bytes in errors, as a file's path does.
    explicit ByteReader(std::string bytes, std::string source = "")
        : _bytes(std::move(bytes)), _source(std::move(source)) {}

    bool ReadBool() { return *Next(1) != 0; }
    int32_t ReadInt32() { return ReadNumber<int32_t>(); }
    int64_t ReadInt64() { return ReadNumber<int64_t>(); }
    float ReadSingle() { return ReadNumber<float>(); }
    /// Bytes that are no UTF-8 become replacement characters.
    std::string ReadString();
    std::string ReadBytes(size_t count) { return std::string(Next(count), count); }

    const std::string& Source() const { return _source; }
    size_t Remaining() const { return _bytes.size() - _position; }
    /// Lets go of the bytes; nothing can be read any more.
    void Close();

private:
    template <class Number>
    Number ReadNumber() {
        Number value;
        std::memcpy(&value, Next(sizeof value), sizeof value);
        return value;
    }
    const char* Next(size_t count) {
        if (count > Remaining()) FailAtEnd();
        const char* const start = _bytes.data() + _position;
        _position += count;
        return start;
    }
    [[noreturn]] static void FailAtEnd();
    size_t ReadLength();

    std::string _bytes;
    std::string _source;
    size_t _position = 0;
};

/// Puts numbers and texts behind one another in the form that `ByteReader` takes.
class ByteWriter {
public:
    void WriteBool(bool value) { _bytes.push_back(value ? 1 : 0); }
    void WriteInt32(int32_t value) { WriteNumber(value); }
    void WriteInt64(int64_t value) { WriteNumber(value); }
    void WriteSingle(float value) { WriteNumber(value); }
    /// Refuses text that is no UTF-8.
    void WriteString(std::string_view text);
    void WriteBytes(std::string_view bytes) { _bytes.append(bytes); }

    const std::string& Bytes() const { return _bytes; }

private:
    template <class Number>
    void WriteNumber(Number value) {
        _bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    std::string _bytes;
};

}  // namespace vaylorn
