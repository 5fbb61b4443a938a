#include "engine/base/ByteStreams.h"

#include <bit>

#include "engine/base/Text.h"

namespace vaylorn {

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

void ByteReader::FailAtEnd() { throw RecordError(RecordError::Kind::EndOfStream, "the data ends too early"); }

size_t ByteReader::ReadLength() {
    // Seven bits a byte, lowest first; the high bit says that another byte follows.
    uint32_t length = 0;
    for (int shift = 0; shift < 35; shift += 7) {
        const auto byte = static_cast<unsigned char>(*Next(1));
        length |= static_cast<uint32_t>(byte & 0x7F) << shift;
        if (byte < 0x80) {
            if (length <= INT32_MAX) return length;
            throw RecordError(RecordError::Kind::NegativeLength, "a text has a negative length");
        }
    }
    throw RecordError(RecordError::Kind::BadLengthPrefix, "the length of a text takes more than five bytes");
}

std::string ByteReader::ReadString() {
    const size_t length = ReadLength();
    const std::string_view text(Next(length), length);
    return IsUtf8(text) ? std::string(text) : ToUtf8(ToCodePoints(text));
}

void ByteReader::Close() {
    _bytes = {};
    _position = 0;
}

void ByteWriter::WriteString(std::string_view text) {
    if (!IsUtf8(text) || text.size() > INT32_MAX) {
        throw RecordError(RecordError::Kind::BrokenText, "a text is no UTF-8");
    }
    auto length = static_cast<uint32_t>(text.size());
    for (; length >= 0x80; length >>= 7) _bytes.push_back(static_cast<char>(length | 0x80));
    _bytes.push_back(static_cast<char>(length));
    _bytes.append(text);
}

}  // namespace vaylorn
