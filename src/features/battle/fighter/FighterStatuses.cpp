#include "features/battle/fighter/FighterStatuses.h"

#include <ranges>

#include "base/Log.h"
#include "config/combat/StatusConf.h"
#include "config/world/effects/EffectConf.h"
#include "core/Settings.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/sprite/KMResourceManager.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kHeadSeat = 0, kBodySeat = 1, kFeetSeat = 2, kLongestDuration = 99;

int idOf(const DamageRecord& record) { return static_cast<int>(*record.status); }
int seatOf(const StatusRow& row) { return std::clamp(row.seat, kHeadSeat, kFeetSeat); }
int tagOf(int seat) { return FighterStatuses::statusTag + 100 * seat; }
std::string fontNameOf(int id) { return valueToString("statusfont", id); }

int anchorOf(const EffectRow* effect, int seat) {
    switch (effect ? effect->seat : EffectSeat::Map) {
        case EffectSeat::Head: return kHeadSeat;
        case EffectSeat::Heart: return kBodySeat;
        case EffectSeat::Feet: return kFeetSeat;
        default: return seat;
    }
}

bool hasExpired(const DamageRecord& record) {
    return record.duration && record.addedRound && int64_t{combat().bout} - *record.addedRound >= *record.duration &&
           StatusConf::getStatusInfo(idOf(record));
}

}  // namespace

void FighterStatuses::OnStatus(ActionStep& step, const DamageRecord& record) {
    fighter_.ledger.applyWith(step, fighter_.ledger.book({
                                        .status = record.status,
                                        .add = record.add,
                                        .duration = record.duration,
                                        .addedRound = record.addedRound,
                                        .stacks = record.stacks,
                                        .cannotDispel = record.cannotDispel,
                                        .fenshen = record.fenshen,
                                    }));
}

// A removal with a clone count only tells how many clones are left.
void FighterStatuses::apply(const DamageRecord& record) {
    if (!record.status) return;
    if (record.add) {
        AddStatusInfo(record);
    } else if (record.fenshen <= 0) {
        DeleteStatusInfo(idOf(record));
    }
    if (record.fenshen > 0 && has(idOf(record))) fighter_.clones.SetFenshenData(record.fenshen, idOf(record));
}

bool FighterStatuses::has(int64_t id) const { return std::ranges::count(status, id, idOf) > 0; }

void FighterStatuses::AddStatusInfo(DamageRecord record) {
    const int id = idOf(record);
    if (!record.duration && !record.addedRound) record.duration = kLongestDuration, record.addedRound = combat().bout;
    status.push_back(std::move(record));
    if (!StatusConf::getStatusInfo(id) && settings().g_ShowErrorLog) {
        tell(valueToString("#redWarning：状态id[", id, "]配置错误，请联系策划配表"));
    }
    AddShowId(id);
    AddStatusEffectById(id);
    AddStatusFont(id);
    AddStatusEffect(id);
}

void FighterStatuses::DeleteStatusInfo(int id) {
    if (const auto record = std::ranges::find(status, id, idOf); record != status.end()) status.erase(record);
    const StatusRow* row = StatusConf::getStatusInfo(id);
    const FighterLife& life = fighter_.life;
    if (row && row->bodyid.entry(1) > 0 && !life.dead && !life.willdead) fighter_.body.setNextBody();
    forgetEnded(id);
}

void FighterStatuses::RoundCheckStatus() {
    std::vector<int> ended;
    for (const DamageRecord& record : status | std::views::filter(hasExpired)) ended.push_back(idOf(record));
    std::erase_if(status, hasExpired);
    for (const int id : ended) {
        cclogex("delete ", id);
        forgetEnded(id);
    }
}

void FighterStatuses::forgetEnded(int id) {
    if (!has(id)) {
        fighter_.Sprite->removeChild(fontNameOf(id));
        fighter_.clones.SetFenshenData(0, id);
    }
    for (int seat = 0; seat < kSeats; ++seat) {
        if (statusid[seat] == id) GetLastStatus(seat);
    }
}

