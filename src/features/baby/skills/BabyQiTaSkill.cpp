/*
 * Shows the skills learned from cards beside the cards in the bag that can still teach something,
 * and sends the chosen card to be learned. updateUI rebuilds both lists from the baby and the bag,
 * redraws the grids and ends by dropping the choice, since the chosen card may be gone. Tap
 * handlers therefore hold copies of ids and cards instead of places in the lists.
 */
#include "features/baby/skills/BabyQiTaSkill.h"

#include "base/Log.h"
#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/items/ItemsConf.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/skills/SummonUpSuperSkillUI.h"
#include "model/baby/BabyData.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

constexpr size_t kColumns = 4, kLeastRows = 4;
constexpr float kTipPosition = 470;

// Items without a config row are logged and left out. fillCard relies on this, as it dereferences
// the row of each card without a check.
std::vector<ItemRecord> usableCards() {
    std::vector<ItemRecord> cards;
    for (const auto& [oid, item] : BackpackData::getBackPackData()) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
        if (!row) {
            cclogex("物品表配置错误 id = ", item.id);
        } else if (item.count > 0 && BabyRules::teachesSomethingNew(*row, BabyData::GetData().otherSkills)) {
            cards.push_back(item);
        }
    }
    return cards;
}

bool isPlayerOldEnough() { return OwnPlayer::getInstance().getSelfLevel() >= BabyRules::kSuperSkillLevel; }

}  // namespace

BabyQiTaSkill::BabyQiTaSkill() : BabySkillPage("BabyQiTaSkill", "BabyQiTaSkillDesc") {
    action("jiaPanel", [] { tell("请在上方选择星能卡进行学习"); });
    action("xxBtn", [this] { learn(); });
    action("shengJieBtn", [this] { advance(); });
}

void BabyQiTaSkill::prepare() {
    // The page object keeps its lists from one tree to the next, so they are emptied before the
    // new grids are bound to them.
    skills_.clear();
    cards_.clear();
    // However few skills there are, at least 4 * 4 = 16 slots are drawn, the rest of them empty.
    skillGrid_ = InitGrid(
        get("skillPanel"), [this] { return kColumns * std::max((skills_.size() + 2) / 3, kLeastRows); }, {90, 90},
        [] { return makeUnit("BabyQiTaSkillUnit"); }, [this](Widget& slot, int index) { fillSlot(slot, index); });
    cardList_ = InitGrid(
        get("stuffListPanel"), &cards_, {430, 100}, [] { return makeUnit("BabyQiTaStuffUnit"); },
        [this](Widget& row, int index) { fillCard(row, index); });
}

void BabyQiTaSkill::updateUI() {
    const BabyRecord& baby = BabyData::GetData();
    skills_.clear();
    for (const auto& [id, level] : baby.otherSkills) skills_.push_back(id);
    cards_ = usableCards();
    skillGrid_->Update();
    cardList_->Update();
    get("txtNoCards").setVisible(cards_.empty());
    get("sjLockImg").setVisible(!isPlayerOldEnough() || baby.level < BabyRules::getLearnSkillBabyLevel());
    // Comes after skills_ is filled, because select derives the chance from the number of skills.
    select(std::nullopt);
}

void BabyQiTaSkill::fillSlot(Widget& slot, int index) {
    const bool held = index < std::ssize(skills_);
    slot.setName(valueToString("slot", index + 1));
    part(slot, "imgIcon").setVisible(held);
    // Set both ways for each slot: a slot drawn again without a skill must stop reacting, as the
    // return below leaves its tap handler alone.
    slot.setTouchEnabled(held);
    if (!held) return;
    showSkillIcon(slot, skills_[index]);
    onTap(slot, [id = skills_[index]] {
        showSkillTip(id);
        // Moves the tip, so it has to be shown first.
        UIManager::callUIFunction("SummonBeastSkillTipsUI", "setTipsLayerPosition", kTipPosition);
    });
}

void BabyQiTaSkill::fillCard(Widget& row, int index) {
    const ItemRecord& card = cards_[index];
    const ItemRow& item = *ItemsConf::getItemsDataByItemId(card.id);
    row.setName(valueToString("card", index + 1));
    showItem(part(row, "itemPanel"), card);
    part(row, "nameTxt").setText(item.name);
    part(row, "descTxt").setText(item.desc);
    onTap(row, [this, card] { select(card); });
}

// Redraws the panel for the card, or for none. The chance depends on how many skills the baby
// holds; once the limit is reached, a chosen card shows neither a chance nor descImg.
void BabyQiTaSkill::select(std::optional<ItemRecord> card) {
    selected_ = std::move(card);
    get("stuffItemPanel").setVisible(selected_.has_value());
    get("jiaPanel").setVisible(!selected_);
    const bool full = std::ssize(skills_) >= BabyRules::getMaxOtherSkillNum();
    get("descImg").setVisible(!selected_ || !full);
    if (!selected_) return setText("descLabel", "未知");
    showItemWithSources(get("stuffItemPanel"), *selected_);
    setText("descLabel", full ? "" : valueToString(BabyRules::getLearnOtherSkillRate(skills_.size()), "%"));
}

void BabyQiTaSkill::learn() {
    if (!checkBabyLevel()) return;
    if (!selected_) return tell("请先选择要学习的星能卡");
    // Only the item id is sent, and it is copied here because an update can clear selected_ while
    // the dialog is open.
    const auto send = [id = selected_->id] { BabyRequests::learnFromCard(id); };
    // Asks for consent only if at least one held skill has a row in PetSuperSkillConf, since
    // learning may overwrite it.
    if (std::ranges::none_of(skills_, PetSuperSkillConf::getSuperDataById)) return send();
    ask("学习技能后可能会#red覆盖#white现有的#red超级技能#white，是否继续？", send);
}

// The player's level is checked before the baby's, so a player who fails both sees only the first
// notice.
void BabyQiTaSkill::advance() {
    if (!isPlayerOldEnough()) return tell("50级开放技能升阶功能");
    if (!checkBabyLevel()) return;
    SummonUpSuperSkillUI::getInstance().Show();
}

}  // namespace vuro
