#include "world/tasks/TemplateSteps.h"

#include "config/Table.h"
#include "config/combat/pets/PetItemConf.h"
#include "config/items/ItemsConf.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/links/Links.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"

namespace vuro::StoryTaskData {

namespace {

using namespace TaskTempConf;
using enum TaskParameter;

constexpr int kPlainSource = 3, kRecolouredSource = 6;  // entries of an item's sources
constexpr int kStarCards = 4, kFirstFormationBook = 900;
constexpr int kMarketEquipment = 1, kMarketCards = 3;
constexpr int kMarketClassOfPart[] = {3, 2, 1, 4, 5, 6};

int cardOf(int petId) {
    const auto card = PetItemConf::getDataByPetId(petId);
    return card ? card->itemId : petId;
}

std::string_view sourceOf(int itemId, int wanted) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    if (!item) return {};
    if (const std::string_view link = item->source.entry(wanted).link; !link.empty()) return link;
    for (const ItemSource& source : item->source) {
        if (source.link.find("ui_Market") != source.link.npos) return source.link;
    }
    return {};
}

void goToSource(const TaskTempRow& form, const TaskTemplateBlock& block) {
    const bool pet = form.p1 == Pet;
    const std::string_view link =
        sourceOf(pet ? cardOf(*block.p1) : *block.p1, pet && block.p2 > 0 ? kRecolouredSource : kPlainSource);
    if (link.empty()) return tell("任务所需召唤兽可以通过进阶获得");
    FuncKey::goTo(link);
}

void searchMarket(TaskParameter kind, int value) {
    if (kind == Item || kind == Pet) openBy("Market", "searchItemById", kind == Pet ? cardOf(value) : value);
    if (kind == ItemKind && value == kStarCards) openBy("Market", "searchItemByType", kMarketCards, kMarketCards, 0);
    if (kind == ItemKind && value == kFormationBook) openBy("SHBuyUI", "setSelectItem", kFirstFormationBook);
    if (const int* part = Table::numbered(kMarketClassOfPart, int64_t{value} + 1); part && kind == EquipPart)
        openBy("Market", "searchItemByType", kMarketEquipment, *part, -1);
    if (kind == Number) openBy("Market", "searchItemByType", kMarketEquipment, 0, 0, value);
}

void goToPlace(int taskId, const TaskTemplateBlock& block) {
    if (block.id == kPray) return void(FuncKey::goTo(valueToString("npc_", block.beginNpcId), "progress", taskId));
    if (!block.place) return;
    const auto [mapId, x, y] = *block.place;
    std::string onArrival = block.id == kPatrol ? valueToString("rounds_", x, "_", y)
                                                : valueToString("useitem_", block.id == kUseItem ? block.p1 : block.p2);
    if (block.id == kReadOut) onArrival += "_宣旨";  // or it would be called the guild's
    FuncKey::goTo(valueToString("map_", mapId, "_", x, "_", y), onArrival, taskId);
}

}  // namespace

const TaskTempRow* templateOf(const TaskTemplateBlock& block) { return getConf(block.id.value_or(0)); }

bool hasMapStep(const TaskTemplateBlock& block) {
    return std::ranges::count(std::array{kUseItem, kPray, kPatrol, kLayFormation, kReadOut}, block.id.value_or(0)) > 0;
}

void pursueTemplateGoal(int taskId, const TaskTemplateBlock& block) {
    const TaskTempRow* form = templateOf(block);
    if (!form) return;
    if (hasMapStep(block)) return goToPlace(taskId, block);
    if (form->openui1.empty()) return;
    if (form->openui1 == "Item" && block.p1 > 0) return goToSource(*form, block);
    if (GameFunctionOpen::checkOpenMarket(true) && block.p1 && form->openui1 == "Market")
        searchMarket(form->p1, *block.p1);
}

bool openTemplateHandIn(int taskId, const TaskTemplateBlock& block) {
    const TaskTempRow* form = templateOf(block);
    if (!form || form->openui2.empty() || !block.p1) return false;
    if (form->openui2 == "SummonBeastSubmit" && form->p1 == Pet)
        openBy("SummonBeastUI", "showSummonBeastSubmit", taskId, block.p1, block.p2);
    if (form->openui2 != "CommitTaskItemUI") return true;
    if (form->p1 == ItemKind) openBy("CommitTaskItemUI", "showCommitTaskByType", taskId, block.p1);
    if (form->p1 == Item) openBy("CommitTaskItemUI", "showCommitTaskItemUI", taskId, block.p1, block.p2);
    if (form->p1 == EquipPart) openBy("CommitTaskItemUI", "showCommitTaskByBW", taskId, block.p1, block.p2);
    if (form->p1 == Number) openBy("CommitTaskItemUI", "showCommitTaskByLevel", taskId, block.p1, block.p2);
    return true;
}

}  // namespace vuro::StoryTaskData
