#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "base/Color.h"

// The client's fixed words for jobs, equipment and qualities.
namespace vuro::Func {

// `form`: 1 a hero, g_PLAYER_XING_SHEN_TYPE a star god, anything else the plain name.
std::string_view getJobName(int jobId, int form = 0);
std::string_view getNameByJob(int jobClass, int form = 0);

std::string parseTypeAndJob(int equipType, int level);  // "40级武器"
std::string_view getEquipPosName(int subType, int jobClass);

std::optional<Color> getColorByQuality(int quality);
std::optional<std::string_view> getSkillTips(int quality);
std::optional<std::string_view> getPetQua(int grade);

std::array<int, 3> getPetPosIndex(int side);
int judgeMissionType(int missionType);  // g_MISSION_BOSS, g_MISSION_HIDE or g_MISSION_NORMAL

}  // namespace vuro::Func
