/*
 * Follows rich text from markup to pieces, from pieces to placed child nodes, and on to touches.
 * The parser tests turn the pieces into one short string so that a table can hold whole results;
 * the layout tests read back the child nodes and their positions. Damaged markup is expected to
 * become plain text or to be limited, never to fail. The last test runs in a live scene, where
 * time passes and taps go through the real event path.
 */
#include <random>

#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/Sprite.h"
#include "engine/text/Font.h"
#include "engine/text/TextNode.h"
#include "engine/widget/RichText2.h"
#include "engine/widget/RichTextParser.h"
#include "support/WidgetFixture.h"

namespace vuro {
namespace {

using namespace richtext;

// Writes each piece in brackets, content first and then the styles that are set: color as RGBA,
// size, s for shadow, u for underline and > before a link. A line feed is a piece without content,
// hence a bracket with styles alone.
std::string described(std::string_view markup) {
    std::string all;
    for (const auto& [content, style] : parse(markup)) {
        all += '[';
        if (const auto* text = std::get_if<Text>(&content)) all += text->text;
        if (const auto* p = std::get_if<Picture>(&content))
            all += valueToString(p->path, ",", p->name, ",", p->size.width);
        if (const auto* e = std::get_if<Emoticon>(&content))
            all += valueToString(e->number, "x", e->frames, ",", e->tag);
        if (style.color) all += strformat(" %08x", style.color->toRgba());
        if (style.size) all += valueToString(" ", *style.size);
        all += valueToString(style.shadow ? " s" : "", style.underline ? " u" : "", style.link ? " >" : "", style.link,
                             "]");
    }
    return all;
}

TEST(RichTextParserTest, ReadsTags) {
    // Tags may close in any order, and an inner color gives way to the outer one when it closes.
    // Stray closing tags vanish, while unknown or unfinished tags stay as text. Colors take six
    // digits with full alpha or eight with their own, and decimal works too: 4278190335 is
    // 0xff0000ff. Entities are decoded once, so &amp;lt; gives &lt; and no bracket. Paths that
    // leave the resource folder become empty, and excessive numbers are cut to 1024 for widths,
    // 100 for frames and 128 for sizes.
    const std::pair<const char*, const char*> cases[] = {
        {"<color=0xff0000>a<color=0X00FF0080>b</color>c</color>d", "[a ff0000ff][b 00ff0080][c ff0000ff][d]"},
        {"<color=0x630c00ffff>a<color=\"4278190335\">b", "[a 630c00ff][b ff0000ff]"},
        {"<size=24><u>a</size><shadow>b\nc", "[a 24 u][b s u][ s u][c s u]"},
        {"a</size></link><color=0x010203>b</color=0x1>c", "[a][bc 010203ff]"},
        {"<b>1<2</b><color=red><size=", "[<b>1<2</b><color=red><size=]"},
        {"&lt;u&gt;&amp;lt;&#35;&x", "[<u>&lt;#&x]"},
        {"<link=\"a|b>c\">x</link><func='{\"n\":\"it's>\"}'>y</func>z", "[x >a|b>c][y >{\"n\":\"it's>\"}][z]"},
        {"<img=\"ui/a.png\" NAME=\"n\" w=\"30\" h=\"9\">", "[ui/a.png,n,30]"},
        {"<img=\"/etc/a.png\" w=\"1e30\"><img=\"../a.png\">", "[,,1024][,,0]"},
        {"<em4=\"12,4,0.2\"><em4=\"7,99999,0,1000,1\"><em4=\"1,2\">", "[12x4,][7x100,1000][<em4=\"1,2\">]"},
        {"<size=99999>a", "[a 128]"},
    };
    for (const auto& [markup, expected] : cases) EXPECT_EQ(described(markup), expected) << markup;
}

using RichTextTest = WidgetFixture;

TEST_F(RichTextTest, AnyBytesStayWithinBounds) {
    // Mostly halves of tags, so that random joining gives nearly correct markup. The single byte
    // \xE4 begins a character that is never finished.
    const char* bits[] = {"<",       ">",     "\"",  "'",       "</", "color=", "0xff",     "<size=",  "9",
                          "<img=\"", " w=\"", "nan", "<em4=\"", ",",  "\">",    "<link=\"", "<func='", "<u>",
                          "&",       "&lt;",  "\n",  "\xE4",    "字", "。",     " ",        "word"};
    // A fixed seed and a plain remainder give the same markup in each run, so a failure can be
    // repeated.
    std::mt19937 random(1);
    for (int round = 0; round < 400; ++round) {
        std::string markup;
        for (int count = 0; count < 40; ++count) markup += bits[random() % std::size(bits)];
        for (const Piece& piece : parse(markup)) {
            if (const auto* text = std::get_if<Text>(&piece.content)) {
                EXPECT_TRUE(utf8::isValid(text->text));
            }
        }
        // Widths from 0 to 49 include ones narrower than a character. A nan from the markup must
        // not reach the layout.
        EXPECT_TRUE(std::isfinite(make<RichText2>(markup, 20, Size(round % 50, 0))->height()));
    }
    // Both limits keep a short or simple message from creating nodes without end.
    EXPECT_EQ(parse(std::string(1'000'000, '\n')).size(), kMaxPieces);
    EXPECT_EQ(parse(replaceAll(std::string(1000, 'x'), "x", "<em4=\"1,1,1\">")).size(), kMaxPictures);
}

TEST_F(RichTextTest, WrapsAcrossPiecesAndTellsTheUnusedWidth) {
    const float glyph = Font::width("天", 20), line = Font::lineHeight(20);
    const auto text = make<RichText2>("天地<u>玄黄宇宙</u>\n洪", 20, Size(4 * glyph + 7, 0));
    text->setVerticalSpace(5);
    text->formatText();
    // Four characters fill the first line across the tag, two the second, and the line feed starts
    // the third. Three lines have two gaps of 5.
    EXPECT_EQ(text->height(), 3 * line + 10);
    EXPECT_EQ(text->getLeftSpaceWidth(), 7);

    text->setSize({});
    // The picture does not exist, but it keeps its place with the given size, and its height of 70
    // decides that of the line.
    text->setText("天<img=\"no/such.png\" NAME=\"gap\" w=\"50\" h=\"70\">");
    EXPECT_EQ(text->size(), Size(glyph + 50, 70));
    EXPECT_EQ(text->getSpriteFromName("gap")->position(), Vec2(glyph, 0));
}

TEST_F(RichTextTest, LinesBreakAtTheSamePlacesWhereverRunsMeet) {
    // Collects the children by height, the highest line first, and puts * for a picture. Lines are
    // more than 20 apart, so dividing by 20 and rounding keeps them separate while joining
    // children that differ by a pixel or so.
    const auto linesOf = [](std::string_view markup) {
        std::map<float, std::string, std::greater<>> lines;
        for (const Node* piece : make<RichText2>(markup, 20, Size(4 * Font::width("天", 20), 0))->innerChildren()) {
            const auto* run = dynamic_cast<const TextNode*>(piece);
            lines[std::round(piece->position().y / 20)] += run ? run->text() : "*";
        }
        std::string all;
        for (const auto& line : lines) all += line.second + '|';
        return all;
    };
    // The width holds four characters, and a picture of 20 counts as one. The rules are those for
    // plain text, but the characters concerned lie in different runs: the comma pulls 黄 along
    // through the closing tag, and the word stays whole although its first letter is underlined.
    const std::pair<const char*, const char*> cases[] = {
        {"天地玄<u>黄</u>，宇宙", "天地玄|黄，宇宙|"},
        {"天地<u>玄黄</u>》<u>。</u>宇", "天地玄|黄》。宇|"},
        {"天地玄<u>（</u>黄）", "天地玄|（黄）|"},
        {"天地玄<u>s</u>word", "天地玄|sword|"},
        {"天地玄<img=\"no/such.png\" w=\"20\" h=\"20\">，", "天地玄|*，|"},
        {"天地玄「<img=\"no/such.png\" w=\"20\" h=\"20\">", "天地玄|「*|"},
        {"天地玄黄<img=\"no/such.png\" w=\"20\" h=\"20\">", "天地玄|黄*|"},
        {"天地玄黄<u> 宇</u>", "天地玄黄|宇|"},
        {"。。。。<u>。</u>", "。。。。|。|"},
    };
    for (const auto& [markup, expected] : cases) EXPECT_EQ(linesOf(markup), expected) << markup;
}

TEST_F(RichTextTest, PaleRunsAreOutlinedAmongDarkWritingOnly) {
    const auto outlinedRuns = [](Color writing) {
        // Yellow is hard to read where the surrounding writing is dark, since the ground is then
        // light. Red is dark enough to go without an outline.
        const auto text = make<RichText2>("天<color=0xffff00>地</color><color=0xff0000>玄", 20, Size(), writing);
        std::string runs;
        for (const Node* piece : text->innerChildren()) {
            const auto* run = dynamic_cast<const TextNode*>(piece);
            if (run && run->outline()) runs += run->text();
        }
        return runs;
    };
    EXPECT_EQ(outlinedRuns(kBlack), "地");
    EXPECT_EQ(outlinedRuns(kWhite), "");
}

TEST_F(RichTextTest, OnlyLinksTakeTouchesAndEmoticonsGoOnWhenAddedAgain) {
    const TexturePtr frames[] = {TextureCache::load("skin/knob.png"), TextureCache::load("skin/close.png")};
    // An emoticon finds its frames by number, in a folder f and the number, with names of five
    // digits counted from 0.
    SpriteFrameCache::add("ui/richTextImg/f7777/00000.png", frames[0]);
    SpriteFrameCache::add("ui/richTextImg/f7777/00001.png", frames[1]);
    std::string heard;
    show(R"({"size": [300, 100]})").onClick([&] { heard += "below "; });
    const auto text = make<RichText2>("天地<link=\"go\">玄黄</link><em4=\"7777,2,1,5,1\">", 20);
    text->setAnchor({});
    text->onLink([&](Node::Tag tag, const std::string& value) {
        // Clearing the text first destroys the very run that was touched. The value must still be
        // readable on the next line.
        text->setText("");
        heard += valueToString(tag, value);
    });
    // Taking the text out and adding it again must not leave its animation standing still.
    game.scene().add(text)->remove();
    game.scene().add(text, 0, 3);

    game.wait(1.2);
    EXPECT_EQ(text->getSpriteFromTag(5)->texture(), frames[1]);
    text->runActionByTag(5, false);
    game.wait(1.2);
    EXPECT_EQ(text->getSpriteFromTag(5)->texture(), frames[0]);
    // The first tap hits plain writing and falls through to the widget below. The second hits the
    // link, which starts at 40, and goes no further.
    tap({10, 18});
    tap({60, 18});
    EXPECT_EQ(heard, "below 3go");
}

}  // namespace
}  // namespace vuro
