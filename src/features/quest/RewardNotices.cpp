#include "features/quest/RewardNotices.h"

#include "ui/notice/TipsLayer.h"
#include "ui/tips/tips.h"

namespace vuro::StoryTaskData {

namespace {

constexpr int kPlainWorldFactor = 100;

struct Amount {
    std::string_view field, before, after;
};

constexpr Amount kAmounts[] = {
    {"money", "", R"(<img="newui/base/moneymin.png">)"},      {"coin", "", R"(<img="newui/base/coinmin.png">)"},
    {"bcn", "", R"(<img="godui/base/icon_yinyuanbao.png">)"}, {"gold", "", R"(<img="newui/base/goldmin.png">)"},
    {"fctr", "", R"(<img="godui/base/bgmin.png">)"},          {"skpt", "", "#cc002技能点"},
    {"fexp", "", R"(<img="godui/base/fexpmin.png">)"},        {"ws", "新兵福利,", "%#cc002额外技能点"},
    {"petexp", "", R"(<img="godui/base/petexpmin.png">)"},
};

void tell(std::string_view text) { TipsLayer::Instance().showNoticeMsg_1(text, {.allowDuplicate = true}); }

void tellExperience(int64_t exp, int64_t reserve, int worldFactor) {
    if (worldFactor > kPlainWorldFactor)
        tell(valueToString("世界等级影响,经验加成#green", worldFactor - kPlainWorldFactor, "%"));
    if (worldFactor < kPlainWorldFactor) tell("世界等级影响,经验削减");
    const std::string reserved = reserve > 0 ? valueToString("#cc002(储备#cc005", reserve, "#cc002)") : "";
    tell(valueToString("获得#cc005", exp, reserved, R"(<img="godui/base/expmin.png">)"));
}

}  // namespace

void s2cTaskRewards(const Value& reward) {
    if (const int64_t exp = reward["exp"].toInt64(); exp > 0)
        tellExperience(exp, reward["sexp"].toInt64(), reward["w"].toInt(kPlainWorldFactor));
    for (const auto& [field, before, after] : kAmounts) {
        if (const int64_t amount = reward[field].toInt64(); amount > 0)
            tell(valueToString(before, "获得#cc005", amount, after));
    }
}

void showTaskRewardUI(int taskId) { tips::showCache("StoryTaskReward", std::nullopt, taskId); }

}  // namespace vuro::StoryTaskData
