#include "features/settings/SetUpInfo.h"

#include <algorithm>
#include <utility>

#include "base/Json.h"
#include "core/audio/AudioMananger.h"
#include "core/func/UserSettings.h"
#include "core/state/GlobalValues.h"
#include "core/state/PlayerOptions.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

Value firstShowValue;

constexpr std::string_view kUserSetting = "systemSetUpData";

constexpr std::pair<const char*, bool SetUpInfo::*> kSwitches[] = {
    {"music", &SetUpInfo::music},
    {"sound", &SetUpInfo::sound},
    {"worldAutoPlay", &SetUpInfo::worldAutoPlay},
    {"teamAutoPlay", &SetUpInfo::teamAutoPlay},
    {"factionAutoPlay", &SetUpInfo::factionAutoPlay},
    {"othersMounts", &SetUpInfo::othersMounts},
    {"othersPets", &SetUpInfo::othersPets},
    {"mapLights", &SetUpInfo::mapLights},
    {"mapEffects", &SetUpInfo::mapEffects},
};
constexpr std::pair<const char*, int SetUpInfo::*> kVolumes[] = {
    {"musicVolume", &SetUpInfo::musicVolume},
    {"soundVolume", &SetUpInfo::soundVolume},
};

SetUpInfo current;

void showOthersPets(bool shown) {
    for (const auto& object : ObjectMng::allObjects()) {
        if (!object->isDestroyed() && !object->isOwnPlayer()) object->riding().updateViewPet(shown);
    }
}

}  // namespace

const SetUpInfo& setUpInfo() { return current; }

void initSetUpInfo() {
    const Value stored = parseJson(getUserString(kUserSetting)).value_or(Value());
    SetUpInfo info;
    for (const auto& [key, field] : kSwitches) info.*field = stored[key].toInt(info.*field) != 0;
    for (const auto& [key, field] : kVolumes) info.*field = std::clamp(stored[key].toInt(info.*field), 0, 100);
    AudioMananger::getInstance().setCloseAudio(false);
    applySetUpInfo(info);
}

void applySetUpInfo(const SetUpInfo& chosen) {
    const SetUpInfo before = std::exchange(current, chosen);
    AudioMananger& audio = AudioMananger::getInstance();
    audio.setEffectVolume(current.soundVolume);
    audio.setBackGroundVolume(current.musicVolume);
    audio.enableEffectMusic(current.sound);
    if (current.music != before.music) audio.enableBGMusic(current.music);  // switching on starts the piece anew

    g_globalValues.hideMount = !current.othersMounts;
    playerOptions().g_Config_close_pet = !current.othersPets;
    playerOptions().g_Config_close_lamp = !current.mapLights;
    playerOptions().g_Config_close_effect = !current.mapEffects;
    if (current.othersMounts != before.othersMounts) ObjectMng::updateAllObjectMountPart();
    if (current.othersPets != before.othersPets) showOthersPets(current.othersPets);
}

void saveSetUpInfo() {
    Value record;
    for (const auto& [key, field] : kSwitches) record.set(key, current.*field);
    for (const auto& [key, field] : kVolumes) record.set(key, current.*field);
    setUserString(kUserSetting, toJson(record));
}

void setFirstShow(const Value& value) { firstShowValue = value; }

const Value& firstShow() { return firstShowValue; }

}  // namespace vuro
