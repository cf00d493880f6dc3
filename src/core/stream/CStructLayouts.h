#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Descriptions of binary records: fields one after another, without padding.
namespace vuro::CStructLayouts {

inline constexpr int kLargestSize = 16 << 20;

struct StructLayout;

// A string's length, or a struct's layout by name or itself. A layout must outlive those that point to it.
using Info = std::variant<std::monostate, int, std::string, StructLayout*>;

struct Field {
    std::string name;
    std::string type;  // "int_32", "WORD", "string", "struct" …
    Info info = {};
    std::vector<int> arraysize = {};  // the dimensions of a list; none for a single value
};

struct StructLayout {
    std::vector<Field> fields;
    bool parsed = false;
    bool parseLock = false;
    int elementCnt = 0;
    int structSize = 0;
};

enum class StreamType { Signed, Unsigned, Real, String, Struct };

struct TypeInfo {
    StreamType type;
    int size;
    const StructLayout* layout = nullptr;
};

std::map<std::string, StructLayout, std::less<>>& keyMap();

std::optional<TypeInfo> getTypeInfoByInfo(std::string_view type, const Info& info = {});
std::optional<TypeInfo> getTypeInfoByTable(const Field& field);

// False for a layout that is empty, too large, has a bad field or contains itself.
bool parseStruct(StructLayout& layout);
const StructLayout* getStructInfo(std::string_view name);

}  // namespace vuro::CStructLayouts
