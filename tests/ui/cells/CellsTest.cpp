/*
 * Sets up single cells and panels from ids and records, then reads their child nodes to see which
 * pictures, texts and marks they show. The helpers look children up by name, so the tests depend
 * on those names and on image paths rather than on pixels. Many tests change one cell several
 * times over, because cells are reused and nothing of the last item may remain. What a cell takes
 * from the player or the missions is written to shared state first, and the cell is filled
 * afterwards. The gallery at the end puts the cells on one sheet and asks that no image was
 * missing.
 */
#include "config/rewards/FaceConf.h"
#include "core/constants/Missions.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Sprite.h"
#include "engine/text/TextNode.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/Panel.h"
#include "engine/widget/ScrollView.h"
#include "model/items/EquipData.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/MissionData.h"
#include "support/CallLog.h"
#include "support/Game.h"
#include "ui/cells/EquipInfo.h"
#include "ui/cells/ItemGrid.h"
#include "ui/cells/Mission.h"
#include "ui/cells/MonsterGrid.h"
#include "ui/cells/PetGrid.h"
#include "ui/cells/SkillDescTips.h"
#include "ui/cells/SmallCells.h"

namespace vuro {
namespace {

using testing::EndsWith;

// The picture that a child shows; "" when it is hidden or missing.
std::string shown(const Node& root, std::string_view name) {
    const auto* image = root.find<ImageView>(name);
    return image && image->isVisible() ? image->path() : "";
}

// Unlike shown, this needs the child to exist. A visible label with no text gives "", which stays
// distinct from "hidden".
std::string shownText(const Node& root, std::string_view name) {
    const auto* label = root.find<Widget>(name);
    return label->isVisible() ? label->text() : "hidden";
}

// From the top down.
std::string writtenIn(const Node& root) {
    // Adds a node's own text and then that of its children, by falling y. The sort is stable, so
    // pieces at the same height keep their child order and a line that is split into several nodes
    // reads correctly. Only the copied list is sorted, not the tree.
    const auto* piece = dynamic_cast<const TextNode*>(&root);
    std::string text = piece ? piece->text() : "";
    std::vector<Node*> children = root.children();
    std::ranges::stable_sort(children, std::greater(), [](const Node* node) { return node->position().y; });
    for (const Node* child : children) text += writtenIn(*child);
    return text;
}

// Each entry is the label's y, a space and its text, in child order. Only direct children of the
// scrolled content count, and hidden labels are left out, so a reused panel may keep spare ones.
std::vector<std::string> linesOf(const EquipInfo& panel) {
    std::vector<std::string> lines;
    for (const Node* node : panel.find<ScrollView>("propListLayer")->content().children()) {
        const auto* label = dynamic_cast<const Label*>(node);
        if (label && label->isVisible()) lines.push_back(valueToString(label->position().y, " ", label->text()));
    }
    return lines;
}

const EquipmentRecord kHelmet{.id = 1001,
                              .star = 2,
                              .level = 5,
                              .icon = 10000,
                              .name = "贪狼头盔",
                              .desc = "盔上铸着贪狼星纹，初入江湖的好汉都从它戴起。"};

// For the helmet's next step; they drop in a mission that is open.
void lackOnlyMaterials() {
    // These values live outside the panel, so they have to be set before showEquipInfo is called.
    MeInfo& me = OwnPlayer::getInstance().mMeInfo;
    me.mLevel = 10;
    me.mMoney = 500;
    BadgeData::updateBadgeInfo(ownOid, 1);
    MissionData::state().maxNormalIndex = 100006;
}

TEST(ItemGrid, FramesFollowTheRowForStacksAndThePieceForEquipment) {
    Game game;
    const auto pill = Func::createItemGridByItemid(303), sword = Func::createItemGridByItemid(101211);
    EXPECT_THAT(shown(*pill, "imgBox"), EndsWith("itemK_3.png"));
    // Both paths are "" only when both pictures are hidden, so the joined text checks the two at
    // once. A box of 2 hides the pill's frames, and 0 brings up the other one, still with the 3 of
    // its row.
    pill->setBox(2);
    EXPECT_EQ(shown(*pill, "imgBox") + shown(*pill, "imgSPBox"), "");
    pill->setBox(0);
    EXPECT_THAT(shown(*pill, "imgSPBox"), EndsWith("itemM_3.png"));

    EXPECT_THAT(shown(*sword, "imgBox"), EndsWith("itemK_0.png"));
    sword->setBox(4);
    EXPECT_THAT(shown(*sword, "imgBox"), EndsWith("itemK_4.png"));
    // There is no frame for 77, so the sword goes back to frame 0 instead of keeping 4.
    sword->setBox(77);
    EXPECT_THAT(shown(*sword, "imgBox"), EndsWith("itemK_0.png"));

    // An id without a row leaves the cell as it was. At creation there is no earlier item to keep,
    // and the same id then ends as 4010, as the last check shows.
    pill->setIcon(999999);
    EXPECT_EQ(pill->itemId, 303);
    pill->setIcon(301);
    EXPECT_EQ(pill->itemQuality, std::nullopt) << "a reused cell kept the quality of its last item";
    EXPECT_EQ(Func::createItemGridByItemidAndCount("999999", 1)->itemId, 4010);
}

TEST(ItemGrid, ShowsCountsAndMarksAndFillsItsBox) {
    Game game;
    // The "4" entry chooses the frame: 5 gives itemK_5.png. A count of 1 is written out when it
    // comes with the data but hidden when it is set through setCount below.
    const auto cell = Func::createItemGridByData(Value::table({{"1", "103"}, {"2", 1}, {"3", 1}, {"4", 5}}), 120);
    EXPECT_EQ(shownText(*cell, "txtCount"), "1");
    EXPECT_THAT(shown(*cell, "imgBox"), EndsWith("itemK_5.png"));
    // The size is reached by scaling, so the widths are compared with a small tolerance. The
    // background has to fill the 120 as well, not only the cell's own box.
    EXPECT_NEAR(cell->part("imgBg").worldBox().width, 120, 0.01);
    EXPECT_NEAR(cell->worldBox().width, 120, 0.01);
    cell->setCount(1);
    EXPECT_EQ(shownText(*cell, "txtCount"), "hidden");
    // A count may be text too, and a clone has to carry it along.
    cell->setCount("0/3");
    EXPECT_EQ(shownText(*cell->clone(), "txtCount"), "0/3");
    cell->setBind(7);
    EXPECT_NE(shown(*cell, "imgBind"), "");

    // Turning the mark on twice must not add a second picture, since turning it off once would
    // then leave one visible. That is why every sibling by that name is looked at.
    for (bool rare : {true, true, false}) cell->setRareIcon(rare);
    for (const Node* mark : cell->part("imgGZ").parent()->children())
        EXPECT_FALSE(mark->name() == "imageRare" && mark->isVisible());
}

TEST(PetGrid, StatusesLeaveTheOtherMarksAlone) {
    Game game;
    const auto cell = PetGrid::createMS(101);
    // The steps build on each other, so their order matters. Status 5 adds the dead mark to the
    // fight mark of 6, 4 clears it and adds the bind mark, and 0 takes the fight mark away but
    // leaves the pet bound.
    const struct {
        int status;
        bool fights, dead, bound;
    } steps[] = {{6, true, false, false},
                 {3, true, false, false},
                 {5, true, true, false},
                 {4, true, false, true},
                 {0, false, false, true}};
    for (const auto& step : steps) {
        cell->setStatus(step.status);
        EXPECT_EQ(std::tuple(cell->part("imgFight").isVisible(), cell->part("imgDead").isVisible(),
                             cell->part("imgBind").isVisible()),
                  std::tuple(step.fights, step.dead, step.bound))
            << step.status;
    }

    cell->setHpBar(0);
    EXPECT_FALSE(cell->part("imgBar").isVisible());
    cell->setHpBar(40);
    EXPECT_TRUE(cell->part("imgBar").isVisible()) << "a revived pet has no bar";

    // The short body 5 is completed to 1000005. Body 99, tried right after it, leaves the same
    // picture showing.
    for (int body : {5, 99}) {
        cell->setBodyId(body);
        EXPECT_EQ(shown(*cell, "imgIcon"), "roleIcon/1000005.png");
    }
    EXPECT_EQ(shown(*PetGrid::createMS(777, true), "imgIcon"), "roleIcon/1000500.png");
}

TEST(PetGrid, TellsWhatAPetLacksAndTakesItsLooksFromItsWindow) {
    Game game;
    constexpr Color kGrey{100, 100, 100}, kRed{255, 0, 0};
    const auto cell = PetGrid::createMS(101);
    const Node& head = cell->part("imgIcon");
    cell->setInfo({.id = 401, .level = 128, .tr = 1, .bind = 1});
    EXPECT_EQ(shownText(*cell, "txtLv"), "128");
    EXPECT_TRUE(cell->part("imgGZ").isVisible() && cell->part("imgBind").isVisible());

    // Oid 9 is known with an evo of 0 and oid 10 with 1, while 11 is never pushed. An unknown pet
    // is greyed just like one that has not advanced.
    ObjInfoData::getInstance().pushInfoByOid(9, Value::table({{"evo", 0}}));
    ObjInfoData::getInstance().pushInfoByOid(10, Value::table({{"evo", 1}}));
    for (const auto& [oid, tint] : {std::pair(9, kGrey), {10, kWhite}, {11, kGrey}}) {
        cell->checkAdvanced(oid);
        EXPECT_EQ(head.tint(), tint) << oid;
    }
    // No oid means that there is nothing to check, so the grey left by oid 11 has to go.
    // updateUnlockState below clears its grey in the same way.
    cell->checkAdvanced({});
    EXPECT_EQ(head.tint(), kWhite);
    cell->updateUnlockState(401);
    EXPECT_EQ(head.tint(), kGrey);
    cell->updateUnlockState({});
    EXPECT_EQ(head.tint(), kWhite);

    // True stands for hidden here, as shown gives "" then. Mode 1 therefore shows only imgPetSel2
    // and mode 0 only imgPetSel1, while no mode hides the whole panel.
    const auto ticks = [&] {
        return std::pair(shown(*cell, "imgPetSel1").empty(), shown(*cell, "imgPetSel2").empty());
    };
    for (const auto& [mode, hidden] : {std::pair(std::optional(1), std::pair(true, false)), {0, {false, true}}}) {
        cell->setSelChange(mode);
        EXPECT_EQ(ticks(), hidden);
    }
    cell->setSelChange({});
    EXPECT_FALSE(cell->part("PanelSel").isVisible());

    // setHpBar(0) hides this same bar, so the two setters have to treat zero differently.
    cell->setExpBar(0);
    EXPECT_TRUE(cell->part("imgBar").isVisible()) << "a bar of experience begins empty";
    cell->setGridColor(kRed);
    cell->setPetGridOpacity(90);
    EXPECT_EQ(head.tint(), kRed);
    EXPECT_EQ(head.opacity(), 90);

    const Node& name = cell->part("txtPetName");
    // Copied before the offset is applied, since name is a reference and its position changes with
    // the node.
    const Vec2 place = name.position();
    cell->setTitleName("火凤");
    cell->setTitleNameOffset(5, -3);
    EXPECT_EQ(shownText(*cell, "txtPetName"), "火凤");
    EXPECT_EQ(name.position(), place + Vec2(5, -3));
}

TEST(MonsterGrid, OnlyABossIsLargerAndCarriesTheBadge) {
    Game game;
    const auto cell = MonsterGrid::create(10006);
    EXPECT_EQ(cell->size(), Size(95, 95));
    EXPECT_NE(shown(*cell, "boss"), "");
    // 777 has no row, so the reused cell must drop the boss's size and badge and fall back to a
    // common head.
    cell->setMonsterId(777);
    EXPECT_EQ(cell->size(), Size(85, 85));
    EXPECT_EQ(shown(*cell, "boss"), "");
    EXPECT_THAT(shown(*cell, "mon"), EndsWith("roleIcon/101.png"));
}

TEST(PetGrid, TellsThePlayerOfAMissingRowOrHead) {
    Game game;
    const auto cell = PetGrid::createMS();
    cell->setIcon(999);
    // The notice need not be on screen in the same frame, hence the wait. It names the id that was
    // asked for.
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("缺少配置的召唤兽id = 999"); }));
    cell->setBodyId(777);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("错误：空图片资源 path = roleIcon/777.png"); }));
    // The picture that cannot be found is replaced by a default one after the player has been told
    // its path.
    EXPECT_EQ(shown(*cell, "imgIcon"), "roleIcon/101.png");
}

