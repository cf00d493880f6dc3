/*
 * Cuts the next name off a list of field names, skipping commas and spaces: "id, count" yields
 * "id" and leaves ", count".
 */
#include "server/Saved.h"

#include <algorithm>

namespace vuro::server {

std::string_view Fields::takeName(std::string_view& names) {
    names.remove_prefix(std::min(names.find_first_not_of(", "), names.size()));
    const std::string_view name = names.substr(0, names.find_first_of(", "));
    names.remove_prefix(name.size());
    return name;
}

}  // namespace vuro::server
