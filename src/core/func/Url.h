#pragma once

#include <string>
#include <string_view>

namespace vuro::Func {

// Leaves letters, digits and ! $ ( ) * + , - . : ; @ _ as they are, as the pay back-end expects. A receiver that reads
// "+" as a blank needs URLEncodeAll.
std::string URLEncode(std::string_view text);
std::string URLEncodeAll(std::string_view text);  // all but letters and digits

// Ends at the first "%" without two hexadecimal digits. A plus sign stays.
std::string URLDecode(std::string_view text);

}  // namespace vuro::Func
