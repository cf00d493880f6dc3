#pragma once

#include <string>

namespace vuro::NameData {

// A family name and a given name: a male one for sex 0, else a female one.
std::string random_name(int sex);

}  // namespace vuro::NameData
