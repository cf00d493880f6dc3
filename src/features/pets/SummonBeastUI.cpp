#include "features/pets/SummonBeastUI.h"

#include "config/combat/PetsConf.h"
#include "config/items/ItemsConf.h"
#include "core/func/RichEscape.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ListView.h"
#include "features/pets/PetCard.h"
#include "features/pets/PetHandIn.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/cells/PetGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/OpenBy.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

PetInfoData& pets() { return PetInfoData::getInstance(); }

bool fights(const PetRecord& pet) { return pet.oid == pets().g_PET_FIGHT_OID(); }
bool walksWithMe(const PetRecord& pet) { return pet.oid == ObjectMng::getMyPetOid(); }

std::string titleOf(const PetRecord& pet) {
    return valueToString(pet.level.value_or(0), "级的#red", escapeRichText(pet.shownName()), "</color>");
}

std::string emptyText() {
    if (!pendingPetHandIn) return "你还没有召唤兽。\n去找西岐城的小虎子领养一只，或者在战斗中捕捉吧。";
    const PetRow* wanted = PetsConf::getPetsDataByPetId(pendingPetHandIn->requiredId);
    return valueToString("你没有任务需要的", pendingPetHandIn->colourChanged ? "变色" : "",
                         wanted ? wanted->name : "召唤兽", "。");
}

}  // namespace

SummonBeastUI::SummonBeastUI() : Page("SummonBeastUI") {
    button("fightBtn", [this] { toggleFight(); });
    button("viewBtn", [this] { toggleView(); });
    button("equipBtn", [this] { dress(); });
    button("giveUpBtn", [this] { askToRelease(); });
    button("washBtn", [this] { askToWash(); });
    button("submitBtn", [this] { askToHandIn(); });
}

void SummonBeastUI::showTab(int, int, int64_t oid) {
    if (Show() && oid != 0) select(oid);
}

void SummonBeastUI::showSummonBeastSubmit(int taskId, int petId, int colourChanged) {
    if (!Show()) return;
    pendingPetHandIn = PetHandIn{taskId, petId, colourChanged > 0};
    setText("windowTitle", "上交召唤兽");
    drawList();
}

void SummonBeastUI::setSelectStarGeneralByPetId(int petId) {
    if (IsShow() || Show()) select(pets().getOidByPetId(petId));
}

int SummonBeastUI::getSelectPetId() const { return selected() ? selected()->id : 0; }

bool SummonBeastUI::CheckHasPet(int petId) const {
    return std::ranges::count(pets().beasts(), petId, &PetRecord::id) > 0;
}

void SummonBeastUI::showSample() {
    if (pets().beasts().empty()) {
        const Value beast = PetCard::sampleRecord();
        pets().g_PET_STORE_SIZE = 10;
        pets().addPetInfo(beast);
        for (const Value& skill : beast["skill"].items())
            ObjSkillData::getInstance().pushSkillInfoByKey(beast["oid"].toInt64(), skill["id"].toInt(),
                                                           skill["level"].toInt());
    }
    Show();
}

void SummonBeastUI::AfterCreate() {
    selectedOid_ = pets().g_PET_FIGHT_OID();
    watch(pets().listChanged, [this] { drawList(); });
    watch(pets().recordReplaced, [this](int64_t) { drawList(); });
    watch(pets().fightPetChanged, [this] { refresh(); });
    watch(pets().viewPetChanged, [this] { refresh(); });
    for (auto* changed : {&ObjInfoData::getInstance().changed, &ObjSkillData::getInstance().changed}) {
        watch(*changed, [this](int64_t oid) {
            if (pets().isInMyPetPackage(oid)) refresh();
        });
    }
    drawList();
}

void SummonBeastUI::dress() {
    const PetRecord* pet = selected();
    if (!pet) return;
    const int64_t oid = pet->oid;
    Close();
    openBy("BackpackUI", "showByPetOid", oid);
}

void SummonBeastUI::BeforeClose() { pendingPetHandIn.reset(); }

std::vector<const PetRecord*> SummonBeastUI::listed() const {
    std::vector<const PetRecord*> records = pets().beasts();
    if (const auto& wanted = pendingPetHandIn) {
        std::erase_if(records, [&](const PetRecord* pet) {
            return pet->id != wanted->requiredId || (wanted->colourChanged && pet->cl == 0);
        });
    }
    return records;
}

// The first, when the chosen one isn't listed.
const PetRecord* SummonBeastUI::selected() const {
    const auto records = listed();
    const auto chosen = std::ranges::find(records, selectedOid_, &PetRecord::oid);
    return chosen != records.end() ? *chosen : records.empty() ? nullptr : records.front();
}

void SummonBeastUI::select(int64_t oid) {
    selectedOid_ = oid;
    refresh();
}

