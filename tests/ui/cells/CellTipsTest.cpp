/*
 * Touches item and monster cells and checks what opens. The outcome is read in two ways: CallLog
 * lists the calls made on named windows, and tipName reads the tip that is open at the moment. The
 * first two tests place item cells under different windows, since the window decides whether a
 * touch opens the item, its sources or nothing. The third follows cells that stand alone, and the
 * BagGrid fixture repeats the tap inside a scrolling list whose rows are reused. An item cell
 * answers a touch only after showTips has been called on it.
 */
#include "config/items/ItemsConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/TableView.h"
#include "support/CallLog.h"
#include "support/Game.h"
#include "ui/cells/ItemGrid.h"
#include "ui/cells/MonsterGrid.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"

namespace vuro {
namespace {

using Texts = std::vector<std::string>;

constexpr Vec2 kPlace{300, 300};
constexpr int kPill = 303, kSword = 101100, kCloak = 108000, kCollar = 190001, kSealedPet = 3012, kPetCard = 11100;
constexpr int kOnTop = 1000;

// The layer keeps the node after the caller's Ref is gone, so the returned reference holds until
// the node is removed.
template <class T>
T& put(const Ref<T>& node) {
    node->setPosition(kPlace);
    return *sceneLayer(Layer::WinLayer).add(node);
}

// The name in the tip that is open; "" without one.
std::string tipName() {
    // Checks the layout on the way: a BaseCell beside the name has to end at or before the name's
    // left edge, so a call with an open tip can fail the test by itself.
    const BaseTip* tip = tips::getCurShowTips();
    if (!tip) return "";
    const Widget& name = tip->get("name");
    for (const Node* sibling : name.parent()->children()) {
        if (dynamic_cast<const BaseCell*>(sibling)) {
            EXPECT_LE(sibling->worldBox().right(), name.worldBox().x) << "the cell covers the name";
        }
    }
    return name.text();
}

// Registers 16 pairs of window and member and one more for pets. It has to run before the touches
// whose calls a test wants to see.
void listenToTips() {
    for (const char* window : {"ItemTips", "EquipTips", "PiFengTips", "ItemSourceTips"}) {
        for (const char* member : {"setItemOid", "setEquipOid", "setItemId", "Show"}) CallLog::listen(window, member);
    }
    CallLog::listen("PetInfoUI", "showMyPetInfoByOid");
}

// Stands for the window of that name, and is shown while it exists.
class ShownWindow final : public NamedWindow {
public:
    explicit ShownWindow(const std::string& name) {
        // The result of findModule is used without a check, so the module is asked for by name
        // first. The lambda below keeps this, which means the object must not move while it is
        // registered.
        Features(Registry::instance()).module(name);
        module_ = const_cast<Registry::Module*>(Registry::instance().findModule(name));
        before_ = *module_;
        module_->window = [this]() -> NamedWindow& { return *this; };
        module_->hasInstance = [] { return true; };
    }
    // Puts the saved entry back; otherwise the registry would keep a lambda whose object is gone.
    ~ShownWindow() override { *module_ = before_; }

    bool IsShow() const override { return true; }
    void showByName() override {}
    void closeByName() override {}

private:
    Registry::Module* module_;
    Registry::Module before_;
};

// While Shelves is shown, the item windows get 2 as their second argument. With an oid of 0
// neither the pill nor the sealed pet opens anything.
TEST(CellTips, OnTheMarketsShelvesTheyOfferToSell) {
    Game game;
    listenToTips();
    const ShownWindow shelves("Shelves");
    const struct {
        int id, oid;
        Texts calls;
    } cases[] = {
        {kSword, 7, {"EquipTips.setEquipOid(7,2)", "EquipTips.Show()"}},
        {kCollar, 7, {"EquipTips.setEquipOid(7,2)", "EquipTips.Show()"}},
        {kCloak, 7, {"PiFengTips.setEquipOid(7,2)", "PiFengTips.Show()"}},
        {kPill, 7, {"ItemTips.setItemOid(7,2)", "ItemTips.Show()"}},
        {kSealedPet, 7, {"PetInfoUI.showMyPetInfoByOid(7)"}},
        {kSealedPet, 0, {}},
        {kPill, 0, {}},
    };
    ItemGrid& cell = put(ItemGrid::createMS());
    // Asked for once: it has to outlast each setRecord below, because one cell serves all the
    // cases.
    cell.showTips();
    for (const auto& each : cases) {
        cell.setRecord({.oid = each.oid, .id = each.id});
        game.touch(kPlace);
        EXPECT_EQ(CallLog::take(), each.calls) << &each - cases;
        EXPECT_EQ(tipName(), "") << &each - cases;
    }
}

// BabyTrain sends even a sword with an oid to its sources. EquipUpStarUI does that for the collar
// but opens the sword itself, with 4 as the second argument, and opens nothing for a sword without
// an oid.
TEST(CellTips, InAWorkshopTheyTellWhereToGetTheItem) {
    Game game;
    listenToTips();
    const auto sources = [](int id) {
        return Texts{valueToString("ItemSourceTips.setItemId(", id, ",0)"), "ItemSourceTips.Show()"};
    };
    const struct {
        const char* window;
        int id, oid;
        Texts calls;
    } cases[] = {
        {"BabyTrain", kPill, 0, sources(kPill)},
        {"BabyTrain", kSword, 7, sources(kSword)},
        {"EquipUpStarUI", kCollar, 7, sources(kCollar)},
        {"EquipUpStarUI", kSword, 7, {"EquipTips.setEquipOid(7,4)", "EquipTips.Show()"}},
        {"EquipUpStarUI", kSword, 0, {}},
    };
    for (const auto& each : cases) {
        BasePage& page = *GetPageInst(each.window);
        page.showSample();
        ItemGrid& cell = *page.bg()->add(ItemGrid::createMS(), kOnTop);
        cell.setPosition(page.bg()->size().center());
        cell.showTips();
        cell.setRecord({.oid = each.oid, .id = each.id});
        game.touch(cell.worldBox().center());
        EXPECT_EQ(CallLog::take(), each.calls) << &each - cases;
        // Left open, this page would still be there when the next case shows its own.
        page.Close();
    }
}

TEST(CellTips, OutsideAListTheTipOpensAsTheFingerComesDown) {
    Game game({.draw = true});
    ItemGrid& cell = put(Func::createItemGridByItemid(kPill));
    game.touch(kPlace);
    EXPECT_EQ(tipName(), "") << "touch was never enabled";

    cell.showTips();
    // The finger ends 200 units away from where it came down, so a tip that waited for a release
    // on the same spot would not be open.
    game.drag(kPlace, kPlace - Vec2(200, 0));
    ASSERT_EQ(tipName(), "九转还魂丹");
    const auto& frame = *tips::getCurShowTips()->find<ImageView>("imgBox");
    EXPECT_TRUE(frame.isVisible() && frame.path().ends_with("itemK_3.png")) << "the tip lost the cell's frame";
    tips::close();

    CallLog::listen("SummonerBaseInfoUI", "showSummonerBaseInfoUI");
    cell.setIcon(kPetCard);
    cell.mbShowObjectDetail = true;
    game.touch(kPlace);
    EXPECT_EQ(CallLog::take(), Texts{"SummonerBaseInfoUI.showSummonerBaseInfoUI(200)"});
    EXPECT_EQ(tipName(), "");
    // Both cells are put at kPlace, so this one has to go for the touch to be the monster's.
    cell.remove();

    MonsterGrid& monster = put(MonsterGrid::create(777, true));
    game.touch(kPlace);
    EXPECT_EQ(tipName(), "") << "a head without a row has nothing to tell";
    monster.setMonsterId(10011);
    game.touch(kPlace);
    EXPECT_EQ(tipName(), "吊睛白额虎");
    game.shot("monster-tip");
}

// 42 rows of 5 item cells, which are filled anew as they come into view.
class BagGrid : public testing::Test {
protected:
    static constexpr int kColumns = 5, kRows = 42, kRowsInView = 6;
    static constexpr float kSide = 90;

