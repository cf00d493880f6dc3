#include "base/Text.h"
#include "config/help/RuleTexts.h"
#include "core/Features.h"
#include "features/trials/DemonsInfoUI.h"
#include "features/trials/DoubleUI.h"
#include "features/trials/SchoolChallengeRankUI.h"
#include "features/trials/SchoolChallengeUI.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int kTrialRules = 2;

void s2c_xm_readme(const Value&) {
    const std::string_view rules = FightActivityRuleConf::getDataById(kTrialRules).value_or("");
    showRules(replaceAll(rules, "<20|00>", ""));  // white is for dark windows
}

void s2c_doubleExpPoints(const Value& record) {
    DoubleUI::getInstance().setData(record);
    UIManager::callShownUIFunction("GuaJiUI", "setData", record);
}

}  // namespace

void registerTrials(Features& features) {
    features.window<SchoolChallengeUI>("SchoolChallengeUI").opener("showWith", &SchoolChallengeUI::showWith);
    features.window<SchoolChallengeRankUI>("SchoolChallengeRankUI").method("setData", &SchoolChallengeRankUI::setData);
    features.window<DemonsInfoUI>("DemonsInfoUI");
    features.window<DoubleUI>("DoubleUI");
    features.script("s2c_ZYTZ_rank", [](const Value& reply) { SchoolChallengeRankUI::getInstance().showWith(reply); });
    features.script("s2c_xm_info", [](const Value& state) { DemonsInfoUI::getInstance().showWith(state); });
    features.script("s2c_xm_readme", s2c_xm_readme);
    features.script("s2c_doubleExpPoints", s2c_doubleExpPoints);
    features.script("s2c_doubleExpPointsTips", DoubleUI::showTips);
}

}  // namespace vuro
