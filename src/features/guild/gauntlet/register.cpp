/*
 * Connects the gauntlet's windows and server messages. Scores are stored on arrival, while a stage
 * result opens its window at once. The window and method names given to script() have to match
 * those registered with window() and method().
 */
#include "base/Log.h"
#include "core/Features.h"
#include "features/guild/gauntlet/PointRewardUI.h"
#include "features/guild/gauntlet/PointStaticsUI.h"
#include "features/guild/gauntlet/QiXinXieLiRankUI.h"
#include "features/home/Home.h"
#include "model/guild/Guild.h"

namespace vuro {

namespace {

void s2c_faction_cg_info(const Value& record) {
    cclog("s2c_faction_cg_info");
    PointStaticsUI::getInstance().setData(record);
    // During a fight the record is only stored; a later requestShow() can still open the page with
    // it.
    if (!Home::isEnterFight()) PointStaticsUI::getInstance().requestShow();
}

void s2c_faction_cg_clr(const Value& record) {
    PointRewardUI::getInstance().setData(record);
    PointRewardUI::getInstance().Show();
}

}  // namespace

void registerGuildGauntlet(Features& features) {
    features.window<PointStaticsUI>("PointStaticsUI").opener("requestShow", &PointStaticsUI::requestShow);
    features.window<PointRewardUI>("PointRewardUI");
    features.window<QiXinXieLiRankUI>("QiXinXieLiRankUI").method("s2c_S51", &QiXinXieLiRankUI::s2c_S51);
    features.script("s2c_faction_cg_info", s2c_faction_cg_info);
    features.script("s2c_faction_cg_clr", s2c_faction_cg_clr);
    features.script("S51", "QiXinXieLiRankUI", "s2c_S51");
    Guild::events().cleared.connect([] {
        // Asks first, because getInstance() would otherwise make a page just to clear it.
        if (PointStaticsUI::hasInstance()) PointStaticsUI::getInstance().forget();
    });
}

}  // namespace vuro
