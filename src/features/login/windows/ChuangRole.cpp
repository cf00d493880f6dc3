#include "features/login/windows/ChuangRole.h"

#include <algorithm>

#include "config/combat/JobConf.h"
#include "config/world/roles/CreateBodyConf.h"
#include "engine/widget/ImageView.h"
#include "engine/world/WorldConstants.h"
#include "ui/figure/Figure.h"

namespace vuro {

void ChuangRole::init(int roleBody) {
    const CreateBodyRow* row = CreateBodyConf::getDataById(roleBody);
    if (!row) return;
    roleid = roleBody;
    const FigureLook look = FigureLook::ofRole(row->bodyId);
    if (pp) {
        pp->setLook(look);
        closeEff();
    } else {
        pp = add(makeFigure(look));
        pp->setPosition(chuangjiandata.distance / 2, 20);
    }
    setBmp(roleBody);
}

void ChuangRole::setBmp(int roleBody) {
    if (!bmp) bmp = add(make<ImageView>());
    bmp->load(valueToString("res/newui/login/jobName", jobClassOf(roleBody), ".png"));
}

void ChuangRole::setRoleScale(float carouselScale) {
    if (!pp) return;
    const float scale = carouselScale * 0.8f;
    const int opacity = std::min(static_cast<int>(std::lround(180 * scale)), 255);
    pp->setScale(scale);
    pp->setOpacity(opacity);
    bmp->setScale(scale / 2);
    bmp->setOpacity(opacity);
    bmp->setPosition(chuangjiandata.distance - bmp->width() / 2 + 20 * scale,
                     chuangjiandata.tableViewHeight - bmp->height() - 50);
}

void ChuangRole::showEff() {
    if (pp) pp->setAction(EAction_RUN);
}

void ChuangRole::closeEff() {
    if (pp) pp->setAction(EAction_IDLE);
}

}  // namespace vuro
