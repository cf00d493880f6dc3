#pragma once

#include "features/battle/fighter/FighterBars.h"
#include "features/battle/fighter/FighterBody.h"
#include "features/battle/fighter/FighterClones.h"
#include "features/battle/fighter/FighterLife.h"
#include "features/battle/fighter/FighterMarks.h"
#include "features/battle/fighter/FighterMoves.h"
#include "features/battle/fighter/FighterStatuses.h"
#include "features/battle/fighter/RecordLedger.h"
#include "features/battle/records/Actor.h"

namespace vuro {

// One fighter on the field, made by Actor::New<TFighter>(server index). All its times are seconds at rate 1.
// What it shows of skills and records is in SkillEffects.h, FighterPops.h, DamageDisplay.h and HurtSequences.h.
class TFighter final : public Actor {
public:
    static constexpr int kBackOrder = -1000, kFrontOrder = 1000;

    explicit TFighter(int serverIndex);

    static TFighter* Get(int serverIndex) { return Actor::Get<TFighter>(serverIndex); }
    static std::vector<TFighter*> all() { return actorList<TFighter>(); }
    static void settleAll();  // every record that was handed out takes effect now; for the end of a round

    // Takes place, name, body, bars and ids from the record. Its state on arrival is the caller's.
    void Create(const FighterRecord& record, bool bShowFighterEffect);
    void beginAction();  // before a new one is queued: what is left of the last takes effect, unseen
    void SetAnchor(Vec2 anchor) override;
    void setPlace(int place);  // within its side, from 1; it doesn't move
    Vec2 GetDefalutXY() const;
    bool isOnOtherSide() const { return nDir == OTHER_SIDE; }
    int oppositeSide() const { return nDir == MY_SIDE ? OTHER_SIDE : MY_SIDE; }

    // Timers outlast the stopping of its moves, but not the fighter. One of a kind replaces the other.
    enum class Timer { Any, Pose, Death, Rebirth, Size };
    void after(double seconds, std::function<void()> call, Timer kind = Timer::Any);
    void cancel(Timer kind);

    int sevindex;
    int nDir = MY_SIDE;
    int index = 1;                  // its slot
    int loc = 1, basePosIndex = 1;  // its place within the side
    int initPosIndex = -1;
    std::string Name;
    std::optional<int> objectType;
    int level = 1, pm = 0;
    int64_t monsterid = 0, charid = 0;
    std::optional<int64_t> teamId;
    int64_t curhp = 0, maxhp = 0, cursp = 0, maxsp = 0;  // written through `bars`; a maximum of 0 is unknown
    bool hide_hp = false;
    int wushuang = 0, wushuanglv = 0;  // its peerless skill; 0 for none

    Node &effectbgSprite, &roleSprite, &auraSprite;
    ActionQueue& actList;

    FighterBody body{*this};
    FighterBars bars{*this};
    FighterMarks marks{*this};
    FighterMoves moves{*this};
    FighterStatuses statuses{*this};
    FighterLife life{*this};
    FighterClones clones{*this};
    RecordLedger ledger{*this};

private:
    Node& addLayer(int order);
};

}  // namespace vuro
