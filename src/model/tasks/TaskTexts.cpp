/*
 * Builds the texts that describe a task. A task with a template block gets them from the
 * template's forms, whose marks such as #p1, #cnt and #map are replaced by names and numbers;
 * another task takes them as they stand in its config row. homeLine adds the progress or a note of
 * completion to the goal. An unknown row gives empty texts, not an error.
 */
#include "model/tasks/TaskTexts.h"

#include "base/Text.h"
#include "config/combat/PetsConf.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/TaskTempConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "config/world/maps/NpcInfoConf.h"

namespace vuro::StoryTaskData {

namespace {

constexpr std::string_view kQualities[] = {"普通", "优良", "精致", "传说", "神工"};
constexpr std::string_view kEquipParts[] = {"头盔", "衣服", "武器", "腰带", "护腕", "鞋子"};
constexpr int kStarCards = 4;
// Counted from 0 as in kQualities, so this and higher values are rare: 3 is "传说".
constexpr int kRareQuality = 3;

std::string_view nameOf(const auto* row) { return row ? row->name : std::string_view(); }

std::string_view npcName(int npcId) {
    const NpcRow* row = NpcInfoConf::getDataById(npcId);
    return row ? row->npcName : std::string_view();
}

// Any number outside the list gives an empty word, so values from the server can't reach past its
// end.
std::string_view counted(std::span<const std::string_view> names, int fromZero) {
    return fromZero >= 0 && fromZero < std::ssize(names) ? names[fromZero] : std::string_view();
}

// The template row decides what kind of thing a parameter is, the block only brings its number: 2
// becomes "武器" as an EquipPart, "精致" as a Quality and "2" as a Number. A missing value or an
// unknown id gives an empty word.
std::string wordFor(TaskParameter kind, std::optional<int> value) {
    if (!value) return {};
    switch (kind) {
        using enum TaskParameter;
        case Npc: return std::string(npcName(*value));
        case Item: return std::string(nameOf(ItemsConf::getItemsDataByItemId(*value)));
        case Pet: return std::string(nameOf(PetsConf::getPetsDataByPetId(*value)));
        case Recoloured: return *value > 0 ? "变色的" : "";
        case Quality: return std::string(counted(kQualities, *value));
        case ItemKind: return *value == kFormationBook ? "阵法书" : *value == kStarCards ? "星能卡" : "";
        case EquipPart: return std::string(counted(kEquipParts, *value));
        case Number: return std::to_string(*value);
        case Unused: break;
    }
    return {};
}

std::string withParameters(std::string_view form, const TaskTempRow& row, const TaskTemplateBlock& block) {
    std::string text = replaceAll(form, "#p1", wordFor(row.p1, block.p1));
    text = replaceAll(text, "#p2", wordFor(row.p2, block.p2));
    text = replaceAll(text, "#p3", wordFor(row.p3, block.p3));
    // Without a count the mark #cnt stays in the text, whereas a missing #p1 to #p3 is replaced by
    // nothing.
    return block.count ? replaceAll(text, "#cnt", std::to_string(*block.count)) : text;
}

bool asksForRarePiece(const TaskTemplateBlock& block) {
    using namespace TaskTempConf;
    // An empty p2 compares as less than any number, so a task that names no quality doesn't count
    // as rare.
    return (block.id == kFindItem || block.id == kFindPart || block.id == kFindLevel) && block.p2 >= kRareQuality;
}

std::string sentence(std::string_view form, const TaskTempRow& row, const TaskTemplateBlock& block) {
    // Without a place, or with an unknown map, the name is empty and #map vanishes from the text.
    const MapRow* map = block.place ? MapInfoConf::getMapInfoDataById(block.place->mapId) : nullptr;
    std::string text = replaceAll(withParameters(form, row, block), "#map", nameOf(map));
    // The NPC marks are replaced only for an id above 0, since 0 means that the block names no
    // NPC.
    if (block.beginNpcId > 0) text = replaceAll(text, "#npcbegin", npcName(block.beginNpcId));
    if (block.endNpcId > 0) text = replaceAll(text, "#npcend", npcName(block.endNpcId));
    if (asksForRarePiece(block)) text += "#white，#orange可在当前等级段场景挂机获得。";
    return "<20|00>" + text;
}

}  // namespace

TaskTexts ChangeTaskTxt(const TaskTemplateBlock& block) {
    const TaskTempRow* row = block.id ? TaskTempConf::getConf(*block.id) : nullptr;
    if (!row) return {};
    // The title gets the parameters only: no map or NPC names, no hint and no leading tag.
    return {withParameters(row->title, *row, block), sentence(row->msg, *row, block), sentence(row->desc, *row, block)};
}

TaskTexts GetTitleInfo(const TaskRecord& task) {
    // The block goes first, even if the task's id has a row of its own.
    if (task.block) return ChangeTaskTxt(*task.block);
    const StoryTaskRow* row = task.row();
    if (!row) return {};
    return {std::string(row->taskName), std::string(row->taskDes), std::string(row->taskDetail)};
}

std::string progressText(const StoryTaskRow& row, int progress) {
    // Each letter n in the schedule is replaced, so it must hold no other one: "n/5" with progress
    // 2 becomes "2/5".
    return replaceAll(row.schedule, "n", std::to_string(progress));
}

std::string homeLine(const TaskRecord& task) {
    const std::string goal = GetTitleInfo(task).goal;
    if (task.isReached()) return goal + "#green（完成）";
    const std::string progress = task.row() ? progressText(*task.row(), task.cur) : "";
    // A task without a row or a schedule shows the bare goal, without empty brackets; with "2/5"
    // the line ends in "#white（2/5）".
    return progress.empty() ? goal : goal + "#white（" + progress + "）";
}

}  // namespace vuro::StoryTaskData
