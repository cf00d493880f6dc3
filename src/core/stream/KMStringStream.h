#pragma once

#include <cstdint>
#include <cstdio>  // SEEK_CUR and SEEK_END
#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "core/stream/CStructLayouts.h"

namespace vuro {

inline constexpr int SEEK_BEGIN = 0;

// Builds and reads binary records, little-endian. `set` and `get` work at a position, `write` and `read` at the cursor.
// Positions count from 1, negative ones from the end; a write at 0 appends, one behind the end pads with zero bytes.
// What fails changes nothing. Nothing in the client uses it.
class KMStringStream {
public:
    // A parsed layout, or the name of one.
    struct LayoutRef {
        LayoutRef(const CStructLayouts::StructLayout& given) : layout(given.parsed ? &given : nullptr) {}
        LayoutRef(const char* name) : layout(CStructLayouts::getStructInfo(name)) {}
        LayoutRef(const std::string& name) : layout(CStructLayouts::getStructInfo(name)) {}

        const CStructLayouts::StructLayout* layout;
    };

    static KMStringStream createStream(std::string bytes = {});

    const std::string& buffer() const { return m_buffer; }
    bool seek(int origin, int offset);

// Whole numbers are written with their low bits.
#define NUMBER_ACCESS(name, Type, Given, kind)                                                                  \
    bool setStream_##name(int64_t position, Given value) { return set(position, value, {kind, sizeof(Type)}); } \
    bool writeStream_##name(Given value) { return write(value, {kind, sizeof(Type)}); }                         \
    std::optional<Type> getStream_##name(int64_t position) const {                                              \
        return as<Type>(get(position, {kind, sizeof(Type)}));                                                   \
    }                                                                                                           \
    std::optional<Type> readStream_##name() { return as<Type>(read({kind, sizeof(Type)})); }

    NUMBER_ACCESS(int8, int8_t, int64_t, StreamType::Signed)
    NUMBER_ACCESS(uint8, uint8_t, int64_t, StreamType::Unsigned)
    NUMBER_ACCESS(int16, int16_t, int64_t, StreamType::Signed)
    NUMBER_ACCESS(uint16, uint16_t, int64_t, StreamType::Unsigned)
    NUMBER_ACCESS(int32, int32_t, int64_t, StreamType::Signed)
    NUMBER_ACCESS(uint32, uint32_t, int64_t, StreamType::Unsigned)
    NUMBER_ACCESS(int64, int64_t, int64_t, StreamType::Signed)
    NUMBER_ACCESS(uint64, uint64_t, uint64_t, StreamType::Unsigned)
    NUMBER_ACCESS(float, float, double, StreamType::Real)
    NUMBER_ACCESS(double, double, double, StreamType::Real)
#undef NUMBER_ACCESS

    // A string is cut or padded with zero bytes to its length, and read back up to its first zero byte.
    bool setStream_string(int64_t position, std::string_view text, int length);
    bool writeStream_string(std::string_view text, int length);
    std::optional<std::string> getStream_string(int64_t position, int length) const;
    std::optional<std::string> readStream_string(int length);

    // The source's bytes from its cursor on: `length` of them, or all.
    bool setStream_strstream(int64_t position, const KMStringStream& source, int length = 0);
    std::optional<KMStringStream> getStream_strstream(int64_t position, int length) const;

    bool setStream_struct(int64_t position, const Value& record, LayoutRef layout);
    bool writeStream_struct(const Value& record, LayoutRef layout);
    std::optional<Value> getStream_struct(int64_t position, LayoutRef layout) const;
    std::optional<Value> readStream_struct(LayoutRef layout);

private:
    using StreamType = CStructLayouts::StreamType;
    using TypeInfo = CStructLayouts::TypeInfo;

    template <class Number>
    static std::optional<Number> as(const std::optional<Value>& value) {
        if (!value) return std::nullopt;
        if constexpr (std::is_integral_v<Number>) return static_cast<Number>(value->toInt64());
        return static_cast<Number>(value->toNumber());
    }

    bool set(int64_t position, const Value& value, const TypeInfo& type);
    bool write(const Value& value, const TypeInfo& type);
    std::optional<Value> get(int64_t position, const TypeInfo& type) const;
    std::optional<Value> read(const TypeInfo& type);
    std::optional<std::string_view> bytesAt(int64_t position, int count) const;
    int64_t size() const { return static_cast<int64_t>(m_buffer.size()); }

    std::string m_buffer;
    int64_t pos = 1;
};

}  // namespace vuro
