#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// What is remembered between runs, in one file of the writable folder, which several clients may share: each sees what
// the others wrote. Texts and numbers have keys of their own; both keys and texts may hold any bytes. A damaged file is
// kept aside, and the store starts empty. Main thread only.
namespace vuro::Store {

std::string getString(std::string_view key);  // "" when missing
int64_t getInt(std::string_view key);         // 0 when missing
std::vector<std::string> textKeys(std::string_view beginning);

// Written to disk at once. When that fails the answer is false, and the value holds for this run until a later write
// takes it along.
bool setString(std::string_view key, std::string_view value);
bool setInt(std::string_view key, int64_t value);

// For a text that several clients add to: no other one writes in between. `change` may be called again later.
bool changeString(std::string_view key, std::function<std::string(const std::string& newest)> change);

}  // namespace vuro::Store
