#include "features/campwar/CampResultUI.h"

#include "config/world/BodyIds.h"
#include "engine/widget/ImageView.h"
#include "features/campwar/CampWar.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kDraw = -1, kLost = 0, kWon = 1, kShownSeconds = 4;

void addHead(ImageView& frame, int id) { RoleHead::create(&frame, id < kBody3DBase ? id + kBody3DBase : id, 1, true); }

}  // namespace

CampResultUI::CampResultUI() : Page("CampResultUI") {
    button("bgImg", [this] {
        resultData.reset();
        goOn();
    });
}

void CampResultUI::initData(const Value& record) {
    resultData = {record["status"].toInt(), record["nm"].toText(), record["enm"].toText(),
                  record["sc"].toText(),    record["cb"].toText(), record["money"].toText(),
                  record["gold"].toText(),  record["jb"].toInt(),  record["ejb"].toInt()};
}

void CampResultUI::showSample() {
    resultData = {kWon, "程远山", "乾元山金光洞太乙真人门下", "120", "3", "2000", "20", 1, 4};
    Show();
}

void CampResultUI::AfterCreate() {
    result = resultData ? resultData->status : kLost;
    if (resultData) draw(*resultData);
    CampWar::startAutoSendMatch(false);  // the fight's minute may end before the page closes
    everySecond(get("scoreTxt"), [this](int64_t passed) {
        if (passed >= kShownSeconds) goOn();
        return passed < kShownSeconds;
    });
}

void CampResultUI::draw(const Result& shown) {
    ImageView& title = get<ImageView>("titleImg");
    if (shown.status == kDraw) title.load("newui/fightresult/zi7.png");
    if (shown.status == kLost) title.load("newui/fightresult/zi5.png");
    if (shown.status == kWon) title.load("newui/fightresult/zi6.png");
    setText("leftNameLabel", shown.name);
    setText("rightNameLabel", shown.foeName);
    setText("scoreTxt", shown.score);
    setText("winTxt", shown.streak);
    setText("rewardTxt", shown.money);
    setText("goldTxt", shown.gold);
    addHead(get<ImageView>("leftHeadImg"), shown.head);
    addHead(get<ImageView>("rightHeadImg"), shown.foeHead);
}

void CampResultUI::goOn() {
    Close();
    CampWar::requestInfo();
    const bool goesOn = result == kWon && CampWar::getInstance().isOn;
    if (goesOn && CampWar::getInstance().isAutoJoin) return CampWar::requestMatch(true);
    CampWar::startAutoSendMatch(true);
    if (goesOn) tell("乘胜追击！点“开始匹配”再战一场");
}

}  // namespace vuro
