/*
 * Computes the picture numbers of a role's head from job and index, and turns them into file paths
 * from the lowest layer to the highest.
 */
#include "config/world/roles/RoleHeadConf.h"

#include <algorithm>

#include "base/Text.h"
#include "core/constants/Objects.h"

namespace vuro {
namespace {

constexpr int kFacesWithOrnament[] = {104, 105, 204, 205, 304, 305, 404, 405, 504, 505, 604, 605, 705, 805, 904, 1004};

std::string layer(char kind, int number) { return strformat("res/roleHead/%c%04d.png", kind, number); }

}  // namespace

std::vector<std::string> RoleHeadRow::layers() const {
    std::vector<std::string> paths{layer('b', body), layer('f', face), layer('h', hair)};
    if (shipin != 0) paths.push_back(layer('j', shipin));
    return paths;
}

std::optional<RoleHeadRow> RoleHeadConf::getInfo(int job, int index) {
    const int heads = job == 11 || job == 12 ? 6 : 5;
    if (job < 1 || job > g_ROLE_JOB_MAX || index < 1 || index > heads) return std::nullopt;
    // Body and hair stay at the job's first number and only the face follows the index. Job 7,
    // index 5 gives 701, 701 and 705; 705 is listed, so its ornament is 705 too.
    const int first = 100 * job + 1, face = 100 * job + index;
    return RoleHeadRow{job, index, first, first, face, std::ranges::count(kFacesWithOrnament, face) > 0 ? face : 0};
}

}  // namespace vuro