void FighterStatuses::resetStatusEffect() {
    for (int seat = 0; seat < kSeats; ++seat) GetLastStatus(seat);
}

void FighterStatuses::GetLastStatus(int seat) {
    DeleteStatusEffect(seat);
    const StatusRow* weightiest = nullptr;
    for (const DamageRecord& record : status) {
        const StatusRow* row = StatusConf::getStatusInfo(idOf(record));
        if (!row || seatOf(*row) != seat || !StatusConf::isNeedAddEffect(row->id, fighter_.nDir)) continue;
        if (!weightiest || row->weight >= weightiest->weight) weightiest = row;
    }
    if (weightiest) AddStatusEffect(weightiest->id);
}

void FighterStatuses::AddStatusEffect(int id) {
    const StatusRow* row = StatusConf::getStatusInfo(id);
    if (!row || !StatusConf::hasEffectId(id, fighter_.nDir)) return;
    const int seat = seatOf(*row);
    const StatusRow* shown = StatusConf::getStatusInfo(statusid[seat]);
    if (shown && shown->weight > row->weight) return;
    DeleteStatusEffect(seat);
    placeEffect(StatusConf::getEffectId(1, id, fighter_.nDir), seat, tagOf(seat));
    placeEffect(StatusConf::getEffectId(2, id, fighter_.nDir), seat, tagOf(seat) + 1);
    statusid[seat] = id;
}

void FighterStatuses::placeEffect(int effectId, int seat, int tag) {
    if (effectId <= 0) return;
    const AnimationResult animation = SetResAnimation(effectId, fighter_.nDir);
    if (animation.totalTime <= 0) return;
    const EffectRow* row = EffectConf::getEffectInfo(effectId);
    const int anchor = anchorOf(row, seat);
    Vec2 offset = anchor == kBodySeat ? fighter_.body.centre() : Vec2();
    if (anchor == kHeadSeat && fighter_.body.row()) {
        const float room =
            Director::windowSize().height - fighter_.GetXY().y - static_cast<float>(row ? row->height : 0);
        offset.y = std::max(std::min(fighter_.body.shownHeight(), room), 0.f);
    }
    Node& layer = row && row->behind == 1 ? fighter_.effectbgSprite : fighter_.auraSprite;
    layer.add(makeEffect(effectId, animation, true), 1, tag)->setPosition(offset);
}

void FighterStatuses::DeleteStatusEffect(int seat) {
    for (Node* layer : {&fighter_.effectbgSprite, &fighter_.auraSprite}) {
        layer->removeChild(tagOf(seat));
        layer->removeChild(tagOf(seat) + 1);
    }
    statusid[seat] = 0;
}

void FighterStatuses::AddShowId(int id) {
    for (const int font : StatusConf::getShowId(id)) {
        if (font > 0) ShowStatusFont(fighter_, std::to_string(font));
    }
    fighter_.body.CreateNewFightBody(StatusConf::getBodyid(id));
}

void FighterStatuses::AddStatusEffectById(int id) {
    ActionStep step;
    ShowCastSkill(step, fighter_, StatusConf::getAddEffectId(id));
    step.play();
}

void FighterStatuses::AddStatusFont(int id) {
    const int font = StatusConf::getEffectFont(id);
    if (font <= 0 || fighter_.Sprite->child(fontNameOf(id))) return;
    const auto word = KMResourceManager::getUiSprite(valueToString("fight/statusfont/", font, ".png"));
    if (!word) return;
    const float scale = startup().g_FightScale;
    word->setScale(scale);
    word->setY(140 * scale);
    word->runAction(act::forever(act::sequence(
        {act::moveTo(0.6, {0, (HPBAR_OFFSET + 60) * scale}), act::moveTo(0.5, {0, (HPBAR_OFFSET + 30) * scale})})));
    fighter_.Sprite->add(word, maxOrder, fontNameOf(id));
}

}  // namespace vuro
