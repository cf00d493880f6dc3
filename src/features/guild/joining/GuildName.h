#pragma once

#include <string>
#include <string_view>

// Why a name is refused; empty: it isn't.
namespace vuro::GuildName {

std::string objectionToFounding(std::string_view name);
std::string objectionToRenaming(std::string_view name);

}  // namespace vuro::GuildName
