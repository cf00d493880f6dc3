#pragma once

#include <string_view>

namespace vuro {

// During this story task the peerless panel points at a pet.
struct PetguideRow {
    int id = 0;  // the task
    int petid = 0;
    std::string_view desc;  // rich string
};

namespace PetguideConf {

inline constexpr PetguideRow kOnlyGuide{6, 101, "<26|00>试用下<26|05>鲁智深<26|00>吧~"};

constexpr const PetguideRow* getGuideInfo(int taskId) { return taskId == kOnlyGuide.id ? &kOnlyGuide : nullptr; }

}  // namespace PetguideConf

}  // namespace vuro
