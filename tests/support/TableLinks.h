/*
 * Gathers the link keys of several design tables into one list, so that a test can check them all
 * in one loop. Each entry keeps the table's name and the row's number beside the key, which lets a
 * failure say where the key stands. Keys that occur more than once are kept each time.
 */
#pragma once

#include <string_view>
#include <vector>

#include "config/activities/ActivityConf.h"
#include "config/activities/MuBiaoFuLiConf.h"
#include "config/guide/LibaoGuideConf.h"
#include "config/help/HelpConf.h"
#include "config/help/MoreStrongerConf.h"
#include "config/help/TowerChallengeLoseConfig.h"
#include "config/items/ItemsConf.h"
#include "config/shop/BangYuanWayConf.h"

namespace vuro {

struct TableLink {
    // Both views borrow their text, so a link must not outlive the table that it came from.
    std::string_view table;
    int row;
    std::string_view key;
};

// Every link key that a design table names.
inline std::vector<TableLink> tableLinks() {
    std::vector<TableLink> links;
    const auto add = [&](std::string_view table, int row, std::string_view key) {
        // An empty key means that the row has no link. An item with a useUrl and two sources, one
        // of them without a link, adds two entries.
        if (!key.empty()) links.push_back({table, row, key});
    };
    for (const ActivityRow& row : ActivityConf::data()) {
        if (row.type != ActivityRow::kLivenessChests) add("ActivityConf", row.id, row.dumpUrl);
    }
    for (const ItemRow& row : ItemsConf::data()) {
        add("ItemsConf", row.id, row.useUrl);
        for (const ItemSource& source : row.source) add("ItemsConf", row.id, source.link);
    }
    for (const auto& row : BangYuanWayConf::getData()) add("BangYuanWayConf", row.id, row.url);
    for (const auto& row : HelpConf::getInfo()) add("HelpConf", row.index, row.gotoKey);
    for (const auto& row : LibaoGuideConf::data) add("LibaoGuideConf", row.index, row.openurl);
    for (const auto& row : MoreStrongerConf::getData()) add("MoreStrongerConf", row.index, row.gotoKey);
    for (const auto& row : MuBiaoFuLiConf::getTaskData()) add("MuBiaoFuLiConf", row.id, row.url);
    for (const auto& row : TowerChallengeLoseConfig::data()) add("TowerChallengeLoseConfig", row.index, row.goType);
    return links;
}

}  // namespace vuro
