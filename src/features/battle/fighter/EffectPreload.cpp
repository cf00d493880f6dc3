#include "features/battle/fighter/EffectPreload.h"

#include <set>

#include "config/combat/StatusConf.h"
#include "engine/io/Files.h"
#include "features/battle/fighter/SkillEffects.h"

namespace vuro {

namespace {

using EffectIds = std::set<int>;

void note(EffectIds& ids, std::span<const int> more) { ids.insert(more.begin(), more.end()); }

void noteSkill(EffectIds& ids, const SkillRow& skill) {
    for (const auto& list :
         {skill.effect1, skill.effect1_1, skill.effect3, skill.effect3_1, skill.effect4, skill.effect4_1})
        note(ids, list);
    note(ids, skill.flyeffect2);
    ids.insert(skill.effect2);
}

void noteRecord(EffectIds& ids, const DamageRecord& record) {
    if (const StatusRow* gained =
            StatusConf::getStatusInfo(record.add ? static_cast<int>(record.status.value_or(0)) : 0)) {
        note(ids, gained->effectid);
        note(ids, gained->effectid_1);
        ids.insert(gained->addeffectid);
    }
    if (const StatusRow* cause = StatusConf::getStatusInfo(static_cast<int>(record.causeStatus))) {
        ids.insert({cause->showeffectid, cause->showeffectid2, cause->powereffectid, cause->powerflyid});
    }
    if (record.power.value_or(0) < 0) ids.insert(kHitFlash);
    if (record.reborn) ids.insert(StatusEffectConf::getEffectInfo("reborn"));
}

template <class Item>
void noteItem(EffectIds& ids, const Item& item) {
    if constexpr (requires { item.atk; }) noteSkill(ids, SkillsConf::getSkillById(static_cast<int>(item.atk.skillId)));
    if constexpr (requires { item.hurt.front().dmg; }) {
        for (const HurtEntry& entry : item.hurt) {
            for (const DamageRecord& record : entry.dmg) noteRecord(ids, record);
        }
    }
}

}  // namespace

void preloadEffects(std::span<const FightStep> steps) {
    EffectIds ids;
    for (const FightStep& step : steps) {
        for (const FightResultItem& item : step) std::visit([&](const auto& kind) { noteItem(ids, kind); }, item);
    }
    for (const int id : ids) {
        const std::string path = pg2FileOf({.id = id});
        if (id > 0 && !AnimationCache::isLoaded(path) && Files::exists(path))
            KMResourceManager::loadPG2Animation(path, [](const auto&) {});
    }
}

}  // namespace vuro
