/*
 * Writes values into a byte buffer and reads them back by the layouts of CStructLayouts, low byte
 * first. Positions count from 1. set and get work at a given position, while write and read do the
 * same at pos and move it on when they succeed. Below them, encode and decode walk lists and
 * structs down to single numbers and strings; the two must stay mirror images.
 */
#include "core/stream/KMStringStream.h"

#include <bit>
#include <span>

namespace vuro {
namespace {

using namespace CStructLayouts;
using Dimensions = std::span<const int>;

// encode writes the low type.size bytes of the result, so a number too large for its field wraps:
// 300 in one byte becomes 44.
uint64_t bitsOf(const Value& number, const TypeInfo& type) {
    if (type.type != StreamType::Real) return static_cast<uint64_t>(number.toInt64());
    if (type.size == sizeof(double)) return std::bit_cast<uint64_t>(number.toNumber());
    return std::bit_cast<uint32_t>(static_cast<float>(number.toNumber()));
}

Value numberOf(std::string_view bytes, const TypeInfo& type) {
    uint64_t bits = 0;
    for (size_t i = 0; i < bytes.size(); ++i) bits |= uint64_t{static_cast<unsigned char>(bytes[i])} << 8 * i;
    if (type.type == StreamType::Unsigned) return bits;
    if (type.type == StreamType::Signed) {
        // Moves the field's top bit up to bit 63 so that the shift back copies the sign: the bytes
        // FE FF as int16_t are 0xFFFE, shifted by 48 both ways, which gives -2.
        const int unused = 64 - 8 * type.size;
        return static_cast<int64_t>(bits << unused) >> unused;
    }
    return type.size == sizeof(double) ? std::bit_cast<double>(bits)
                                       : std::bit_cast<float>(static_cast<uint32_t>(bits));
}

bool encode(std::string& bytes, const Value& value, const TypeInfo& type, Dimensions dimensions = {}) {
    if (!dimensions.empty()) {
        // Lists count from 1 and the last dimension runs fastest: with {2, 3} the order is [1][1],
        // [1][2], [1][3], [2][1] and so on.
        for (int position = 1; position <= dimensions[0]; ++position) {
            if (!encode(bytes, value[position], type, dimensions.subspan(1))) return false;
        }
        return true;
    }
    if (type.type == StreamType::Struct) {
        for (const Field& field : type.layout->fields) {
            const auto fieldType = getTypeInfoByTable(field);
            if (!fieldType || !encode(bytes, value[field.name], *fieldType, field.arraysize)) return false;
        }
        return true;
    }
    if (type.type == StreamType::String) {
        std::string text = value.toText();
        // Cut or filled with zero bytes to the exact length: in 5 bytes, abcdefg becomes abcde
        // without a terminator and abc gets two zeros.
        text.resize(static_cast<size_t>(type.size));
        bytes += text;
        return value.isText();
    }
    for (int i = 0; i < type.size; ++i) bytes += static_cast<char>(bitsOf(value, type) >> 8 * i);
    return value.isNumber();
}

// Takes what it reads off the front of `bytes`.
Value decode(std::string_view& bytes, const TypeInfo& type, Dimensions dimensions = {}) {
    if (!dimensions.empty()) {
        Value list = Value::list();
        for (int i = 0; i < dimensions[0]; ++i) list.append(decode(bytes, type, dimensions.subspan(1)));
        return list;
    }
    if (type.type == StreamType::Struct) {
        Value record = Value::table();
        for (const Field& field : type.layout->fields) {
            if (const auto fieldType = getTypeInfoByTable(field))
                record.set(field.name, decode(bytes, *fieldType, field.arraysize));
        }
        return record;
    }
    // bytesAt has already made sure of enough bytes for the whole value, so no length is checked
    // here.
    const std::string_view own = bytes.substr(0, static_cast<size_t>(type.size));
    bytes.remove_prefix(own.size());
    return type.type == StreamType::String ? Value(own.substr(0, own.find('\0'))) : numberOf(own, type);
}

// A missing layout has a size that nothing can be written or read with.
TypeInfo structType(const KMStringStream::LayoutRef& given) {
    return {StreamType::Struct, given.layout ? given.layout->structSize : -1, given.layout};
}

std::optional<std::string> asText(const std::optional<Value>& value) {
    return value ? std::optional(value->toText()) : std::nullopt;
}

}  // namespace

KMStringStream KMStringStream::createStream(std::string bytes) {
    KMStringStream stream;
    stream.m_buffer = std::move(bytes);
    return stream;
}

bool KMStringStream::seek(int origin, int offset) {
    if (origin != SEEK_BEGIN && origin != SEEK_CUR && origin != SEEK_END) return false;
    // In 10 bytes, SEEK_END with 0 gives 11, where an append goes, and with -4 gives 7, the first
    // of the last four. A target past the end is allowed; a write there fills the gap with zero
    // bytes.
    const int64_t target = (origin == SEEK_BEGIN ? 1 : origin == SEEK_CUR ? pos : size() + 1) + offset;
    if (target >= 1) pos = target;
    return target >= 1;
}

bool KMStringStream::set(int64_t position, const Value& value, const TypeInfo& type) {
    if (type.size <= 0) return type.size == 0;
    // Zero and below count from the end: with 10 bytes, 0 appends and -4 starts at the last four.
    const int64_t start = position > 0 ? position - 1 : size() + position;
    std::string bytes;
    // Encoding into a separate string leaves the buffer untouched when a value fails, and lets a
    // stream be its own source in setStream_strstream. The size is tested first, so an oversized
    // field is never built.
    if (start < 0 || start > kLargestSize - type.size || !encode(bytes, value, type)) return false;
    if (start > size()) m_buffer.resize(static_cast<size_t>(start));
    // Past the old end this extends the buffer: 4 bytes at position 9 of 10 make it 12.
    m_buffer.replace(static_cast<size_t>(start), bytes.size(), bytes);
    return true;
}

bool KMStringStream::write(const Value& value, const TypeInfo& type) {
    if (!set(pos, value, type)) return false;
    pos += type.size;
    return true;
}

// The view points into m_buffer and is good only until that changes. Unlike in set, position 0
// finds nothing, as it lies past the last byte.
std::optional<std::string_view> KMStringStream::bytesAt(int64_t position, int count) const {
    const int64_t start = position > 0 ? position - 1 : size() + position;
    if (count <= 0 || start < 0 || start > size() - count) return std::nullopt;
    return std::string_view(m_buffer).substr(static_cast<size_t>(start), static_cast<size_t>(count));
}

std::optional<Value> KMStringStream::get(int64_t position, const TypeInfo& type) const {
    auto bytes = bytesAt(position, type.size);
    if (!bytes) return std::nullopt;
    return decode(*bytes, type);
}

std::optional<Value> KMStringStream::read(const TypeInfo& type) {
    auto value = get(pos, type);
    // Moves by the whole field, even when the text in it ends sooner at a zero byte.
    if (value) pos += type.size;
    return value;
}

bool KMStringStream::setStream_string(int64_t position, std::string_view text, int length) {
    return set(position, text, {StreamType::String, length});
}

bool KMStringStream::writeStream_string(std::string_view text, int length) {
    return write(text, {StreamType::String, length});
}

std::optional<std::string> KMStringStream::getStream_string(int64_t position, int length) const {
    return asText(get(position, {StreamType::String, length}));
}

std::optional<std::string> KMStringStream::readStream_string(int length) {
    return asText(read({StreamType::String, length}));
}

bool KMStringStream::setStream_strstream(int64_t position, const KMStringStream& source, int length) {
    // Without a length, takes the source from its pos to its end: at pos 7 of 10 bytes that is 4.
    // With nothing left the call fails.
    if (length <= 0) length = Value(source.size() + 1 - source.pos).toInt();
    const auto bytes = source.bytesAt(source.pos, length);
    return bytes && setStream_string(position, *bytes, length);
}

std::optional<KMStringStream> KMStringStream::getStream_strstream(int64_t position, int length) const {
    // Taken from bytesAt rather than get, since decode ends text at the first zero byte and would
    // cut binary data short.
    const auto bytes = bytesAt(position, length);
    return bytes ? std::optional(createStream(std::string(*bytes))) : std::nullopt;
}

bool KMStringStream::setStream_struct(int64_t position, const Value& record, LayoutRef layout) {
    return set(position, record, structType(layout));
}

bool KMStringStream::writeStream_struct(const Value& record, LayoutRef layout) {
    return write(record, structType(layout));
}

std::optional<Value> KMStringStream::getStream_struct(int64_t position, LayoutRef layout) const {
    return get(position, structType(layout));
}

std::optional<Value> KMStringStream::readStream_struct(LayoutRef layout) { return read(structType(layout)); }

}  // namespace vuro
