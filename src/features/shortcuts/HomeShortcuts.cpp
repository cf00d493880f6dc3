#include "features/shortcuts/HomeShortcuts.h"

#include <algorithm>

#include "core/func/Times.h"
#include "core/state/FightState.h"
#include "engine/io/Files.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "features/home/Home.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/ColorTheme.h"
#include "ui/kit/Seconds.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"

namespace vuro::HomeShortcuts {

namespace {

using UIManager::callUIFunction;

constexpr int kFirstGroup = 1, kLastGroup = 90;
constexpr int kSecondRowGroups[] = {51, 52, 56};
constexpr int kCountdownGroups[] = {2, 5, 9, 11, 50, 51, 52, 56};
constexpr float kSecondRowShift = -182;
constexpr int64_t kDay = 86400;

std::map<int, std::vector<HomeShortcutButton>> groups;

Widget* panel() { return dynamic_cast<Widget*>(Home::getChild("PanelMap__PanelBtn")); }

std::vector<HomeShortcutButton> buttonsOf(int group) {
    const auto found = groups.find(group);
    return found == groups.end() ? std::vector<HomeShortcutButton>() : found->second;
}

void HomeBtnChick(int64_t tag, int64_t id) {
    if (!panel() || !panel()->isVisible() || !panel()->isEnabled()) return;
    PlayDefSound();
    HomeBtnChickCall(tag, id);
}

// Null for a button whose icon is missing.
Ref<Widget> makeUnit(const Widget& pattern, const HomeShortcutButton& button, int64_t tag) {
    const std::string name = valueToString("iconBtn", button.btnType), image = "godui/home/" + name + ".png";
    if (!Files::exists(image)) return nullptr;
    const Ref<Widget> unit = pattern.cloneAs<Widget>();
    unit->setName(name);
    unit->setTag(tag);
    Button& icon = *unit->child<Button>("btnIcon");
    icon.setImage(image);
    icon.setTag(button.id);
    icon.onClick([tag, id = button.id] { HomeBtnChick(tag, id); });
    if (button.effect) glow(*unit);
    return unit;
}

// A long row shrinks, or its end would leave the screen.
void lineUp(const std::vector<Node*>& row, Vec2 place, float room) {
    for (Node* unit : row) {
        const float step = std::min(unit->width(), room / float(row.size()));
        unit->setScale(step / unit->width());
        unit->setPosition(place);
        place.x += step;
    }
}

void drawUnits(Widget& strip) {
    strip.removeChildren();
    const Ref<Widget> pattern = loadLayout("TimeBtnUnit");
    if (!pattern) return;
    std::vector<Node*> firstRow, secondRow;
    for (const auto& [group, buttons] : groups) {
        if (group < kFirstGroup || group > kLastGroup) continue;
        auto& row = std::ranges::count(kSecondRowGroups, group) > 0 ? secondRow : firstRow;
        for (int place = 1; const HomeShortcutButton& button : buttons) {
            if (const auto unit = makeUnit(*pattern, button, group * indexRate + place++))
                row.push_back(strip.add(unit));
        }
    }
    // The first row may spread as far to the left as the second begins.
    const float start = std::clamp(strip.width() - pattern->width() * float(firstRow.size()), kSecondRowShift, 0.f);
    lineUp(firstRow, {start, 0}, strip.width() - start);
    lineUp(secondRow, {kSecondRowShift, -pattern->height()}, strip.width());
    Home::setOpenIconPosIndex(int(secondRow.size()) + 1);
}

std::string timeText(int64_t left) {
    return left > kDay ? valueToString("剩余", (left - 1) / kDay + 1, "天") : Func::second2HouMinSec(double(left));
}

void countDown(int group) {
    const int64_t now = Func::getCurServerTime();
    for (int place = 1; const HomeShortcutButton& button : buttonsOf(group)) {
        const Node* shown = unit(group, place++);
        if (!shown || !button.endTime) continue;
        const int64_t left = std::max(*button.endTime, now) - now;
        shown->child("imgBg")->setVisible(left > 0);
        if (left == 0 && group == kTowerGroup) return void(callUIFunction("LingLongTaUI", "checkIsOpen"));
        shown->child<Widget>("txtTime")->setText(button.titleTxt.empty() ? timeText(left) : button.titleTxt);
    }
}

void CheckTime() {
    if (!panel()) return;
    for (const int group : kCountdownGroups) countDown(group);
    ChangeNewColorTmp(panel());
    panel()->stopAllActions();
    panel()->after(untilNextSecond(), CheckTime);
}

}  // namespace

const std::map<int, std::vector<HomeShortcutButton>>& mBtnData() { return groups; }

bool isHomeBtnDataExist(int group, int btnType) {
    return std::ranges::count(buttonsOf(group), btnType, &HomeShortcutButton::btnType) > 0;
}

void setHomeBtnData(int group, HomeShortcutButton button) { groups[group].push_back(std::move(button)); }

bool delHomeBtnData(int group, int btnType, bool redraw) {
    if (!isHomeBtnDataExist(group, btnType)) return false;
    std::vector<HomeShortcutButton>& buttons = groups[group];
    buttons.erase(std::ranges::find(buttons, btnType, &HomeShortcutButton::btnType));
    if (buttons.empty()) clearGroup(group);
    if (redraw) ShowHomeBtnData();
    return true;
}

void clearGroup(int group) { groups.erase(group); }

void ShowHomeBtnData() {
    if (Widget* strip = panel()) drawUnits(*strip);
    CheckTime();
    drawn();
    if (fightState().inFight) homeSignals.shortcutsChanged();
}

Node* unit(int group, int place) { return panel() ? panel()->child(group * indexRate + place) : nullptr; }

void glow(Node& unit) {
    particleEffect::runParticleRect(&unit, 1, Rect(5, 20, unit.width() - 10, unit.height() - 25), 250, true, 0, 2);
    // Behind the icon, whose picture holds the caption.
    for (const Node::Tag tag : {particleEffect::tagId, particleEffect::tagId2}) {
        if (Node* emitter = unit.child(tag)) emitter->setOrder(-1);
    }
}

void reset() {
    groups.clear();
    g_yuanShiTianZunData = {};
}

}  // namespace vuro::HomeShortcuts
