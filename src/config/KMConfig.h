#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// Tables that are kept as JSON files, each an array of rows.
class KMConfig {
public:
    static KMConfig& Instance();

    // Loads what the list file names: {"config_file_list": [{"key", "file", "index", "tojson"}, …]}.
    void Init(std::string_view listFile);

    // `index` names the field that rows are filed under. `tojson` names, separated by commas, the fields that hold an
    // object without its braces or, only with an index, a list of values joined by "<>".
    void pushJsonInfo(std::string_view key, std::string_view file, std::string_view index = {},
                      std::string_view tojson = {});

    Value getInfo(std::string_view key) const;  // nothing for a key that was never loaded
    void destroy() { m_tbJsonInfo.clear(); }

    static Value loadJsonFromFile(std::string_view path);  // nothing when the file is missing, empty or broken

private:
    std::map<std::string, Value, std::less<>> m_tbJsonInfo;
};

}  // namespace vuro
