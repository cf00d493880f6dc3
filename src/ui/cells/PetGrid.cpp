/*
 * Shows a pet's head, level, bars and marks by switching and filling named parts of its cell.
 * `setInfo` hands a record to the single setters; `setIcon` turns a pet id into a body id, and
 * `setBodyId` picks the picture for it. `checkAdvanced` and `updateUnlockState` both end in
 * `setGrey`, so the later call decides the tint of the head.
 */
#include "ui/cells/PetGrid.h"

#include "config/combat/PetsConf.h"
#include "core/constants/Items.h"
#include "engine/widget/Label.h"
#include "engine/widget/ProgressBar.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/RoleHead.h"
#include "ui/effects/KMEffect.h"

namespace vuro {
namespace {

constexpr int kStandInHead = 1000500;
constexpr Color kGrey{100, 100, 100};

}  // namespace

Ref<PetGrid> PetGrid::createMS(int id, bool idIsBody) {
    auto cell = make<PetGrid>();
    cell->part("imgBg").setVisible(true);
    auto& head = cell->part<ImageView>("imgIcon");
    head.setVisible(true);
    // An id of 0 or less keeps the layout's own picture. A body id skips the lookup in `PetsConf`.
    if (id > 0) loadNumbered(head, "roleIcon/", idIsBody ? id : PetsConf::getBodyid(id), kStandInHead);
    return cell;
}

void PetGrid::setInfo(const PetRecord& record) {
    setIcon(record.id);
    // An absent level or `tr` leaves what the cell showed before, while the bound mark is set from
    // each record.
    if (record.level) setLv(*record.level);
    if (record.tr) setGuiZhongIcon(*record.tr);
    setBind(record.bind);
}

void PetGrid::setIcon(int petId) {
    // An empty slot hides the level and takes a blank picture.
    if (petId <= 0) {
        setLv(0);
        LoadTextureByImageView(&part<ImageView>("imgIcon"), "godui/base/B_imgitem.png");
        return;
    }
    setBodyId(PetsConf::getBodyid(petId));
}

void PetGrid::setBodyId(int body) {
    auto* head = &part<ImageView>("imgIcon");
    // Bodies 1 to 99 are drawn by `RoleHead`; 100, and also 0 or less, go to a numbered file.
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
    // Runs first because `setExpBar` shows the bar; the next line hides it again at 0 percent,
    // while "PanelBar" stays visible.
    setExpBar(percent);
    part("imgBar").setVisible(percent > 0);
}

void PetGrid::setExpBar(float percent) {
    part("PanelBar").setVisible(true);
    auto& bar = part<ProgressBar>("imgBar");
    bar.setVisible(true);
    bar.setPercent(percent);
}

void PetGrid::setStatus(int status) {
    // Set on every call, so any status but `kDead` clears the dead mark. `kBound`, `kUnchanged`
    // and `kDead` leave the fight mark alone; the rest show it, except idle and resting.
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

void PetGrid::setSelChange(std::optional<int> mode) {
    part("PanelSel").setVisible(mode.has_value());
    // An empty optional also differs from 1, so "imgPetSel1" is switched on even without a mode,
    // when "PanelSel" is hidden.
    part("imgPetSel1").setVisible(mode != 1);
    part("imgPetSel2").setVisible(mode == 1);
}

void PetGrid::setGrey(bool grey) { part("imgIcon").setTint(grey ? kGrey : kWhite); }

void PetGrid::checkAdvanced(std::optional<int64_t> oid) {
    const PetRecord* pet = oid ? ObjInfoData::getInstance().getInfoByOid(*oid) : nullptr;
    // Without an oid the head gets its normal colour; with one it stays grey unless a record is
    // found whose `evo` is 1.
    setGrey(oid && !(pet && pet->evo == 1));
}

void PetGrid::updateUnlockState(std::optional<int> petId) {
    setGrey(petId && !PetInfoData::getInstance().checkPetUnlockAbled(*petId));
}

void PetGrid::addEffect(int effectId) {
    Widget& holder = part("PanelBox");
    // Takes away the previous effect, so that only the newest one plays.
    holder.removeChildren();
    holder.setVisible(true);
    holder.add(KMEffect::create(effectId))->setPosition(holder.size().center());
}

void PetGrid::setGridColor(Color color) {
    for (Node* node : look().children()) node->setTint(color);
}

void PetGrid::setPetGridOpacity(int opacity) {
    // The cast gives the list one element type, which its deduction needs.
    for (Widget* widget : {static_cast<Widget*>(this), &part("imgIcon"), &part("imgBg")}) widget->setOpacity(opacity);
}

Label& PetGrid::shownName() {
    auto& label = part<Label>("txtPetName");
    // Every title setter passes here, so even a change of colour or size reveals the name.
    label.setVisible(true);
    return label;
}

void PetGrid::setTitleName(std::string_view text) { shownName().setText(text); }
void PetGrid::setTitleNameFontColor(Color color) { shownName().setColor(color); }
void PetGrid::setTitleNameFontSize(float size) { shownName().setFontSize(size); }
void PetGrid::setTitleNameFontName(std::string_view) { shownName(); }

void PetGrid::setTitleNameOffset(float dx, float dy) {
    Label& label = shownName();
    // The offset adds to the present position: two calls with (5, 0) move the name by 10.
    label.setPosition(label.position() + Vec2(dx, dy));
}

}  // namespace vuro
