/*
 * Draws the titles, chat bubbles, mounts, wings, cloaks, shapes and pets on figures and saves a
 * picture of each group. A test fills in a record, show() places it in the next free spot of a
 * grid, and shot() lets a few frames pass, saves the picture and empties the grid for the next
 * group. The checks in between only make sure that something was put on the figure; how it looks
 * is for a person to judge from the pictures.
 */
#include "config/rewards/TitleConf.h"
#include "config/world/MountConf.h"
#include "config/world/WingConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Times.h"
#include "engine/world/DRObjectManager.h"
#include "features/chat/ChatLines.h"
#include "world/looks/Looks.h"

namespace vuro {
namespace {

// Every row of the tables on a figure. The pictures stay in the build folder's shots.
class LooksGallery : public Looks {
protected:
    // Drawing is switched on here, since the fixture's default is off. The things standing on the
    // map are hidden so that only the figures show.
    LooksGallery() : Looks(true) {
        for (Node* prop : DRObjectManager::getInstance().children()) prop->setVisible(false);
    }

    // Each takes the next place in rows of `columns` across the view.
    BaseObject& show(ObjectRecord record, int dir = 3) {
        // Overwrites the record's oid, character id and facing, so what a caller sets there is
        // lost. With 6 columns, place 7 gets oid 17 and character id 117 and stands in column 1 of
        // the second row, at a quarter of the view's width. The rows are half a view apart, so two
        // of them fill it.
        const int place = shown_++;
        record.oid = 10 + place;
        record.charId = 100 + record.oid;
        record.dir = dir;
        BaseObject& object = add(record);
        const Rect view = scene.viewRect();
        object.SetPixelPos(view.x + view.width * (float(place % columns) + 0.5f) / float(columns),
                           view.y + 60 + view.height / 2 * float(1 - place / columns));
        object.m_bNoMaskDraw = true;
        return object;
    }
    ObjectRecord someone(std::string_view name = "程远山") const {
        // The role changes with the place, from 1 to g_ROLE_JOB_MAX and round again. The oid 0 is
        // only a filler until show() sets the real one.
        ObjectRecord record = player(0, 1 + shown_ % g_ROLE_JOB_MAX);
        record.name = name;
        return record;
    }
    void shot(const std::string& name) {
        // Models and pictures need some frames to arrive before the shot. Afterwards the figures
        // must go before the count restarts, because the next group uses the same oids again.
        game.frames(8);
        game.shot("looks-" + name);
        ObjectMng::removeAllObject();
        shown_ = 0;
    }