TEST(SkillDescTips, FillsInItsValuesAndLetsTheClosingTouchThrough) {
    Game game;
    int clicks = 0;
    // The panel lies right below the tip and covers the point that is touched later, so it can
    // tell whether the touch got through.
    game.scene().add(make<Panel>(Size(100, 100)), 20000)->onClick([&] { ++clicks; });
    // The tip removes itself when touched. A Weak turns empty then, where a plain pointer would
    // dangle.
    const Weak<SkillDescTips> tip = game.scene().add(make<SkillDescTips>(), 20001);
    tip->initView();
    tip->initData(1009);
    game.frames();
    EXPECT_EQ(game.textOf("nameLabel"), "金钟罩");
    // The description may be spread over several text nodes, so it is joined before the
    // comparison.
    EXPECT_EQ(writtenIn(tip->get("descPanel")), "为一名队友罩上金钟，三回合内受到的伤害降低15.2%。");
    game.touch({50, 50});
    EXPECT_FALSE(tip);
    EXPECT_EQ(clicks, 1);
}

TEST(EquipInfo, ListsAttributesGainsAndStones) {
    Game game;
    EquipInfo* panel = EquipInfo::create(game.scene(), 100, 100);
    lackOnlyMaterials();
    EquipmentRecord helmet = kHelmet;
    // Slots are counted from 1: ss3 is the third entry, 2001. The entries 103 and 999999 are no
    // stones that can be shown, so ss2 and ss4 stay hidden.
    helmet.stoneArray = {0, 103, 2001, 999999};
    panel->showEquipInfo(helmet);
    // The two labels at 210 form one row, the attribute and its gain. The row 30 units below has
    // no gain beside it.
    EXPECT_THAT(linesOf(*panel), testing::ElementsAre("210 攻击力  +35", "210 +30", "180 技能值  +30"));
    EXPECT_EQ(shownText(*panel, "ss3__name"), "1级天伤星 攻击力  +8");
    EXPECT_EQ(panel->find("ss3")->position(), Vec2(30, 115));
    EXPECT_FALSE(panel->find("ss2")->isVisible() || panel->find("ss4")->isVisible() ||
                 panel->find("arrow3")->isVisible());
    EXPECT_EQ(shown(*panel, "status"), "newui/pet/icon14.png");
    // The arrow's opacity is animated, so some frames have to pass before it falls below full.
    game.frames(20);
    EXPECT_LT(panel->find("arrow1")->opacity(), 255);

    const auto other = EquipListItem::create();
    other->setInfo(helmet);
    EXPECT_EQ(other->part<Sprite>("icon").texture(), panel->find<Sprite>("icon")->texture());

    panel->showEquipInfo({.id = 1003, .star = 1});
    EXPECT_EQ(linesOf(*panel).size(), 4u);
    EXPECT_EQ(shown(*panel, "arrow1"), "");
    // With a star of 0 the same id shows a default icon, and the status and level pictures of the
    // earlier helmet must be gone.
    panel->showEquipInfo({.id = 1001, .star = 0});
    EXPECT_EQ(shown(*panel, "defaultIcon"), "newui/pet/icon0.png");
    EXPECT_EQ(shown(*panel, "status") + shown(*panel, "levelBg"), "");
    panel->dispose();
    game.frames(2);
    // Nothing is expected of this call except that it returns, although the panel was disposed of
    // two frames earlier.
    panel->showEquipInfo(helmet);
}

