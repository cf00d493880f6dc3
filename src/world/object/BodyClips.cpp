#include "world/object/BodyClips.h"

#include <unordered_map>

#include "config/world/ActionFrameRateConf.h"
#include "config/world/BodyIds.h"
#include "config/world/maps/DuplicationFileConf.h"
#include "core/Settings.h"
#include "engine/io/Files.h"
#include "engine/model/KMAnimate3D.h"
#include "engine/model/KMSprite3D.h"

namespace vuro::BodyClips {

namespace {

constexpr int kStandInRole = 1000014, kStandInCreature = 1000101, kLastPartNumber = 8999;
constexpr double kLeastSpeed = 0.001;

// The offline test mode prefers an artist's text export.
std::string fileIn(const std::string& folder, std::string_view name) {
    const std::string stem = folder + std::string(name);
    return settings().g_tester_local_run && Files::exists(stem + ".c3t") ? stem + ".c3t" : stem + ".c3b";
}

// The order is the preference. With the prefix P, an attack whose clip is C tries PC, Prun, Pidle
// and then plain idle.
std::vector<std::string> namesToTry(const ActionKey& action, std::string_view riderPrefix) {
    const std::string name = action.clipName();
    // Mount actions take no rider prefix, and a running mount falls back on its standing clip
    // before "idle".
    if (action.id == EAction_MOUNTRUN) return {name, ActionKey(EAction_MOUNTIDLE).clipName(), "idle"};
    if (action.id >= EAction_MOUNTIDLE) return {name, "idle"};

    const std::string prefix(riderPrefix);
    std::vector<std::string> names{prefix + name};
    if (action.id == EAction_ATTACK || action.id == EAction_RUSH) names.push_back(prefix + "run");
    if (action.id == EAction_MAGIC) names.push_back(prefix + "attack");
    names.insert(names.end(), {prefix + "idle", "idle"});
    return names;
}

}  // namespace

int convert3DBody(int64_t body) {
    if (Object3DBodyConf::getConfig(body)) return static_cast<int>(body);
    // The test against the base keeps it from being added to an id that has it already.
    if (body < kBody3DBase && Object3DBodyConf::getConfig(body + kBody3DBase))
        return static_cast<int>(body + kBody3DBase);
    if (body <= seatedBody(g_ROLE_JOB_MAX)) return kStandInRole;
    const bool isPart = body >= kFirstWeaponShape && body <= kLastPartNumber;
    // A part keeps its own number even though no row was found for it as given, so the caller must
    // be ready for a null row.
    return isPart ? static_cast<int>(kBody3DBase + body) : kStandInCreature;
}

std::string modelFile(const BodyRow& row) {
    return DuplicationFileConf::getRealPath(fileIn(row.modelFolder(), "body"));
}

std::optional<ActionFile> getActionConfigInfo(const BodyRow& row, const ActionKey& action,
                                              std::string_view riderPrefix) {
    const std::string folder = row.actionFolder();
    if (folder.size() < 2 || action.clipName().empty()) return std::nullopt;
    const ActionMap actions = row.actions();
    if (action.isNamed()) {
        const auto entry = actions.find(action.name);
        // A named action has no substitutes. The path is still built from the name, but the empty
        // name and entry tell the caller that the row lacks it.
        return ActionFile{fileIn(folder, action.name), entry ? action.name : "", entry};
    }
    for (const std::string& name : namesToTry(action, riderPrefix)) {
        if (const auto entry = actions.find(name)) return ActionFile{fileIn(folder, name), name, entry};
    }
    // The last resort has a path but no entry, so its speed counts as 1 and getActionTime gives
    // nothing for it.
    return ActionFile{fileIn(folder, "idle"), "idle"};
}

ActionFile actionOrIdle(const BodyRow& row, const ActionKey& action, std::string_view riderPrefix) {
    auto file = getActionConfigInfo(row, action, riderPrefix);
    // This path is put together without fileIn, so it is the .c3b file in test mode too.
    return file ? std::move(*file) : ActionFile{row.actionFolder() + "idle.c3b"};
}

std::string_view riderPrefixOf(int64_t mountBody) {
    const BodyRow* row = Object3DBodyConf::getConfig(mountBody);
    return row ? row->actionKey : "";
}

std::shared_ptr<const DRAnimation3D> createAnimation3D(std::string_view file) {
    if (file.empty()) return nullptr;
    std::string path = DuplicationFileConf::getRealPath(file);
    // The prefix has to be there before the lookup, as the frame rates are asked for by the full
    // path.
    if (!path.starts_with("res/")) path.insert(0, "res/");
    const FrameRateRow* rate = ActionFrameRateConf::getInfo(path);
    if (rate && rate->frameRate > 0)
        return DRAnimation3D::createWithFrameRate(path, static_cast<float>(rate->frameRate));
    return DRAnimation3D::create(path);
}

void setSprite3DPrevLoadAction(KMSprite3D& sprite, std::string_view file) {
    if (!file.empty()) sprite.setPrevLoadAction(DuplicationFileConf::getRealPath(file));
}

void prevloadResource(int64_t body, const ActionKey& action, int64_t mountBody) {
    const BodyRow* row = Object3DBodyConf::getConfig(body);
    if (!row || row->modPath.empty()) return;
    const auto fetcher = KMSprite3D::createOnly();
    if (const auto file = getActionConfigInfo(*row, action, riderPrefixOf(mountBody))) {
        // The action is set before the load starts, since asyncLoadResource is given the model's
        // path alone.
        setSprite3DPrevLoadAction(*fetcher, file->path);
    }
    fetcher->asyncLoadResource(modelFile(*row));
}

AttackInfo getActionAttackInfo(int64_t body, const ActionKey& action, double speedFactor) {
    const BodyRow* row = Object3DBodyConf::getConfig(body);
    if (!row || row->modPath.empty()) return {};
    const ActionFile file = actionOrIdle(*row, action);
    const auto clip = createAnimation3D(file.path);
    if (!clip) return {};

    // The row's speed and the caller's factor multiply: a clip of 1.2 s at speed 1.5 and factor 2
    // lasts 0.4 s. The lower limit keeps a factor of 0 or less from dividing by zero or turning
    // the length negative.
    AttackInfo info{.length = clip->getDuration() / std::max(file.speed() * speedFactor, kLeastSpeed)};
    // Without frames or hits the length still counts, and `firstHit` keeps its default of 0
    // instead of being empty.
    if (!file.entry || file.entry->number < 1 || file.entry->attacks.empty()) return info;
    for (const int frame : file.entry->attacks) {
        // The first frame beyond the action ends the list, so the row has to give its hits in
        // ascending order.
        if (frame >= file.entry->number) break;
        // The hit's share of the frames becomes time: frame 10 of 40 in an action of 0.4 s falls
        // at 0.1 s.
        info.hits.push_back(frame * info.length / file.entry->number);
    }
    info.firstHit = info.hits.empty() ? std::nullopt : std::optional(info.hits.front());
    return info;
}

std::optional<double> getActionTime(int64_t body, const ActionKey& action, std::string_view riderPrefix) {
    // Holds the clip's own duration, before any speed, so that rows sharing a file at different
    // speeds can share the record.
    static std::unordered_map<std::string, double> durationOfFile;
    const BodyRow* row = Object3DBodyConf::getConfig(body);
    const auto file = row ? getActionConfigInfo(*row, action, riderPrefix) : std::nullopt;
    if (!file || !file->entry) return std::nullopt;
    if (!durationOfFile.contains(file->path)) {
        const auto clip = createAnimation3D(file->path);
        // A failed load isn't recorded, so the next call tries again.
        if (!clip) return std::nullopt;
        durationOfFile[file->path] = clip->getDuration();
    }
    // A clip of 2 s at speed 0.5 gives 4 s; speed() replaces values near 0 by 1, so the division
    // is sound.
    return durationOfFile[file->path] / file->speed();
}

}  // namespace vuro::BodyClips
