#include "features/battle/fighter/FighterClones.h"

#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr int kCloneOpacity = 128, kCloneHue = 200;

}  // namespace

void FighterClones::SetFenshenData(int count, int64_t key) {
    const bool shown = !fenshen.empty();
    if (count > 0) {
        fenshen[key] = count;
    } else {
        fenshen.erase(key);
    }
    if (shown == fenshen.empty()) SetFenshenShape(!shown);
}

// It stands towards the other side: behind a fighter of ours, and before one of theirs.
void FighterClones::SetFenshenShape(bool show) {
    Node& holder = fighter_.isOnOtherSide() ? fighter_.auraSprite : fighter_.effectbgSprite;
    holder.removeChild(fenshengtag);
    const auto shape = show ? fighter_.body.CopyActor(kCloneOpacity) : nullptr;
    if (!shape) return;
    shape->switchObjectColor(kCloneHue);
    shape->setScale(fighter_.body.rolescale);
    shape->setPosition(fighter_.isOnOtherSide() ? Vec2(20, -10) : Vec2(-20, 10));
    holder.add(shape, 0, fenshengtag);
}

}  // namespace vuro
