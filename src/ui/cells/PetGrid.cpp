#include "ui/cells/PetGrid.h"

#include "config/combat/PetsConf.h"
#include "core/constants/Items.h"
#include "engine/widget/ProgressBar.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/RoleHead.h"
#include "ui/effects/KMEffect.h"

namespace vuro {
namespace {

constexpr int kStandInHead = 1000500;

}  // namespace

Ref<PetGrid> PetGrid::createMS(int id, bool idIsBody) {
    auto cell = make<PetGrid>();
    cell->part("imgBg").setVisible(true);
    auto& head = cell->part<ImageView>("imgIcon");
    head.setVisible(true);
    if (id > 0) loadNumbered(head, "roleIcon/", idIsBody ? id : PetsConf::getBodyid(id), kStandInHead);
    return cell;
}

void PetGrid::setIcon(int petId) {
    if (petId <= 0) {
        setLv(0);
        LoadTextureByImageView(&part<ImageView>("imgIcon"), "godui/base/B_imgitem.png");
        return;
    }
    setBodyId(PetsConf::getBodyid(petId));
}

void PetGrid::setBodyId(int body) {
    auto* head = &part<ImageView>("imgIcon");
    if (body >= 1 && body < 100) {
        RoleHead::create(head, body);
    } else {
        LoadTextureByImageView(head, numberedImage("roleIcon/", body));
    }
}

void PetGrid::setLv(int level) {
    part("PanelLv").setVisible(level > 0);
    if (level > 0) part("txtLv").setText(valueToString(level));
}

void PetGrid::setHpBar(float percent) {
    part("PanelBar").setVisible(true);
    auto& bar = part<ProgressBar>("imgBar");
    bar.setVisible(percent > 0);
    bar.setPercent(percent);
}

void PetGrid::setStatus(int status) {
    part("imgDead").setVisible(status == kDead);
    if (status == kBound) {
        setBind(true);
    } else if (status != kUnchanged && status != kDead) {
        part("imgFight").setVisible(status != kIdle && status != kResting);
    }
}

void PetGrid::setBind(const Value& bound) { part("imgBind").setVisible(bound.toNumber() > 0); }

void PetGrid::setGuiZhongIcon(int precious) { part("imgGZ").setVisible(precious == g_GUI_ZHONG_ITEM); }

void PetGrid::selected(bool on) { part("imgSel").setVisible(on); }

void PetGrid::addEffect(int effectId) {
    Widget& holder = part("PanelBox");
    holder.removeChildren();
    holder.setVisible(true);
    holder.add(KMEffect::create(effectId))->setPosition(holder.size().center());
}

}  // namespace vuro
