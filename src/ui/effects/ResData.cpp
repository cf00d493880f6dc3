#include "ui/effects/ResData.h"

#include <map>

#include "base/Clock.h"
#include "base/Text.h"
#include "config/world/effects/AnimationCsv.h"
#include "config/world/effects/EffectConf.h"
#include "core/constants/Battle.h"
#include "core/state/FightState.h"
#include "ui/effects/ResourceRetain.h"
#include "ui/effects/SpineAnimate.h"

namespace vuro {
namespace {

constexpr int kUnitsOfASkeleton = 8;
constexpr int kEffectOwnerType = 1;

// Holds the files, not their timing, which differs between battle and map.
struct BattleFile {
    AnimationCache::Hold hold;
    int mCombatIndex = 0;  // of its last use
};

std::map<std::string, BattleFile>& resAniCache() {
    static auto& files = *new std::map<std::string, BattleFile>;
    return files;
}

std::optional<double> lastRelease;

std::optional<AnimationResult> skeletalResult(const AnimationRequest& request) {
    const int faceDir = request.side == OTHER_SIDE ? 3 : 7;
    const auto made = SpineAnimate::createAnimateWithId(request.id, {.speed = request.speed, .faceDir = faceDir});
    if (!made) return std::nullopt;
    const auto& hits = made->attackTimes;
    return AnimationResult{made->action, made->duration, kUnitsOfASkeleton, hits.empty() ? 0 : hits[0],
                           hits.size() < 2 ? made->duration : hits[1]};
}

}  // namespace

int AnimationRequest::fileDirection() const {
    if (type != g_OBJECT_NPC) return dir.value_or(6);
    return dir == g_OBJECTDIR_LEFTDOWN ? g_OBJECTDIR_LEFTDOWN : g_OBJECTDIR_RIGHTDOWN;
}

std::string_view getPg2Path(int type) {
    switch (type) {
        case g_OBJECT_HUMAN: return "res/resdata/human";
        case g_OBJECT_MONSTER: return "res/resdata/monster";
        case g_OBJECT_PET: return "res/resdata/pet";
        case g_OBJECT_NPC: return "res/resdata/npc";
        case g_OBJECT_EFFECT: return "res/resdata/effect";
        default: return {};
    }
}

bool isFigureType(int type) { return type != g_OBJECT_EFFECT && !getPg2Path(type).empty(); }

std::string pg2FileOf(const AnimationRequest& request) {
    const std::string root(getPg2Path(request.type));
    if (root.empty()) return {};
    if (!isFigureType(request.type)) return valueToString(root, "/", request.id, ".pg2");
    return root +
           strformat("/%03lld/%d%d.pg2", static_cast<long long>(request.id), request.status, request.fileDirection());
}

AnimationResult ResCreate(const AnimationRequest& request) {
    if (auto skeletal = skeletalResult(request)) return std::move(*skeletal);
    const std::string path = pg2FileOf(request);
    auto result = ResCreateByPg2(request.id, path);
    if (!result) return {};
    if (fightState().inFight || resAniCache().contains(path)) {
        resAniCache()[path] = {AnimationCache::hold(path), fightState().mCombatIndex};
    }
    return std::move(*result);
}

std::optional<AnimationResult> ResCreateByPg2(int64_t id, std::string_view path) {
    auto frameSets = path.empty() ? std::nullopt : KMAnimation::createArrayWithPG2(path);
    if (!frameSets) return std::nullopt;
    CheckEffectRetain(path, id);

    AnimationResult result{.frameSets = std::move(*frameSets)};
    const double timeScale = ResPg2GetTimeScale(id);
    std::vector<Action> steps;
    std::vector<double> hits;
    for (FrameSet& set : result.frameSets) {
        set.delayPerUnit *= timeScale;
        result.totalUnits += set.totalUnits();
        result.totalTime += set.duration();
        if (set.attack) hits.push_back(result.totalTime);
        steps.push_back(set.action());
    }
    hits.resize(2, result.totalTime);
    result.attackTime = hits[0];
    result.attackGap = hits[1] - hits[0];
    result.action = act::sequence(std::move(steps));
    return result;
}

double ResPg2GetTimeScale(int64_t id) {
    const bool inFight = fightState().inFight;
    double scale = inFight ? AnimationCsv::m_FightAniTimeScale : 1;
    if (const auto* row = AnimationCsv::get2DAniConfig(id); row && row->timeScale >= 0.001 && row->timeScale != 1) {
        scale = inFight ? row->fightTimeSc : row->timeScale;
    }
    return scale * EffectConf::getEffectDelay(id);
}

void ResReleaseCache(bool all) {
    lastRelease = Clock::monotonic();
    std::erase_if(resAniCache(),
                  [&](const auto& entry) { return all || entry.second.mCombatIndex != fightState().mCombatIndex; });
}

std::optional<double> resLastReleaseTime() { return lastRelease; }

void CheckEffectRetain(std::string_view path, int64_t id) {
    if (EffectConf::getCache(id) == 1) ResourceRetain::ResourceFileRetain(path, kEffectOwnerType);
}

}  // namespace vuro
