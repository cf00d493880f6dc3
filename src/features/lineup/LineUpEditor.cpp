#include "features/lineup/LineUpEditor.h"

#include <algorithm>
#include <utility>

#include "config/combat/JobConf.h"
#include "config/combat/PetsConf.h"
#include "core/state/Observer.h"
#include "engine/Tap.h"
#include "engine/widget/ImageView.h"
#include "features/battle/results/CampData.h"
#include "features/lineup/StarGeneralInfoUI.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/PetGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"
#include "ui/page/Tabs.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

constexpr int kSlots = std::tuple_size_v<AssistantSlots>, kMostStars = 5, kMostPetCells = 200;
constexpr Size kHealthBar{64, 9};
constexpr float kSlotPitch = 112, kPressedScale = 0.9f;

void drawHealth(Node& row, double percent) {
    Node& bar = *row.find("hpBar");
    bar.setVisible(percent > 0);
    bar.setSize({kHealthBar.width * float(percent) / 100, kHealthBar.height});
}

}  // namespace

LineUpEditor::LineUpEditor(std::string name, Kind kind) : BasePage(std::move(name)), kind_(kind) {
    setLayout("StarGeneralAssistUI2");
    button("saveBtn", [this] { Close(); });
    for (const int number : {2, 3, 4, 5, 6, 12}) {
        button(valueToString("petTypeBtn", number),
               [this](Widget& tab) { filterBy(tab.tag() == jobType_ ? 0 : int(tab.tag())); });
    }
}

void LineUpEditor::ShowDataUI() {
    // Who has left while the player edited is still shown; the server knows who takes his place.
    const std::vector<Assistant> serving = listAssistants(0, false);
    holdsList_ &= std::ranges::all_of(fightList, [&serving](int64_t oid) {
        return oid == 0 || std::ranges::count(serving, oid, &Assistant::oid) > 0;
    });
    holdsList_ &= petOid == 0 || PetInfoData::getInstance().isInMyPetPackage(petOid);
    if (!holdsList_ || kind_ == Kind::Camp) request();
    isCallbackShow = !holdsList_;
    openWhenTold_ = unlessAnotherOpens([this] { Show(); });
    if (holdsList_) Show();
}

void LineUpEditor::showSample() {
    const auto generals = listAssistants(0, false);
    for (size_t slot = 0; slot + 1 < fightList.size() && slot < generals.size(); ++slot)
        fightList[slot] = generals[slot].oid;
    petOid = PetInfoData::getInstance().g_PET_FIGHT_OID();
    if (showsHealth()) CampData::getInstance().setPetHpData(Value::table({{petOid, 900}}));
    Show();
}

void LineUpEditor::receive(const Value& pet, const Value& slots) {
    if (bChange) return;  // it was asked for before the player's edits
    petOid = pet.toInt64();
    for (int slot = 1; slot <= kSlots; ++slot) fightList[slot - 1] = std::max<int64_t>(slots[slot].toInt64(), 0);
    holdsList_ = slots.length() > 0;
    if (std::exchange(isCallbackShow, false)) {
        openWhenTold_();
    } else if (IsShow() && kind_ == Kind::Camp) {
        redraw();
    }
}

void LineUpEditor::AfterCreate() {
    isCallbackShow = false;
    LineIndexJ = jobType_ = 0;
    cellData.clear();
    listPets();
    assistantView_ = InitGrid(get("starListLayer"), &cellData, get("PanelUnit1"),
                              [this](Widget& item, int index) { fillAssistant(item, cellData[index]); });
    petView_ = InitGrid(get("petListLayer"), &petCellData, get("PanelUnit3"),
                        [this](Widget& item, int index) { fillPet(item, petCellData[index]); });
    makeSlots();
    watch(CampData::getInstance().changed, [this] { redraw(); });
    redraw();
}

void LineUpEditor::BeforeClose() {
    StarGeneralInfoUI::getInstance().Close();
    bChange = false;
}

