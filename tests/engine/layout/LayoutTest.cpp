/*
 * Checks how JSON layouts become widget trees: where children land, how texts wrap, what a window
 * brings along, and what is logged for a bad file. Short layouts go straight through show(), while
 * whole files are first put on disk by write() and then read with loadLayout(). The files of the
 * tests share one folder, so a name written twice holds the later text. The last test draws a
 * sample layout with a Game of its own.
 */
#include "base/Log.h"
#include "engine/io/Files.h"
#include "engine/widget/Button.h"
#include "engine/widget/Label.h"
#include "support/WidgetFixture.h"

namespace vuro {
namespace {

using testing::HasSubstr;

class LayoutTest : public WidgetFixture {
protected:
    // Writes a layout where loadLayout() will look for it. The lookups must be forgotten after the
    // write, or an earlier answer about where the name lies could still be used.
    static void write(const std::string& name, std::string_view json) {
        Files::write(Files::createDownloadDir() + "/res/layouts/" + name + ".json", json);
        Files::forgetLookups();
    }
};

TEST_F(LayoutTest, PlacesChildren) {
    // The root is 200 by 100 and y counts upwards. In the second case padding leaves 190 by 90, so
    // 50% is 95; the top right corner gives x 195 - 95 + 1 = 101 and y 95 - 10 - 2 = 83. In the
    // row with two fills, 200 - 30 - 2 * 10 = 150 is shared, 75 each.
    const std::pair<const char*, Rect> cases[] = {
        {R"("children": [{"name": "x", "size": [20, 10]}])", {90, 45, 20, 10}},
        {R"("padding": 5, "children": [{"name": "x", "size": ["50%", 10], "at": "top-right", "offset": [1, -2]}])",
         {101, 83, 95, 10}},
        {R"("children": [{"name": "x", "type": "button", "size": [20, 10], "position": [30, 30]}])", {20, 25, 20, 10}},
        {R"("gap": 10, "row": [{"width": 30}, {"name": "x", "size": "fill"}, {"width": "fill"}])", {40, 0, 75, 100}},
        {R"("align": "bottom-right", "gap": 4, "row": [{"name": "x", "size": [20, 10]}, {"width": 6}])",
         {170, 0, 20, 10}},
        {R"("padding": [1, 2, 3, 4], "column": [{"height": 30}, {"name": "x", "size": [20, 10], "at": "left"}])",
         {1, 58, 20, 10}},
        {R"("columns": 2, "gap": [10, 5], "grid": [{"repeat": ["a", "b", "x"], "name": "{item}", "size": [20, 10]}])",
         {75, 75, 20, 10}},
        {R"("children": [{"padding": 5, "column": [{"size": [50, 20]}, {"name": "x", "size": ["fill", 10]}]}])",
         {75, 35, 50, 10}},
        {R"("type": "scroll", "column": [{"name": "x", "size": ["fill", 10]}, {"height": 500}])", {0, 90, 200, 10}},
    };
    for (const auto& [keys, expected] : cases) {
        // The keys of a case are spliced into the root object after its size, so each must be a
        // valid list of JSON members without the outer braces.
        const Rect box = show(valueToString(R"({"size": [200, 100], )", keys, "}")).find("x")->worldBox();
        EXPECT_EQ(box, expected) << keys << " gave " << box.x << "," << box.y << " " << box.width << "x" << box.height;
    }
}

TEST_F(LayoutTest, TextsWrapInTheirRoomAndGrowAwayFromTheirSide) {
    // The root has no height of its own and takes that of its column: three lines of the long text
    // and one of the short make four label heights.
    Widget& root = show(R"({"width": 100, "column": [
        {"style": "text", "name": "long", "width": "fill", "text": "一二三四五六七八九"},
        {"style": "text", "name": "short", "at": "right", "text": "1"}]})");
    auto& label = *root.find<Label>("short");
    EXPECT_EQ(root.height(), 4 * label.height());
    // The longer text must push the left edge outwards, as the label is held at the right side of
    // a root 100 wide.
    label.setText("1000");
    EXPECT_EQ(label.worldBox().right(), 100);
}

