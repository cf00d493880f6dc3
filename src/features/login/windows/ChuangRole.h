#pragma once

#include "engine/widget/Panel.h"

namespace vuro {

class Figure;
class ImageView;

struct RoleCarousel {
    float distance = 0;  // from one item to the next
    float tableViewHeight = 0;
};
inline RoleCarousel chuangjiandata;

// One item of the role creation's carousel: a role body with the name of its job.
class ChuangRole final : public Panel {
public:
    ChuangRole() : Panel({100, 100}) {}

    void init(int roleBody);  // again for another body
    void setRoleScale(float carouselScale);
    void showEff();   // runs
    void closeEff();  // stands

    int roleid = 0;
    Figure* pp = nullptr;
    ImageView* bmp = nullptr;

private:
    void setBmp(int roleBody);
};

}  // namespace vuro
