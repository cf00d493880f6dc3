#include "features/baby/skills/SummonUpSuperSkillUI.h"

#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "engine/widget/Label.h"
#include "features/baby/BabyWidgets.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

std::vector<const PetSuperSkillRow*> raisable() {
    std::vector<const PetSuperSkillRow*> families;
    for (const auto& [id, level] : BabyData::GetData().otherSkills) {
        if (const PetSuperSkillRow* family = PetSuperSkillConf::getDataById(id)) families.push_back(family);
    }
    return families;
}

}  // namespace

SummonUpSuperSkillUI::SummonUpSuperSkillUI() : BabyPage("SummonUpSuperSkillUI") {
    button("btnRaise", [this] { raise(); });
}

void SummonUpSuperSkillUI::AfterCreate() {
    list_ = InitGrid(
        get("listPanel"), &families_, {430, 100}, [] { return makeUnit("BabySuperSkillUnit"); },
        [this](Widget& row, int index) { fillRow(row, index); });
    watchBaby([this] { updateUI(); });
    watchBag([this] { select(selected_); });
    updateUI();
}

void SummonUpSuperSkillUI::BeforeClose() {
    list_ = nullptr;
    selected_ = nullptr;
}

void SummonUpSuperSkillUI::showSample() {
    if (Show()) showList({PetSuperSkillConf::getDataById(80200), PetSuperSkillConf::getDataById(80205)});
}

void SummonUpSuperSkillUI::updateUI() { showList(raisable()); }

void SummonUpSuperSkillUI::showList(std::vector<const PetSuperSkillRow*> families) {
    families_ = std::move(families);
    get("txtNoSkills").setVisible(families_.empty());
    if (std::ranges::count(families_, selected_) == 0) selected_ = families_.empty() ? nullptr : families_.front();
    select(selected_);
}

void SummonUpSuperSkillUI::fillRow(Widget& row, int index) {
    const PetSuperSkillRow& family = *families_[index];
    row.setName(valueToString("skill", family.id));
    showSkillIcon(row, family.id);
    part(row, "txtFrom").setText(SkillsConf::getSkillById(family.id).name);
    part(row, "txtTo").setText(valueToString("可升阶为", family.sName));
    part(row, "imgChosen").setVisible(&family == selected_);
    onTap(row, [this, &family] { select(&family); });
}

void SummonUpSuperSkillUI::select(const PetSuperSkillRow* family) {
    selected_ = family;
    list_->Update();
    get("costPanel").setVisible(family != nullptr);
    if (!family) return;
    const int64_t held = BackpackData::getCountByItemId(family->stuffId);
    showItemWithSources(get("itemPanel"), {.id = family->stuffId});
    setText("itemNameTxt", ItemsConf::getItemsDataByItemId(family->stuffId)->name);
    setText("countTxt", valueToString(held, "/", family->stuffCnt));
    get<Label>("countTxt").setColor(held < family->stuffCnt ? kLackingInk : kGoodInk);
}

void SummonUpSuperSkillUI::raise() {
    if (!selected_) return tell("宝贝还没有可以升阶的技能");
    const auto send = [id = selected_->id] { BabyRequests::raiseToSuperSkill(id); };
    const int64_t missing = selected_->stuffCnt - BackpackData::getCountByItemId(selected_->stuffId);
    if (missing > 0) return Purchase::aotoBuyItemById(selected_->stuffId, int(missing), send);
    ask(valueToString("确定要将", SkillsConf::getSkillById(selected_->id).name, "升阶为", selected_->sName, "吗？"),
        send);
}

}  // namespace vuro
