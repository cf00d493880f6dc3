#pragma once

#include "engine/widget/Panel.h"
#include "features/battle/fight/CombatEvents.h"

namespace vuro {

struct PeerlessTipInfo {
    std::optional<int> icon;
    std::string name;  // markup, as is the description
    std::optional<int> count, skilllv;
    std::string desc;
};

// One small pop-up over the fight, which one of its builders fills once.
class fighterTips final : public Node {
public:
    fighterTips();

    void CreateButton(const std::vector<TouchedFighter>& fighters);  // tells those apart who overlap
    float CreateZhenTips(int side);                                  // answers the height of its text
    void CreateWsTips(const PeerlessTipInfo& info);                  // hangs below the node
    void CreateTips(const FighterTipInfo& info);

    Widget* bg = nullptr;

private:
    Widget& addBox(Size size);
    Widget& adopt(const Ref<Widget>& box, Vec2 anchor);
};

}  // namespace vuro
