#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace vuro {

// "[section]" lines, each followed by "key = value" lines; of two equal keys the later holds. Lines that begin with
// ";" or "#", and lines without the separator, are skipped, so a file may carry other data as well.
class KMIniConfig {
public:
    static std::optional<KMIniConfig> create(std::string_view path, char separator = '=');
    static KMIniConfig createFromString(std::string_view text, char separator = '=');

    std::string GetString(std::string_view section, std::string_view key, std::string_view otherwise = "") const;
    int GetInt(std::string_view section, std::string_view key,
               int otherwise = 0) const;  // also for what isn't a number

private:
    std::map<std::pair<std::string, std::string>, std::string> values_;
};

}  // namespace vuro