TEST(Mission, ShowsKindAndStateAndOneLockOnlyWhileItWaits) {
    Game game;
    for (const int stage : {100004, 100006, 100021}) MissionData::state().data[stage].task = 12;
    const auto boss = Mission::create(100006), hidden = Mission::create(100021), plain = Mission::create(100004);

    // A star of 0 already brings the lock and the glow, so setting the current state must not add
    // them a second time. The unchanged child count proves that.
    boss->setStar(0);
    const size_t children = boss->childCount();
    boss->setState(g_MISSION_STATE_CURRENT);
    EXPECT_TRUE(boss->child("lock") && boss->child("faGuang")->isVisible());
    EXPECT_EQ(boss->childCount(), children);
    // Stars may come as text. The star node ends with four children, so "5" adds no more than
    // three stars to the one that is there anyway.
    boss->setStar("5");
    EXPECT_FALSE(boss->child("lock") || boss->child("faGuang")->isVisible());
    EXPECT_EQ(boss->child("star")->childCount(), 1u + 3u);

    hidden->setStar(-1);
    EXPECT_THAT(shown(*hidden, "diZuo"), EndsWith("/boss_diZuo_locked.png"));
    EXPECT_THAT(shown(*hidden, "eff"), EndsWith("stage-14-3.png"));

    plain->showClickRect();
    EXPECT_FALSE(plain->child("cl"));
    // A plain stage tells its state by its picture alone: node3 for -1, node4 for 0 and node2 once
    // it has stars. It gets neither a lock nor a star node.
    for (const auto& [stars, image] : {std::pair(-1, "node3.png"), {0, "node4.png"}, {2, "node2.png"}}) {
        plain->setStar(stars);
        EXPECT_THAT(shown(*plain, "eff"), EndsWith(image));
        EXPECT_FALSE(plain->child("lock") || plain->child("star"));
    }

    // A stage that is not known stays an empty node, and setStar has to cope with its missing
    // children.
    const auto unknown = Mission::create(5);
    unknown->setStar(2);
    EXPECT_EQ(unknown->childCount(), 0u);
}

