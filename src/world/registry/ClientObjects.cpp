/*
 * Creates, moves and removes the NPCs of tasks and the furniture of a house. Task NPCs are filed
 * in taskNpcList by task, as oids and not as pointers, so each use looks the object up again and
 * one that is gone is skipped. Adding an NPC first searches that list by NPC number and reuses
 * what it finds; removing a task takes its entry out and destroys the objects named there.
 * Furniture is not listed: it is known by its oid and found by its object type.
 */
#include "world/registry/ClientObjects.h"

#include <algorithm>

#include "config/tasks/TaskNpcConf.h"
#include "config/world/house/FornitureConf.h"
#include "config/world/roles/JobClassConf.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/Flood.h"
#include "world/map/MapManager.h"
#include "world/object/BodyClips.h"
#include "world/registry/ObjectRecord.h"
#include "world/registry/Outfit.h"

namespace vuro::ObjectMng {

namespace {

constexpr int kFirstBodyWithoutJob = 100, kOnce = 1, kLyingAside = 7;
constexpr double kFurnitureUnitsAPixel = 1000;
constexpr int kBelowAllObjects = KMZ_SHADOW_DEFZORDER - 10000;

std::map<int64_t, std::vector<int64_t>> taskNpcList;

struct TaskNpcRecord {
    int npcId = 0, body = 0;
    std::optional<int> mapId;
    std::optional<Cell> cell;
    std::string name;
    std::optional<int> dir, hue;

