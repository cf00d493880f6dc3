#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

// Each byte as two letters from A to P. This hides nothing: keep secrets out of the user settings.
std::string encodeStringA(std::string_view text);
std::string decodeStringA(std::string_view letters);  // up to the first other character

// What the player chose, kept between runs. Missing entries read as "" and 0.
std::string getUserString(std::string_view key);
std::vector<std::string> userKeys(std::string_view beginning);  // of texts, empty ones too
void setUserString(std::string_view key, std::string_view value);

// Nothing in the client calls these.
int64_t getUserInt(std::string_view key);
void setUserInt(std::string_view key, int64_t value);
// `writeFile` writes no file but a user setting, which `readFile` prefers to the file of that path.
std::string readFile(std::string_view path);
void writeFile(std::string_view path, std::string_view text);
bool Save2File(const std::string& path, std::string_view bytes);
std::optional<std::string> Read2String(std::string_view path);

}  // namespace vuro