TEST_F(LayoutTest, AWindowBringsItsPartsAndFilesAreReadAnew) {
    write("parts/Slot", R"({"with": {"caption": "空"}, "style": "button", "text": "{caption}"})");
    // The repeat counts n from 0 to 1, so the second slot has the name slot1, the tag 101 and the
    // caption that replaces the default of the part.
    write("Sample", R"({"style": "window", "title": "仓库", "size": [400, 300], "row": [
        {"include": "parts/Slot", "repeat": 2, "first": 0, "name": "slot{n}", "tag": "10{n}", "caption": "第{n}格"}]})");
    const auto window = loadLayout("Sample");
    ASSERT_TRUE(window);
    // The window is centred: 440 + 400 + 440 = 1280 across and 210 + 300 + 210 = 720 up.
    EXPECT_EQ(window->boundingBox(), Rect(440, 210, 400, 300));
    EXPECT_EQ(window->find<Label>("windowTitle")->text(), "仓库");
    EXPECT_TRUE(window->find<Button>("btnClose"));
    EXPECT_EQ(window->find<Button>(101)->text(), "第1格");

    // Only the part changes, not the layout that includes it. A part kept from the first load
    // would still give a button here.
    write("parts/Slot", R"({"with": {"caption": ""}, "style": "text"})");
    EXPECT_TRUE(loadLayout("Sample")->find<Label>("slot0"));
    EXPECT_FALSE(loadLayout("NoSuchLayout"));
    // The path leads back to a file that exists, so it is refused for leaving the folder and not
    // for being absent.
    EXPECT_FALSE(loadLayout("../layouts/Sample"));
}

TEST_F(LayoutTest, AFaultNamesFileAndWidgetAndBuildsNothing) {
    // Places in a row count from 1, so the second widget is root.row[2]. The unfinished JSON at
    // the end has an empty expected text, which matches anything; there only the file name is
    // checked.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"row": [{"name": "ok", "colour": "ink"}]})", "widget 'ok': unknown key \"colour\""},
        {R"({"row": [{}, {"style": "nope"}]})", "widget root.row[2]: unknown style 'nope'"},
        {R"({"type": "window"})", "\"type\" must be one of panel"},
        {R"({"color": "#12345"})", "\"color\" must be"},
        {R"({"size": [1, "wide"]})", "\"height\" must be"},
        {R"({"text": "lost"})", "shows no \"text\""},
        {R"({"row": [], "column": []})", "more than one"},
        {R"({"grid": [{}]})", "\"columns\" must be"},
        {R"({"row": [3]})", "a widget is written"},
        {R"({"include": "Broken"})", "circle"},
        {R"({"row": [{"include": "Broken"}]})", "too deeply"},
        {R"({"row": [)", ""},
    };
    for (const auto& [json, fault] : cases) {
        write("Broken", json);
        // Clearing the log for each case keeps the fault of an earlier one from satisfying the
        // check below.
        Log::clearCollected();
        game.expectErrors(1);
        EXPECT_FALSE(loadLayout("Broken")) << json;
        EXPECT_THAT(Log::collected(), AllOf(HasSubstr("layouts/Broken.json"), HasSubstr(fault)));
    }
}

TEST_F(LayoutTest, EveryStyleBuilds) {
    // A missing or unreadable sheet makes value() throw, which fails the test before any style is
    // tried.
    const Value sheet = parseJson(Files::read("layouts/styles.json").value()).value();
    for (const auto& style : sheet["styles"].fields()) {
        if (style.key != Value("small")) {
            EXPECT_NO_THROW(makeStyled(style.key.toText())) << style.key.toText();
        }
    }
}

TEST(LayoutPictureTest, TheSamplerOfStylesIsDrawn) {
    // Drawing must be switched on for a picture to be taken. Only the existence of the picture is
    // checked, not its content.
    Game game({.start = Game::Start::Engine, .draw = true});
    ASSERT_TRUE(game.scene().add(loadLayout("samples/Styles")));
    EXPECT_TRUE(Files::exists(game.shot("Styles")));
}

}  // namespace
}  // namespace vuro
