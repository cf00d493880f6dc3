#pragma once

#include <string>
#include <string_view>

// The rule texts behind help buttons. A key without a row gives "".
namespace vuro::HellDescConf {

std::string getDescByKey(std::string_view key);  // rich text
std::string_view getTitleByKey(std::string_view key);

}  // namespace vuro::HellDescConf
