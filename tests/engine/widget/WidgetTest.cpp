/*
 * Drives buttons, check boxes, sliders, images and edit boxes with taps, drags and keys, as a
 * player would. The callbacks write what they hear into a vector or string, so one comparison
 * covers both what was reported and in which order. Changes made by code are mixed in to show
 * which of them stay silent. The edit box tests also watch the clipboard, the keyboard focus and
 * the keys that reach listeners elsewhere.
 */
#include "engine/KeyChords.h"
#include "engine/render/Display.h"
#include "engine/widget/Button.h"
#include "engine/widget/CheckBox.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/Slider.h"
#include "support/WidgetFixture.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using enum TouchPhase;
using Kind = InputEvent::Kind;
using WidgetTest = WidgetFixture;

TEST_F(WidgetTest, AReleaseOutsideTheBoxAndItsMarginIsNoClick) {
    Widget& button = show(R"({"style": "button", "size": [100, 50], "touchMargin": 16})");
    std::vector<TouchPhase> phases;
    int clicks = 0;
    button.onTouch([&](Widget&, TouchPhase phase) { phases.push_back(phase); });
    button.onClick([&] { ++clicks; });

    // The margin of 16 extends the right edge from 100 to 116, so 117 is outside and 115 still a
    // click.
    pull({50, 25}, {117, 25});
    EXPECT_EQ(clicks, 0);
    pull({50, 25}, {115, 25});
    EXPECT_EQ(clicks, 1);
    EXPECT_THAT(phases, ElementsAre(Began, Moved, Cancelled, Began, Moved, Ended));
    EXPECT_EQ(button.touchEndPoint(), Vec2(115, 25));
    EXPECT_FALSE(button.isHighlighted());
}

TEST_F(WidgetTest, TheSwitchesDecideWhoHearsATouch) {
    struct Case {
        void (Widget::*turnOff)(bool);
        std::string heard;
    };
    // Brightness changes the look alone. Without swallowing, both hear the touch, the upper one
    // first. A disabled widget, or one that takes no touches, lets it through to the one below.
    for (const Case& row : {Case{&Widget::setBright, "top"}, Case{&Widget::setSwallowTouches, "topbelow"},
                            Case{&Widget::setEnabled, "below"}, Case{&Widget::setTouchEnabled, "below"}}) {
        std::string heard;
        show(R"({"size": [100, 100]})").onClick([&] { heard += "below"; });
        Widget& top = show(R"({"style": "button"})");
        top.onClick([&] { heard += "top"; });
        (top.*row.turnOff)(false);
        tap({20, 20});
        EXPECT_EQ(heard, row.heard);
        // The handlers refer to the string of this round, so their widgets have to go before it
        // does.
        game.scene().removeChildren();
    }
}

TEST_F(WidgetTest, AButtonMayRemoveItselfAndWorksWhenAddedAgainOrCloned) {
    const auto button = buildLayout(Value::table({{"style", "button"}, {"text", "确定"}}));
    std::vector<Widget*> pressed;
    button->onTouch([&](Widget& widget, TouchPhase phase) {
        if (phase != Began) return;
        pressed.push_back(&widget);
        // Removes the button while its touch is still going on. The release then finds it outside
        // the scene, and the highlight must be gone even so.
        widget.remove();
    });
    // The copy takes over the handler, which is why the handler works with the widget passed to it
    // and not with the original.
    const auto copy = button->cloneAs<Button>();
    for (const auto& widget : std::vector<Ref<Widget>>{button, button, copy}) {
        game.scene().add(widget);
        tap({20, 20});
        EXPECT_FALSE(widget->isHighlighted());
    }
    EXPECT_THAT(pressed, ElementsAre(button.get(), button.get(), copy.get()));
    copy->setText("取消");
    EXPECT_EQ(button->text(), "确定");
}

TEST_F(WidgetTest, CheckBoxAndSliderReportOnlyThePlayersChanges) {
    Widget& root = show(R"({"row": [{"style": "checkBox", "name": "box"}, {"style": "slider", "name": "slider"}]})");
    auto& box = *root.find<CheckBox>("box");
    auto& slider = *root.find<Slider>("slider");
    std::vector<float> heard;
    box.onChange([&](bool on) { heard.push_back(on); });
    slider.onChange([&](float percent) { heard.push_back(percent); });
    // Neither change made by code may be heard; -5 is raised to 0.
    box.setSelected(true);
    slider.setPercent(-5);
    EXPECT_EQ(slider.percent(), 0);

    tap(box.worldBox().center());
    // The press at the middle reports 50, and going far past the right end reports 100 once, not
    // more.
    pull(slider.worldBox().center(), {900, 300});
    EXPECT_THAT(heard, ElementsAre(0, 50, 100));
}

TEST_F(WidgetTest, AnImageKeepsItsPictureWhenAFileIsMissingAndAGivenSizeAlways) {
    const auto image = make<ImageView>("skin/close.png");
    EXPECT_FALSE(image->load("no/such.png"));
    EXPECT_EQ(image->path(), "skin/close.png");
    ASSERT_TRUE(image->load("skin/window.png"));
    EXPECT_EQ(image->size(), image->pictureSize());
    // Up to here the size follows the picture. A size set by hand stays through later loads.
    image->setSize({10, 20});
    image->load("skin/close.png");
    EXPECT_EQ(image->size(), Size(10, 20));
}

