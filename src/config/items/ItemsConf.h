#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "core/constants/Items.h"

namespace vuro {

struct ItemSource {
    std::string_view name;
    std::string_view icon;  // number of an activity icon
    std::string_view link;  // key that leads there
};

struct ItemRow {
    int id = 0;
    std::string_view name;
    int type = 0;
    int subType = 0;  // slot of equipment, kind of a stone or material; -1: permanent
    std::string_view typeDesc;
    int quality = 0;  // a piece of equipment has its own
    int level = 0;    // needed to use it
    int job = 0;      // job class; 0 for all
    int icon = id;
    int iconType = 1;
    std::string_view desc, propertyDesc;  // rich text
    int backType = 1;                     // bit t - 1: listed under bag tab t
    int stackMaxNum = 999;
    int weight = 1;
    int itemLevel = 1;  // grade of a star stone
    int misc = 0;       // the skill that a book teaches
    int offerPrice = 0, recoveryPrice = 0;
    int use = 0, batchUse = 0, wear = 0, compose = 0, resolve = 0, inlay = 0, discard = 1, recovery = 0, sell = 0;
    std::string_view useUrl;  // link key of the screen where it is used
    std::string_view inlayType;
    SmallList<int, 2> fight;          // 1: in every fight, else a mask of fight types
    SmallList<int, 6> target;         // in a fight, as a skill's
    SmallList<int, 2> weaponid;       // a cloak's body part
    SmallList<int, 2> effects = {0};  // a star stone's attribute index and value in tenths
    SmallList<int, 4> chapter;        // where it drops: activities, and stages from kFirstStageId on
    SmallList<ItemSource, 5> source;
    SmallList<int, 2> petType;  // not empty: the baby companion can learn from it

    bool isEquipment() const;  // of a role or a pet: each piece has a quality of its own
    bool usableInFight(std::optional<int> fightType) const;
    int cloakPart() const { return weaponid.entry(1, 30000); }
};

namespace ItemsConf {

inline constexpr int kFirstStageId = 100000;

std::span<const ItemRow> data();  // copies, sorted by id; gathered at the first call
const ItemRow* getItemsDataByItemId(int itemId);

}  // namespace ItemsConf

}  // namespace vuro
