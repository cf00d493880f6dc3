/*
 * Lists the bodies a player can have, with their class and sounds, and finds one by body id. The
 * two sound getters go through getClass and hand the file name to skillSoundPath, which makes the
 * final path.
 */
#include "config/world/roles/JobClassConf.h"

#include "config/Table.h"
#include "config/world/effects/EffectConf.h"

namespace vuro {
namespace {

// Each class has a male body and, after it, a female one.
constexpr JobClassRow role(int body, std::string_view name, std::string_view attacksound) {
    // Integer division pairs the bodies: 1 and 2 give class 1, 13 and 14 give class 7. Odd bodies,
    // the male ones, take the first hurt sound and even ones the second.
    return {body, name, (body + 1) / 2, attacksound, body % 2 == 1 ? "18215.mp3" : "18216.mp3"};
}

// The last body lies outside the pairs, where the formula of role() would give a wrong class, so
// its fields are written out.
constexpr JobClassRow kBodies[] = {
    role(1, "剑客男", "18200.mp3"),
    role(2, "剑客女", "18200.mp3"),
    role(3, "术士男", "18201.mp3"),
    role(4, "术士女", "18201.mp3"),
    role(5, "射手男", "18203.mp3"),
    role(6, "射手女", "18203.mp3"),
    role(7, "医生男", "18204.mp3"),
    role(8, "医生女", "18204.mp3"),
    role(9, "道士男", "18201.mp3"),
    role(10, "道士女", "18201.mp3"),
    role(11, "龙族男", "18200.mp3"),
    role(12, "龙族女", "18200.mp3"),
    role(13, "阴阳师男", "18204.mp3"),
    role(14, "阴阳师女", "18204.mp3"),
    {.id = 1000125, .name = "幽冥凶兽", .jobClass = 1, .attacksound = "18200.mp3", .defUISize = 1.3f},
};
static_assert(Table::isSorted(kBodies));

}  // namespace

std::span<const JobClassRow> JobClassConf::data() { return kBodies; }
const JobClassRow* JobClassConf::getClass(int64_t bodyId) { return Table::find(kBodies, bodyId); }

std::optional<std::string> JobClassConf::getAttackSound(int64_t bodyId) {
    const JobClassRow* row = getClass(bodyId);
    // An unknown body passes an empty name on, so skillSoundPath decides the result in that case
    // too.
    return skillSoundPath(row ? row->attacksound : "");
}

std::optional<std::string> JobClassConf::getHurtSound(int64_t bodyId) {
    const JobClassRow* row = getClass(bodyId);
    return skillSoundPath(row ? row->hurtsound : "");
}

}  // namespace vuro
