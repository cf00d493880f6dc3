#include "features/offline/viewer/Entries.h"

#include "config/world/effects/EffectConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/constants/Objects.h"
#include "engine/io/Files.h"
#include "engine/world/WorldConstants.h"
#include "features/offline/TestSettings.h"

namespace vuro::viewer {

namespace {

std::string lineOf(const Value& id, std::string_view name, std::string_view note) {
    return valueToString("[", id, "]", name, "(", note, ")");
}

std::string tipsOf(const EffectRow& row) {
    constexpr std::string_view kSeats[] = {"地图", "飞行", "心脏", "头顶", "身体", "脚底"};
    constexpr EffectRow kPlain;
    std::string tips =
        valueToString("位置:", kSeats[static_cast<size_t>(row.seat)], row.behind == 1 ? " 后层" : " 前层");
    if (row.scale != kPlain.scale) tips += valueToString(" 缩放:", row.scale / 100.0);
    if (row.alpha != kPlain.alpha) tips += valueToString(" 透明:", row.alpha);
    return tips;
}

}  // namespace

std::vector<const BodyRow*> modelRows() {
    std::vector<const BodyRow*> rows;
    for (const BodyRow& row : Object3DBodyConf::data()) {
        if (row.id >= kFirst3DBody && row.id < kFirstSkeletonBody && !row.name.empty() && !row.modPath.empty())
            rows.push_back(&row);
    }
    return rows;
}

std::vector<MapEntry> mapEntries() {
    std::vector<MapEntry> entries;
    for (const MapRow& row : MapInfoConf::data()) {
        if (row.id != MapInfoConf::kLocalTestMap && !row.name.empty() && !row.mapkey.empty())
            entries.push_back({lineOf(row.id, row.name, row.mapkey), row.id, std::string(row.name)});
    }
    return entries;
}

std::vector<BodyEntry> bodyEntries() {
    std::vector<BodyEntry> entries;
    for (const auto& [name, info] : localtest::sampleAvatars()) {
        const BodyRow* const row = Object3DBodyConf::getConfig(info.part(OBJECTBODY_BODY));
        if (name.empty() || !row || row->modPath.empty()) continue;
        const int weapon = info.part(OBJECTBODY_WEAPON), hair = info.part(OBJECTBODY_HAIR);
        entries.push_back(
            {lineOf(valueToString(row->id, "-", weapon, "-", hair), name, row->modPath), row->id, weapon, hair, name});
    }
    for (const BodyRow* row : modelRows())
        entries.push_back({lineOf(row->id, row->name, row->modPath), row->id, 0, 0, std::string(row->name)});
    return entries;
}

std::vector<EffectEntry> effectEntries() {
    std::vector<EffectEntry> entries;
    for (const EffectRow& row : EffectConf::data()) {
        const std::string path = valueToString("resdata/effect/", row.id, ".pg2");
        entries.push_back({valueToString("[", row.id, "]", Files::exists(path) ? "" : "-【无资源】-", row.desc), row.id,
                           path, tipsOf(row)});
    }
    return entries;
}

std::vector<PartEntry> partEntries() {
    const auto entry = [](const char* name, int slot) {
        return PartEntry{valueToString(name, "(", slot, ")"), slot, name};
    };
    return {entry("武器", OBJECTBODY_WEAPON), entry("头发", OBJECTBODY_HAIR), entry("坐骑", OBJECTBODY_MOUNT),
            entry("背饰", OBJECTBODY_WING1)};
}

std::vector<ActionListEntry> actionEntries(int body) {
    const BodyRow* const row = Object3DBodyConf::getConfig(body);
    const ActionMap actions = row ? row->actions() : ActionMap();
    std::vector<ActionListEntry> entries;
    for (const std::string& key : actions.names())
        entries.push_back({key, actions.find(key).value_or(ActionEntry()).number});
    return entries;
}

}  // namespace vuro::viewer
