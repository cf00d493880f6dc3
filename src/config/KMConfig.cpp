#include "config/KMConfig.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/func/Values.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

Value decodeFragment(const std::string& fragment, bool listsAllowed) {
    const bool isList = listsAllowed && fragment.find("<>") != std::string::npos;
    return kmjsondecode(isList ? '[' + replaceAll(fragment, "<>", ",") + ']' : '{' + fragment + '}');
}

Value arrangedRows(const Value& rows, std::string_view index, std::string_view tojson) {
    const auto fragmentFields = split(tojson, ",");
    Value result = Value::table();
    for (Value row : rows.items()) {
        if (row.isNothing()) break;
        for (const std::string& field : fragmentFields) {
            const Value& fragment = row[field];
            if (fragment.isText() && fragment != "null")
                row.set(field, decodeFragment(fragment.toText(), !index.empty()));
        }
        if (index.empty()) {
            result.append(row);
        } else {
            result.set(row[index], row);
        }
    }
    return result;
}

}  // namespace

KMConfig& KMConfig::Instance() {
    static KMConfig instance;
    return instance;
}

void KMConfig::Init(std::string_view listFile) {
    const Value list = loadJsonFromFile(listFile);
    for (const Value& entry : list["config_file_list"].items()) {
        pushJsonInfo(entry["key"].toText(), entry["file"].toText(), entry["index"].toText(), entry["tojson"].toText());
    }
}

void KMConfig::pushJsonInfo(std::string_view key, std::string_view file, std::string_view index,
                            std::string_view tojson) {
    const Value rows = loadJsonFromFile(file);
    cclogex("load jsonfile=====", file);
    if (rows.isNothing()) return;
    m_tbJsonInfo[std::string(key)] = index.empty() && tojson.empty() ? rows : arrangedRows(rows, index, tojson);
}

Value KMConfig::getInfo(std::string_view key) const {
    const auto found = m_tbJsonInfo.find(key);
    return found == m_tbJsonInfo.end() ? Value() : found->second;
}

Value KMConfig::loadJsonFromFile(std::string_view path) {
    const std::string text = Files::read(path).value_or("");
    return text.empty() ? Value() : kmjsondecodeex(text, Value());
}

}  // namespace vuro
