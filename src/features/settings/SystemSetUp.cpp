#include "features/settings/SystemSetUp.h"

#include "engine/widget/CheckBox.h"
#include "engine/widget/Slider.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

template <class T>
void choose(T SetUpInfo::*field, T value) {
    SetUpInfo info = setUpInfo();
    info.*field = value;
    applySetUpInfo(info);
}

}  // namespace

SystemSetUp::SystemSetUp() : Page("SystemSetUp") {
    button("btnPhoto", [this] {
        Close();
        UIManager::showUI("MyPhotoUI");
    });
    button("btnLeave", [this] {
        Close();
        UIManager::showUI("ExitUI");
    });
}

void SystemSetUp::AfterCreate() {
    bindSwitch("checkMusic", &SetUpInfo::music);
    bindSwitch("checkSound", &SetUpInfo::sound);
    bindVolume("volumeMusic", &SetUpInfo::musicVolume);
    bindVolume("volumeSound", &SetUpInfo::soundVolume);
    bindSwitch("checkWorld", &SetUpInfo::worldAutoPlay);
    bindSwitch("checkTeam", &SetUpInfo::teamAutoPlay);
    bindSwitch("checkFaction", &SetUpInfo::factionAutoPlay);
    bindSwitch("checkMounts", &SetUpInfo::othersMounts);
    bindSwitch("checkPets", &SetUpInfo::othersPets);
    bindSwitch("checkLights", &SetUpInfo::mapLights);
    bindSwitch("checkEffects", &SetUpInfo::mapEffects);
}

void SystemSetUp::bindSwitch(std::string_view name, bool SetUpInfo::*field) {
    auto& box = get<CheckBox>(name);
    box.setSelected(setUpInfo().*field);
    box.onChange([field](bool on) {
        choose(field, on);
        saveSetUpInfo();
        PlayDefSound();
    });
}

// Heard while the knob moves, stored when it is let go.
void SystemSetUp::bindVolume(const std::string& name, int SetUpInfo::*field) {
    auto& slider = get<Slider>(name);
    slider.setPercent(static_cast<float>(setUpInfo().*field));
    setText(name + "Text", setUpInfo().*field);
    slider.onChange([this, name, field](float percent) {
        choose(field, static_cast<int>(std::lround(percent)));
        setText(name + "Text", setUpInfo().*field);
    });
    slider.onTouch([](Widget&, TouchPhase phase) {
        if (phase != TouchPhase::Ended && phase != TouchPhase::Cancelled) return;
        saveSetUpInfo();
        PlayDefSound();
    });
}

}  // namespace vuro
