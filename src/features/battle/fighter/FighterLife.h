#pragma once

#include <functional>

namespace vuro {

class TFighter;

// Death and rebirth.
class FighterLife {
public:
    explicit FighterLife(TFighter& fighter) : fighter_(fighter) {}

    bool isAlive() const { return alive_; }  // by its records, whatever is still being shown

    void expectDeath(bool antifly);  // its record is read; the blow is yet to be shown
    void ShowDead(bool antifly, double delay);
    void SetDeadInfo();     // gone from the field, at once
    void SetDeadAntifly();  // falls on its slot, at once
    void Reborn();
    void hurryRebirth();  // one that waits for the death to end happens now

    bool willdead = false;   // a death is on its way
    bool deadcheck = false;  // counts as dead for the choice of targets
    bool dead = false;
    bool deaddelete = false;  // gone from the field
    bool deadeffect = false;  // a fall is queued
    bool reborn = false;      // a rebirth is queued

private:
    void vanish();
    void dropPending();
    void fall();
    void restore();
    void finishPending();
    void RemoveStatusEffect();

    TFighter& fighter_;
    bool alive_ = true;
    double deathSeconds_ = 0;
    std::function<void()> dying_, rising_;  // what their timers will do
};

}  // namespace vuro
