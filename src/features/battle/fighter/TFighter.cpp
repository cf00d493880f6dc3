/*
 * Sets up a fighter's nodes and fills them from a server record, and restarts or times its
 * actions. The constructor builds the sprite, its layers and the action queue; Create then sets
 * side and place, from which the position follows, and after that the body and the bars. Timers
 * run on the action queue's node.
 */
#include "features/battle/fighter/TFighter.h"

#include "core/state/Startup.h"
#include "features/battle/scene/TCombat.h"

namespace vuro {

namespace {

constexpr Color kPlayerNameColor{51, 254, 50};
constexpr int64_t kBodyWithLowName = 1069;
constexpr float kGiant = 2, kNameOnRobe = 36;  // or whoever stands before a giant hides his name

}  // namespace

TFighter::TFighter(int serverIndex)
    : Actor(serverIndex),
      sevindex(serverIndex),
      effectbgSprite(addLayer(kBackOrder)),
      roleSprite(addLayer(0)),
      auraSprite(addLayer(kFrontOrder)),
      actList(*Sprite->add(make<ActionQueue>(*this))) {
    Sprite->setTag(actorId);
    Sprite->setScale(startup().g_FightScale);
    roleSprite.setTag(actorId);
}

Node& TFighter::addLayer(int order) {
    // The constructor's initialisers call this before its body runs, so the first call makes the
    // Sprite. actList's initialiser needs it to exist already.
    if (!Sprite) Sprite = make();
    return *Sprite->add(make(), order);
}

void TFighter::Create(const FighterRecord& record, bool bShowFighterEffect) {
    // The side must come first, because setPlace and the slots below are worked out from it.
    // Places in the record count from 0 and here from 1, so loc 0 becomes place 1.
    nDir = record.side;
    setPlace(record.loc + 1);
    if (record.initPos) initPosIndex = slotOf(nDir, *record.initPos + 1);
    SetXY(GetDefalutXY());
    objectType = record.type;
    level = record.level;
    pm = record.pm;
    wushuang = record.wushuang;
    wushuanglv = record.wushuanglv;
    monsterid = record.monsterId;
    charid = record.charId;
    teamId = record.teamId;
    hide_hp = record.hideHp;

    body.Create(record, bShowFighterEffect);
    bars.SetName(record.name);
    if (objectType == g_OBJECT_HUMAN) bars.setNameColor(kPlayerNameColor);
    if (record.body == kBodyWithLowName) bars.nameSprite->setY(-60);
    if (body.rolescale >= kGiant) bars.nameSprite->setY(kNameOnRobe);
    bars.keepNameOverGauge();
    bars.hideMpBar(objectType == g_OBJECT_MONSTER);
    bars.hideTimer();
    if (record.hp) bars.setHp(record.hp, record.maxHp);
    if (record.sp) bars.setSp(record.sp, record.maxSp);
    bars.setTypeIcon(record);
    bars.setShown(true);
    Sprite->setVisible(!record.addHide);
}

void TFighter::settleAll() {
    for (TFighter* fighter : all()) fighter->ledger.settle();
}

void TFighter::beginAction() {
    // Clearing drops the steps that would have applied pending records, so settling right after it
    // keeps their changes from being lost.
    actList.clear();
    ledger.settle();
    life.hurryRebirth();
}

void TFighter::SetAnchor(Vec2 anchor) {
    for (Node* node : {Sprite.get(), &roleSprite, &auraSprite}) node->setAnchor(anchor);
}

void TFighter::setPlace(int place) {
    loc = basePosIndex = place;
    index = slotOf(nDir, place);
}

Vec2 TFighter::GetDefalutXY() const { return TCombat::GetXYByPos(slotOf(nDir, basePosIndex)); }

void TFighter::after(double seconds, std::function<void()> call, Timer kind) {
    // A named timer replaces the running one of its kind, while timers of kind Any can run side by
    // side.
    if (kind != Timer::Any) cancel(kind);
    actList.after(seconds, std::move(call), static_cast<Node::Tag>(kind));
}

void TFighter::cancel(Timer kind) { actList.stopActionsByTag(static_cast<Node::Tag>(kind)); }

}  // namespace vuro
