/*
 * Gives a 2D figure a small set of picture files and checks which one it shows for an action and
 * direction, and whether it is mirrored. The constructor supplies a table and its files, FrameBody
 * picks a front and a back file from them, and the tests read the choice through bodyLook(). A
 * second test turns the figure after its action has ended.
 */
#include "config/world/effects/AnimationCsv.h"
#include "engine/world/FrameBody.h"
#include "support/AnimationFiles.h"
#include "world/object/Figures.h"

namespace vuro {
namespace {

using testing::ElementsAre;

// A frame body with pictures for up (0), right (2) and down-right (3), an attack to the right, and a back layer.
class FacingFiles : public Figures {
protected:
    static constexpr int kPuppet = 71, kLeft = 0, kDown = 2, kRight = 4, kUp = 6;

    FacingFiles() {
        // The table must be in place before initCsvInfo reads it. Row 71 names row 72 as its
        // background, which is where the back layer comes from.
        provideFile("res/config/animation.csv",
                    "id,aniPath,hasAction,hasFace,bgId,height,face1\n71,t/front,1,1,72,90,13\n72,t/back,1,1,0,0,13\n");
        AnimationCsv::initCsvInfo();
        for (const std::string file : {"100", "102", "103", "42"}) {
            provideAnimation("t/front/" + file + ".pg2", ".!.");
            provideAnimation("t/back/" + file + ".pg2", "...");
        }
    }

    // The cast is unchecked, so this may be called just for objects whose animation root is a
    // FrameBody, as with the OBJECT_TYPE_2D puppet.
    static const FrameBody& framesOf(const Ref<BaseObject>& object) {
        return *static_cast<FrameBody*>(object->GetAnimationRoot());
    }
};

TEST_F(FacingFiles, AreChosenMirroredOrStoodInFor) {
    // Left borrows the right picture and direction 1 borrows 103, both mirrored. Down has no
    // picture and falls back to 100 unmirrored. An attack upwards has no file either, so the idle
    // 100 stands in for it.
    const struct {
        int action, dir;
        std::string file;
        bool mirrored;
    } cases[] = {
        {EAction_IDLE, kUp, "100", false},   {EAction_IDLE, kRight, "102", false}, {EAction_IDLE, kLeft, "102", true},
        {EAction_IDLE, 1, "103", true},      {EAction_IDLE, kDown, "100", false},  {EAction_ATTACK, kLeft, "42", true},
        {EAction_ATTACK, kUp, "100", false},
    };
    const auto object = BaseObject::createObject(OBJECT_TYPE_2D, kPuppet);
    for (const auto& one : cases) {
        object->SetBodyInfo(KMBaseObject::kKeep, one.action, one.dir);
        EXPECT_EQ(framesOf(object).bodyLook()->path, "t/front/" + one.file + ".pg2") << one.dir;
        EXPECT_EQ(framesOf(object).bodyLook()->backPath, "t/back/" + one.file + ".pg2") << one.dir;
        EXPECT_EQ(object->GetBodyPart(0)->scale().x < 0, one.mirrored) << one.dir;
    }
}

TEST_F(FacingFiles, ATurnKeepsPictureColourAndTheEndOfAnAction) {
    noteLoopsAndHits();
    const auto object = BaseObject::createObject(OBJECT_TYPE_2D, kPuppet, KMZ_OBJECT_DEFZORDER, ELoadAni_Async);
    object->switchObjectColor(360);
    object->StartAnimation(1);
    game.wait(1);

    object->setFaceDir(kRight);
    // The old picture has to stay until the new file has come, or the figure would vanish for a
    // moment.
    EXPECT_FALSE(framesOf(object).bounds().empty()) << "while the new file loads";
    game.wait(1);
    // One hit and one loop in total: the turn must not play the finished action again.
    EXPECT_THAT(heard, ElementsAre("hit", "loop1"));
    ASSERT_EQ(framesOf(object).childCount(), 2u);
    for (const Node* layer : framesOf(object).children()) {
        EXPECT_EQ(layer->colorMatrix(), kGreyMatrix);
        // Frames count from 0, so 2 is the last of three, on the front layer and the back layer
        // alike.
        EXPECT_EQ(shownFrame(*static_cast<const Sprite*>(layer)), 2);
    }
}

}  // namespace
}  // namespace vuro
