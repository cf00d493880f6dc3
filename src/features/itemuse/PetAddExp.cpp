#include "features/itemuse/PetAddExp.h"

#include <cmath>

#include "base/Log.h"
#include "config/combat/ExpConf.h"
#include "config/combat/PetsConf.h"
#include "config/names/Vocabulary.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "model/items/BackpackData.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/PetGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr Size kPitch{400, 130};
constexpr float kBarWidth = 240, kLeastBarWidth = 34, kBarHeight = 32, kStillFinger = 10;
constexpr double kRepeatSeconds = 0.3, kCountSeconds = 1;
constexpr Node::Tag kHeadTag = 10001;
constexpr int kGainEffect = 10030;

int levelOf(const PetRecord& pet) { return pet.level.value_or(1); }
int64_t needOf(const PetRecord& pet) { return expConf::getPetMaxExp(levelOf(pet)).value_or(0); }

bool isAtLimit(const PetRecord& pet) {
    const int limit = ObjectManager::myLevel();
    return levelOf(pet) > limit || (levelOf(pet) == limit && pet.exp >= needOf(pet));
}

void drawExperience(Widget& entry, const PetRecord& pet) {
    const int64_t need = needOf(pet);
    const float ratio = pet.exp >= need ? 1 : std::max(0.f, float(pet.exp) / float(need));
    Node& bar = *entry.find("bar");
    bar.setVisible(ratio > 0);
    bar.setSize({std::max(kLeastBarWidth, ratio * kBarWidth), kBarHeight});
    const bool full = pet.exp >= need && isAtLimit(pet);
    entry.find<Widget>("bartxt")->setText(full ? "经验已满" : valueToString(pet.exp, "/", need));
}

void drawPet(Widget& entry, const PetRecord& pet) {
    Label& name = *entry.find<Label>("petname");
    name.setText(pet.starlv > 0 ? valueToString(pet.shownName(), " +", pet.starlv) : pet.shownName());
    if (const auto color = Func::getColorByQuality(pet.quality)) name.setColor(*color);

    Node& holder = *entry.find("shape");
    holder.removeChildren();
    PetGrid* head = holder.add(PetGrid::createMS(pet.id), 0, kHeadTag);
    head->setPosition(holder.size().center());
    head->setStatus(PetGrid::kIdle);
    head->setLv(levelOf(pet));

    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    ImageView& type = *entry.find<ImageView>("typeIcon");
    type.setVisible(row && type.load(numberedImage("godui/pet/petType", row->petType)));
    drawExperience(entry, pet);
}

std::string entryName(int64_t oid) { return valueToString("pet", oid); }

}  // namespace

void PetAddExp::AfterCreate() {
    id_ = 0;
    data_.clear();
    uselist_.clear();
    watch(ObjInfoData::getInstance().changed, [this](int64_t oid) { updatePetInfo(oid); });
}

void PetAddExp::InitData(int64_t itemOid) {
    if (!IsShow()) return;
    id_ = itemOid;
    itemId_ = BackpackData::getItemIdByOid(itemOid);
    std::vector<PetRecord> pets;
    for (const PetRecord* pet : PetInfoData::getInstance().beasts()) pets.push_back(*pet);
    list(std::move(pets));
}

void PetAddExp::sortPetList(std::vector<PetRecord>& pets) {
    std::ranges::stable_sort(pets, std::greater(), [](const PetRecord& pet) {
        return std::tuple(levelOf(pet), pet.exp, pet.quality, pet.starlv);
    });
}

void PetAddExp::list(std::vector<PetRecord> pets) {
    Widget& panel = get("PanelList");
    panel.removeChildren();
    data_ = std::move(pets);
    sortPetList(data_);
    get("txtEmpty").setVisible(data_.empty());
    InitGrid(
        panel, &data_, kPitch, [] { return loadLayout("PetShapeUnit1"); },
        [this](Widget& entry, int index) { fill(entry, data_[index]); });
}

void PetAddExp::fill(Widget& entry, const PetRecord& pet) {
    entry.setName(entryName(pet.oid));
    entry.setTag(pet.id);
    entry.find<Widget>("num")->setText("");
    entry.onTouch([this, oid = pet.oid](Widget& touched, TouchPhase phase) { touch(touched, phase, oid); });
    drawPet(entry, pet);
}

void PetAddExp::touch(Widget& entry, TouchPhase phase, int64_t petOid) {
    const Vec2 moved = entry.touchMovePoint() - entry.touchBeganPoint();
    if (phase == TouchPhase::Moved && std::max(std::abs(moved.x), std::abs(moved.y)) <= kStillFinger) return;
    Widget& panel = get("PanelList");
    panel.stopAllActions();
    const auto use = [this, petOid] { SendPetUseItem(petOid); };
    if (phase == TouchPhase::Began)
        panel.runAction(act::forever(act::sequence({act::delay(kRepeatSeconds), act::call(use)})));
    if (phase == TouchPhase::Ended) use();
}

void PetAddExp::SendPetUseItem(int64_t petOid) {
    const auto refuse = [this](std::string_view why) {
        tell(why);
        get("PanelList").stopAllActions();
    };
    const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(petOid);
    if (pet && isAtLimit(*pet)) return refuse("已经达到等级上限哦");
    if (!pet || id_ == 0) return cclog("PetAddExp: no pet or no item"), refuse("助战数据错误，无法使用经验道具");
    if (BackpackData::getCountByItemOid(id_) <= 0) {
        // Bound and plain ones lie in stacks of their own.
        const int64_t next = BackpackData::getItemOidByIdPos(itemId_, g_ITEM_POSITION_POCKET);
        if (next == 0) return refuse("经验道具已经用完了");
        id_ = next;
    }
    NetSend(C2S_ITEM_USE, valueToString(R"({"oid":)", id_, R"(,"count":1,"targetOid":)", petOid, "}"), kEachTapCounts);
}

void PetAddExp::updatePetInfo(int64_t oid) {
    const auto listed = std::ranges::find(data_, oid, &PetRecord::oid);
    const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(oid);
    if (listed == data_.end() || !pet) return;
    const bool gained = std::pair(levelOf(*pet), pet->exp) > std::pair(levelOf(*listed), listed->exp);
    *listed = *pet;
    if (!gained) return;
    const int count = ++uselist_[oid];
    Widget* entry = GetChild(entryName(oid));
    if (!entry) return;
    drawPet(*entry, *pet);
    Widget& num = *entry->find<Widget>("num");
    num.setText(valueToString("X", count));
    num.stopAllActions();
    num.after(kCountSeconds, [&num] { num.setText(""); });
    entry->find("shape")->child<PetGrid>(kHeadTag)->addEffect(kGainEffect);
}

void PetAddExp::showSample() {
    Show();
    std::vector<PetRecord> pets;
    for (const PetRow& row : PetsConf::data()) {
        const int number = int(pets.size()) + 1;
        if (row.visible && number <= 5)
            pets.push_back(
                {.oid = number, .id = row.id, .level = 5 * number, .exp = 90 * number, .quality = number - 1});
    }
    list(std::move(pets));
}

}  // namespace vuro
