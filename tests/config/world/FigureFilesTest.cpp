/*
 * Opens the files that the figure tables lead to. Models are read and their attachment bones put
 * in the rest pose, to see that hair, weapons, wings and riders would stand upright. The clips of
 * all bodies are gathered first and read afterwards, while textures, head layers and preloaded
 * files are only looked for.
 */
#include <gtest/gtest.h>

#include <set>

#include "config/world/BodyIds.h"
#include "config/world/MountActionTypeConf.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/effects/InitLoadCacheConf.h"
#include "config/world/maps/DuplicationFileConf.h"
#include "config/world/roles/ColorSwitchTextureConf.h"
#include "config/world/roles/RoleHeadConf.h"
#include "engine/io/Files.h"
#include "engine/model/Gltf.h"

namespace vuro {
namespace {

// What hangs on the bone stands upright once the game has turned it by `angles`.
void expectUprightOn(const Model& model, std::string_view name, Vec3 angles) {
    const int bone = model.findBone(name);
    // A missing bone is a negative index. The assertion leaves only this helper, so the caller
    // goes on to its next bone.
    ASSERT_GE(bone, 0) << name;
    std::vector<Transform3> places;
    model.placeBones(model.restPose(), places);
    const Transform3 place = places[bone] * Transform3::of({}, Quaternion::ofAngles(angles));
    // Taking the origin away leaves the turn alone, wherever the bone lies; the point must come
    // out where it went in.
    EXPECT_LT((place.apply({0, 1, 2}) - place.origin() - Vec3(0, 1, 2)).length(), 0.001f) << name;
}

TEST(FigureFiles, EveryBodyHasItsModelBonesAndClips) {
    // Several actions may resolve to one real path, and the set has each clip read just once.
    std::set<std::string> clips;
    for (const BodyRow& row : Object3DBodyConf::data()) {
        SCOPED_TRACE(row.id);
        const auto model = Gltf::readModel(row.modelFolder() + "body.c3b");
        ASSERT_TRUE(model);
        for (const Mesh& mesh : model->meshes) EXPECT_TRUE(mesh.texture) << mesh.name;
        if (roleNumber(row.id) > 0) {
            for (auto bone : {"weapon", "hair", "wing"}) expectUprightOn(*model, bone, {180, 0, 0});
            expectUprightOn(*model, "wing2", {90, 0, 0});
        }
        if (!row.actionKey.empty()) {
            // The turn expected at the ride bone depends on the body, so a new mount must agree
            // with isRotationType1.
            expectUprightOn(*model, "ride",
                            MountActionTypeConf::isRotationType1(row.id) ? Vec3(0, 180, 90) : Vec3(90, 0, 0));
            expectUprightOn(*model, "ride_wing", {90, 0, 0});
        }
        for (const std::string& action : row.actions().names()) {
            clips.insert(DuplicationFileConf::getRealPath(row.actionFolder() + action + ".c3b"));
        }
    }
    for (const std::string& path : clips) {
        const auto clip = Gltf::readClip(path);
        // A clip that can be read but lasts no time fails as well.
        EXPECT_TRUE(clip && clip->duration > 0) << path;
    }
}

TEST(FigureFiles, EveryOtherFileThatTheTablesNameExists) {
    const auto expectFile = [](std::string_view path) { EXPECT_TRUE(Files::exists(path)) << path; };
    for (const PreloadRow& row : InitLoadCacheConf::data()) expectFile(row.loadpath);
    for (const ColorTextureRow& row : ColorSwitchTextureConf::data()) expectFile(row.bodyTexPath);
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        const BodyRow& row = *Object3DBodyConf::getConfig(roleBodyModel(role));
        for (const RowText& texture : {row.texPath1, row.texPath2}) expectFile(row.modelFolder() + texture.str());
        // Each role has its own number of heads, so the count runs from 1 until getInfo finds
        // none.
        for (int index = 1; const auto head = RoleHeadConf::getInfo(role, index); ++index) {
            for (const std::string& layer : head->layers()) expectFile(layer);
        }
    }
}

}  // namespace
}  // namespace vuro
