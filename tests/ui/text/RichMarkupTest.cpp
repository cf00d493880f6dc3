/*
 * Feeds short strings to the markup converters and compares the whole output. One path chains
 * ChatColorChange into ToNewRichStr, another does the work in a single ConvertRichtextString call,
 * and the escaping functions have to make typed text pass through both unchanged.
 */
#include "ui/text/RichMarkup.h"

#include <gtest/gtest.h>

namespace vuro {
namespace {

void expectTexts(std::initializer_list<std::pair<std::string, std::string>> cases) {
    for (const auto& [actual, expected] : cases) EXPECT_EQ(actual, expected);
}

TEST(RichMarkup, OldMarkupBecomesTags) {
    // Codes that are not recognised stay as typed: colour 15, upper case RED, face 28 and a number
    // too long to be a face.
    expectTexts({{ToNewRichStr("<08|00>a<br><20|15>"), "<size=08><color=0xffffffff>a\n<20|15>"},
                 {ToNewRichStr("#redder#RED#cc005#ccend#"), "<color=0xff0000ff>der#RED#cc005#ccend#"},
                 {ToNewRichStr("#012#1234#28#99999999999999999999"), "<em4=\"12,5,0.2\">#1234#28#99999999999999999999"},
                 {ToNewRichStr("#175"), "#175"},
                 {ToNewRichStr("#175", allFaces()), "<em4=\"175,8,0.2\">"},
                 {ToNewRichStr("#10", 0), "#10"}});
}

TEST(RichMarkup, ChatColoursFollowStyleAndBubble) {
    expectTexts(
        {{ChatColorChange("#cc000a#cc005b#ccend", 2, 4), "<color=0x630c00FF>a<color=0x319a33FF>b</shadow></color>"},
         {ChatColorChange("#cc000", 2, 3), "<color=0x964819FF>"},
         {ChatColorChange("#cc000#cc005#cc020", 1), "<color=0xFFFFFFFF><color=0x61FF32FF><shadow>#cc020"},
         {ChatColorChange("#cc005", 9), "#cc005"}});
}

// Closing tags come when a new code replaces an open one or at the end of the text. A repeated
// size adds nothing, and size 05 ends the size before it without opening another.
TEST(RichMarkup, TheOnePassConverterClosesWhatItOpens) {
    // At most three digits are read, so 45 is left over. With a limit of 100 in the next row, #123
    // gives face 12 and the text 3.
    expectTexts({{ConvertRichtextString("#12345", "c2"), "<em4=\"123,7,0.2\">45"},
                 {ConvertRichtextString("#123#9#012", 2, 100), "<em4=\"12,5,0.2\">3#9#012"},
                 {ConvertRichtextString("#cc005a#ccendb", "c2"), "<color=0x319a33FF>a</color>b"},
                 {ConvertRichtextString("#Cc051a#redb", 2),
                  "<color=0x61FF32FF><shadow>a</shadow></color><color=0xff0000ff>b</color>"},
                 {ConvertRichtextString("#fnt20a#fnt20b#fnt05c#fnt30d"), "<size=20>ab</size>c<size=30>d</size>"},
                 {ConvertRichtextString("a#red"), "a<color=0xff0000ff>"},
                 {ConvertRichtextString("#reda#whiteb", 1, {}, "#white"), "<color=0xff0000ff>a</color>b"},
                 {ConvertRichtextString("#cc0#Cc059#fnt2#"), "#cc0#Cc059#fnt2#"},
                 {ConvertRichtextString("<20|06>a<05|15>b<22|15>c"),
                  "<size=20><color=0xff0000ff>a</size></color>b<size=22>c"}});
}

TEST(RichMarkup, TypedMarkupIsStrippedEvenWhenNested) {
    expectTexts({{ChatInputChange("#reda<color=0xff>#cc005b#12#ccend<"), "a0xff>b#12#ccend"},
                 {ChatInputChange("#r<eda#r#rededb#cc#cc005005c"), "abc"}});
}

TEST(RichMarkup, EscapedTextSurvivesEveryConverter) {
    const std::string typed = "<link=\"x\"><20|01>#red#12#35;#cc005#Cc051#fnt98<br>&lt;&#35;#";
    const std::string escaped = escapeRichText(typed);
    EXPECT_EQ(escaped.find_first_of("<>"), std::string::npos);
    // An escaped # is written &#35; and so contains #35 itself, which must not be taken for a face
    // here or for the default colour code in the next check.
    EXPECT_EQ(ToNewRichStr(ChatColorChange(escaped, 2), allFaces()), escaped);
    EXPECT_EQ(ConvertRichtextString(escaped, 1, {}, "#35"), escaped);
    EXPECT_EQ(unescapeRichText(escaped), typed);
    // Chat escaping lets face codes through and disarms the colour code.
    EXPECT_EQ(ToNewRichStr(escapeChatText("#12#red")), "<em4=\"12,5,0.2\">&#35;red");
}

}  // namespace
}  // namespace vuro
