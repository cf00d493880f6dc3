/*
 * Turns the type name of a field into its kind and byte size, and the field list of a layout into
 * a total size. The two depend on each other: getTypeInfoByInfo has a nested struct parsed by
 * parseStruct, which sizes the fields through getTypeInfoByInfo again. The result is stored in the
 * layout and reused from then on.
 */
#include "core/stream/CStructLayouts.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace vuro::CStructLayouts {
namespace {

struct FixedType {
    TypeInfo info;
    // Places left over are empty names. An empty type would match one in the first row, so
    // getTypeInfoByInfo must turn it away before it searches.
    std::array<std::string_view, 6> names;
};

constexpr FixedType kFixedTypes[] = {
    {{StreamType::Signed, 1}, {"int8_t", "int_8"}},
    {{StreamType::Unsigned, 1}, {"uint8_t", "uint_8", "byte", "BYTE", "unsigned char"}},
    {{StreamType::Signed, 2}, {"int16_t", "int_16", "short"}},
    {{StreamType::Unsigned, 2}, {"uint16_t", "uint_16", "word", "WORD", "unsigned short"}},
    {{StreamType::Signed, 4}, {"int32_t", "int_32", "int"}},
    {{StreamType::Unsigned, 4}, {"uint32_t", "uint_32", "dword", "DWORD", "unsigned int", "unsigned"}},
    {{StreamType::Signed, 8}, {"int64_t", "int_64", "long long", "__int64"}},
    {{StreamType::Unsigned, 8}, {"uint64_t", "uint_64", "qword", "QWORD", "unsigned long long", "unsigned __int64"}},
    {{StreamType::Real, 4}, {"float"}},
    {{StreamType::Real, 8}, {"double"}},
    {{StreamType::String, 1}, {"char", "CHAR"}},
};

const StructLayout* parsedLayout(const Info& info) {
    if (const auto* name = std::get_if<std::string>(&info)) return getStructInfo(*name);
    const auto* layout = std::get_if<StructLayout*>(&info);
    return layout && *layout && parseStruct(**layout) ? *layout : nullptr;
}

std::optional<int> sizeOf(const std::vector<Field>& fields) {
    // 64 bits wide, with the limit tested after each dimension, so a product is refused before it
    // can overflow. An int_32 with {3, 2} takes 4 * 3 * 2 = 24 bytes.
    int64_t total = 0;
    for (const Field& field : fields) {
        const auto type = getTypeInfoByTable(field);
        if (field.name.empty() || !type) return std::nullopt;
        int64_t size = type->size;
        for (const int count : field.arraysize) {
            size *= count;
            if (count < 1 || size > kLargestSize) return std::nullopt;
        }
        total += size;
    }
    return total > 0 && total <= kLargestSize ? std::optional(static_cast<int>(total)) : std::nullopt;
}

}  // namespace

std::map<std::string, StructLayout, std::less<>>& keyMap() {
    static auto layouts = [] {
        std::map<std::string, StructLayout, std::less<>> builtIn;
        for (const FixedType& type : kFixedTypes) {
            const std::string name(type.names[0]);
            // The layout int32_t, for one, has a single field var1 of that type.
            if (type.info.type != StreamType::String) builtIn[name].fields = {{"var1", name}};
        }
        builtIn["string256"].fields = {{"var1", "string", 256}};
        return builtIn;
    }();
    // A map keeps its entries in place as it grows, which the layout pointers in TypeInfo depend
    // on; removing an entry would leave them dangling.
    return layouts;
}

std::optional<TypeInfo> getTypeInfoByInfo(std::string_view type, const Info& info) {
    if (type == "string") {
        const int* length = std::get_if<int>(&info);
        if (length && *length > 0) return TypeInfo{StreamType::String, *length};
    } else if (type == "struct") {
        if (const StructLayout* layout = parsedLayout(info))
            return TypeInfo{StreamType::Struct, layout->structSize, layout};
    } else if (!type.empty()) {
        for (const FixedType& fixed : kFixedTypes) {
            if (std::ranges::count(fixed.names, type) > 0) return fixed.info;
        }
    }
    return std::nullopt;
}

std::optional<TypeInfo> getTypeInfoByTable(const Field& field) { return getTypeInfoByInfo(field.type, field.info); }

bool parseStruct(StructLayout& layout) {
    // A layout met again while its lock is set contains itself, and the false given here ends the
    // recursion.
    if (layout.parsed || layout.parseLock) return layout.parsed;
    layout.parseLock = true;
    const auto size = sizeOf(layout.fields);
    layout.parseLock = false;
    // A failure is not remembered, so a layout can still succeed once the struct it names is in
    // keyMap. After a success the fields must stay as they are, for the size is not worked out
    // again.
    if (!size) return false;
    layout.elementCnt = static_cast<int>(layout.fields.size());
    layout.structSize = *size;
    return layout.parsed = true;
}

const StructLayout* getStructInfo(std::string_view name) {
    const auto found = keyMap().find(name);
    return found != keyMap().end() && parseStruct(found->second) ? &found->second : nullptr;
}

}  // namespace vuro::CStructLayouts