TEST(Cells, GalleryLacksNoImage) {
    Game game({.draw = true});
    for (const int stage : {100004, 100006, 100021}) MissionData::state().data[stage].task = 12;
    lackOnlyMaterials();
    Panel* sheet = game.scene().add(make<Panel>(Size(1280, 720), Color::rgb(0xF3E7CB)), 20000);
    Vec2 next;
    // Places a node at next and moves next to the right by step: from (60, 665) with a step of 92
    // the second cell lands at (152, 665). It returns what the sheet holds, so a cell can be
    // changed after it was added.
    const auto put = [&](const auto& node, float step = 100) {
        node->setPosition(std::exchange(next, next + Vec2(step, 0)));
        return sheet->add(node);
    };

    next = {60, 665};
    // The id doubles as the count, which gives labels of three to five digits.
    for (int id : {301, 103, 104, 303, 143, 11124}) put(Func::createItemGridByItemidAndCount(id, id), 92);
    put(ItemGrid::createMS(), 92)->setRecord({.id = 101211, .quality = 5, .bind = 1, .tr = 1});
    put(Func::createItemGridByItemid(101100), 92)->setFlagMask(true);
    next = {60, 570};
    put(Func::createItemGridByItemid(2001), 92)->setSelectImg(true);
    put(Func::createItemGridByItemid(613), 92)->setRareIcon(true);
    put(Func::createItemGridByItemid(950), 92)->resetGuiZhongIcon("newui/itemGrid/icon_yongjiu.png");
    put(Func::createItemGridByItemid(602), 92)->setStringNum("12/", 30, true);
    for (int id : {3, 10002, 10011}) put(MonsterGrid::create(id));
    put(ItemGrid::createMS());

    next = {60, 465};
    PetGrid* pet = put(PetGrid::createMS());
    pet->setInfo({.id = 401, .level = 128, .tr = 1, .bind = 1});
    pet->setStatus(PetGrid::kFighting);
    pet->setHpBar(70);
    pet->setSelChange(1);
    pet->setTitleName("火凤");
    put(PetGrid::createMS(101))->selected(true);
    put(PetGrid::createMS(212))->setStatus(PetGrid::kDead);
    put(PetGrid::createMS(0));
    put(EquipListItem::create(Size(84, 84)))->setInfo({.type = 2});
    put(EquipListItem::create(Size(84, 84)), 60)->setStar(4);
    StarStone* stone = put(StarStone::create(), 60);
    stone->setIcon(2401);
    stone->setCount(3);
    put(make<FaceUnit>())->setFaceImg(FaceConf::getDataByIdx(1)->index);

    next = {90, 310};
    for (int stars : {-1, 0, 3}) put(Mission::create(100009), 160)->setStar(stars);
    put(Mission::create(100021), 140)->setStar(2);
    put(make<Arrow>())->init();
    next = {50, 150};
    for (int stars : {-1, 0, 3}) put(Mission::create(100004), 60)->setStar(stars);
    // Overrides the place that put chose, so the title is not part of the row.
    put(LabelDesktop::create("第一章", "skin/title.png"))->setPosition(150, 60);
    next = {420, 20};
    put(make<SkillDescTips>())->initData(1000);

    EquipmentRecord helmet = kHelmet;
    helmet.stoneArray = {2001, 2501};
    // create takes the parent and the position itself, so the panel does not go through put.
    EquipInfo::create(*sheet, 910, 130)->showEquipInfo(helmet);
    game.frames(3);
    game.shot("cells");
    // Checked last, since an image can only be reported as missing after something has asked for
    // it.
    EXPECT_THAT(TextureCache::missingImages(), testing::IsEmpty());
}

}  // namespace
}  // namespace vuro
