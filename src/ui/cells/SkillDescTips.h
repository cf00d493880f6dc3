#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

// A skill's name and description. The next touch anywhere closes it, and still reaches what lies below.
//
//     auto* tip = parent.add(make<SkillDescTips>());
//     tip->initView();
//     tip->initData(skillId);
class SkillDescTips final : public Widget {
public:
    SkillDescTips();  // throws when its layout can't be read

    void initView();
    void initData(int skillId);
    void resetSize(float moreHeight);
    void setUilayoutPos(float x, float y) { uilayout_->setPosition(x, y); }
    void close();

private:
    Widget* uilayout_;
    float grown_ = 0;
};

}  // namespace vuro
