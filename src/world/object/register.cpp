#include <bit>

#include "config/world/effects/AnimationCsv.h"
#include "core/Features.h"
#include "engine/io/Files.h"
#include "engine/world/FrameBody.h"
#include "engine/world/SceneManager.h"
#include "world/object/BaseObject.h"

namespace vuro {

namespace {

// A body with facings has a file for some of them, named by status and file direction (0 up, clockwise). A missing
// one is mirrored from the other side, or else the first that exists; a missing action is the standing one.
FrameLook facingFile(const Animation2DRow& row, int action, int worldDir) {
    if (!row.hasAction && !row.hasFace) return {.path = row.aniPath};
    const auto has = [&](int dir) { return row.faceInfo[0] >> dir & 1; };
    const int wanted = (14 - worldDir) % 8, mirrored = (8 - wanted) % 8;
    const bool flipped = !has(wanted) && has(mirrored);
    int dir = flipped ? mirrored : wanted;
    if (!has(dir)) dir = std::countr_zero(static_cast<unsigned>(row.faceInfo[0]));

    const auto file = [&](int status) {
        return row.aniPath + "/" + std::to_string(status) + std::to_string(dir) + ".pg2";
    };
    const bool acts = action != EAction_IDLE && Files::exists(file(action));
    return {.path = file(acts ? action : g_OBJECTSTATUS_IDLE), .flipped = flipped};
}

std::optional<FrameLook> lookOfFrameBody(int body, int action, int dir) {
    const Animation2DRow* row = AnimationCsv::get2DAniConfig(body);
    if (!row) return std::nullopt;
    FrameLook look = facingFile(*row, action, dir);
    if (const Animation2DRow* back = AnimationCsv::get2DAniConfig(row->bgId))
        look.backPath = facingFile(*back, action, dir).path;
    look.timeScale = SceneManager::IsInFight() ? row->fightTimeSc : row->timeScale;
    look.opacity = row->trans;
    look.height = static_cast<float>(row->height);
    look.attackLen = static_cast<float>(std::max(row->attackLen, 0));
    return look;
}

}  // namespace

// From here on the engine's objects are BaseObjects, and 2D bodies are looked up in the animation table.
void registerWorldObjects(Features&) {
    KMBaseObject::setFactory([] { return make<BaseObject>(); });
    FrameBody::setCatalog(lookOfFrameBody);
}

}  // namespace vuro
