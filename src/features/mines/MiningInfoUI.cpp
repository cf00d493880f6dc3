#include "features/mines/MiningInfoUI.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/world/activities/MineConf.h"
#include "core/func/Times.h"
#include "engine/widget/Label.h"
#include "features/mines/MineIncomeLevelUI.h"
#include "features/mines/MineIncomeUI.h"
#include "ui/cells/CellImages.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/Seconds.h"
#include "ui/kit/TouchHelpers.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

using Mines::Mine;
using Mines::mMineData;
using Mines::mMineNumber;
using Mines::State;

constexpr Color kOnButton{100, 16, 0}, kGreyed{128, 128, 128};
constexpr float kBob = 10;

std::string leftText(const Mine& mine) { return Func::second2DayHouMinSecLen(double(mine.secondsLeft()), 2); }

std::string stateText(int index, const Mine& mine) {
    if (mine.mineState == State::Idle) return "开始探索";
    if (mine.isCollectable()) return "领取";
    if (mine.mineState == State::Exploring) return leftText(mine);
    return valueToString("角色", MineInfoConf::getMineUnlockLevel(index), "级解锁");
}

void showIncome(Node& number, int income) {
    const auto load = [&](const char* name, int digit) {
        number.find<ImageView>(name)->load(numberedImage("res/godui/activity/mine/yb", digit % 10));
    };
    load("ImageNumIcon1", income < 10 ? income : income / 10);
    load("ImageNumIcon2", income);
    number.find("ImageNumIcon2")->setVisible(income >= 10);
}

// It goes on while the number is hidden, and so never leaves its place.
Action bobbing(Vec2 home) {
    return act::forever(
        act::sequence({act::moveTo(0.5, home + Vec2(0, kBob)), act::moveTo(0.5, home - Vec2(0, kBob))}));
}

}  // namespace

MiningInfoUI::MiningInfoUI() : Page("MiningInfoUI") {
    button("btnHelp", [] { Func::showHelpDescByKey("MiningInfo"); });
    button("btnViewIncome", [] { MineIncomeLevelUI::getInstance().Show(); });
    button("btnAllStart", [this] { btnAllStart(); });
    button("btnAllCollect", [] { MineIncomeUI::getInstance().showMineIncome(Mines::kAll); });
}

void MiningInfoUI::AfterCreate() {
    for (int index = 1; index <= mMineNumber; ++index) {
        for (const char* name : {"ImageMine", "txtMine", "btnMine"})
            button(valueToString(name, index), [this, index] { onTouchMineBtn(index); });
        Node& number = part("incomeNum", index);
        number.runAction(bobbing(number.position()));
    }

    Widget& tips = get("PanelExpTips");
    const auto hideTips = [&tips](Touch&) {
        tips.setVisible(false);
        return false;
    };
    AddAllTouchEvent(get("PanelTouchMask"), hideTips, {}, {}, false);
    for (const char* name : {"LabelLevel", "txtLevel", "RatebarBG"})
        get(name).onClick([&tips] { tips.setVisible(true); });

    endsAskedAbout_.clear();
    watch(Mines::changed, [this] { updateMineData(); });
    updateMineData();
    nowAndEverySecond(get("txtLevel"), [this] { return onUpdateMineText(), true; });
    Mines::askState();
}

void MiningInfoUI::updateMineData() {
    for (int index = 1; index <= mMineNumber; ++index) setMineBtnInfo(index);
    drawHeader();
    enableButtons();
}

void MiningInfoUI::drawHeader() {
    const Mines::Data& data = mMineData();
    const MineIncomeRow* row = MineIncomeConf::getInfo(data.minelevel);
    const float share = row ? std::clamp(float(data.mineexp.value_or(0)) / float(row->maxexp), 0.f, 1.f) : 0;
    Widget& bar = get("RateBarImage");
    bar.setSize({get("RateBarImagePic").width() * share, bar.height()});
    bar.setVisible(bar.width() >= 1);
    setText("txtLevel", data.minelevel);
    setText("RatebarInfo", valueToString(data.mineexp, "/", row ? Value(row->maxexp) : Value()));
    setText("txtIncome", row ? row->income : 0);
    setText("txtExpGet", data.todayexp);
}

void MiningInfoUI::onUpdateMineText() {
    bool ended = false;
    for (const auto& [index, mine] : mMineData().mineData) {
        if (mine.mineState != State::Exploring) continue;
        setMineBtnInfo(index);
        if (mine.digEndTime > 0 && mine.isCollectable())
            ended |= endsAskedAbout_.emplace(index, mine.digEndTime).second;
    }
    if (ended) Mines::askState();
    enableButtons();
}

void MiningInfoUI::enableButtons() {
    bool anyIdle = false, anyCollectable = false;
    for (const auto& [index, mine] : mMineData().mineData) {
        anyIdle |= mine.mineState == State::Idle;
        anyCollectable |= mine.isCollectable();
    }
    get("btnAllStart").setEnabled(anyIdle);
    get("btnAllCollect").setEnabled(anyCollectable);
}

void MiningInfoUI::setMineBtnInfo(int index) {
    const Mine mine = Mines::mine(index);
    const bool onButton = mine.mineState == State::Idle || mine.isCollectable();
    Label& text = get<Label>(valueToString("txtMine", index));
    text.setText(stateText(index, mine));
    text.setColor(onButton ? kOnButton : kWhite);
    part("btnMine", index).setVisible(onButton);
    part("imgMineBG", index).setVisible(!onButton);
    part("ImageMine", index).setTint(mine.mineState == State::Locked ? kGreyed : kWhite);
    Func::SetRedCircle(&part("mineBtnMask", index), mine.waitsForPlayer());
    showDigging(index, mine.secondsLeft() > 0);
}

void MiningInfoUI::showDigging(int index, bool digging) {
    asyncSetTargetAnimate(&part("PanelAni", index), "res/resdata/effect/200157.pg2", !digging, {.x = 10, .y = 40});
    const MineIncomeRow* row = MineIncomeConf::getInfo(mMineData().minelevel);
    const int income = row ? row->income : 1;
    Node& number = part("incomeNum", index);
    number.setVisible(digging && income >= 1);
    if (number.isVisible()) showIncome(number, income);
}

void MiningInfoUI::onTouchMineBtn(int index) {
    const Mine mine = Mines::mine(index);
    TipsLayer& tips = TipsLayer::Instance();
    if (mine.mineState == State::Locked) return;
    if (mine.mineState == State::Idle) return Mines::start(index);
    if (mine.secondsLeft() > 0) return tips.showNoticeMsg("还有" + leftText(mine) + "才能完成探索。");
    if (mine.mineState == State::Exploring) {
        Mines::askState();
        if (mine.digEndTime <= 0) return tips.showNoticeMsg("矿洞信息异常，暂时不可领取此矿洞收益。");
    }
    MineIncomeUI::getInstance().showMineIncome(index);
}

void MiningInfoUI::btnAllStart() {
    const auto now = static_cast<int64_t>(Clock::monotonic());
    if (allStartTime && *allStartTime + 1 >= now) return;
    allStartTime = now;
    Mines::startAll();
}

void MiningInfoUI::showSample() {
    Mines::openSample();
    Show();
}

}  // namespace vuro
