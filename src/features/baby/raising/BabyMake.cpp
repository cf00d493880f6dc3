/*
 * Shows what making needs and what the baby has, and lets the player browse the specialties.
 * UpdateInfo follows the baby's record, while SelEnergy redraws the browsed description and the
 * ring of icons. Browsing sends nothing: the specialty itself is changed in BabyEnergy, and
 * makeNow works with the baby's own one.
 */
#include "features/baby/raising/BabyMake.h"

#include "config/combat/baby/BabyEnergyConf.h"
#include "engine/widget/ScrollView.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/raising/BabyEnergy.h"
#include "features/baby/raising/BabyFeed.h"
#include "model/baby/BabyRequests.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/text/RichItems.h"
#include "world/house/HouseManager.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

// Entry 0 belongs to specialty 1, and the number of entries sets how many SelEnergy draws.
constexpr Vec2 tbPos[] = {{170, 211}, {285, 140}, {247, 16}, {93, 16}, {55, 140}};  // by specialty

// A specialty without a row leaves the image as it was.
void showIcon(const Node& root, std::string_view image, int specialty) {
    if (const BabyEnergyRow* row = BabyEnergyConf::getInfo(specialty))
        SetImg(&root, image, valueToString("itemsIcon/", row->icon, ".png"));
}

// A missing count means the full allowance, and a negative one becomes 0, so makeNow can test for
// exactly 0.
int makingsLeft() { return std::max(BabyData::GetData().makingsLeft.value_or(g_BABY_MAKEMAXCOUNT), 0); }

}  // namespace

BabyMake::BabyMake() : BabyTabPage("BabyMake") {
    button("btnGH", [] { BabyEnergy::getInstance().Show(); });
    button("btnMakeNow", [this] { makeNow(); });
}

bool BabyMake::showIfGrown() {
    if (BabyData::GetData().canMake()) return Show();
    tell(valueToString("到达少儿期（培养", g_BABY_MAKENEEDLEVEL, "级）开放"));
    return false;
}

void BabyMake::AfterCreate() {
    AddTabListener(g_BABY_TAB_MAKE);
    watchBaby([this] { UpdateInfo(); });
    // A specialty below 1 has no place in the ring, so browsing starts at 1.
    SelEnergy(std::max(BabyData::GetData().specialty, 1));
    UpdateInfo();
}

void BabyMake::UpdateInfo() {
    const BabyRecord& baby = BabyData::GetData();
    setText("txtMyZJName", valueToString("当前专精：", BabyData::GetZhuanJingName(baby.specialty)));
    showIcon(*bg(), "imgIcon", baby.specialty);
    setText("txtMyHL", HouseManager::getInstance().GetMyHouseHl());
    setText("txtNeedHL", g_BABY_MAKECOSTHL);
    setText("txtBS", baby.satiety ? std::to_string(*baby.satiety) : "");
    setText("txtLeft", valueToString(makingsLeft(), "次"));
    get("btnMakeNow").setBright(makingsLeft() > 0 && HouseManager::getInstance().GetMyHouseHl() >= g_BABY_MAKECOSTHL);
}

// The choice is not stored; it lives in the drawn cells until the next call.
void BabyMake::SelEnergy(int specialty) {
    const BabyEnergyRow* row = BabyEnergyConf::getInfo(specialty);
    setText("txtName", BabyData::GetZhuanJingName(specialty));
    SetScrollViewRichText(&get<ScrollView>("PanelDesc"), row ? valueToString("<color=0x964819FF>", row->desc) : "");

    Node& pentagon = get("PanelList");
    pentagon.removeChildren();
    for (int id = 1; id <= std::ssize(tbPos); ++id) {
        Widget& cell = addUnitAt(pentagon, "BabyMakeUnit", tbPos[id - 1]);
        cell.setName(valueToString("specialty", id));
        showIcon(cell, "imgUnitIcon", id);
        part(cell, "txtUnitName").setText(BabyData::GetZhuanJingName(id));
        part(cell, "imgSel").setVisible(id == specialty);
        if (id != specialty) onTap(part(cell, "PanelChick"), [this, id] { SelEnergy(id); });
    }
}

// The first unmet condition gives the notice, and only hunger also opens the feeding page.
void BabyMake::makeNow() {
    if (HouseManager::getInstance().GetMyHouseHl() < g_BABY_MAKECOSTHL) return tell("房屋活力不足，无法制造");
    // An unknown satiety counts as full here, so it does not block making, whereas BabyFeed counts
    // it as 0.
    if (BabyData::GetData().satiety.value_or(g_BABY_MAXBSD) < g_BABY_MAKENEEDFEED) {
        tell(valueToString("宝贝饱食度小于", g_BABY_MAKENEEDFEED, "，无法制造"));
        BabyFeed::getInstance().Show();
        return;
    }
    if (makingsLeft() == 0) return tell("今日已制造过了，明天再来吧");
    BabyRequests::make();
}

}  // namespace vuro
