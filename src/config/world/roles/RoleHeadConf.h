#pragma once

#include <optional>
#include <string>
#include <vector>

namespace vuro {

struct RoleHeadRow {
    int jobbody = 0, index = 0;
    int body = 0, hair = 0, face = 0;
    int shipin = 0;  // an ornament, 0 for none

    // The pictures of the head, the lowest first. One that doesn't exist is to be left out.
    std::vector<std::string> layers() const;
};

namespace RoleHeadConf {
std::optional<RoleHeadRow> getInfo(int job, int index = 1);
}

}  // namespace vuro
