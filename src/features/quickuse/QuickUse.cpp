#include "features/quickuse/QuickUse.h"

#include "base/Log.h"
#include "config/guide/LibaoGuideConf.h"
#include "config/items/ItemUses.h"
#include "features/quickuse/Offers.h"
#include "features/quickuse/QuickUseUI.h"
#include "model/items/BackpackData.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::QuickUse {
namespace {

constexpr int kLevelsBetweenScans = 10;

int rechargeGameItemId = 0;

QuickUseUI& popUp() { return QuickUseUI::getInstance(); }

}  // namespace

bool checkItem(int64_t oid, bool treasure, bool noShow) {
    if (!ObjectMng::getSelfObject()) return cclog("找不到玩家本人角色数据！！！"), false;
    const auto item = BagItem::of(oid);
    if (!item || item->row->level > ObjectManager::myLevel()) return false;
    if (isOfUse(*item->row)) offers().consider(*item, treasure);
    return showInfo(noShow);
}

bool showInfo(bool noShow) {
    if (!offers().hasItems()) return false;
    if (!popUp().IsShow()) return noShow || popUp().Show();
    if (!offers().makeWayForMap()) return false;
    popUp().setItemInfo();
    return true;
}

void checkBackpackItem(std::optional<int> levelBefore) {
    const int level = ObjectManager::myLevel();
    if (level < 1) return;
    const int first = levelBefore && *levelBefore < level ? *levelBefore + 1 : level;
    if (level / kLevelsBetweenScans > (first - 1) / kLevelsBetweenScans) {
        for (const auto& [oid, record] : BackpackData::getBackPackData()) checkItem(oid, false, true);
        showInfo();
    }
    checkLBGuideLevel(first, level);
}

void checkLBGuideLevel(int firstLevel, int lastLevel) {
    const auto isReached = [=](int level) { return level >= firstLevel && level <= lastLevel; };
    for (const LibaoGuideConf::Row& row : LibaoGuideConf::data) {
        if (std::ranges::any_of(row.level, isReached)) addLiBaoGuide(row.index);
    }
}

void addLiBaoGuide(int index) {
    offers().libaoData.push_back(index);
    if (!popUp().IsShow()) popUp().Show();
}

void setRechargeGameItemId(int itemId) { rechargeGameItemId = itemId; }

void checkRechargeGameItemId() {
    const int64_t oid = BackpackData::getItemOidByIdPos(rechargeGameItemId, g_ITEM_POSITION_POCKET);
    if (oid == 0) return;
    rechargeGameItemId = 0;
    checkItem(oid);
}

}  // namespace vuro::QuickUse
