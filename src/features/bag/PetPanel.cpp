#include "features/bag/PetPanel.h"

#include "base/Find.h"
#include "base/Log.h"
#include "config/combat/AbilityConf.h"
#include "config/items/ItemsConf.h"
#include "model/baby/BabyData.h"
#include "model/items/ItemRequests.h"
#include "model/links/Links.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnOid.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/PetGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/tips/AbilityChangeTips.h"
#include "world/registry/UIObjects.h"

namespace vuro {
namespace {

constexpr int kParts = 4, kSimplestCollar = 190001;
constexpr Size kCellPitch{108, 98};
constexpr int kMostPlaces = 200;
constexpr int kBabyLevelLead = 9;  // in the list
constexpr int kHueMode = 1;
constexpr float kPressedScale = 0.98f;
constexpr Vec2 kFloatFrom{200, 250}, kFloatTo{200, 300};
constexpr double kFloatSeconds = 0.5;

std::string slotName(int part) { return valueToString("petZbPanel_", part - 1); }

int partOf(const ItemRecord& piece) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(piece.id);
    return row ? row->subType : 0;
}

Ref<PetGrid> createPetListUnit(const Wearer& wearer) {
    const auto cell = PetGrid::createMS(wearer.id, wearer.baby);
    cell->setLv(wearer.level + (wearer.baby ? kBabyLevelLead : 0));
    cell->setStatus(wearer.isFight ? PetGrid::kFighting : PetGrid::kIdle);
    cell->setGuiZhongIcon(wearer.tr);
    cell->setBind(wearer.bind);
    cell->setTag(wearer.id);
    cell->onTouch([](Widget& touched, TouchPhase phase) {
        if (phase != TouchPhase::Moved) touched.setScale(phase == TouchPhase::Began ? kPressedScale : 1);
    });
    return cell;
}

}  // namespace

PetPanel::PetPanel(BasePage& window, ItemSelection& selection)
    : BaseSubPage("PetPanel"), window_(window), selection_(selection) {}

bool PetPanel::lists(int64_t oid) { return std::ranges::count(Wearer::all(), oid, &Wearer::oid) > 0; }

void PetPanel::AfterCreate() {
    createPetListView();
    onTap(get("avatarLayer"), [this] { openOwnWindow(); });
    for (int part = 1; part <= kParts; ++part)
        get(slotName(part) + "__Image_35").onClick([this, part] { emptySlotTapped(part); });
    watch(PetInfoData::getInstance().recordReplaced, [this](int64_t oid) { updatePetEquipListPanel(oid); });
    watch(BabyData::changed(), [this](const Value&) { updatePetEquipListPanel(ownOid); });
    // A pet's pieces come with its record, the baby's as items of their own.
    watch(BackpackData::events().placeChanged, [this](int pos) {
        if (pos != g_ITEM_POSITION_PET_EQUIP || !selected_ || !selected_->baby) return;
        selected_ = Wearer::of(ownOid);
        setPetEquipListPanel();
    });
}

void PetPanel::BeforeClose() {
    petListData_.clear();
    selected_ = beforePetValueTb_ = std::nullopt;
    petOffAbilityData_.clear();
}

void PetPanel::createPetListView() {
    petListData_ = Wearer::all();
    const auto places = [this] {
        return std::max(std::min(PetInfoData::getInstance().g_PET_STORE_SIZE, kMostPlaces), int(petListData_.size()));
    };
    TableViewWrap* const list = InitNodeGrid(
        get("roleListLayer"), places, kCellPitch, [] { return make<Node>(kCellPitch); },
        [this](Node& place, int index) { fillCell(place, index); });
    const auto redraw = [this, list] {
        petListData_ = Wearer::all();
        list->Update();
    };
    watch(PetInfoData::getInstance().listChanged, redraw);
    watch(PetInfoData::getInstance().recordReplaced, [redraw](int64_t) { redraw(); });
}

void PetPanel::fillCell(Node& place, size_t index) {
    place.removeChildren();
    const bool taken = index < petListData_.size();
    PetGrid* cell = place.add(taken ? createPetListUnit(petListData_[index]) : PetGrid::createMS(0), 0,
                              valueToString("pet", index + 1));
    cell->setPosition(kCellPitch.center());
    if (!taken) return SetChildNodeVisible(cell, "imgIcon", false);
    const int64_t oid = petListData_[index].oid;
    const auto drawFrame = [this, cell, oid] { cell->selected(selected_ && selected_->oid == oid); };
    drawFrame();
    cell->hold(selectionChanged_.subscribe(drawFrame));
    cell->onClick([this, oid] { setSelectedPet(oid); });
}

