#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

// The pieces of random role names, put together at their first use. Positions count from 1.
namespace vuro {

namespace FirstNameConf {
std::span<const std::string> getData();
std::optional<std::string_view> getFirstNameByIndex(int position);
}  // namespace FirstNameConf

// Names of two characters, then each of their characters alone.
namespace BoyNameConf {
std::span<const std::string> getData();
std::optional<std::string_view> getBoyNameByIndex(int position);
}  // namespace BoyNameConf

namespace GirlNameConf {
std::span<const std::string> getData();
std::optional<std::string_view> getGirlNameByIndex(int position);
}  // namespace GirlNameConf

}  // namespace vuro
