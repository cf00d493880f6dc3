/*
 * Writes tables of names as stub text with class notes, members and nested sections.
 * dump_script_register_data walks the registry and calls dumpClassName for each entry; that
 * gathers lines in a MemberLines, calls itself for nested tables and, at the top, passes the whole
 * text to writeStub.
 */
#include "features/offline/InterfaceStubs.h"

#include <algorithm>
#include <fstream>
#include <set>

#include "base/Log.h"
#include "core/Registry.h"

namespace vuro {

namespace {

constexpr int kDeepest = 10;
constexpr std::string_view kReservedNames[] = {"debug",   "coroutine", "io",    "math",  "os",
                                               "package", "string",    "table", "system"};

template <class... Parts>
std::string line(const Parts&... parts) {
    return valueToString(parts..., "\r\n");
}

// The length tests let a bare "." or "__" through as ordinary names.
bool isHidden(std::string_view key) {
    return (key.size() > 1 && key.starts_with('.')) || (key.size() > 2 && key.starts_with("__")) || key == "_M";
}

// Collects the lines of one section. A name counts once, so the table added first wins over later
// ones.
class MemberLines {
public:
    explicit MemberLines(std::string owner) : owner_(std::move(owner)) {}

    void add(const Value& table, std::string_view makerPrefix) {
        for (const auto& [key, value] : table.fields()) {
            const std::string name = key.toText();
            if (!key.isText() || isHidden(name) || !written_.insert(name).second) continue;
            if (value.isTable()) {
                // Set aside, so that nested sections follow the plain members.
                tables.push_back({key, value});
            } else if (value.kind() != Value::Kind::Opaque) {
                text += line(name, "=", value, ";");
            } else {
                // A maker's line is preceded by a note that it returns the owner, so that an
                // editor knows the type of what it makes.
                const bool makes = name.starts_with(makerPrefix) || name == "create" || name == "getInstance";
                text += (makes ? line("---@return ", owner_) : "") + line(name, "=function () end;");
            }
        }
    }

    std::string text;
    std::vector<Value::Entry> tables;

private:
    std::string owner_;
    std::set<std::string> written_;
};

void writeStub(const std::string& name, const std::string& text) {
    const std::string path = "dumpscriptinterface/" + name + ".stub";
    // A name with a slash would lead into another folder and is refused. The flush brings write
    // errors out before the stream is tested, and binary mode keeps the line ends as they are.
    const bool written = name.find('/') == name.npos && (std::ofstream(path, std::ios::binary) << text).flush();
    if (!written) cclogex("cannot write ", path);
}

}  // namespace

std::string dumpClassName(const std::string& name, const Value& table, bool write, int depth, std::string sectionName) {
    // The depth limit ends the descent into tables that contain themselves.
    if (std::ranges::count(kReservedNames, name) > 0 || depth > kDeepest) return {};
    if (sectionName.empty()) sectionName = name;
    const Value parent = table[".isclass"].isTruthy() ? table[".parent"] : Value();
    const std::string base = parent[".parent"][".classname"].toText();

    MemberLines members(name);
    // Own members go before inherited ones, so an override hides the parent's entry.
    members.add(table, "createWith");
    members.add(parent, "create");
    std::string text = line(std::string(14, '-'), sectionName, std::string(18, '-')) +
                       line("---@class ", sectionName, base.empty() ? "" : " : ", base) + line(name, "={") +
                       members.text;
    for (const auto& [key, nested] : members.tables)
        text += dumpClassName(key.toText(), nested, false, depth + 1, valueToString(name, ".", key));
    text += line("};");
    if (write) writeStub(name, text);
    return text;
}

void dump_script_register_data() {
    const Value registered = Registry::instance().describe();
    for (const auto& [name, table] : registered.fields()) dumpClassName(name.toText(), table, true);
}

}  // namespace vuro