void LineUpEditor::Reset() {
    fightList = {};
    petOid = 0;
    holdsList_ = bChange = isCallbackShow = false;
}

void LineUpEditor::changed() {
    bChange = true;
    std::string slots;
    for (const int64_t oid : fightList) slots += valueToString(slots.empty() ? "[" : ",", oid);
    save(slots + "]", petOid);
    LineIndexJ = 0;
    redraw();
}

void LineUpEditor::redraw() {
    if (!IsShow()) return;
    cellData = listAssistants(jobType_, showsHealth());
    selectSlot(LineIndexJ);
    petView_->Update();
}

int LineUpEditor::getStarIndex() const {
    const auto empty = std::ranges::find(fightList, 0);
    return empty == fightList.end() ? 0 : int(empty - fightList.begin()) + 1;
}

bool LineUpEditor::checkInFightList(int64_t oid) const { return oid > 0 && std::ranges::count(fightList, oid) > 0; }

void LineUpEditor::selStarInfo(int64_t oid, bool inLineUp) {
    if (oid <= 0) return;
    if (inLineUp) {
        std::ranges::replace(fightList, oid, 0);
    } else if (checkFourStarGeneral()) {
        return tell("最多出战4个助战");
    } else if (!checkInFightList(oid)) {
        fightList[getStarIndex() - 1] = oid;
    }
    StarGeneralInfoUI::getInstance().Close();
    changed();
}

// The assistants

void LineUpEditor::filterBy(int jobType) {
    jobType_ = jobType;
    selectTab(get("tabs").children(), jobType);
    redraw();
    assistantView_->jumpToTop();
}

void LineUpEditor::updateCellData() {
    if (!IsShow()) return;
    get("noAssistants").setVisible(cellData.empty());
    assistantView_->Update();
}

void LineUpEditor::fillAssistant(Widget& row, const Assistant& assistant) {
    const StarGeneralRow& general = *assistant.row;
    const bool isFight = checkInFightList(assistant.oid);
    const JobNameRow* job = JobNameConf::getJobName(general.job);
    row.setName(valueToString("general", general.id));
    row.find<ImageView>("icon")->loadOrStandIn(headImageOf(general));
    row.find<ImageView>("petType")->loadOrStandIn(valueToString("godui/pet/petType", general.job, ".png"));
    row.find<Widget>("petTypeTxt")->setText(job ? job->name : "");
    row.find<Widget>("level")->setText(valueToString("Lv.", OwnPlayer::getInstance().getSelfLevel()));
    row.find<Widget>("name")->setText(general.name);
    row.find<Widget>("term")->setText(assistant.term);
    row.find("fight")->setVisible(isFight && !assistant.isDead);
    row.find("dead")->setVisible(assistant.isDead);
    row.find("up")->setVisible(!isFight && LineIndexJ > 0);
    for (int star = 1; star <= kMostStars; ++star)
        row.find(valueToString("star", star))->setVisible(star <= general.star);
    row.find("barBg")->setVisible(showsHealth());
    drawHealth(row, showsHealth() ? CampData::getInstance().getPetHpPercentByPetId(assistant.oid) : 0);
    row.onClick([this, assistant] { tapAssistant(Assistant(assistant)); });
}

void LineUpEditor::tapAssistant(const Assistant& assistant) {
    if (bGMCamera || assistant.oid <= 0) return;
    const bool isFight = checkInFightList(assistant.oid);
    if (LineIndexJ == 0) {
        StarGeneralInfoUI::getInstance().showById(assistant.row->id, true, assistant.oid, isFight);
        return StarGeneralInfoUI::getInstance().answerTo(*this);
    }
    if (isFight) return tell("该助战已出战");
    fightList[LineIndexJ - 1] = assistant.oid;
    changed();
}

// The slots

