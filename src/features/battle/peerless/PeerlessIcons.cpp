/*
 * Builds the round fighter icons and keeps those in the hexagon in step with the choice.
 * addPetIcon fills a layout with portrait, skill, cost and state, and gives it a tag by which
 * iconOf and the column find it later. After a change of the choice, showIconByWs goes over the
 * own fighters' icons, marks order and affordability, and passes the energy already spoken for to
 * the gauge.
 */
#include "features/battle/peerless/PeerlessIcons.h"

#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/world/BodyIds.h"
#include "engine/widget/Label.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "ui/cells/CellImages.h"
#include "ui/text/TxtImage.h"

namespace vuro::Nodouble {

namespace {

constexpr int kDefaultPortrait = 103;
constexpr Node::Tag kOrderTag = 1000;
constexpr Color kLacking{255, 0, 0};

// Tints the contents of the two panels, so the rest of the icon, such as the order number, keeps
// its colours.
void setGreyed(Node& icon, bool greyed) {
    for (const char* panel : {"Panel_shape", "Panel_status"})
        setChildColor(*icon.find(panel), greyed ? kGreyed : kWhite);
}

void showFighter(Widget& icon, const TFighter& fighter) {
    const int64_t body = fighter.body.oldbody;
    icon.find<ImageView>("Panel_shape__icon")->load(portraitPath(body, kDefaultPortrait));
    icon.find<ImageView>("status")->load(fighter.bars.typeIcon());  // several pets share a body
    icon.find<Widget>("count")->setText(valueToString(needws(fighter)));
    if (fighter.wushuang > 0) icon.find<Widget>("num")->setText(SkillsConf::getSkillById(fighter.wushuang).name);
}

// Every state but OK greys the icon. LACK also turns the cost red, CTR shows the lock, and CD
// writes the remaining count, with 1 if none was given.
void showState(Widget& icon, const PeerlessEntry& entry) {
    setGreyed(icon, entry.state != "OK");
    if (entry.state == "LACK") icon.find<Label>("count")->setColor(kLacking);
    icon.find("lock")->setVisible(entry.state == "CTR");
    if (entry.state == "CD") icon.find<Widget>("cd")->setText(valueToString("冷却", entry.count.value_or(1)));
}

// Sets both the on and the off case of each sign, because the same icon is updated again and again
// as the choice changes.
void setIconEnoughWs(Widget& icon, int key) {
    const int order = GetSelectIndex(key);
    setGreyed(icon, !CanUseWS(key));
    icon.find("cansel")->setVisible(CanUseWS(key));
    icon.find("select")->setVisible(order > 0);
    icon.find<Label>("count")->setColor(order > 0 ? kGreyed : kWhite);
    Node& holder = *icon.find("index");
    // The former number is removed first, or a fighter who moves from second to first would show
    // both numbers.
    holder.removeChild(kOrderTag);
    if (order > 0)
        holder.add(TxtImage::createMS(valueToString(order), "fightts", -2, TxtImage::Centre), 0, kOrderTag)->setX(15);
}

}  // namespace

// Shapes count from 1: shape 1 is at {496, 165} and shape 6 at {625, 365}, while 0 and 7 give
// nothing.
std::optional<Vec2> shapepos(int shape) {
    constexpr Vec2 kCorners[] = {{496, 165}, {494, 424}, {361, 232}, {363, 368}, {629, 228}, {625, 365}};
    return shape >= 1 && shape <= std::ssize(kCorners) ? std::optional(kCorners[shape - 1]) : std::nullopt;
}

Ref<Widget> addPetIcon(int shape, int key, Node::Tag tagBase, bool small, const TFighter* fighter,
                       Widget::TouchHandler handler) {
    const auto position = shapepos(shape);
    if (!position) return nullptr;
    const Ref<Widget> icon = requireLayout("PetIconCircle");
    // The base keeps the icons of the hexagon, the column and the guides apart: key 5 is 1005 in
    // the hexagon and 2005 in the column.
    icon->setTag(tagBase + key);
    icon->setName(valueToString("icon", icon->tag()));
    icon->setPosition(*position);
    icon->setPassesColorDown(true);
    if (small) {
        icon->setScale(kCopyScale);
        for (const char* sign : {"status", "energy"}) icon->find(sign)->setScale(1.2f);
    }
    // An empty shape returns here, before the handler is attached, so it doesn't react to touches.
    if (!fighter) {
        for (const char* part : {"Panel_shape__icon", "mask", "Panel_status", "num", "count"})
            icon->find(part)->setVisible(false);
        icon->find("bg")->setTint(kGreyed);
        return icon;
    }
    showFighter(*icon, *fighter);
    // A fighter without an entry keeps the plain look of the layout.
    if (const PeerlessEntry* entry = entryOf(fighter)) showState(*icon, *entry);
    if (handler) icon->onTouch(std::move(handler));
    return icon;
}

// Null for key 0 as well, so callers can use 0 for a fighter who has no place here and need just
// one check.
Widget* iconOf(int key) { return overlay().bg && key > 0 ? overlay().bg->child<Widget>(kIconTags + key) : nullptr; }

void showIconByWs() {
    if (!overlay().bg) return;
    bool anyAffordable = false;
    for (const TFighter* fighter : TFighter::all()) {
        const int key = fighter->nDir == MY_SIDE ? keyOf(*fighter) : 0;
        if (!iconOf(key) || !isCanScale(key)) continue;
        setIconEnoughWs(*iconOf(key), key);
        anyAffordable |= CanUseWS(key);
    }
    // Shown once nobody in the hexagon can be afforded any more.
    overlay().bg->find("fightsel")->setVisible(!anyAffordable);
    // With 7 reported and 4 left after the choice, 3 are committed, and the gauge lets cells 5 to
    // 7 blink. settleGauge has to follow, since it draws from this value.
    TCombatUI::gauge().committed = TCombatUI::gauge().remevalue - getLeftWsValue();
    TCombatUI::settleGauge();
}

// Reaches direct children only; anything deeper depends on whether they pass their colour down.
void setChildColor(Node& node, Color color) {
    for (Node* child : node.children()) child->setTint(color);
}

}  // namespace vuro::Nodouble
