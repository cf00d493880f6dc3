/*
 * Maintains a column of small icons on the command layer for the fighters reported to use a
 * peerless skill in the round. wushuangskills clears the former icons, refills the overlay's
 * Selects and puts the new icons in place from the bottom up. SelectMoveOut then takes icons away
 * from the low end of the column and slides the rest into the freed places. Every icon is found
 * again by its tag, kCopyTags plus a key, so that tag is what ties the functions together.
 */
#include "features/battle/peerless/PeerlessColumn.h"

#include "features/battle/commands/CommandState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessIcons.h"

namespace vuro {

namespace {

// Highest key that columnIcons looks for, so an icon with a larger one would be neither moved nor
// removed by it.
constexpr int kHighestKey = 16;
constexpr float kEdgeX = -56, kAsideX = -135, kBottom = 60, kStep = 90;

// Collects the icons before anything is done to them, so callers may remove them while going
// through the result. Empty without a layer.
std::vector<Node*> columnIcons() {
    std::vector<Node*> icons;
    for (int key = 1; combatUI().Layer && key <= kHighestKey; ++key) {
        if (Node* icon = combatUI().Layer->child(Nodouble::kCopyTags + key)) icons.push_back(icon);
    }
    return icons;
}

bool panelNeedsTheEdge() {
    using enum TCombatUI::PanelContent;
    const auto content = TCombatUI::commands().content;
    return content == RoleButtons || content == PetButtons || content == RoleCancel || content == Auto;
}

// Place 1 has the height 60 + 90 = 150, place 2 has 240.
Vec2 placeAt(float x, int place) { return fromBottomRight({x, kBottom + kStep * float(place)}); }

}  // namespace

Vec2 TCombatUI::getIconEndPos(int place) { return placeAt(panelNeedsTheEdge() ? kAsideX : kEdgeX, place); }

// The overlay has its own coordinates, so the place is converted to those of bg when there is one.
// It is the edge itself, even while the column stands aside.
Vec2 TCombatUI::getIconMoveEndPos(int place) {
    const Node* bg = Nodouble::overlay().bg;
    return bg ? bg->toLocal(placeAt(kEdgeX, place)) : placeAt(kEdgeX, place);
}

void TCombatUI::arrangeColumn() {
    for (Node* icon : columnIcons()) icon->setX(getIconEndPos(1).x);
}

void wushuangskills(const std::vector<int64_t>& indexes) {
    if (!combatUI().Layer) return;
    Nodouble::Close();
    Nodouble::RemoveSelectIcon();
    std::vector<int>& Selects = Nodouble::overlay().Selects;
    Selects.clear();
    // The place counts on for entries that are skipped: {12, 0, 14} fills places 1 and 3. The
    // range check comes before the cast to int, which would otherwise cut off large values.
    for (int place = 0; const int64_t index : indexes) {
        ++place;
        const TFighter* fighter = index > 0 && index <= INT32_MAX ? TFighter::Get(int(index)) : nullptr;
        if (!fighter) continue;
        Selects.push_back(fighter->loc);
        if (const auto icon = Nodouble::addPetIcon(place, fighter->loc, Nodouble::kCopyTags, true, fighter))
            Nodouble::putInColumn(icon, place);
    }
}

// The layer must exist. An icon with the same tag is removed first, so a fighter never has two in
// the column, and running actions are stopped because they could move the icon away from its
// place.
void Nodouble::putInColumn(const Ref<Node>& icon, int place) {
    combatUI().Layer->removeChild(icon->tag());
    icon->stopAllActions();
    icon->setScale(kCopyScale * fightScale());
    icon->setPosition(TCombatUI::getIconEndPos(place));
    icon->setDepth(float(kCopyTags + place));
    combatUI().Layer->add(icon, -1);
}

// With Selects {5, 2, 7} and key 2, done is 2: the icons of 5 and 2 go, and that of 7 moves from
// place 3 to place 1 in half a second. A key that isn't chosen changes nothing. Selects itself
// stays as it is.
void Nodouble::SelectMoveOut(int key) {
    const int done = GetSelectIndex(key);
    for (int place = 0; const int chosen : overlay().Selects) {
        ++place;
        Node* icon = combatUI().Layer && done > 0 ? combatUI().Layer->child(kCopyTags + chosen) : nullptr;
        if (!icon) continue;
        place <= done ? icon->remove()
                      : void(icon->runAction(act::moveTo(0.5, TCombatUI::getIconEndPos(place - done))));
    }
}

void Nodouble::RemoveSelectIcon() {
    for (Node* icon : columnIcons()) icon->remove();
}

}  // namespace vuro
