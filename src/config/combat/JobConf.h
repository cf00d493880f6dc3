#pragma once

#include <cstddef>
#include <iterator>
#include <optional>
#include <string_view>

namespace vuro {

// Job numbers 1 to 14 are seven classes, each as a man (odd) and a woman (even).
constexpr int jobClassOf(int job) { return job / 2 + (job % 2 > 0); }

// Class 6 has no skills and equipment yet.
inline constexpr int kPlayedJobs[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13, 14};
constexpr int playedJob(int number) { return kPlayedJobs[size_t(number) % std::size(kPlayedJobs)]; }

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
