/*
 * Checks text from line breaking up to finished pixels. The layout tests call the breaking
 * functions directly and compare lines, widths and byte offsets; the others place a node, shoot
 * and measure the ink, often by color, to tell glyph, outline and shadow apart. Ink never fills a
 * glyph's cell exactly, so comparisons with computed positions allow some tolerance, while
 * comparisons between two pictures are exact. The fixture keeps just the last picture, and a test
 * that needs an earlier one copies it.
 */
#include "engine/render/DrawingTest.h"

#include "base/Utf8.h"
#include "engine/text/BitmapTextNode.h"
#include "engine/text/TextNode.h"

namespace vuro {
namespace {

using TextTest = DrawingTest;

TEST(TextLayoutTest, BreaksLinesWhereAReaderExpects) {
    // The limit is given as a text that just fits, so the rows do not depend on pixel widths.
    // Closing marks may not begin a line and opening ones may not end it, which pulls a neighbour
    // along; runs of digits and words stay whole unless they are wider than a line. Spaces at a
    // break vanish, those after a line feed stay. Even a limit narrower than one character must
    // yield a character per line, or the loop would never end.
    const struct {
        std::string_view text, widest;
        std::vector<std::string_view> lines;
    } cases[] = {
        {"天下无双剑侠", "天下无双", {"天下无双", "剑侠"}},
        {"天下无双，剑侠", "天下无双", {"天下无", "双，剑侠"}},
        {"天下无双剑！\n侠", "天下无双", {"天下无", "双剑！", "侠"}},
        {"天下无「双」剑", "天下无双", {"天下无", "「双」剑"}},
        {"天下12345剑", "天下1234", {"天下", "12345剑"}},
        {"one two three", "one two th", {"one two", "three"}},
        {"one two   \nsix", "one two", {"one two", "six"}},
        {"000000", "0000", {"0000", "00"}},
        {"。。。", "。。", {"。。", "。"}},
        {"天下", "i", {"天", "下"}},
        {"a\n\n b\n", "天下", {"a", "", " b", ""}},
        {"", "天", {""}},
    };
    for (const auto& [text, widest, expected] : cases) {
        std::vector<std::string_view> lines;
        for (const TextLine& line : wrapText(text, 20, Font::width(widest, 20))) {
            lines.push_back(line.text);
            // The width belongs to the line without the spaces dropped at its end; aligning by
            // anything wider would shift it.
            EXPECT_EQ(line.width, Font::width(line.text, 20));
        }
        EXPECT_EQ(lines, expected) << text;
    }
    // The word is wider than 30, so nothing is taken and next stays at 0. The caller can then put
    // it on a new line.
    EXPECT_EQ(fitLine("sword", 20, 30, false).next, 0u);
    // Characters are 20 wide, so 31 is just past the middle of the second one and the offset goes
    // behind it: 2 characters of 3 bytes. Points beyond the end give the end.
    EXPECT_EQ(offsetAt("天下无双", 20, 31), 6u);
    EXPECT_EQ(offsetAt("天下", 20, 500), 6u);
}

TEST_F(TextTest, AlignsInItsBoxAndLeavesOutLinesThatDoNotFit) {
    TextNode* label = place(make<TextNode>("国国国", 20));
    EXPECT_EQ(label->size(), Size(60, 24));
    // A height of 0 leaves the height to the text: two characters fit into 45, which makes two
    // lines of 24.
    label->setBox({45, 0});
    EXPECT_EQ(label->size(), Size(45, 48));

    label->setBox({200, 100});
    // The line measures 60 by 24, so at the upper left of the box its centre is at (30, 100 - 12),
    // at the lower right at (200 - 30, 12).
    const std::tuple<TextAlign, VerticalAlign, Vec2> cases[] = {{TextAlign::Left, VerticalAlign::Top, {30, 88}},
                                                                {TextAlign::Center, VerticalAlign::Center, {100, 50}},
                                                                {TextAlign::Right, VerticalAlign::Bottom, {170, 12}}};
    for (const auto& [across, down, center] : cases) {
        label->setAlignment(across, down);
        shoot();
        EXPECT_LE((inked().center() - center).length(), 1.5);
    }
    // Three lines would need 72. Two fit into 50, and the third is left out whole instead of being
    // cut.
    label->setBox({20, 50});
    shoot();
    EXPECT_NEAR(inked().height, 43, 3);

    label->setBox({});
    label->setText("");
    // Empty text keeps the size of a space, so it still has a line's height.
    EXPECT_EQ(label->size(), Size(Font::width(" ", 20), 24));
}

TEST_F(TextTest, OutlineSurroundsAndShadowLiesBehind) {
    TextNode* label = place(make<TextNode>("国", 40, kGreen), {50, 30});
    shoot();
    const Rect plain = inked();
    label->setOutline(TextOutline{kRed, 2});
    // Far enough to the side that shadow and glyph do not touch, so each can be measured by its
    // color.
    label->setShadow(TextShadow{kBlue, {60, -10}, 3});
    shoot();
    EXPECT_EQ(inked([](Color c) { return c.g > 0; }), plain);
    EXPECT_EQ(inked([](Color c) { return c.r > 0; }), plain.grown(2));
    const Rect shadow = inked([](Color c) { return c.b > 0; });
    EXPECT_LE((shadow.center() - plain.center() - Vec2(60, -10)).length(), 1.5);
    // The outline adds only 2 on each side, 4 in all; the rest must come from the blur.
    EXPECT_GT(shadow.width, plain.width + 6);
}

TEST_F(TextTest, EmojiKeepTheirColorsAndBrokenTextShowsASign) {
    TextNode* label = place(make<TextNode>("🍊", 40, kBlue));
    shoot();
    EXPECT_GT(inked([](Color c) { return c.r > 200 && c.b < 100; }).width, 25);

    // Bytes that are not UTF-8 and characters without a glyph must both look exactly like this
    // sign.
    label->setText("\uFFFD");
    shoot();
    const Image sign = picture;
    EXPECT_FALSE(inked().empty());
    for (const char* text : {"\xFF", "\U0010FFFD"}) {
        label->setText(text);
        shoot();
        EXPECT_TRUE(picture.pixels == sign.pixels);
    }
}

TEST_F(TextTest, IsAsSharpOnALargerFrameAsALargerFont) {
    TextNode* label = place(make<TextNode>("剑侠", 40));
    shoot();
    const Image large = picture;
    label->setFontSize(20);
    // Drawn at the small size first, so glyphs that are already made have to be made again for the
    // larger frame instead of being stretched.
    shoot();
    units = units * 0.5;
    shoot();
    EXPECT_TRUE(picture.pixels == large.pixels);
}

struct PageTest : DrawingTest {
    PageTest() : DrawingTest({1280, 720}) {}
};

TEST_F(PageTest, APageOfTextIsOneDrawCall) {
    char32_t next = U'一';
    // 30 rows of 64 different characters fill the page exactly: 64 * 20 = 1280 and 30 * 24 = 720.
    // For one draw call all 1920 glyphs must share a texture, and the change of color between rows
    // may not split the batch.
    for (int row = 0; row < 30; ++row) {
        std::string line;
        for (int column = 0; column < 64; ++column) utf8::append(line, next++);
        place(make<TextNode>(line, 20, row % 2 ? kRed : kWhite), {0, row * 24});
    }
    shoot();
    EXPECT_EQ(renderer.drawCalls(), 1);
    // Guards against a single call that came about because most rows were missing.
    EXPECT_GT(inked().height, 700);
}

TEST_F(TextTest, BitmapFontsPlaceTheirPicturesAndCanBeExchanged) {
    addFile("t/my page.png", quarters(20, 20).toPng());
    // Uses line ends with carriage returns and a quoted file name with a space, both of which the
    // reader must cope with.
    addFile("t/digits.fnt",
            "info face=\"x\" size=20\r\ncommon lineHeight=20 base=16\r\npage id=0 file=\"my page.png\"\r\n"
            "char id=49   x=0 y=0 width=10 height=10 xoffset=0 yoffset=0 xadvance=12 page=0\r\n"
            "char id=50   x=10 y=0 width=10 height=10 xoffset=1 yoffset=10 xadvance=12 page=0\r\n"
            "kerning first=49 second=50 amount=-2\r\n");
    BitmapTextNode* label = place(make<BitmapTextNode>("12", "t/none.fnt"));
    shoot();
    EXPECT_FALSE(inked().empty());

    EXPECT_TRUE(label->setFontFile("t/digits.fnt"));
    // A file that is no font is refused, and the font set before stays, as the size on the next
    // line shows.
    EXPECT_FALSE(label->setFontFile("t/my page.png"));
    EXPECT_EQ(label->size(), Size(22, 20));
    label->setText("12国");
    shoot();
    EXPECT_EQ(inked([](Color c) { return c.r == 255 && c.g == 0; }), Rect(0, 10, 10, 10));
    // The second digit starts at 12 - 2 + 1 = 11: advance, kerning and its own offset. Its yoffset
    // of 10 counts from the top of the line and so puts it at the bottom.
    EXPECT_EQ(inked([](Color c) { return c.g == 255 && c.r == 0; }), Rect(11, 0, 10, 10));
    // The font has no picture for the third character, so it is drawn in another font behind the
    // digits' 22.
    EXPECT_GE(inked([](Color c) { return c.b > 0; }).x, 22);
}

}  // namespace
}  // namespace vuro