void LineUpEditor::makeSlots() {
    for (int slot = 1; slot <= kSlots; ++slot) {
        const std::string name = valueToString("slot", slot);
        get("slotLayer").add(shownCopy(get("PanelUnit2")), 0, name)->setPosition(kSlotPitch * float(slot - 1), 0);
        button(name, [this, slot] { selectSlot(slot == LineIndexJ ? 0 : slot); });
        button(name + "__btnDel", [this, slot] {
            std::ranges::replace(fightList, int64_t{fightList[slot - 1]}, 0);
            changed();
        });
        button(name + "__PanelMask", [this, slot] {
            if (LineIndexJ > 0) std::swap(fightList[LineIndexJ - 1], fightList[slot - 1]);
            changed();
        });
    }
}

void LineUpEditor::selectSlot(int slot) {
    LineIndexJ = slot;
    for (int each = 1; each <= kSlots; ++each) drawSlot(each);
    updateCellData();
}

void LineUpEditor::drawSlot(int slot) {
    Node& node = get(valueToString("slot", slot));
    const StarGeneralRow* general = generalOfOid(fightList[slot - 1]);
    const bool filled = fightList[slot - 1] > 0, selected = slot == LineIndexJ;
    const bool isTarget = LineIndexJ > 0 && !selected && (filled || fightList[LineIndexJ - 1] > 0);
    ImageView& icon = *node.find<ImageView>("imgIcon");
    icon.setVisible(general != nullptr);
    if (general) icon.loadOrStandIn(headImageOf(*general));
    node.find("btnAdd")->setVisible(!filled && !isTarget);
    node.find("imgSel")->setVisible(selected);
    node.find("btnDel")->setVisible(selected && filled);
    node.find("PanelMask")->setVisible(isTarget);
}

// The pets

void LineUpEditor::listPets() {
    const PetInfoData& pets = PetInfoData::getInstance();
    petCellData.clear();
    for (const PetRecord* pet : pets.beasts()) {
        const PetRow* row = PetsConf::getPetsDataByPetId(pet->id);
        if (row && row->visible) petCellData.push_back(pet->oid);
    }
    petCellData.resize(std::max(petCellData.size(), size_t(std::clamp(pets.g_PET_STORE_SIZE, 0, kMostPetCells))));
}

void LineUpEditor::fillPet(Widget& holder, int64_t oid) {
    const PetRecord* pet = PetInfoData::getInstance().getInfoByOid(oid);
    holder.removeChildren();
    holder.setName(valueToString("pet", oid));
    PetGrid& cell = *holder.add(PetGrid::createMS(0));
    const float scale = holder.width() / cell.PetUnitInitW;
    cell.setScale(scale);
    cell.setPosition(holder.size().center());
    cell.setIcon(pet ? pet->id : 0);
    holder.setTouchEnabled(false);
    if (!pet) return SetChildNodeVisible(&cell, "imgIcon", false);

    const CampData& camp = CampData::getInstance();
    cell.setLv(pet->level.value_or(0));
    cell.setBind(pet->bind == 1);
    if (showsHealth()) cell.setHpBar(float(camp.getPetHpPercentByPetId(oid)));
    const bool isDead = showsHealth() && camp.isPetDead(oid);
    cell.setStatus(oid == petOid ? PetGrid::kFighting : PetGrid::kIdle);
    if (isDead) cell.setStatus(PetGrid::kDead);
    holder.onTouch([this, oid, scale, shown = Weak<Node>(&cell)](Widget&, TouchPhase phase) {
        const bool held = phase == TouchPhase::Began || phase == TouchPhase::Moved;
        if (shown) shown->setScale(held ? scale * kPressedScale : scale);
        if (phase == TouchPhase::Ended) tapPet(oid);
    });
}

void LineUpEditor::tapPet(int64_t oid) {
    if (oid != petOid && showsHealth() && CampData::getInstance().isPetDead(oid))
        return tell("该召唤兽已死亡,无法出战");
    lastTapCountsOnce = true;  // or a double tap would send the pet in and out again
    petOid = oid == petOid ? 0 : oid;
    changed();
}

}  // namespace vuro
