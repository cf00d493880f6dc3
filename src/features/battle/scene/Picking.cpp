#include "features/battle/scene/Picking.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "engine/Director.h"
#include "engine/Tap.h"
#include "features/battle/commands/FightCommand.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fighter/TFighter.h"
#include "model/items/BackpackData.h"
#include "ui/kit/Pointers.h"
#include "ui/notice/Tell.h"
#include "world/player/ObjectManager.h"

namespace vuro::TCombat {

namespace {

constexpr int64_t kFirecracker = 6148, kFirstAimedSkill = 1000;
constexpr float kMenuDistance = 160, kIndicatorX = 50;
constexpr Size kFootBox{30, 50};
constexpr int kEndless = 99, kPermanent = 100;  // durations that don't count down

bool isOnBody(const TFighter& fighter, Vec2 point) {
    const BaseObject& body = *fighter.body.getObject();
    const float reach = body.getBodyConfigWidth() / 2;
    if (reach > 0 && std::abs(point.x - fighter.GetXY().x) > reach) return false;
    return body.IsPointOnObject(point, EClkCheck_SkipRegMsg);
}

bool isAtFeet(const TFighter& fighter, Vec2 point) {
    const Vec2 offset = point - fighter.GetXY() - fighter.body.getObject()->position();
    return std::abs(offset.x) <= kFootBox.width / 2 && offset.y >= 0 && offset.y <= kFootBox.height;
}

std::vector<int> fightersAt(Vec2 point, bool (*isHit)(const TFighter&, Vec2)) {
    std::vector<int> hit;
    for (const TFighter* fighter : TFighter::all()) {
        const bool seen = fighter->body.getObject() && fighter->Sprite->isVisible() && !fighter->life.deaddelete;
        if (seen && isHit(*fighter, point)) hit.push_back(fighter->sevindex);
    }
    return hit;
}

void DelTouchProc() {
    for (const int index : combat().TouchList) {
        if (const TFighter* fighter = TFighter::Get(index)) vuro::DelTouchProc(fighter->Sprite.get());
    }
}

void ShowFightBtn() {
    std::vector<TouchedFighter> fighters;
    for (const int index : combat().TouchList) {
        if (const TFighter* fighter = TFighter::Get(index)) fighters.push_back({fighter->Name, index});
    }
    const Vec2 began = combat().touchPos;
    const bool inRightHalf = began.x > Director::windowSize().width / 2;
    combatEvents().ShowFightBtn(fighters, began + Vec2{inRightHalf ? -kMenuDistance : kMenuDistance, 0});
}

void CheckShowFightTips(bool tap) {
    CombatState& state = combat();
    if (state.moretouch) return;
    state.moretouch = !tap;
    DelTipsInfo();
    DelTouchProc();
    if (state.TouchList.size() == 1) chooseTouched(state.TouchList.front());
    if (state.TouchList.size() > 1) ShowFightBtn();
}

void CheckTouchBegan(Vec2 point) {
    DelTouchProc();
    CombatState& state = combat();
    state.moretouch = false;
    state.touchPos = point;
    state.TouchList = fightersAt(point, isOnBody);
    for (const int index : state.TouchList) {
        const TFighter& fighter = *TFighter::Get(index);
        AddTouchProc(*fighter.Sprite, {kIndicatorX, fighter.body.getObjectHeight()}, [] { CheckShowFightTips(false); });
    }
}

void onTouchEnded(Vec2 point) {
    CombatState& state = combat();
    if (state.moretouch) return;
    DelTouchProc();
    state.TouchList = fightersAt(point, isOnBody);
    if (state.TouchList.empty()) state.TouchList = fightersAt(point, isAtFeet);
    CheckShowFightTips(true);
}

int roundsLeft(const DamageRecord& status) {
    if (!status.duration || !status.addedRound) return kEndless;
    if (status.duration == kEndless || status.duration == kPermanent) return *status.duration;
    return Value(std::max<int64_t>(int64_t{*status.duration} - combat().bout + *status.addedRound, 0)).toInt();
}

void sendAssist(int index) {
    FightCommand{combat().MeIndex, FCMD_HELPER_COMMAND, index, FightCommand::kNone, FightCommand::kNone}.send();
    combat().selStarFight = false;
    combatEvents().ResetFightJiHuo();
}

std::string_view refusal(const PendingCommand& choice) {
    if (choice->listType == TCombatUI::kCatch) return "该目标不能被捕捉";
    return choice->ItemId == kFirecracker ? "鞭炮不可对年兽头领以外的怪物使用" : "不能选择该目标";
}

void pick(TFighter& fighter) {
    CombatState& state = combat();
    fightTeacher->DeleteFightGuide();
    state.choice.stopAiming();
    const bool restricted = state.bMarry || state.m_iSpecialCombatType == 2 || state.m_iSpecialCombatType == 3;
    if (restricted && state.choice->SkillId.value_or(0) < kFirstAimedSkill) return;
    fighter.marks.showSelect();
    if (!fightTeacher->playsCommand()) combatEvents().SelectPlayer(fighter.sevindex);
}

}  // namespace

void listenToTouches() {
    TouchListener listener;
    listener.began = [](Touch& touch) {
        if (isSecondOfDoubleTap(Tap::now(touch.location))) return false;  // beside a picker, which it has closed
        DelTipsInfo();
        CheckTouchBegan(touch.location);
        return true;
    };
    listener.ended = [](Touch& touch) {
        onTouchEnded(touch.location);
        combatEvents().DelZhenTipsInfo();
    };
    listener.cancelled = [](Touch&) { DelTouchProc(); };
    combat().Layer->addTouchListener(std::move(listener));
}

void chooseTouched(int index) {
    DelTipsInfo();
    if (TFighter::Get(index)) combat().moretouch ? ShowFightTips(index) : SelectFighter(index);
}

void SelectFighter(int index) {
    TFighter* fighter = TFighter::Get(index);
    const CombatState& state = combat();
    if (!fighter) return;
    if (state.selStarFight) return sendAssist(index);
    if (!state.choice.isAiming()) return;
    if (!state.choice.canAimAt(index)) return tell(refusal(state.choice));
    if (fightTeacher->takesTarget()) pick(*fighter);
}

void ShowFightTips(int index) {
    DelTipsInfo();
    const TFighter* fighter = TFighter::Get(index);
    if (!fighter) return cclog("TCombat.ShowFightTips=============actor nil");
    if (fighter->life.deaddelete) return cclog("TCombat.ShowFightTips=============actor deaddelete");
    combatEvents().ShowFightTips(tipInfoOf(*fighter));
}

void DelTipsInfo() { combatEvents().DelTipsInfo(); }

bool CheckTouchActor(int index) { return std::ranges::count(combat().TouchList, index) > 0; }

FighterTipInfo tipInfoOf(const TFighter& fighter) {
    FighterTipInfo info{.index = fighter.sevindex, .side = fighter.nDir, .name = fighter.Name};
    if (!fighter.hide_hp) {
        info.hp = fighter.curhp, info.maxhp = fighter.maxhp;
        info.sp = fighter.cursp, info.maxsp = fighter.maxsp;
    }
    for (const DamageRecord& record : fighter.statuses.status) {
        const int64_t id = record.status.value_or(0);
        const int left = roundsLeft(record);
        const auto same = std::ranges::find(info.status, id, &FighterTipStatus::id);
        if (same == info.status.end()) {
            info.status.push_back({id, record.stacks, left, left, 1, record.cannotDispel});
            continue;
        }
        same->round = std::min(same->round, left);
        same->maxround = std::max(same->maxround, left);
        ++same->cnt;
    }
    return info;
}

void SetCommand(int index, std::string_view text) {
    if (TFighter* fighter = TFighter::Get(index)) fighter->marks.SetCommand(text);
}

void DelAllCommand() {
    for (TFighter* fighter : TFighter::all()) fighter->marks.SetCommand("");
}

void SetJiHuo(std::optional<int> index) {
    if (!index) return;
    DelAllJiHuo();
    if (TFighter* fighter = TFighter::Get(*index)) fighter->marks.showJiHuoSelect();
}

void DelAllJiHuo() {
    for (TFighter* fighter : TFighter::all()) fighter->marks.showJiHuoSelect(true);
}

bool isSpellCanUse(std::optional<int> level, const SkillRow& skill, int64_t sp) {
    const double cost = level ? Func::parseAddtionValue(skill.addtionDesc, *level).value_or(0) : 0;
    if (cost > static_cast<double>(sp)) return false;
    const BattleBegin& fight = combat().begin;
    const bool sparring = fight.mFightExtType == g_FIGHT_TYPE_PVP && fight.mFightType == g_FIGHT_SUBTYPE_QIECHUO;
    return !sparring || skill.itemId <= 0 || BackpackData::getCountByItemId(skill.itemId) > 0;
}

}  // namespace vuro::TCombat