class EditBoxTest : public WidgetFixture {
protected:
    // Records events as letters, with ! for those caused by a key. The letters are picked by the
    // value of the event, so their order must match the enum. The box is declared further down,
    // but members are ready before this body runs.
    EditBoxTest() {
        box.onEdit([this](EditEvent event, bool byKey) {
            events += "BCER"[static_cast<int>(event)];
            if (byKey) events += '!';
        });
    }
    void type(std::string text) { send({.kind = Kind::Text, .text = std::move(text)}); }
    // Reads the text as it is shown, including placeholder and password signs. The path through
    // the children depends on how the edit box is built: the label is the first child of its last
    // inner child.
    std::string drawn() { return box.innerChildren().back()->children().front()->cloneAs<Label>()->text(); }

    EditBox& box = dynamic_cast<EditBox&>(show(R"({"style": "edit", "maxLength": 4, "placeholder": "名字"})"));
    std::string events;
};

TEST_F(EditBoxTest, SelectsCopiesCutsAndTypesOverWhatIsSelected) {
    // Combinations are recognised by the text that comes with the key, so cut, copy and select all
    // arrive as Key::Other.
    const auto press = [&](Key key, std::string_view held) {
        send({.kind = Kind::KeyPressed, .key = key, .text = std::string(held)});
    };
    tap({20, 20});
    type("天地玄黄");
    // Selects the last two characters. Cutting leaves 天地, and pasting at the start puts them in
    // front.
    press(Key::Left, chord::kSelecting);
    press(Key::Left, chord::kSelecting);
    press(Key::Other, chord::kCut);
    game.press(Key::Home);
    game.press(Key::Paste);
    EXPECT_EQ(box.text(), "玄黄天地");

    press(Key::Other, chord::kSelectAll);
    press(Key::Other, chord::kCopy);
    // Typing replaces the selection even when an unfinished word came in between.
    send({.kind = Kind::Composition, .text = "yu"});
    type("宇宙");
    EXPECT_EQ(box.text(), "宇宙");
    EXPECT_EQ(Director::display()->clipboardText(), "玄黄天地");

    // Drags from behind the end back to the gap after the first character, which selects the
    // second.
    game.drag({200, 20}, {36, 20});
    game.press(Key::Backspace);
    EXPECT_EQ(box.text(), "宇");

    box.setPassword(true);
    press(Key::Other, chord::kSelectAll);
    // Cutting from a password would reveal it, so neither text nor clipboard may change.
    press(Key::Other, chord::kCut);
    EXPECT_EQ(box.text(), "宇");
    EXPECT_EQ(Director::display()->clipboardText(), "玄黄天地");
}

TEST_F(EditBoxTest, EditsWholeCharactersWithinItsLimit) {
    EXPECT_EQ(drawn(), "名字");
    tap({20, 20});
    type("天地");
    game.press(Key::Left);
    // Two of four places are free and the line feed is left out, so only a and b go in.
    Director::display()->setClipboardText("a\nbcd");
    game.press(Key::Paste);
    EXPECT_EQ(box.text(), "天ab地");
    type("x");
    game.press(Key::Delete);
    game.press(Key::Home);
    game.press(Key::Backspace);
    game.press(Key::Right);
    game.press(Key::Backspace);
    game.press(Key::Enter);
    EXPECT_EQ(box.text(), "ab");
    // Four changes: typing, pasting, Delete and the second Backspace. The x found no room and the
    // first Backspace nothing before it, so neither is reported.
    EXPECT_EQ(events, "BCCCCER!");
    box.setText("一二三四五");
    EXPECT_EQ(box.text(), "一二三四");
}

TEST_F(EditBoxTest, UnfinishedTextIsDrawnButTakenOnlyWhenTheBoxClosesAndAPasswordNeverShows) {
    box.open();
    type("你");
    send({.kind = Kind::Composition, .text = "hao"});
    // During an unfinished word Enter belongs to the input method and must not close the box.
    game.press(Key::Enter);
    EXPECT_EQ(drawn(), "你hao");
    EXPECT_EQ(box.text(), "你");
    box.setPassword(true);
    // Unfinished letters are hidden as well: one finished character and three letters give four
    // signs.
    EXPECT_EQ(drawn(), "****");
    type("好");
    EXPECT_EQ(drawn(), "**");
    send({.kind = Kind::Composition, .text = "ma"});
    // A tap outside closes the box and takes over the unfinished ma, which counts as a third
    // change before the end.
    tap({600, 300});
    EXPECT_EQ(box.text(), "你好ma");
    EXPECT_EQ(events, "BCCCER");
}

TEST_F(EditBoxTest, EveryWayOfClosingGivesTheKeyboardBack) {
    show(R"({"style": "button", "position": [600, 300]})").onClick([&] { events += " sent "; });
    // Listens outside the box. The release of a key must not arrive here when its press has closed
    // the box.
    const auto keys = Director::events().keyReleased.subscribe([&](Key) { events += "leaked"; });
    box.open();
    // The same tap closes the box and still clicks the button, in this order.
    tap({600, 300});
    box.open();
    game.press(Key::Escape);
    box.open();
    // Removal gives up the keyboard without reporting an end, so the events finish with the third
    // B.
    box.remove();
    EXPECT_EQ(events, "BER sent BERB");
    EXPECT_EQ(Director::focus(), nullptr);
}

TEST_F(EditBoxTest, TheKeyThatClosesItStaysItsOwnWhileAnotherIsStillHeld) {
    const auto keys = Director::events().keyReleased.subscribe([&](Key) { events += "leaked"; });
    box.open();
    // Presses both keys before releasing either. Enter closes the box, and both releases come
    // after that, yet neither may reach the listener.
    for (const Kind phase : {Kind::KeyPressed, Kind::KeyReleased}) {
        for (const Key key : {Key::Other, Key::Enter}) send({.kind = phase, .key = key});
    }
    EXPECT_EQ(events, "BER!");
}

}  // namespace
}  // namespace vuro
