/*
 * Turns the text of a settings file into a map from section and key to value, once, and answers
 * lookups from that map without going back to the file.
 */
#include "engine/io/KMIniConfig.h"

#include "base/Text.h"
#include "base/Value.h"
#include "engine/io/Files.h"
#include "engine/io/ZCsv.h"

namespace vuro {

std::optional<KMIniConfig> KMIniConfig::create(std::string_view path, char separator) {
    const auto text = Files::read(path);
    return text ? std::optional(createFromString(*text, separator)) : std::nullopt;
}

KMIniConfig KMIniConfig::createFromString(std::string_view text, char separator) {
    KMIniConfig config;
    // Keys above the first section line belong to the section "".
    std::string section;
    for (const std::string& whole : textLines(text)) {
        const std::string_view line = trim(whole);
        if (line.starts_with(';') || line.starts_with('#')) continue;
        if (line.starts_with('[') && line.ends_with(']')) {
            section = trim(line.substr(1, line.size() - 2));
        } else if (const size_t sign = line.find(separator); sign != std::string_view::npos) {
            config.values_[{section, std::string(trim(line.substr(0, sign)))}] = trim(line.substr(sign + 1));
        }
    }
    return config;
}

// A key that is there with an empty value gives "", not `otherwise`.
std::string KMIniConfig::GetString(std::string_view section, std::string_view key, std::string_view otherwise) const {
    const auto found = values_.find({std::string(section), std::string(key)});
    return found != values_.end() ? found->second : std::string(otherwise);
}

int KMIniConfig::GetInt(std::string_view section, std::string_view key, int otherwise) const {
    return Value(GetString(section, key)).toInt(otherwise);
}

}  // namespace vuro
