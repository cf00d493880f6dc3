#include "features/trials/DoubleUI.h"

#include "config/activities/ActivityConf.h"
#include "model/activities/Activities.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/figure/Figure.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

constexpr int kClaim = 0, kFreeze = 1, kUsedUp = 1;
constexpr int kHostBody = 131, kHelpText = 9, kQuestionSeconds = 15;

void send(int op) { NetSendScript("c2s_lockDoubleExpPoints", Value::table({{"op", op}})); }

void takePill() {
    const int64_t oid = BackpackData::getItemOidByIdPos(kDoublePointsPill, g_ITEM_POSITION_POCKET);
    oid != 0 && BackpackData::getCountByItemId(kDoublePointsPill) > 0 ? ItemRequests::use(oid)
                                                                      : tell("神异丹已经用完了");
}

bool hasLevelFor(const ActivityRow& activity) { return OwnPlayer::getInstance().getSelfLevel() >= activity.level; }

}  // namespace

DoubleUI::DoubleUI() : Page("DoubleUI") {
    setLayout("Double");
    button("btnGet", [this] { unlock >= Activities::kMostDoublePoints ? tell("已达到领取上限！") : send(kClaim); });
    button("btnFreeze", [] { send(kFreeze); });
    button("btnGo", [this] { goToTask(); });
    button("btnHelp", [] { showHelpText(kHelpText); });
}

void DoubleUI::showSample() {
    setData(Value::table({{"unlock", 200}, {"lock", 400}}));
    Show();
}

void DoubleUI::AfterCreate() {
    initData();
    Widget& stand = get("PanelAtavar");
    stand.add(makeFigure({.body = kHostBody}))->setPosition(stand.width() / 2, 0);
    if (const ActivityRow* hunt = ActivityConf::getDataById(Activities::kDemonHunt))
        setText("Label_7_3_1", valueToString(hunt->level, hasLevelFor(*hunt) ? "级已开启" : "级开启"));
    watch(Activities::events().listsChanged, [this] { initData(); });
}

void DoubleUI::setData(const Value& record) {
    unlock = record["unlock"].toInt(unlock);
    lock = record["lock"].toInt(lock);
    logcnt = record["logcnt"].toInt(logcnt);
    if (IsShow()) initData();
}

void DoubleUI::initData() {
    setText("txtGet", valueToString("已领取:", unlock));
    setText("txtLeft", valueToString("双倍点数:", lock));
    get("btnGet").setBright(unlock < Activities::kMostDoublePoints);
    for (const char* name : {"txtGet", "btnFreeze", "Image_get"}) get(name).setVisible(unlock > 0);
    const bool finished = Activities::isFinished(Activities::kDemonHunt);
    get("btnGo").setText(finished ? "已完成" : "前往");
    get("btnGo").setEnabled(!finished);
}

void DoubleUI::showTips(const Value& record) {
    Confirm question = record["type"].toInt() == kUsedUp
                           ? Confirm{"已领取的双倍点数已用完，是否继续领取？", [] { send(kClaim); }}
                           : Confirm{"双倍点数不足，是否使用神异丹补充？", takePill};
    question.timeout = kQuestionSeconds;
    TipsLayer::Instance().showWarning(std::move(question));
}

void DoubleUI::goToTask() {
    if (!needsNoFight() || !ObjectMng::needsNoLeader()) return;
    const ActivityRow* hunt = ActivityConf::getDataById(Activities::kDemonHunt);
    if (!hunt || hunt->dumpUrl.empty()) return;
    if (!hasLevelFor(*hunt)) return tell(valueToString(hunt->level, "级开启除魔任务！"));
    FuncKey::goTo(hunt->dumpUrl);
    Close();
}

}  // namespace vuro