    BagGrid() {
        view.setPosition(100, 60);
        view.events.cellCount = [] { return kRows; };
        view.events.cellSize = [](int) { return CellExtent{kSide, kSide * kColumns}; };
        view.events.cellAtIndex = [this](TableView&, int index) { return filledRow(index); };
        view.reloadData();
    }

    // Wraps around, so the 210 places can be filled from a table of any length but zero.
    static const ItemRow& itemAt(int place) { return ItemsConf::data()[place % ItemsConf::data().size()]; }

    // Without a row to reuse, newRow builds one. The children come in the order in which newRow
    // added them, so row 3 gets places 15 to 19. The count is read after the increment, which
    // makes it 16 to 20 here and never 0.
    Ref<TableViewCell> filledRow(int index) {
        Ref<TableViewCell> row = view.dequeueCell();
        if (!row) row = newRow();
        int place = index * kColumns;
        for (Node* cell : row->children()) {
            const ItemRow& item = itemAt(place++);
            static_cast<ItemGrid*>(cell)->setRecord({.id = item.id, .count = place, .quality = item.quality});
        }
        return row;
    }

    Ref<TableViewCell> newRow() {
        auto row = make<TableViewCell>();
        for (int column = 0; column < kColumns; ++column, ++cellsMade) {
            ItemGrid* cell = row->add(ItemGrid::createMS());
            cell->setPosition(kSide * (float(column) + 0.5f), kSide / 2);
            cell->showTips();
        }
        return row;
    }

    // Place 7 is row 1, column 2. A failed ASSERT leaves only this helper, and the calling test
    // goes on.
    void expectTipOf(int place) {
        const TableViewCell* row = view.cellAtIndex(place / kColumns);
        ASSERT_TRUE(row) << place << " is not in view";
        game.touch(row->children()[place % kColumns]->worldBox().center());
        EXPECT_EQ(tipName(), itemAt(place).name);
    }

    // Declared ahead of view: members are initialised in this order, and view is added to a scene
    // layer at once.
    Game game{{.draw = true}};
    TableView& view = *sceneLayer(Layer::WinLayer).add(make<TableView>(Size(kSide * kColumns, kSide* kRowsInView)));
    int cellsMade = 0;
};

TEST_F(BagGrid, ScrollsWithTheSameCellsAndOnlyATapOpensATip) {
    expectTipOf(7);
    tips::close();

    // The finger stays on the cell that it came down on, since that moves with it.
    for (int pull = 0; pull < 12; ++pull) {
        // Each pull covers 450 units, which is five rows. The list can scroll by 36 rows, so
        // twelve pulls are more than enough to reach its end.
        game.drag({325, 110}, {325, 560});
        ASSERT_EQ(tipName(), "") << "a drag opened a tip";
    }
    // Lets the list come to rest, because the taps are aimed at where the cells are at that
    // moment.
    game.wait(2);
    expectTipOf(kRows * kColumns - 1);
    tips::close();
    // Row 36, column 4: the top row of the last six.
    expectTipOf(184);
    game.shot("bag-grid");
    // A window six rows high can touch seven rows at once, so 35 cells serve all 210 places.
    EXPECT_EQ(cellsMade, (kRowsInView + 1) * kColumns);
}

}  // namespace
}  // namespace vuro
