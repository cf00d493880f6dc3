#pragma once

#include "ui/tips/BaseUI.h"

namespace vuro {

// A skill's name and description. The next touch anywhere closes it, and still reaches what lies below.
// Nothing in the client uses it.
//
//     auto* tip = parent.add(make<SkillDescTips>());
//     tip->initView();
//     tip->initData(skillId);
class SkillDescTips final : public BaseUI {
public:
    SkillDescTips();

    void initView();
    void initData(int skillId);
    void resetSize(float moreHeight);
    void setUilayoutPos(float x, float y) { uilayout()->setPosition(x, y); }
    void close();

private:
    float grown_ = 0;
};

}  // namespace vuro
