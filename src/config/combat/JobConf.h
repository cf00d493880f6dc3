#pragma once

#include <optional>
#include <string_view>

namespace vuro {

// Job numbers 1 to 14 are seven classes, each as a man (odd) and a woman (even).
constexpr int jobClassOf(int job) { return job / 2 + (job % 2 > 0); }

namespace JobDesConf {
std::optional<std::string_view> getDesByJobId(int job);
}

struct JobNameRow {
    int sType = 0;
    std::string_view name;
};

namespace JobNameConf {
const JobNameRow* getJobName(int type);
}

}  // namespace vuro
