#pragma once

#include <optional>
#include <string>

// The numbered help texts, of the guild and of other features. Rich text.
namespace vuro::FactionDescConf {

std::optional<std::string> getDataById(int id);

}  // namespace vuro::FactionDescConf