void PetPanel::setSelectedPet(int64_t oid) {
    selected_ = Wearer::of(oid);
    selectionChanged_();
    setPetInfo();
    setPetEquipListPanel();
}

void PetPanel::updatePetEquipListPanel(int64_t oid) {
    if (!selected_ || selected_->oid != oid) return;
    setSelectedPet(oid);
    showPetAbilityChangeTips();
}

void PetPanel::setPetInfo() {
    const Wearer shown = selected_.value_or(Wearer());
    setText("petname", shown.name);
    setText("degreeTxt", shown.degree);
    setText("lvTxt", shown.level);
    Widget& stage = get("avatarLayer");
    stage.removeChildren();
    BaseObject* figure = shown.body > 0 ? ObjectMng::createUIObject(&stage, shown.body) : nullptr;
    if (!figure) return;
    figure->setPosition(stage.width() / 2, 0);
    BaseObject::setUIObject(figure, true);
    if (shown.cl != 0) figure->setObjectColorInfo(kHueMode, shown.cl);
}

void PetPanel::setPetEquipListPanel() {
    const ItemList pieces = selected_ ? selected_->equip : ItemList();
    for (const ItemRecord& piece : pieces) BackpackData::keepPetEquip(piece);
    for (int part = 1; part <= kParts; ++part)
        showWornPiece(get(slotName(part)), findEntry(pieces, part, partOf), selection_);
}

void PetPanel::emptySlotTapped(int part) {
    if (!selected_) return;
    if (std::ranges::count(BackpackData::getItemListByItemType(g_ITEM_TYPE_PET_EQUIP), part, partOf) > 0)
        return tell("请点击背包里的召唤兽装备进行穿戴");
    const int needed = ItemsConf::getItemsDataByItemId(kSimplestCollar)->level;
    if (OwnPlayer::getInstance().getSelfLevel() < needed) return tell(valueToString(needed, "级才能锻造召唤兽装备"));
    TipsLayer::Instance().showWarning("是否前往炼妖师处进行召唤兽装备锻造？", [this] {
        window_.Close(0.1);
        UIManager::closeUI("BabyProperty");  // the bag may stand on it, and the way leads over the map
        FuncKey::goTo("npc_140603");
    });
}

void PetPanel::openOwnWindow() {
    if (!selected_) return;
    window_.Close(0.01);
    if (selected_->baby) return void(UIManager::callUIFunction("BabyProperty", "Show"));
    UIManager::callUIFunction("SummonBeastUI", "showTab", 1, 1, selected_->oid);
}

void PetPanel::wieldPetEquip(const ItemRecord& record) {
    const auto wearer = selected_ ? Wearer::of(selected_->oid) : std::nullopt;
    if (!wearer) return tell("请先选中召唤兽");
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    if (!row) return cclogex("wieldPetEquip: no item ", record.id);
    if (row->level > wearer->level) return tell(wearer->baby ? "主角等级不足" : "召唤兽等级不足");
    beforePetValueTb_ = wearer;
    ItemRequests::wearOnPet(record.oid, wearer->baby ? 0 : wearer->oid);
}

void PetPanel::showPetAbilityChangeTips() {
    if (!selected_ || !beforePetValueTb_ || beforePetValueTb_->oid != selected_->oid) return;
    const bool floating = !petOffAbilityData_.empty();
    const auto abilityKeyTb = AbilityKeysConf::getTbData();
    for (size_t index = 0; index < abilityKeyTb.size(); ++index) {
        const double change = selected_->attributes[index] - beforePetValueTb_->attributes[index];
        if (change != 0 && abilityKeyTb[index].show == 1)
            petOffAbilityData_.push_back({abilityKeyTb[index].name, change});
    }
    beforePetValueTb_.reset();
    if (!floating) setPetAbilityTips();
}

void PetPanel::setPetAbilityTips() {
    if (petOffAbilityData_.empty()) return;
    const auto [name, value] = petOffAbilityData_.front();
    Node* label = bg()->add(AbilityChangeTips::createLabel(name, value), 1, "txtChange");
    label->setPosition(kFloatFrom);
    const auto next = [this, label] {
        label->remove();
        petOffAbilityData_.pop_front();
        setPetAbilityTips();
    };
    label->runAction(act::sequence({act::moveTo(kFloatSeconds, kFloatTo), act::delay(kFloatSeconds), act::call(next)}));
}

}  // namespace vuro