void SummonBeastUI::drawList() {
    auto& list = get<ListView>("pets");
    list.clear();
    for (const PetRecord* pet : listed()) {
        Widget& row = *list.append(loadLayout("PetRow"));
        row.setTag(pet->id);
        row.data().set("oid", pet->oid);
        Node& place = *row.find("head");
        PetGrid& head = *place.add(PetGrid::createMS(pet->id));
        head.setBind(pet->bind);
        head.setAnchor({0.5f, 0.5f});
        head.setScale(place.size().width / head.PetUnitInitW);
        head.setPosition(place.size().center());
        onTap(row, [this, oid = pet->oid] { select(oid); });
    }
    refresh();
}

void SummonBeastUI::refresh() {
    const PetRecord* pet = selected();
    for (Node* row : get<ListView>("pets").entries()) {
        if (const PetRecord* each = pets().getInfoByOid(row->data()["oid"].toInt64())) refreshRow(*row, *each);
    }
    setText("txtCount", valueToString("携带 ", pets().beasts().size(), "/", pets().g_PET_STORE_SIZE));
    get("details").setVisible(pet != nullptr);
    get("empty").setVisible(!pet);
    if (!pet) return setText("txtEmpty", emptyText());

    PetCard::showPet(get("card"), *pet, PetCard::ownedSkills(pet->oid));
    setText("txtDesc", PetsConf::getPetsDataByPetId(pet->id)->desc);
    setText("fightBtn", fights(*pet) ? "休息" : "参战");
    setText("viewBtn", walksWithMe(*pet) ? "收回" : "同行");
    for (const char* own : {"fightBtn", "viewBtn", "equipBtn", "washBtn", "giveUpBtn"})
        get(own).setVisible(!pendingPetHandIn);
    get("submitBtn").setVisible(pendingPetHandIn.has_value());
}

void SummonBeastUI::refreshRow(Node& row, const PetRecord& pet) const {
    dynamic_cast<Button&>(row).setSelected(&pet == selected());
    row.find<Widget>("name")->setText(pet.shownName());
    row.find<Widget>("level")->setText(valueToString(pet.level.value_or(0), "级"));
    row.find("fighting")->setVisible(fights(pet));
}

void SummonBeastUI::toggleFight() const {
    if (const PetRecord* pet = selected()) PetInfoData::requestFight(fights(*pet) ? 0 : pet->oid);
}

void SummonBeastUI::toggleView() const {
    if (const PetRecord* pet = selected())
        NetSendScript("c2s_pet_view", Value::table({{"oid", walksWithMe(*pet) ? 0 : pet->oid}}));
}

void SummonBeastUI::askToRelease() const {
    const PetRecord* pet = selected();
    if (!pet) return;
    if (fights(*pet)) return tell("参战中的召唤兽不能放生");
    TipsLayer::Instance().showWarning("确定要放生" + titleOf(*pet) + "吗？放生后不会再回来了。", [oid = pet->oid] {
        NetSendScript("c2s_pet_release", Value::table({{"oid", oid}}));
    });
}

void SummonBeastUI::askToWash() const {
    const PetRecord* pet = selected();
    if (!pet) return;
    const ItemRow& plainRow = *ItemsConf::getItemsDataByItemId(kWashPill);
    const ItemRow& fineRow = *ItemsConf::getItemsDataByItemId(kFineWashPill);
    if (OwnPlayer::getInstance().getSelfLevel() < plainRow.level)
        return tell(valueToString(plainRow.level, "级才能洗髓"));
    const int64_t plain = BackpackData::getItemOidByIdPos(kWashPill, g_ITEM_POSITION_POCKET);
    const int64_t fine = BackpackData::getItemOidByIdPos(kFineWashPill, g_ITEM_POSITION_POCKET);
    if (!plain && !fine) {
        return TipsLayer::Instance().showWarning("背包里没有洗髓丹，去商会买吗？",
                                                 [] { FuncKey::goTo(valueToString("ui_SHBuyItem_", kWashPill)); });
    }
    const auto wash = [oid = pet->oid](int64_t pill) {
        NetSend(C2S_ITEM_USE, Value::table({{"oid", pill}, {"count", 1}, {"targetOid", oid}}));
    };
    const std::string question =
        valueToString("用一颗", (plain ? plainRow : fineRow).name, "为", titleOf(*pet),
                      "洗髓吗？洗髓后会回到1级，重新获得资质和技能。参战后，下次交任务时便能赶上你。");
    if (!plain || !fine) return TipsLayer::Instance().showWarning(question, [=] { wash(plain ? plain : fine); });
    TipsLayer::Instance().showSelect(
        question, [=](std::optional<bool> takesFine, auto) { wash(takesFine == true ? fine : plain); },
        {.boxes = {Selection::Box{valueToString("改用", fineRow.name)}}});
}

void SummonBeastUI::askToHandIn() {
    const PetRecord* pet = selected();
    if (!pet || !pendingPetHandIn) return;
    const Value request = Value::table({{"id", pendingPetHandIn->taskId}, {"oid", pet->oid}});
    TipsLayer::Instance().showWarning("确定要上交" + titleOf(*pet) + "吗？", [this, request] {
        NetSendScript("c2s_task_paid_item", request);
        Close();
    });
}

}  // namespace vuro
