#pragma once

#include "config/combat/MonsterEntryConf.h"
#include "ui/cells/BaseCell.h"

namespace vuro {

// A monster's head; a boss's is larger and carries a badge. When touchable, it opens the monster tip.
class MonsterGrid final : public BaseCell {
public:
    static Ref<MonsterGrid> create(int monsterId, bool touchable = false);
    MonsterGrid();

    void setMonsterId(int id, bool touchable = false);  // an id without a row is taken for a body
    void setBodyId(int body, int quality = 0, int star = 0, const MonsterRow* row = nullptr);
    void setQuality(int newQuality) { quality = newQuality; }

    int monsterId = 0, quality = 0;

private:
    Ref<Node> cloneSelf() const override { return make<MonsterGrid>(*this); }
    static void onTipTouch(Widget& back, TouchPhase phase);
};

}  // namespace vuro
