#include "config/items/ItemsConf.h"
#include "engine/io/Files.h"
#include "engine/widget/Button.h"
#include "features/settings/SystemSetUp.h"
#include "support/OnlineGame.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/Tabs.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"

namespace vuro {
namespace {

constexpr std::string_view kChestLayout = R"({"style": "window", "title": "百宝箱", "size": [540, 500], "column": [
  {"name": "tabs", "width": "fill", "gap": 4, "row": [
    {"style": "tab", "repeat": ["全部", "常用"], "name": "tab{n}", "tag": "{n}", "text": "{item}"}]},
  {"style": "inset", "size": "fill", "children": [{"name": "items", "size": "fill"}]}]})";

const ItemRow& itemAt(int index) { return ItemsConf::data()[static_cast<size_t>(index) % ItemsConf::data().size()]; }

// 210 items under the first tab, seven under the second.
class SampleChest final : public Page<SampleChest> {
public:
    SampleChest() : Page("SampleChest") {}

    int cellsMade = 0;
    TableViewWrap* grid = nullptr;

private:
    void AfterCreate() override {
        AddMask(true);
        const auto makeCell = [this] {
            ++cellsMade;
            return ItemGrid::createMS(1, {}, Size(84, 84));
        };
        const auto fill = [](ItemGrid& cell, int index) {
            cell.setName(valueToString("item", index));
            cell.setRecord({.id = itemAt(index).id, .count = index});
            cell.showTips();
        };
        grid = InitGrid(
            get("items"), [this] { return count_; }, {90, 90}, makeCell, fill);
        bindTabs(get("tabs"), 1, [this](int tab) {
            count_ = tab == 1 ? 210 : 7;
            grid->Update();
        });
    }

    int count_ = 210;
};

// In the world, the chest over the settings.
class WindowsPlayed : public testing::Test {
protected:
    WindowsPlayed() {
        Files::write(Files::createDownloadDir() + "/layouts/SampleChest.json", kChestLayout);
        game.enterWorld();
        settings.Show();
        chest.Show();
        game.frames();
    }

    OnlineGame game{{.start = Game::Start::Login, .draw = true}};
    BasePage& settings = SystemSetUp::getInstance();
    SampleChest& chest = SampleChest::getInstance();
};

TEST_F(WindowsPlayed, OnlyTheTopWindowHearsATapAndTheHomeScreenReturnsAfterTheLast) {
    game.shot("two_windows");
    EXPECT_FALSE(game.sees("PanelMap"));
    const Vec2 closeBelow = settings.get("btnClose").worldBox().center();
    const Vec2 closeOnTop = chest.get("btnClose").worldBox().center();

    game.press(Key::Escape);
    game.touch(closeOnTop);
    game.wait(0.3);
    EXPECT_TRUE(chest.IsShow()) << "the exit dialog's mask lies over it";
    game.tap("btnContinue");
    EXPECT_FALSE(UIManager::isShow("ExitUI"));

    game.touch(closeBelow);
    game.wait(0.3);
    EXPECT_FALSE(chest.IsShow());
    EXPECT_TRUE(settings.IsShow());
    EXPECT_FALSE(game.sees("PanelMap"));

    game.touch({20, 360});
    game.wait(0.3);
    EXPECT_TRUE(settings.IsShow()) << "its mask only blocks";
    game.touch(closeBelow);
    game.wait(0.3);
    EXPECT_FALSE(settings.IsShow());
    EXPECT_TRUE(game.sees("PanelMap"));
}

TEST_F(WindowsPlayed, AGridOf210ScrollsWithTheCellsItHasAndATapOpensTheRightTip) {
    const int madeAtFirst = chest.cellsMade;
    EXPECT_LE(madeAtFirst, 30);
    const Vec2 middle = chest.get("items").worldBox().center();
    for (int flings = 0; flings < 40 && !game.sees("item209"); ++flings) {
        game.drag(middle - Vec2(0, 120), middle + Vec2(0, 120));
        game.wait(1);
        ASSERT_EQ(tips::getCurShowTips(), nullptr) << "a drag is no tap";
    }
    game.wait(2);
    EXPECT_EQ(chest.cellsMade, madeAtFirst);

    game.tap("item207");
    ASSERT_NE(tips::getCurShowTips(), nullptr);
    EXPECT_EQ(tips::getCurShowTips()->find<Widget>("name")->text(), itemAt(207).name);
    game.shot("grid_with_tip");
    tips::close();

    game.tap("tab2");
    EXPECT_TRUE(chest.get<Button>("tab2").isSelected() && !chest.get<Button>("tab1").isSelected());
    EXPECT_TRUE(game.sees("item0") && game.sees("item6"));
    EXPECT_EQ(std::ranges::count_if(chest.grid->cellAtIndex(1)->children(), &Node::isVisible), 2);
}

}  // namespace
}  // namespace vuro
