#include "features/growth/EquipUpStarUI.h"

#include "base/Find.h"
#include "config/items/ItemsConf.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "features/bag/parts/Samples.h"
#include "features/purchase/Purchase.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/items/ItemRequests.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

constexpr Color kGoodInk = Color::rgb(0x23792F), kLackingInk = Color::rgb(0xB23222);

const StarUpRow* nextStep(const ItemRecord& piece) {
    return EquipShengXingConf::getDataByType(piece.id, piece.quality, piece.esra + 1);
}

bool hasStones(const ItemRecord& piece) {
    const StarUpRow* step = nextStep(piece);
    return step && BackpackData::getCountByItemId(step->stuffId) >= step->stuffCnt;
}

std::string_view stateOf(const ItemRecord& piece) {
    if (nextStep(piece)) return isWornByRole(piece.pos) ? "已装备" : "背包中";
    return piece.esra >= g_EQUIP_MAX_STAR ? "已达到最高星级" : "需60级以上的优良装备";
}

ItemGrid& showCell(Widget& holder, const ItemRecord& item) {
    holder.removeChildren();
    ItemGrid* cell = holder.add(ItemGrid::createMS());
    cell->setRecord(item);
    cell->setGridSize(holder.width(), holder.width());
    cell->setPosition(holder.size().center());
    return *cell;
}

void showAmount(Widget& label, int64_t held, int64_t needed) {
    label.setText(valueToString(held, "/", needed));
    static_cast<Label&>(label).setColor(held < needed ? kLackingInk : kGoodInk);
}

}  // namespace

EquipUpStarUI::EquipUpStarUI() : Page("EquipUpStarUI") {
    setCellTip(CellTip::SourceOrPiece);
    button("btnRaise", [this] { raise(selectedOid_); });
}

void EquipUpStarUI::showUI() {
    if (GameFunctionOpen::checkOpenEquipUpStar(true)) Show();
}

void EquipUpStarUI::showPiece(int64_t oid) {
    showUI();
    if (!IsShow() || !pieceOf(oid)) return;
    select(oid);
    SetMTVContentOffsetByIndex(list_, int(pieceOf(oid) - pieces_.data()) + 1);
}

void EquipUpStarUI::showSample() {
    Samples::fillBag();
    Show();
}

void EquipUpStarUI::AfterCreate() {
    selectedOid_ = 0;
    list_ = InitGrid(
        get("listPanel"), &pieces_, {400, 96}, [] { return loadLayout("growth/StarPieceUnit"); },
        [this](Widget& row, int index) { fillRow(row, index); });
    watch(BackpackData::events().changed, [this] { redraw(); });
    watch(OwnPlayer::getInstance().coinsChanged, [this] { select(selectedOid_); });
    redraw();
}

const BackpackData::Candidate* EquipUpStarUI::pieceOf(int64_t oid) const {
    return findEntry(pieces_, oid, &BackpackData::Candidate::oid);
}

void EquipUpStarUI::updateUI() {
    if (IsShow()) redraw();
}

void EquipUpStarUI::redraw() {
    pieces_ = BackpackData::getUpStarEquipList().list;
    setChildWidgetVisible("txtNoPieces", pieces_.empty());
    if (pieceOf(selectedOid_) || pieces_.empty()) return select(selectedOid_);
    const auto ready = std::ranges::find_if(pieces_, hasStones);
    select((ready == pieces_.end() ? pieces_.front() : *ready).oid);
}

void EquipUpStarUI::fillRow(Widget& row, int index) {
    const BackpackData::Candidate& piece = pieces_[index];
    row.setName(valueToString("piece", index + 1));
    showCell(*row.find<Widget>("itemPanel"), piece);
    row.find<Widget>("txtName")->setText(BackpackData::titleOf(piece));
    row.find<Widget>("txtState")->setText(stateOf(piece));
    row.find("imgChosen")->setVisible(piece.oid == selectedOid_);
    onTap(row, [this, oid = piece.oid] { select(oid); });
}

void EquipUpStarUI::select(int64_t oid) {
    selectedOid_ = oid;
    list_->Update();
    const BackpackData::Candidate* piece = pieceOf(oid);
    const StarUpRow* step = piece ? nextStep(*piece) : nullptr;
    setChildWidgetVisible("stepPanel", step != nullptr);
    setChildWidgetVisible("txtNoStep", piece && !step);
    if (!step) return piece ? setText("txtNoStep", stateOf(*piece)) : void();

    setText("txtStars", valueToString(BackpackData::titleOf(*piece), " 升至 +", step->starLv));
    setText("txtGain", valueToString("装备属性 +", step->starRate, "%"));
    setText("txtRate", valueToString("成功率 ", step->upRate, "%"));
    showCell(get("stuffPanel"), {.id = step->stuffId}).setTouchEnabled(true);
    setText("txtStuff", ItemsConf::getItemsDataByItemId(step->stuffId)->name);
    showAmount(get("txtStuffCount"), BackpackData::getCountByItemId(step->stuffId), step->stuffCnt);
    setText("txtMoney", valueToString("银两 ", step->stuffMoney));
}

void EquipUpStarUI::raise(int64_t oid) {
    const BackpackData::Candidate* piece = IsShow() ? pieceOf(oid) : nullptr;
    const StarUpRow* step = piece ? nextStep(*piece) : nullptr;
    if (!step) return tell("请先选择一件可以升星的装备");
    const auto goOn = [this, oid] { raise(oid); };
    const int64_t missing = step->stuffCnt - BackpackData::getCountByItemId(step->stuffId);
    if (missing > 0) return Purchase::aotoBuyItemById(step->stuffId, int(missing), goOn);
    const int64_t owed = step->stuffMoney - OwnPlayer::getInstance().getSelfMoney();
    owed > 0 ? Purchase::autoExchangeMoney(owed, goOn) : ItemRequests::raiseStar(oid);
}

}  // namespace vuro
