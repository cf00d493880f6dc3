#include "core/Features.h"
#include "core/state/FightState.h"
#include "features/battle/results/CampData.h"
#include "features/campwar/CampOverUI.h"
#include "features/campwar/CampResultUI.h"
#include "features/campwar/CampRuleUI.h"
#include "features/campwar/CampUI.h"
#include "features/home/Home.h"
#include "model/activities/Activities.h"
#include "ui/page/HomeSignals.h"

namespace vuro {

namespace {

CampWar& war() { return CampWar::getInstance(); }

// After a login on its map the record comes before the calendar, without which the page would close at once, and maybe
// before a fight.
void openPage() {
    if (!war().wantsPage || fightState().inFight || !Activities::getActivityDataById(Activities::kCampWar)) return;
    war().wantsPage = false;
    if (!CampUI::getInstance().IsShow()) CampUI::getInstance().Show();
}

void s2c_cw_info(const Value& record) {
    war().updateMyInfo(record);
    CampWar::startAutoSendMatch(true);
    war().wantsPage = true;
    openPage();
}

template <class Window>
void showWith(const Value& record) {
    Window::getInstance().initData(record);
    Window::getInstance().Show();
}

void onMapTypeChanged(int before, int now) {
    if (before == kCampWarPlay || now == kCampWarPlay) CampWar::startAutoSendMatch(now == kCampWarPlay);
}

}  // namespace

void registerCampWar(Features& features) {
    features.window<CampUI>("CampUI").opener("requestShow", &CampUI::requestShow);
    features.window<CampResultUI>("CampResultUI");
    features.window<CampOverUI>("CampOverUI");
    features.window<CampRuleUI>("CampRuleUI");

    features.script("s2c_cw_info", s2c_cw_info);
    features.script("s2c_cw_rank", [](const Value& record) { war().updateRankListData(record); });
    features.script("s2c_cw_petsave", [](const Value& health) { CampData::getInstance().setPetHpData(health); });
    features.script("s2c_cw_lineup", [](const Value&) {});
    features.script("s2c_cw_join", [](const Value& state) { war().setCampState(state.toInt()); });
    features.script("s2c_cw_end", [](const Value& record) {
        war().isOn = false;
        war().stateChanged();
        CampWar::startAutoSendMatch(false);
        showWith<CampOverUI>(record);
    });
    features.script("s2cCampWarResult", showWith<CampResultUI>);

    Home::events().mapTypeChanged.connect(onMapTypeChanged);
    Activities::events().listsChanged.connect(openPage);
    homeSignals.mapShown.connect([](bool) { openPage(); });
    features.reset(ResetStage::Models, [] { war().reset(); });
}

}  // namespace vuro
