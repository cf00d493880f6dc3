#include "features/battle/fighter/FighterClones.h"

#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr int kCloneOpacity = 128, kCloneHue = 200;

}  // namespace

Ref<BaseObject> FighterClones::CreateFenShen() const {
    const auto clone = fighter_.body.CopyActor(kCloneOpacity);
    if (!clone) return nullptr;
    clone->setTag(fenshengtag);
    clone->setScale(fighter_.body.rolescale * fighter_.Sprite->scale().x);
    clone->setPosition(fighter_.GetXY());
    clone->setDepth(static_cast<float>(fighter_.GetZ()));
    return clone;
}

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
    const auto shape = show ? CreateFenShen() : nullptr;
    if (!shape) return;
    shape->switchObjectColor(kCloneHue);
    shape->setScale(fighter_.body.rolescale);
    shape->setDepth(0);
    shape->setPosition(fighter_.isOnOtherSide() ? Vec2(20, -10) : Vec2(-20, 10));
    holder.add(shape, 0, fenshengtag);
}

}  // namespace vuro
