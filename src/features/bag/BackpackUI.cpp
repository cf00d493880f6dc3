#include "features/bag/BackpackUI.h"

#include "core/func/Numbers.h"
#include "core/state/CrossServer.h"
#include "engine/widget/Button.h"
#include "features/bag/parts/BagSide.h"
#include "features/bag/parts/Extension.h"
#include "features/bag/parts/Samples.h"
#include "features/purchase/Purchase.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/player/OwnPlayer.h"
#include "ui/figure/Figure.h"
#include "ui/notice/Tell.h"
#include "ui/page/Tabs.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

constexpr float kItemTipX = 140;

bool isWearable(const ItemRecord& record) {
    return record.type == g_ITEM_TYPE_ZHUANG_BEI || record.type == g_ITEM_TYPE_PET_EQUIP ||
           record.type == g_ITEM_TYPE_SHIPIN || record.type == g_ITEM_TYPE_CLOAK;
}

}  // namespace

BackpackUI::BackpackUI() : Page("BackpackUI") {
    setLayout("BackpackBaseUI");
    addLayoutPart({"BackpackUI"});
    button("ckBtn", [this] {
        Close();
        UIManager::showUI("StoreUI");
    });
    button("zlxBtn", [] { UIManager::showUI("ZhuLingXiaUI"); });
    button("scBtn", [this] { openMarket(); });
    button("zlBtn", [this] { BagSide::sort(selectTab_ == kItems ? g_ITEM_POSITION_POCKET : g_ITEM_POSITION_TASK); });
    button("zjBtn", [this] { showLeftSide(false); });
    button("PanelChickYB", [this] { showExactMoney("jbPanel"); });
    button("PanelChickYL", [this] { showExactMoney("ylPanel"); });
    button("mgdPanel", [](Widget& panel) { panel.setVisible(false); });
    button("btnAddYB", [] { Purchase::showStarGeneralBuyById(g_ITEM_JIN_QIAN_DAI, 1); });
    button("btnAddYL", [] { Purchase::showStarGeneralBuyById(g_ITEM_YIN_QIAN_DAI, 1); });
}

void BackpackUI::AfterCreate() {
    get<Button>("bbBtn").setSelected(true);
    for (const char* closed : {"zlxBtn", "scBtn"}) get(closed).setBright(false);  // a tap tells so
    buildGrids();
    bindTabs(get("gridTabs"), kItems, [this](int tab) { showGrid(tab); });
    showLeftSide(false);
    drawNumbers();
    watch(OwnPlayer::getInstance().coinsChanged, [this] { drawNumbers(); });
}

void BackpackUI::BeforeClose() { UIManager::closeUI("FightingPowerUI"); }

void BackpackUI::showSample() {
    Samples::fillBag();
    if (!Show()) return;
    Widget& stage = get("rolePanel");
    if (!stage.children().empty()) return;
    Node& figure = *stage.add(makeFigure(FigureLook::ofRole(1)));
    figure.setPosition(stage.width() / 2, 10);
    figure.setScale(0.9f);
}

void BackpackUI::showByPetOid(int64_t oid) {
    if (!Show() || !PetPanel::lists(oid)) return;
    showLeftSide(true);
    pets_.setSelectedPet(oid);
}

void BackpackUI::wieldPetEquip(const ItemRecord& record) {
    if (pets_.IsShow()) return pets_.wieldPetEquip(record);
    tell("切换到召唤兽标签才可以使用召唤兽装备");
    // The tab has no button of its own.
    if (const auto wearers = Wearer::all(); !wearers.empty()) {
        showLeftSide(true);
        pets_.setSelectedPet(wearers.front().oid);
    }
}

void BackpackUI::buildGrids() {
    const auto onBagItem = [this](const ItemRecord& record) {
        showTip(record, isWearable(record) ? std::nullopt : std::optional(kItemTipX));
    };
    BagSide::build(*bg(), get("PanelList"), selection_,
                   {.onItem = onBagItem, .onLocked = Extension::offerBagCells, .marksUnusable = true});

    ItemShelf* tasks =
        ItemShelf::create(get("Paneltask"), selection_,
                          {.cells = maxTaskNum, .onItem = [this](const ItemRecord& record) { showTip(record); }});
    tasks->keepOffsetIn(taskPackPosY_);
    tasks->showByCell(BackpackData::getTaskData());
    watch(BackpackData::events().placeChanged, [tasks](int pos) {
        if (pos == g_ITEM_POSITION_TASK) tasks->showByCell(BackpackData::getTaskData());
    });
}

void BackpackUI::showGrid(int tab) {
    selectTab_ = tab;
    selection_.select(0);
    setChildWidgetVisible("PanelAllBtn", false);
    setChildWidgetVisible("PanelList", tab == kItems);
    setChildWidgetVisible("flBtn", tab == kItems);
    setChildWidgetVisible("Paneltask", tab == kTaskItems);
}

void BackpackUI::showLeftSide(bool pets) {
    get<Button>("zjBtn").setSelected(!pets);
    (pets ? static_cast<BaseSubPage&>(doll_) : pets_).HideWindow();
    (pets ? static_cast<BaseSubPage&>(pets_) : doll_).Show(&get("leftSide"), this);
}

void BackpackUI::showTip(const ItemRecord& record, std::optional<float> x) {
    selection_.select(record.oid);
    showItemTip(record, 0, x);
}

void BackpackUI::drawNumbers() {
    const MeInfo& me = OwnPlayer::getInstance().mMeInfo;
    setText("goldTxt", Func::toMoneyStr(me.mGoldCoin));
    setText("moneyTxt", Func::toMoneyStr(me.mMoney));
    setText("bindTxt", valueToString("绑定元宝 ", Func::toMoneyStr(me.mBindGold.value_or(0))));
    setText("jbLabel", me.mGoldCoin);
    setText("ylLabel", me.mMoney);
}

void BackpackUI::showExactMoney(std::string_view panel) {
    for (std::string_view each : {"jbPanel", "ylPanel"}) setChildWidgetVisible(each, each == panel);
    setChildWidgetVisible("mgdPanel", true);
}

void BackpackUI::openMarket() {
    if (crossServer().g_KUAFU_SEV) return tell("跨服竞技场禁止该操作");
    if (GameFunctionOpen::checkOpenMarket(true)) UIManager::showUI("Market");
}

}  // namespace vuro
