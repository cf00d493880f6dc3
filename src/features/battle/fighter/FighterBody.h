#pragma once

#include <span>

#include "features/battle/records/DamageRecord.h"
#include "features/battle/records/FighterRecord.h"
#include "world/object/BaseObject.h"

namespace vuro {

class TFighter;
struct BodyRow;

// A fighter's figure: which body it shows, what it wears, its colour and its pose.
class FighterBody {
public:
    struct AttackTime {
        double total = 0, hit = 0;
    };

    explicit FighterBody(TFighter& fighter) : fighter_(fighter) {}

    void Create(const FighterRecord& record, bool bShowFighterEffect);  // dressed, coloured, its actions preloaded
    BaseObject* getObject() const { return pObject.get(); }
    Ref<BaseObject> CopyActor(int opacity = 255) const;  // a look-alike in combat idle; null without a body

    float getObjectHeight() const;  // of the body that it came with
    float shownHeight() const;
    Vec2 centre() const;
    float getAttackLen() const;
    float getUnderAttackLen() const;
    const BodyRow* row() const;
    int classId() const;                            // of the shown body in JobClassConf
    AttackTime GetAttackTime(int atkAction) const;  // 1: casts
    double actionTime(int action) const;

    void IdleNow();
    void AttackObject(int atkAction);  // idles afterwards
    void HurtObject();
    void topple() { pose(EAction_DEAD, BaseObject::kKeep, true); }
    void loop(int action, int dir) { pose(action, dir, false); }
    double DeadObject();  // answers the seconds of the fall

    bool isLyingDown() const;

    void SetRoleScale(int percent);
    void SetColorByIndex(int index);
    void ChangeBody(const DamageRecord& record);           // for the rest of the fight
    void CreateNewFightBody(std::span<const int> bodyid);  // lent by a status: body and hue
    void setNextBody();                                    // that of the first status that lends one, else its own
    void resetBodyHeight();

    int nType = 1000014;  // the 3D body shown
    int64_t defbody = 0;  // that it came with, from 1000000 up
    int64_t oldbody = 0;  // its own: `defbody` until a record changes its shape
    int nObjectType = g_OBJECT_HUMAN, oldtype = g_OBJECT_HUMAN;
    float rolescale = 1;
    int colorhue = 0;
    int cl = 0;  // the hue of a lent body

private:
    void pose(int action, int dir, bool once);
    void wear(int body, bool dressed, int hue = 0);
    void dress(BaseObject& object) const;
    void updateObjectColor(BaseObject& object) const;
    void lend(std::span<const int> bodyid);
    void showChangeEffect();
    float heightOf(int64_t body) const;

    TFighter& fighter_;
    Ref<BaseObject> pObject;
    FighterFeature feature_;
    int weaponbody = 0, pmClothes = 0;
    bool dressed_ = true;
};

}  // namespace vuro