    // The fields are keyed by number. Those that are optional stay empty when missing, so that
    // AddTaskNpc and createTaskNpc can leave the position, facing or colour as it is instead of
    // setting 0.
    static TaskNpcRecord read(const Value& record) {
        return {.npcId = record["1"].toInt(),
                .body = record["3"].toInt(),
                .mapId = record["2"].maybeInt(),
                .cell = readCell(record["4"], record["5"]),
                .name = record["6"].toText(),
                .dir = readDirection(record["7"]),
                .hue = record["8"].maybeInt()};
    }
};

// Goes through the tasks in ascending id and returns the first NPC that still exists and passes
// the test, with the task it is filed under.
template <class Test>
std::optional<TaskObject> firstTaskNpcThat(Test test) {
    for (const auto& [taskId, oids] : taskNpcList) {
        for (const int64_t oid : oids) {
            if (BaseObject* npc = getObject(oid); npc && test(*npc)) return TaskObject{taskId, npc};
        }
    }
    return std::nullopt;
}

BaseObject* createTaskNpc(const TaskNpcRecord& record) {
    BaseObject* const npc = createObject(BodyClips::convert3DBody(record.body));
    if (!npc) return nullptr;
    npc->mId = record.npcId;
    npc->mRealBodyId = record.body;
    npc->mLightCanEffect = true;
    npc->setObjectServerType(OBJECT_NPC);
    // Only bodies below this limit are dressed from the body number with a weapon, hair and
    // clothes.
    if (record.body < kFirstBodyWithoutJob) {
        Outfit::holdWeapon(*npc, GetEquipWeaponShape(record.body, std::nullopt, g_OBJECT_NPC));
        Outfit::wearHairAndClothes(*npc, record.body);
    }
    npc->riding().updateSpeed();
    // The order decides the facing: the default of the class comes first, the record's direction
    // overrides it, and the two fallen NPCs end up lying aside whatever was set before.
    const JobClassRow* job = JobClassConf::getClass(npc->m_iBodyId);
    if (job && readDirection(job->defFace)) npc->setFaceDir(job->defFace);
    if (record.dir) npc->setFaceDir(*record.dir);
    if (record.npcId == TaskNpcConf::kFallenNovice || record.npcId == TaskNpcConf::kFallenPrince) {
        npc->setFaceDir(kLyingAside);
        npc->StartAnimation(kOnce);
        npc->setActionId(EAction_DEAD);
    }
    if (record.body == TaskNpcConf::kFloodBody) npc->component<Flood>();
    return npc;
}

void bindBlock(BaseObject& piece, bool blocks) {
    if (!blocks) HouseMObject::of(piece).setBlockLevel(1);
    HouseMObject::of(piece).AddBindBlock(!blocks);
    // A rug that listened to any kind of touch would keep taps from the ground under it.
    if (!blocks && !HouseManager::getInstance().GetMoveFlag()) piece.DelNotifyObjMsg(kFurnitureTouches);
}

}  // namespace

void AddTaskNpc(int64_t taskId, const Value& fields) {
    if (!fields.isTable()) return cclog("ObjectMng:AddTaskNpc type(data) ~= table");
    const TaskNpcRecord record = TaskNpcRecord::read(fields);
    if (record.mapId != MapManager::mMapId) return;

    const auto placed = GetTaskObjectByNpcid(record.npcId);
    BaseObject* const npc = placed ? placed->object : createTaskNpc(record);
    if (!npc) return;
    // The old entry must go before the new one is added. When the same task sends its NPC again,
    // both are in the same list, and erasing afterwards would remove the fresh entry too.
    if (placed) DelTaskNpcInfo(placed->taskId, npc->m_ullOid);
    taskNpcList[taskId].push_back(npc->m_ullOid);
    if (record.cell) npc->SetPos(record.cell->x, record.cell->y);
    npc->decorations().setObjName(record.name);
    if (!placed) npc->decorations().setObjNameOffset(record.npcId);
    if (record.hue) npc->switchObjectColor(*record.hue);
}

void AddTaskNpcList(int64_t taskId, std::span<const Value> records) {
    for (const Value& record : records) AddTaskNpc(taskId, record);
}

std::optional<TaskObject> GetTaskObjectByNpcid(int64_t npcId) {
    return firstTaskNpcThat([npcId](const BaseObject& npc) { return npc.mId == npcId; });
}

bool IsTaskNpc(int64_t oid) {
    return std::ranges::any_of(taskNpcList, [oid](const auto& task) { return std::ranges::count(task.second, oid); });
}

void DelTaskNpcInfo(int64_t taskId, int64_t oid) {
    if (const auto task = taskNpcList.find(taskId); task != taskNpcList.end()) std::erase(task->second, oid);
}

// Removes one NPC at most, the first of that name in the order of the task ids.
void DelSameNameNpc(std::string_view name) {
    if (const auto found = firstTaskNpcThat([name](const BaseObject& npc) { return npc.getObjName() == name; }))
        destroyObject(found->object);
}

void DelTaskNpc(int64_t taskId) {
    // The entry is taken out of the map before its objects are destroyed, so a change to
    // taskNpcList during the destruction cannot disturb this loop. An unknown task gives an empty
    // node and nothing happens.
    if (const auto task = taskNpcList.extract(taskId)) std::ranges::for_each(task.mapped(), destroyObjectByOid);
}

// Starts from the beginning each time, because DelTaskNpc removes the entry that an iterator would
// stand on. As each call removes one entry, the loop ends.
void DelAllTaskNpcs() {
    while (!taskNpcList.empty()) DelTaskNpc(taskNpcList.begin()->first);
}

// A piece that is sent again replaces the earlier object with its oid, which is destroyed before
// the new one is created under the same key. The own oid is refused, or else the own object would
// be destroyed here. When the furniture table has no such id, the earlier piece is gone and none
// follows.
void onAddHouseObject(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (oid <= 0 || isSelfOid(oid)) return cclog("addObject error ,oid = nil");
    destroyObject(getRealIdObject(oid));
    const FurnitureRow* const row = fornitureConf::getInfo(record["id"].toInt());
    BaseObject* const piece = row ? createHouseObject(row->bodyid, oid) : nullptr;
    if (!piece) return;

    // A 0 in the table means that the piece blocks, so the meaning is turned round here once for
    // the code below.
    const bool blocks = row->block == 0;
    HouseMObject& furniture = HouseMObject::of(*piece);
    furniture.mSide = row->side;
    furniture.mItemId = row->id;
    // Both coordinates must be present, otherwise the piece is not positioned here. The divisor is
    // a double, so fractions survive: 1500 becomes 1.5 pixels.
    if (const auto x = record["pa"].maybeInt(), y = record["pb"].maybeInt(); x && y)
        piece->SetPixelPos(static_cast<float>(*x / kFurnitureUnitsAPixel),
                           static_cast<float>(*y / kFurnitureUnitsAPixel));
    if (const auto dir = readDirection(record["pc"])) furniture.SetDir(*dir);
    bindBlock(*piece, blocks);
    if (row->shadowDeep == 1) piece->SetBaseDeep(kBelowAllObjects);
}

void DelAllFurniture() {
    for (const auto& object : allObjects()) {
        if (object->m_iObjType == EObjectType_House) object->destroyObject();
    }
}

}  // namespace vuro::ObjectMng
