#include "features/baby/BabyPage.h"

#include "core/func/Times.h"
#include "engine/widget/Button.h"
#include "features/baby/BabyProperty.h"
#include "features/baby/raising/BabyMake.h"
#include "features/baby/school/BabyLearnMe.h"
#include "features/baby/skills/BabySkill.h"
#include "model/items/BackpackData.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/OpenPages.h"

namespace vuro {
namespace {

Value sampleRecord() {
    const auto course = [](int grade, int gain) { return Value::table({{"2", grade}, {"4", gain}}); };
    const Value running = Value::table({{"3", Func::getCurServerTime() + 5400}});
    const Value firstLevel = Value::table({{"1", course(3, 42)}, {"2", course(1, 21)}, {"3", running}});
    Value attributes = Value::table();
    for (int index = 0;
         const int value : {96, 120, 84, 78, 70, 2140, 2360, 610, 610, 342, 265, 230, 318, 172, 260, 188})
        attributes.set(std::to_string(index++), value);
    return Value::table({{g_BABY_KEY_NAME, "小丫头"},
                         {g_BABY_KEY_LEVEL, 35},
                         {g_BABY_KEY_CURREXP, 1200},
                         {g_BABY_KEY_ZHUANJING, 2},
                         {g_BABY_KEY_BSD, 80},
                         {g_BABY_KEY_DEGREE, 5260},
                         {g_BABY_KEY_COURSE, Value::table({{"0", Value::table({{"1", firstLevel}})}})},
                         {g_BABY_KEY_LEARNING, 13},
                         {g_BABY_KEY_PLAN, Value::list({14, 12})},
                         {g_BABY_KEY_ZHIZHI, BabyRules::toWire({1650, 1810, 1640, 1720, 1530})},
                         {g_BABY_KEY_ATTR, attributes}});
}

// False when the tab stays shut.
bool openTab(int tab) {
    switch (tab) {
        case g_BABY_TAB_LEARN: return BabyLearnMe::ShowByTab();
        case g_BABY_TAB_SKILL: return BabySkill::getInstance().Show();
        case g_BABY_TAB_MAKE: return BabyMake::getInstance().showIfGrown();
        default: return BabyProperty::getInstance().Show();
    }
}

}  // namespace

void BabyPage::showSample() {
    if (!BabyData::GetData().name) BabyData::SetData(sampleRecord());
    Show();
}

void BabyPage::watchBaby(std::function<void()> redraw) {
    watch(BabyData::changed(), [redraw = std::move(redraw)](const Value&) { redraw(); });
}

void BabyPage::watchBag(std::function<void()> redraw) { watch(BackpackData::events().changed, std::move(redraw)); }

void BabyPage::helpButton(std::string name, int textId) {
    button(std::move(name), [textId] { showHelpText(textId); });
}

void BabyPage::helpButton(std::string name, std::string textKey) {
    button(std::move(name), [textKey = std::move(textKey)] { Func::showHelpDescByKey(textKey); });
}

BabyTabPage::BabyTabPage(const std::string& className) : BabyPage(className) {
    setLayout("BabyBaseUI");
    addLayoutPart({.jsn = className});
}

void BabyTabPage::AddTabListener(int ownTab) {
    constexpr std::pair<int, const char*> kTabs[] = {{g_BABY_TAB_INFO, "btnInfo"},
                                                     {g_BABY_TAB_LEARN, "btnLearn"},
                                                     {g_BABY_TAB_SKILL, "btnSkill"},
                                                     {g_BABY_TAB_MAKE, "btnMake"}};
    for (const auto& [tab, name] : kTabs) {
        button(name, [this, tab = tab] {
            if (openTab(tab)) DelayCloseUI(*this);
        });
        get<Button>(name).setSelected(tab == ownTab);
        get(name).setTouchEnabled(tab != ownTab);
    }
    const auto drawLock = [this] { get("imgMakeLock").setVisible(!BabyData::GetData().canMake()); };
    drawLock();
    watchBaby(drawLock);
}

void BabyTabPage::giveWayTo(BasePage& other) {
    if (other.Show()) DelayCloseUI(*this);
}

}  // namespace vuro