    int columns = 6;

private:
    int shown_ = 0;
};

TEST_F(LooksGallery, Titles) {
    for (const titleConf::Row& row : titleConf::data()) {
        ObjectRecord record = someone();
        const std::string text = (row.addtext ? "松风门" : "") + std::string(row.name);
        // The title travels as the server's table, with the kind under "1" and the text under "2".
        record.title = Value::table({{"1", row.mtype}, {"2", text}});
        record.teamLeader = row.index <= 2;
        if (row.index % 4 == 2) record.mount = kDeer;
        BaseObject& object = show(record);
        if (row.index % 3 == 1) object.decorations().showPlayerStatus(1);
        if (row.index == 8) object.effects().addObjectEffect(g_Effect_FIGHTING);
        ASSERT_TRUE(object.decorations().CheckIsTitle());
        // One child for the title itself, and one more where the row asks for added text.
        EXPECT_EQ(object.child(TITLENAME_TAGEFF)->childCount(), 1 + row.addtext) << row.name;
    }
    show(someone()).decorations().setTitleInfo(TitleRecord{1, "初出茅庐"});
    // The end time lies a minute ahead, so the line has not run out when the shot is taken.
    show(someone()).decorations().setKuaFuDaLuanDouInfo(12, 3, Func::getCurServerTime() + 60);
    ObjectRecord trader = npc(0);
    trader.functionImage = 1;
    trader.guildName = "四海商会";
    show(trader).effects().addObjectEffect(g_Effect_FIGHTING);
    show(trader).decorations().showHeadImg("resdata/taskmark/offered.png");
    shot("titles");
}

TEST_F(LooksGallery, Bubbles) {
    columns = 4;
    // Short and long texts, an emote code, and markup typed by a player, which is escaped before
    // it is spoken. Style 1 appears twice, with a long line and with a single character.
    const std::pair<int, const char*> lines[] = {{0, "好"},
                                                 {1, "今晚八点帮战，大家记得准时来，带好药品和宠物！"},
                                                 {2, "一起去抓鬼吗 #12"},
                                                 {10, "莲花"},
                                                 {11, "谢谢你啦"},
                                                 {12, "还差一个医生，速来，马上开车，过时不候，先到先得哦"},
                                                 {13, "<img=\"x\"> #red 原样"},
                                                 {1, "在"}};
    for (const auto& [style, text] : lines) {
        BaseObject& speaker = show(someone());
        if (style == 11) speaker.decorations().setTitleInfo(TitleRecord{3, "一代宗师"});
        // The speaker is found by character id, not by oid.
        ChatLines::getInstance().spoken({.id = speaker.mCharId, .job = 1, .qp = style}, escapeChatText(text));
        EXPECT_TRUE(speaker.child(TALK_TAG));
    }
    shot("bubbles");
}

TEST_F(LooksGallery, Mounts) {
    for (const MountRow& mount : MountConf::data()) {
        ObjectRecord record = someone(mount.name);
        record.mount = mount.id;
        // Only rows whose index divides by 4 get wings: 11 for index 4, 1 for index 12 and 2 for
        // the others.
        if (mount.index % 4 == 0) record.wing = mount.index == 12 ? 1 : mount.index == 4 ? 11 : 2;
        BaseObject& rider = show(record, mount.index % 2 ? 3 : 0);
        rider.decorations().setTitleInfo(TitleRecord{3, "一骑绝尘"});
        game.frames(2);
        // models() prints body numbers less 1000000, so the last three digits are enough to find
        // the mount: 1000401 shows as 401.
        EXPECT_THAT(models(rider), testing::HasSubstr(std::to_string(mount.body[0] % 1000))) << mount.name;
    }
    shot("mounts");

    columns = 4;
    for (int dir = 0; dir < 8; ++dir) {
        BaseObject& driver = show(someone(), dir);
        // Guests get oids from 200 up, clear of those that show() gives out. They are added
        // without show(), so they use up no place in the grid. Both people must exist before they
        // can share the mount.
        ObjectRecord guest = player(200 + dir, 14 - dir);
        guest.feature->hc = 1 << 16 | 2;
        add(guest);
        EXPECT_TRUE(MultiRiderMng::rideMultiMount(kTurtle, driver.m_ullOid, guest.oid));
        if (dir % 4 == 3) driver.setActionId(EAction_RUN);
    }
    shot("two-seats");
}

TEST_F(LooksGallery, WingsCloaksShapesAndPets) {
    for (const WingRow& wing : WingConf::getData()) {
        ObjectRecord record = someone(wing.name);
        record.wing = wing.id;
        BaseObject& flyer = show(record, wing.id % 3 ? 3 : 6);
        game.frames(2);
        // A wing is either a model, like 2, or an effect in the layer behind, like 11. One of the
        // two has to be there.
        EXPECT_TRUE(flyer.body3D()->shownPartId(OBJECTBODY_WING1) || flyer.find(EFFECTBG_TAG)->childCount())
            << wing.name;
    }
    BaseObject& onCloud = show(someone("腾云"));
    onCloud.riding().showCloud();
    EXPECT_TRUE(onCloud.GetBindEffect(OBJECTBODY_CLOUD));
    shot("wings");

    columns = 8;
    for (int i = 0; i < 16; ++i) {
        ObjectRecord record = someone("披风");
        record.feature->ck = kCloak;
        // 16 figures in 8 facings: the cloak is seen twice from each side, on different roles.
        EXPECT_TRUE(show(record, i % 8).GetBindEffect(OBJECTBODY_CLOAK));
    }
    shot("cloaks");

    columns = 4;
    for (const int shape : {kBoarShape, 1000104, 1000209, 1000204}) {
        ObjectRecord record = someone("变身");
        record.shapeBody = shape;
        // These two shapes are given a mount as well, to show how they sit on it.
        if (shape == 1000104 || shape == 1000209) record.mount = kDeer;
        show(record);
    }
    for (const int hue : {0, 120, 360, 240}) {
        BaseObject& owner = show(someone());
        // Hue 120 gives pet 201 with oid 1020, and 360 gives pet 203 with oid 1260. The oids stay
        // clear of the owners', which start at 10.
        owner.riding().addPet({.oid = 900 + hue, .id = 200 + hue / 120, .color = hue, .name = "小宠"});
        ASSERT_TRUE(ObjectMng::getObject(900 + hue));
        // Moved aside so that pet and owner do not cover each other.
        ObjectMng::getObject(900 + hue)->SetPixelPos(owner.position() + Vec2(110, 0));
    }
    shot("shapes-and-pets");
}

}  // namespace
}  // namespace vuro
