#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace vuro {

struct JobClassRow {
    struct WindowSize {
        std::string_view window;
        float scale;
    };

    int id = 0;  // a body
    std::string_view name;
    int jobClass = 0;
    std::string_view attacksound, hurtsound;
    int defFace = 3;  // of a task NPC
    // How the body is shown on a screen.
    int defUIAction = 1, defUIFace = 3;
    float defUISize = 1.89f, defUISpeed = 1;
    std::span<const WindowSize> uiSize;
    std::array<std::optional<int>, 7> colorSlots{};  // the hues c1 to c7
    int fightH = 185;

    std::optional<int> hueOfSlot(int slot) const {
        return slot >= 1 && slot <= std::ssize(colorSlots) ? colorSlots[slot - 1] : std::nullopt;
    }
};

namespace JobClassConf {
std::span<const JobClassRow> data();
const JobClassRow* getClass(int64_t bodyId);
std::optional<std::string> getAttackSound(int64_t bodyId);
std::optional<std::string> getHurtSound(int64_t bodyId);
}  // namespace JobClassConf

}  // namespace vuro
