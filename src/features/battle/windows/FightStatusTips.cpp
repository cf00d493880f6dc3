#include "features/battle/windows/FightStatusTips.h"

#include <algorithm>
#include <set>

#include "base/Text.h"
#include "engine/layout/Layout.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/Button.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/windows/FightControl.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/list/ReusingGrid.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

using StatusTexts::kEveryCategory;
using StatusTexts::Listed;
using TeamOrders::Entry;

constexpr int kCategoryButtons = 6, kAnimatedIcon = 3;
constexpr float kHeadHeight = 130, kMostTextHeight = 250, kTextMargin = 10;

std::string imageName(size_t index) { return valueToString("imgname", index + 1); }

Ref<RichText2> statusText(const std::vector<Listed>& entries, float width) {
    std::string text;
    for (size_t index = 0; index < entries.size(); ++index)
        text += StatusTexts::paragraph(entries[index], imageName(index));
    const Ref<RichText2> item = CreateRichItemEx(width, 0, ToNewRichStr(text), 20, {3});
    for (size_t index = 0; index < entries.size(); ++index) {
        if (entries[index].row->icontype != kAnimatedIcon) continue;
        asyncSetTargetAnimate(item->getSpriteFromName(imageName(index)), "res/resdata/effect/200150.pg2", false,
                              {.x = 12.5f, .y = 12.5f, .xScale = 0.3125f, .yScale = 0.3125f});
    }
    return item;
}

}  // namespace

FightStatusTips::FightStatusTips() : Page("FightStatusTips") {
    button("btnShow", [this] { btnShow(); });
    button("btnSel", TeamOrders::switchPermission);
    for (int number = 0; number < kCategoryButtons; ++number) {
        button(valueToString("btnSel", number), [this, number] {
            if (number < std::ssize(mBtnInfo)) CreateStatus(mBtnInfo[number], false, number);
        });
    }
}

void FightStatusTips::AfterCreate() {
    AddMask(true, 1);
    const bool givesOrders = combat().isLive() && !combat().begin.View();
    get("btnShow").setVisible(givesOrders);
    get("PanelCtrl").setVisible(givesOrders && showBtn);
    listView = InitGrid(get("PanelItem"), &data, get("PanelUnit"),
                        [this](Widget& cell, int index) { createListUnit(cell, index); });
    watch(Team::getInstance().changed, [this] { InitData(); });
    watch(TeamOrders::changed, [this] { InitDesc(); });
}

void FightStatusTips::InitInfo(const FighterTipInfo& info) {
    if (!IsShow()) return;
    setText("txtName", info.name);
    setText("txtHp", StatusTexts::life(info));
    setText("txtSp", StatusTexts::skillPoints(info));
    mStatus = StatusTexts::listed(info.status);
    CheckStatusBtn();
    mSel = info.side == MY_SIDE ? 1 : 0;
    sevIndex = info.index;
    InitData();
    InitDesc();
}

void FightStatusTips::showSample() {
    FighterTipInfo info{11, OTHER_SIDE, "山贼头目", 820, 1500, 60, 100};
    for (const StatusRow& row : StatusConf::data()) {
        if (info.status.size() < 6) info.status.push_back({.id = row.id, .round = 2, .maxround = 2});
    }
    Show();
    InitInfo(info);
    get("PanelCtrl").setVisible(true);
}

void FightStatusTips::CheckStatusBtn() {
    std::set<int> present;
    for (const Listed& entry : mStatus) present.insert({kEveryCategory, entry.category()});
    mBtnInfo.assign(present.lower_bound(kEveryCategory), present.upper_bound(StatusTexts::kLastCategory));
    for (int number = 0; number < kCategoryButtons; ++number) {
        const bool used = number < std::ssize(mBtnInfo);
        get(valueToString("btnSel", number)).setVisible(used);
        if (used) setText(valueToString("txtSel", number), StatusTexts::categoryName(mBtnInfo[number]));
    }
    CreateStatus(kEveryCategory, true, 0);
}

void FightStatusTips::CreateStatus(int category, bool first, int chosenButton) {
    for (int number = 0; number < kCategoryButtons; ++number) {
        auto& button = get<Button>(valueToString("btnSel", number));
        button.setSelected(number == chosenButton);
        button.setTouchEnabled(number != chosenButton);
    }
    std::vector<Listed> entries = mStatus;
    std::erase_if(entries, [&](const Listed& entry) {
        return !entry.hasIcon() || (category != kEveryCategory && entry.category() != category);
    });
    std::ranges::stable_sort(entries, std::greater(), [](const Listed& entry) { return entry.row->weightTips; });

    auto& area = get<ScrollView>("PanelTips");
    const Ref<RichText2> text = statusText(entries, area.width() - 2 * kTextMargin);
    const float shown = entries.empty() ? 0 : std::min(text->height(), kMostTextHeight);
    area.setVisible(!entries.empty());
    area.content().removeChildren();
    area.content().add(text)->setPosition(kTextMargin, 0);
    area.setSize({area.width(), shown});
    area.setInnerSize({area.width(), text->height()});
    area.jumpToTop();
    if (first) get("imgBg").setSize({get("imgBg").width(), kHeadHeight + shown});
}

void FightStatusTips::InitData() { get("imgSel").setVisible(Team::getInstance().GetFightCtrlFlag() == 0); }

void FightStatusTips::InitDesc() {
    data = TeamOrders::entriesFor(mSel);
    listView->Update();
    listView->jumpToTop();
}

void FightStatusTips::createListUnit(Widget& cell, int index) {
    const Entry& entry = data[index];
    cell.setTag((index + 1) * 1000);
    cell.setName(valueToString("order", index + 1));
    auto& name = *cell.find<Label>("txtName");
    name.setText(entry.name);
    name.setColor(entry.op == Entry::Clear || entry.op == Entry::ClearAll ? Color{255, 0, 0} : styleColor("ink"));
    cell.find("btnAdd")->setVisible(entry.op == Entry::Edit);
    cell.onClick([this, index] { SetSelectIndex(index + 1); });
}

void FightStatusTips::SetSelectIndex(int number) {
    const Entry entry = data.at(number - 1);
    if (entry.op == Entry::Edit) return void(FightControl::getInstance().Show());
    if (TeamOrders::give(entry, sevIndex)) Close();
}

void FightStatusTips::btnShow() {
    showBtn = !get("PanelCtrl").isVisible();
    get("PanelCtrl").setVisible(showBtn);
}

}  // namespace vuro
