#include "features/battle/fighter/FighterBars.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "config/world/roles/JobClassConf.h"
#include "core/constants/Player.h"
#include "core/state/Startup.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/ProgressBar.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr Color kNameColor{89, 168, 207}, kNameRim{8, 16, 24, 230};
constexpr Vec2 kGaugeReach{230, 24};  // from its middle, with half a name beside it
constexpr float kLeastHp = 10;        // per cent that can be seen on the bar
constexpr float kWidestName = 154;    // or the next fighter hides its end

float percentOf(int64_t current, int64_t maximum) {
    if (maximum <= 0) return 0;
    return static_cast<float>(std::ceil(static_cast<double>(current) * 100 / static_cast<double>(maximum)));
}

// Read once: a full field needs 32 of them in one frame.
Ref<Node> copyOfLayout(const std::string& name) {
    static auto& layouts = *new std::map<std::string, Ref<Widget>>;
    Ref<Widget>& layout = layouts[name];
    if (!layout) layout = loadLayout(name);
    return layout ? layout->clone() : nullptr;
}

template <class T = Node>
T* partOf(Node* bar, std::string_view name) {
    return bar ? bar->find<T>(name) : nullptr;
}

}  // namespace

FighterBars::FighterBars(TFighter& fighter) : fighter_(fighter) {
    load("hpTopBar");
    const auto label = make<Label>("", 22, kNameColor);
    label->setBold(true);
    label->setOutline(kNameRim, 1.5f);
    label->setAnchor({0.5f, 0});
    label->setMaxWidth(kWidestName);
    label->setPosition(0, -30);
    nameSprite = fighter_.Sprite->add(label, TFighter::kFrontOrder + 1);
}

void FighterBars::load(std::string_view layout) {
    if (hpTopBar) hpTopBar->remove();
    const auto bar = copyOfLayout(std::string(layout));
    hpTopBar = bar ? fighter_.Sprite->add(bar, TFighter::kFrontOrder + 1) : nullptr;
    setHPY(hpY);
    setHpBar(100);
    setMpBar(100);
}

void FighterBars::setHp(std::optional<int64_t> current, std::optional<int64_t> maximum) {
    fighter_.curhp = current.value_or(fighter_.curhp);
    fighter_.maxhp = maximum.value_or(fighter_.maxhp);
    const float percent = percentOf(fighter_.curhp, fighter_.maxhp);
    setHpBar(fighter_.curhp > 0 ? std::max(percent, kLeastHp) : percent);
}

void FighterBars::setSp(std::optional<int64_t> current, std::optional<int64_t> maximum) {
    fighter_.cursp = current.value_or(fighter_.cursp);
    fighter_.maxsp = maximum.value_or(fighter_.maxsp);
    setMpBar(percentOf(fighter_.cursp, fighter_.maxsp));
}

void FighterBars::setHpBar(float percent) {
    if (auto* bar = partOf<ProgressBar>(hpTopBar, "hp")) bar->setPercent(percent);
}

void FighterBars::setMpBar(float percent) {
    if (auto* bar = partOf<ProgressBar>(hpTopBar, "mp")) bar->setPercent(percent <= 0 ? 1 : percent);
}

void FighterBars::setHPY(float height) {
    hpY = height;
    if (hpTopBar) hpTopBar->setPosition(-hpTopBar->width() / 2, hpY);
}

void FighterBars::resetHPHeight() { setHPY(fighter_.body.shownHeight()); }

void FighterBars::setPartVisible(std::string_view name, bool visible) {
    if (Node* part = partOf(hpTopBar, name)) part->setVisible(visible);
}

void FighterBars::hideMpBar(bool hide) {
    if (!hide) return;
    setPartVisible("bgmp", false);
    setPartVisible("mp", false);
    if (Node* icon = partOf(hpTopBar, "icon")) icon->setY(icon->position().y + 9);
}

void FighterBars::setHpBossBar() {
    load("hpTopBossBar");
    setShown(true);
}

void FighterBars::setHpRedBar() {
    if (auto* bar = partOf<ProgressBar>(hpTopBar, "hp")) bar->setBarImage("newui/base/barRed2.png");
}

void FighterBars::hideTimer(bool shown) { setPartVisible("timer", shown); }

void FighterBars::setTypeIcon(const FighterRecord& record) {
    auto* icon = partOf<ImageView>(hpTopBar, "icon");
    const char* stem = record.pm == 0 ? "petType" : record.pm == g_PLAYER_XING_SHEN_TYPE ? "petTypepm2_" : "petTypepm";
    const auto show = [&](int job) { return icon->load(valueToString("godui/pet/", stem, job, ".png")); };
    if (!icon || (record.job && show(*record.job))) return;
    if (const JobClassRow* row = JobClassConf::getClass(fighter_.body.classId())) show(row->jobClass);
}

std::string FighterBars::typeIcon() const {
    const auto* icon = partOf<ImageView>(hpTopBar, "icon");
    return icon ? icon->path() : "";
}

void FighterBars::setShown(bool shown) {
    if (hpTopBar) hpTopBar->setVisible(shown && !fighter_.hide_hp);
}

void FighterBars::SetName(std::string_view name) {
    fighter_.Name = name;
    static_cast<Label*>(nameSprite)->setText(name);
}

void FighterBars::keepNameOverGauge() {
    const Vec2 fromGauge = (fighter_.GetDefalutXY() - combat().mews) * (1 / startup().g_FightScale);
    if (std::abs(fromGauge.x) < kGaugeReach.x)
        nameSprite->setY(std::max(nameSprite->position().y, kGaugeReach.y - fromGauge.y));
}

void FighterBars::setNameColor(Color color) { static_cast<Label*>(nameSprite)->setColor(color); }

}  // namespace vuro
