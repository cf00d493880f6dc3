#include "core/Features.h"
#include "features/events/login/LoginDaysPage.h"
#include "features/events/preview/PreviewPage.h"
#include "features/events/ranking/PHHDRankRewardUI.h"
#include "features/events/ranking/PHHDReward.h"
#include "features/events/recharge/RechargePages.h"
#include "features/events/recharge/YearCardDescUI.h"
#include "features/events/score/EventHelpList.h"
#include "features/events/score/ScorePage.h"
#include "features/events/tasks/TaskPage.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "model/tasks/StoryTaskData.h"

namespace vuro {

namespace {

using namespace RewardType;

template <class Model>
void route(Features& features, std::string message, Model& model, void (Model::*take)(const Value&)) {
    features.script(std::move(message), [&model, take](const Value& data) { (model.*take)(data); });
}

void addScoreEvents(Features& features, int type, std::string recordMessage, std::string scoreMessage) {
    ScoreEvents& events = scoreEvents(type);
    route(features, std::move(recordMessage), events, &ScoreEvents::setRecord);
    route(features, std::move(scoreMessage), events, &ScoreEvents::setScore);
    features.reset(ResetStage::Models, [&events] { events.reset(); });
    HubPage::add<ScorePage>(type, events);
}

void addLoginEvent(Features& features, int type, std::string message, std::string layout) {
    LoginDays& event = loginDays(type);
    route(features, std::move(message), event, &LoginDays::setRecord);
    features.reset(ResetStage::Models, [&event] { event.reset(); });
    HubPage::add<LoginDaysPage>(type, std::move(layout), event);
}

void addTaskEvent(Features& features, int type, std::string claimedMessage, std::string openMessage,
                  std::string layout) {
    TaskEvent& event = taskEvent(type);
    route(features, std::move(claimedMessage), event, &TaskEvent::setClaimed);
    route(features, std::move(openMessage), event, &TaskEvent::setOpenFlag);
    StoryTaskData::events().changed.connect([&event] { event.update(); });
    features.reset(ResetStage::Models, [&event] { event.reset(); });
    HubPage::add<TaskPage>(type, std::move(layout), event);
}

void addRankings(Features& features) {
    route(features, "S140", rankEvents(), &RankEvents::setList);
    route(features, "S141", rankEvents(), &RankEvents::setRankInfo);
    features.reset(ResetStage::Models, [] { rankEvents().reset(); });
    RewardHub::events().closed.connect([] { rankEvents().rankings.clear(); });
    features.window<PHHDRankRewardUI>("PHHDRankRewardUI");
    HubPage::add<PHHDReward>(phhdIndex);
}

void addPreviews(Features& features) {
    route(features, "S39", previews(), &Previews::setRecord);
    features.reset(ResetStage::Models, [] { previews().reset(); });
    HubPage::add<PreviewPage>(yghdIndex);
}

void addRechargePages(Features& features) {
    HubPage::add<SpendingPage>(ljxfIndex);
    HubPage::add<SingleRechargePage>(dbczIndex);
    HubPage::add<DailyRechargePage>(mrczIndex);
    HubPage::add<RechargeBonusPage>(czhlsIndex);
    HubPage::add<YearCardDescUI>(nktqIndex);
    features.reset(ResetStage::Models, cancelShopGoodsRequests);
}

void addHelpLists(Features& features) {
    features.window<HydhdHelpUI>("HydhdHelpUI").opener("showUiByData", &HydhdHelpUI::showUiByData);
    features.window<DhhdHelpUI>("DhhdHelpUI").opener("showUiByData", &DhhdHelpUI::showUiByData);
    features.window<HghydHelpUI>("HghydHelpUI").opener("showUiByData", &HghydHelpUI::showUiByData);
    features.window<ZhhydHelpUI>("ZhhydHelpUI").opener("showUiByData", &ZhhydHelpUI::showUiByData);
    features.window<JzhdHelpUI>("JzhdHelpUI").opener("showUiByData", &JzhdHelpUI::showUiByData);
}

}  // namespace

// The timed events: pages of the reward hub, and the records behind them.
void registerEvents(Features& features) {
    addScoreEvents(features, hydhdIndex, "S36", "S37");
    addScoreEvents(features, dhhdIndex, "S49", "S50");
    addScoreEvents(features, hghydIndex, "s2c_hgsd_rwd", "s2c_hgsd_score");
    addScoreEvents(features, zhhydIndex, "s2c_zhsa_rwd", "s2c_zhsa_score");
    addScoreEvents(features, zrwlIndex, "s2c_zrwl_rwd", "s2c_zrwl_score");
    addLoginEvent(features, hgdlIndex, "s2c_hgsd_info", "HgdlReward");
    addLoginEvent(features, zhdlIndex, "s2c_zhsd_info", "ZhdlReward");
    addTaskEvent(features, rsyjIndex, "S63", "S64", "RsyjReward");
    addTaskEvent(features, bwczIndex, "S65", "S66", "BWCZReward");
    addRankings(features);
    addPreviews(features);
    addRechargePages(features);
    addHelpLists(features);
}

}  // namespace vuro
