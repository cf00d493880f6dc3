#include "world/registry/ObjectQueue.h"

#include <algorithm>
#include <deque>
#include <utility>
#include <variant>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/KMTimer.h"
#include "network/Dispatch.h"
#include "world/registry/ServerObjects.h"
#include "world/team/Team.h"

namespace vuro::ObjectMng {

namespace {

constexpr double kTickSeconds = 0.1;
constexpr int64_t kLateMs = 200, kGraceMs = 50;
constexpr int kMostEntriesATick = 300;
constexpr size_t kMostAdds = 50;

struct Addition {
    std::unique_ptr<ObjectRecord> record;
};
struct Removal {};

struct Command {
    int64_t oid = 0;  // 0 for a frame, but not for a script message
    std::variant<Addition, Removal, GameDataPacket> what;

    bool isAddition() const { return std::holds_alternative<Addition>(what); }
    bool isFrame() const { return std::holds_alternative<GameDataPacket>(what); }
};

struct Queue {
    std::deque<Command> entries;
    size_t cnt = 0;  // the additions among them

    Command take() {
        Command command = std::move(entries.front());
        entries.pop_front();
        if (command.isAddition()) --cnt;
        return command;
    }

    template <class Test>
    void dropIf(Test test) {
        std::erase_if(entries, test);
        cnt = static_cast<size_t>(std::ranges::count_if(entries, &Command::isAddition));
    }
};

std::optional<Queue> cmdList;
std::optional<int64_t> lastTime;

void apply(const Command& command) {
    guarded("a waiting object message", [&] {
        if (const auto* frame = std::get_if<GameDataPacket>(&command.what)) return HandleGame(*frame);
        if (const auto* addition = std::get_if<Addition>(&command.what)) return onAddObject(*addition->record);
        delSceneObject(command.oid);
    });
}

// What overtakes the queue is newer than all that waits there for the same object, and must not be undone by it.
void overtake(int64_t oid) {
    if (!cmdList || oid <= 0) return;
    cmdList->dropIf([oid](const Command& command) { return command.oid == oid && !command.isFrame(); });
}

void remove(int64_t oid, bool atOnce) {
    if (cmdList && !atOnce) return cmdList->entries.push_back({oid, Removal{}});
    if (!isSelfOid(oid)) overtake(oid);
    delSceneObject(oid);
}

std::set<int64_t> keepSet() {
    std::set<int64_t> kept{m_selfOid};
    const Team& team = Team::getInstance();
    if (team.isTmpleaveTeamMemberOid(m_selfOid)) return kept;
    for (const TeamMember& member : team.teamMember()) {
        if (!member.leave) kept.insert(member.oid);
    }
    return kept;
}

}  // namespace

void initCmd() {
    KMTimer::startTimer("ObjectMng_tick", kTickSeconds, [] { tickProcNet(); });
}

bool tickProcNet() {
    if (!cmdList) return false;
    const int64_t now = Clock::monotonicMs();
    const bool late = now - lastTime.value_or(now) > kLateMs;
    lastTime = late ? now + kGraceMs : now;
    if (late) return false;

    bool added = false;
    for (int count = 0; count < kMostEntriesATick && !cmdList->entries.empty(); ++count) {
        if (cmdList->entries.front().isAddition() && std::exchange(added, true)) break;
        apply(cmdList->take());
    }
    return true;
}

void resetCmd() { cmdList.emplace(); }

void runCmdList() {
    const std::set<int64_t> kept = keepSet();
    for (int count = 0; count < kMostEntriesATick && cmdList && !cmdList->entries.empty(); ++count) {
        const Command command = cmdList->take();
        if (command.isFrame() || kept.contains(command.oid)) apply(command);
    }
}

void addObjectCmd(ObjectRecord record, bool force) {
    if (!cmdList) return onAddObject(record);
    if (cmdList->cnt > kMostAdds && !force) return;
    const int64_t oid = record.oid;
    cmdList->entries.push_back({oid, Addition{std::make_unique<ObjectRecord>(std::move(record))}});
    ++cmdList->cnt;
}

void addSocketCmd(GameDataPacket packet) {
    if (!cmdList) return HandleGame(packet);
    cmdList->entries.push_back({0, std::move(packet)});
}

bool addScriptCmd(GameDataPacket& packet) {
    if (!cmdList || cmdList->entries.empty()) return false;
    for (const auto& [key, value] : packet.message()["data"].entries()) {
        const int64_t oid = value.toInt64();
        if (oid <= 0 || std::ranges::find(cmdList->entries, oid, &Command::oid) == cmdList->entries.end()) continue;
        cmdList->entries.push_back({oid, std::move(packet)});
        return true;
    }
    return false;
}

size_t waitingAdds() { return cmdList ? cmdList->cnt : 0; }

void addSceneObject(ObjectRecord record) {
    if (record.oid > 0 && record.type != OBJECT_NPC && !isProcOid(record.oid)) return addObjectCmd(std::move(record));
    overtake(record.oid);
    onAddObject(record);
}

void addAllObject(const Value& records) {
    if (!records.isTable()) return cclog("ObjectMng:addAllObject data is nill !");
    for (const Value& record : records.items())
        guarded("an object record", [&] { addSceneObject(ObjectRecord::read(record)); });
}

void delSceneObjectInTurn(int64_t oid) { remove(oid, isProcOid(oid)); }

void delAllObject(const Value& oids) {
    if (!oids.isTable()) return cclog("ObjectMng:delAllObject data is nill !");
    for (const Value& id : oids.items()) {
        const int64_t oid = id.toInt64();
        remove(oid, isProcOid(oid) || IsNpc(oid));
    }
}

void delSceneObject(int64_t oid) {
    if (oid <= 0) return cclog("ObjectMng:delSceneObject data.oid is nill !");
    if (isSelfOid(oid)) return cclog("ObjectMng:delSceneObject cannot delete me !");
    if (BaseObject* const object = getRealIdObject(oid)) {
        if (BaseObject* const me = getSelfObject(); me && me->mPetOid == oid) me->mPetOid = 0;
        destroyObject(object);
    }
    checkDelObject(oid);
}

void On_S2C_DEL_ALL_OBJECT(bool keepNpcs) {
    const std::set<int64_t> kept = keepSet();
    const int keptTypes = keepNpcs ? EObjectType_Npc | EObjectType_House : 0;
    for (const auto& object : allObjects()) {
        if (object->netObject && !kept.contains(object->m_ullOid) && !(object->m_iObjType & keptTypes))
            object->destroyObject();
    }
    if (cmdList) cmdList->dropIf([&](const Command& entry) { return entry.isAddition() && !kept.contains(entry.oid); });
    clearShownObjects();
}

}  // namespace vuro::ObjectMng
