#pragma once

#include "features/battle/fighter/ActionQueue.h"

namespace vuro {

struct SkillRow;

struct RushOptions {
    bool instant = false;
    TFighter* mover = nullptr;  // another fighter, who covers the target
    float reachFactor = 1;
};
struct RushTimes {
    double rush = 0, back = 0;
};
struct RushBackOptions {
    double speed = 0;           // seconds for 100 points; 0 is the usual
    TFighter* mover = nullptr;  // another fighter, moved from this one's queue
    bool waits = true;          // the queue for the move
};
struct AttackTimes {
    double hit = 0, total = 0, rest = 0;
};

// A fighter's ways over the field, its blows and its flinches. What answers a time is queued on its `actList`, and the
// caller starts that.
class FighterMoves {
public:
    explicit FighterMoves(TFighter& fighter) : fighter_(fighter) {}

    static double GetMoveTime(double speed, Vec2 from, Vec2 to);

    RushTimes Rush2Target(const TFighter* target, const RushOptions& options = {});
    double RushBack(Vec2 to, Vec2 from, const RushBackOptions& options = {});
    double CatchBack(Vec2 home, Vec2 from, const TFighter& caught, std::function<void()> whenBack, double extra = 0,
                     double speed = 0);
    void FightIdle();

    // A dash to beside the target, for which the queue doesn't wait; and at once, which answers its seconds.
    void AtackSeq(double rush, const TFighter& target);
    double RushAction(Vec2 to, double seconds);
    void AttackRush();  // strikes over and over, until something else begins

    AttackTimes attackTimes(const SkillRow& skill) const;
    AttackTimes Attack_1(const SkillRow& skill, std::optional<Vec2> home = {});  // walks to `home` after the blow
    void growFor(int followers);  // starts in 0.5 s and takes as long; it shrinks again after its blow

    // Answers when the hurt ends, 0 for none. Hits count from 1.
    double Hurt(ActionStep& step, const SkillRow* skill, int hit, double delay);
    void HurtBack(ActionStep& step, double delay);
    double ShowDodge(ActionStep& step);
    double zoomTo(ActionStep& step, int place);  // the place is its own at once

    Vec2 standsAt() const;  // for whoever comes at it: its slot, unless it waits where it has struck
    void stop();
    void standAtHome();  // at once, forgetting rush, cover and hurt

    bool moveflag = false;    // away from its place
    bool hurtStatus = false;  // it flinches
    bool powerMe = false;     // it covers another
    bool fScale = false;      // grown for an attack with followers
    // A way back that waits for the next result: its end and its start.
    std::optional<Vec2> mRushBackPos, mRushBackPos1;
    bool mSkipHurtEndPos = false;

private:
    Action wayHome(double seconds, Vec2 to);
    void run(const Action& move);  // a fighter makes one move at a time
    void AttackBack(double seconds, Vec2 to);
    void strike(int atkAction, std::optional<Vec2> home);
    void resize(const Action& change);
    void flinch(bool flashes);
    void HurtEndCB();

    TFighter& fighter_;
};

void HurtStatusCB(const Node& node);  // the fighter of that node stops flinching

}  // namespace vuro
