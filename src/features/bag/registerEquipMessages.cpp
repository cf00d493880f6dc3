#include "core/Features.h"
#include "model/items/EquipData.h"
#include "model/player/OwnPlayer.h"
#include "ui/page/PageSounds.h"
#include "world/registry/ObjectFrames.h"

namespace vuro {
namespace {

StarPiece readPiece(const Value& record) { return {record["id"].toInt(), record["starlv"].toInt()}; }

void updateEquipList(const NetMessage& message) {
    const auto owner = message.msg["oid"].maybeInt64();
    if (!owner || isInspected(*owner)) return;
    std::vector<StarPiece> pieces;
    for (const Value& record : message.msg["equip"].items()) pieces.push_back(readPiece(record));
    EquipData::addEquipData(*owner, std::move(pieces));
}

void changeEquipItem(const NetMessage& message) {
    if (const auto owner = message.msg["oid"].maybeInt64())
        EquipData::updateSingleEquip(*owner, readPiece(message.msg));
}

void updateBadgeUpgrade(const NetMessage& message) {
    if (const auto owner = message.msg["oid"].maybeInt64())
        BadgeData::updateBadgeInfo(*owner, message.msg["equipEmblem"].toInt());
}

}  // namespace

void registerEquipMessages(Features& features) {
    features.frame("updateEquipList", updateEquipList);
    features.frame("changeEquipItem", changeEquipItem);
    features.frame("updateBadgeUpgrade", updateBadgeUpgrade);
    for (const char* name : {"updateEquipUpgrade", "updateItemCompose"})
        features.frame(name, [](const NetMessage&) { PlayLevelUpSound(); });
    // Older frames that tell of counts. The records that come with them have changed the tables already.
    for (const char* name : {"updateBackpackData", "listBackpackData", "changeBackpackData"})
        features.frame(name, [](const NetMessage&) { OwnPlayer::getInstance().improvementsChanged(); });
    for (const char* name : {"updateEquipUpgradeSucceed", "updateStoneCompose"})
        features.frame(name, [](const NetMessage&) {});

    features.reset(ResetStage::Models, EquipData::Reset);
}

}  // namespace vuro
