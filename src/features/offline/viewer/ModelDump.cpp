#include "features/offline/viewer/ModelDump.h"

#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Text.h"
#include "features/offline/localtest.h"
#include "features/offline/viewer/Entries.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"

namespace vuro::viewer {

namespace {

constexpr double kQuickSeconds = 0.4;
constexpr float kFar = 999999;
constexpr char kMark[] = ">>>> : ", kLineEnd[] = "\n";

const PartSprite* bodySpriteOf(const BaseObject& avatar) {
    return avatar.body3D() ? avatar.body3D()->partSprite(OBJECTBODY_BODY) : nullptr;
}

std::string pointText(Vec3 point, int decimals) {
    return strformat("(%.*f,%.*f,%.*f)", decimals, point.x, decimals, point.y, decimals, point.z);
}

std::string quotedName(const PartSprite& sprite, int mesh) { return '"' + sprite.getMeshName(mesh) + '"'; }

std::string meshNames(const PartSprite& sprite) {
    std::string names;
    for (int mesh = 0; mesh < sprite.getMeshCount(); ++mesh) names += (mesh > 0 ? "," : "") + quotedName(sprite, mesh);
    return names.empty() ? "" : "  : mesh name : [" + names + "]";
}

Box3 boundsOf(const PartSprite& sprite) {
    Box3 bounds{{kFar, kFar, kFar}, {-kFar, -kFar, -kFar}};
    for (int mesh = 0; mesh < sprite.getMeshCount(); ++mesh) {
        bounds.include(sprite.getMeshAABB(mesh).min);
        bounds.include(sprite.getMeshAABB(mesh).max);
    }
    return bounds;
}

}  // namespace

bool QuickPresses::isThird() {
    const double now = Clock::monotonic();
    if (secondLast_ && *last_ - *secondLast_ < kQuickSeconds && now - *last_ < kQuickSeconds) {
        *this = {};
        return true;
    }
    secondLast_ = std::exchange(last_, now);
    return false;
}

void dumpModel(const BaseObject& avatar) {
    const PartSprite* const sprite = bodySpriteOf(avatar);
    if (!sprite) return;
    std::string meshes = sprite->isLoaded() ? meshNames(*sprite) + kLineEnd : "";
    for (int mesh = 0; mesh < sprite->getMeshCount(); ++mesh) {
        const Box3 box = sprite->getMeshAABB(mesh);
        meshes += valueToString("    : ", quotedName(*sprite, mesh), ":", pointText(box.min, 3), "-",
                                pointText(box.max, 3), kLineEnd);
    }
    const Box3 bounds = boundsOf(*sprite);
    cclogex(kMark, "当前模型信息：", kLineEnd, sprite->row().name, kLineEnd, "  : ", sprite->row().modPath.view(),
            kLineEnd, meshes, "  : min", pointText(bounds.min, 3), kLineEnd, "  : max", pointText(bounds.max, 3));
}

void dumpAllModels(BaseObject& avatar) {
    const int loadType = std::exchange(avatar.m_iLoadAniType, ELoadAni_Sync);
    const std::vector<const BodyRow*> rows = modelRows();
    for (auto next = rows.rbegin(); next != rows.rend(); ++next) {
        const BodyRow& row = **next;
        avatar.SetBodyInfo(row.id, EAction_IDLE, localtest::kFacingDown);
        const PartSprite* const sprite = bodySpriteOf(avatar);
        if (!sprite) continue;
        const Box3 bounds = boundsOf(*sprite);
        cclogex(kMark, row.name, " : ", row.modPath.view(), meshNames(*sprite), " : min", pointText(bounds.min, 2),
                " : max", pointText(bounds.max, 2));
    }
    cclogex(kMark, "dump all sprite3d aabb end");
    avatar.m_iLoadAniType = loadType;
}

}  // namespace vuro::viewer
