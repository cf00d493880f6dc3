/*
 * Checks the small text helpers: splitting, measuring and shortening, name rules, percent
 * encoding, numbers, formulas, durations and server times. They are mostly plain functions
 * compared by tables of input and result. The two tests at the end depend on shared clocks: one
 * shifts the server's clock and puts it back, the other switches the clock to manual so that it
 * stands still.
 */
#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/func/Formula.h"
#include "core/func/Numbers.h"
#include "core/func/Strings.h"
#include "core/func/Times.h"
#include "core/func/Url.h"
#include "core/state/ServerClock.h"

namespace vuro {
namespace {

using namespace Func;
using testing::ElementsAre;

void expectTexts(std::initializer_list<std::pair<std::string, std::string>> cases) {
    for (const auto& [actual, expected] : cases) EXPECT_EQ(actual, expected);
}

TEST(FuncTexts, SplitsAndSearches) {
    EXPECT_THAT(string_split("_a_", "_"), ElementsAre("", "a", ""));
    EXPECT_THAT(string_split("ab", ""), ElementsAre("ab"));
    EXPECT_THAT(stringSplitEx("a||b|", "|"), ElementsAre("a", "b"));
    EXPECT_THAT(stringSplitEx("a||b|", "|", true), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(stringSplitEx("", "|", true), ElementsAre());
    // Unlike the others, strSplit cuts at the first separator alone.
    EXPECT_THAT(strSplit("a,b,c", ','), ElementsAre("a", "b,c"));
    // Ranges count bytes from 1 and include both ends. In "aaa" the match at 1 to 2 wins because
    // the search goes on behind a match, not inside it.
    EXPECT_EQ(strrstr("a/b/c", "/"), (ByteRange{4, 4}));
    EXPECT_EQ(strrstr("aaa", "aa"), (ByteRange{1, 2}));
    EXPECT_EQ(strrstr("aaa", ""), std::nullopt);
}

TEST(FuncTexts, MeasuresAndShortensWithoutCuttingACharacter) {
    EXPECT_EQ(getGBKCharNumber("ab中"), 4);
    EXPECT_EQ(getUTF8CharNumber("a\xE4\xB8").characters, 1);
    // A stray byte stays as an item of its own, while a character cut off at the end is dropped.
    EXPECT_THAT(getStrTable("a中\x80\xE4\xB8"), ElementsAre("a", "中", "\x80"));
    EXPECT_EQ(getStrLen("ab中é"), 5.5);
    EXPECT_EQ(getStrCnEnCount("ab中").wide, 1);
    EXPECT_EQ(getStrCnEnCount("ab中").narrow, 2);
    EXPECT_EQ(length("中中a"), 4);
    // In getLengthString a Chinese character is two wide and the dots count towards the limit:
    // "a中文.." is 7 wide, since one more character would make 9. A limit of 0 means none.
    expectTexts({{sub("a\xD6\xD0xy", 1, 3), "\xD6\xD0x"},
                 {getLengthString("abcdefghij", 8), "abcdef.."},
                 {getLengthString("中文中文中", 8), "中文中.."},
                 {getLengthString("a中文中文", 8), "a中文.."},
                 {getLengthString("abcd", 3), "abc"},
                 {getLengthString("中", 1), ""},
                 {getLengthString("中文", 4), "中文"},
                 {getLengthString("abc", 0), "abc"},
                 {explainFace("hi#12#x&#35;").text, "hi<20=f12>#x&#35;"}});
}

TEST(FuncTexts, FindsWhatANameMayNotHold) {
    EXPECT_FALSE(checkSpecialCharByTxt("王者_a1!$*+-:@"));
    // Positions count bytes from 1, so the # behind the three bytes of 王 is at 4. What can't be
    // shown, such as broken bytes, is reported as a space. The zero byte needs an explicit length,
    // or the view would end before it.
    const std::tuple<std::string_view, std::string_view, size_t> cases[] = {
        {"a b", " ", 2},  {"王#b", "#", 4},  {"é", " ", 1},    {"a\xE3\x80\x80", " ", 2}, {"a\xE4\xB8", " ", 2},
        {"\x80", " ", 1}, {"a\x7F", " ", 2}, {"a\\", "\\", 2}, {"\xE4<#", " ", 1},        {{"a\0", 2}, " ", 2}};
    for (const auto& [name, character, position] : cases) {
        const auto found = checkSpecialCharByTxt(name);
        ASSERT_TRUE(found) << name;
        EXPECT_EQ(found->character, character) << name;
        EXPECT_EQ(found->position, position) << name;
    }
}

TEST(FuncTexts, PercentEncoding) {
    // A plus stays a plus when decoded, and a broken escape ends the text, so the b after "%4z" is
    // lost.
    expectTexts({{URLEncode("a b&c=d(1,2)中"), "a%20b%26c%3dd(1,2)%e4%b8%ad"},
                 {URLEncodeAll("a-b.c"), "a%2db%2ec"},
                 {URLDecode("a%41+%e4%B8%ad"), "aA+中"},
                 {URLDecode("a%4"), "a"},
                 {URLDecode("a%4zb"), "a"}});
}

TEST(FuncTexts, Numbers) {
    // toMoneyStr cuts instead of rounding, so 99999 stays at 9.9. breakNumber rounds down, which
    // takes -999.5 to -1000 and 12.9 to 12. INT64_MIN has no positive counterpart in 64 bits, so
    // it can't simply be negated.
    expectTexts({{toMoneyStr(9999), "9999"},
                 {toMoneyStr(10000), "1.0万"},
                 {toMoneyStr(99999), "9.9万"},
                 {toMoneyStr(std::nullopt), "???"},
                 {breakNumber(1000001, "."), "1.000.001"},
                 {breakNumber(-999.5), "-1,000"},
                 {breakNumber(12.9), "12"},
                 {breakNumber("abc"), "0"},
                 {breakNumber(INT64_MIN), "-9,223,372,036,854,775,808"},
                 {ten2two(-5), "101"},
                 {ten2two(0), "0"},
                 {numToStr(2.345, 1), "2.3"}});
    // Just below 3 counts as 3 to absorb rounding errors, while -2.7 is cut towards zero.
    EXPECT_THAT((std::vector{getIntPart(2.7), getIntPart(3 - 1e-11), getIntPart(-2.7)}), ElementsAre(2, 3, -2));
    // Bits count from 0, so 5, binary 101, has bits 0 and 2 set. Bit 34 must give 0; taken modulo
    // 32 it would hit bit 2.
    EXPECT_THAT((std::vector{getBitByInt(5, 2), getBitByInt(5, 1), getBitByInt(5, 34)}), ElementsAre(1, 0, 0));
    EXPECT_THAT(getRandomArrIndex(4), testing::UnorderedElementsAre(1, 2, 3, 4));
}

TEST(FuncTexts, Formulas) {
    EXPECT_DOUBLE_EQ(doFormulaString("0.1*Level+5", "Level", 3).value(), 5.3);
    EXPECT_EQ(doFormulaString("(Level*Level*2+10)/10", "Level", 5), 6);
    // With a = 7 and b = 2 this is 7 - 2 - (-1) = 6, as division goes from left to right: -8 / 4 /
    // 2 = -1.
    EXPECT_EQ(doFormulaString(" a - b - -8/4/2 ", "a, b", {7, 2}), 6);
    const std::string tooDeep(100000, '(');
    // 1/(1/0) would come out as 0 in floating point, so the inner division has to be refused
    // itself. The 100000 brackets must fail without exhausting the stack.
    for (const char* broken : {"", "Level*", "Lv", "(1", "1 2", "1/(1/0)", ".", "exit(1)", tooDeep.c_str()}) {
        EXPECT_EQ(doFormulaString(broken, "Level", 1), std::nullopt) << broken;
    }
}

TEST(FuncTexts, Durations) {
    // second2MinSec drops whole hours where sec2ms turns them into minutes, 02:05 against 62:05.
    // second2DayHouMin rounds begun minutes up, so 3599 gives 60. The Len variant leaves out zero
    // units and, with a limit of 2, writes an exact day as 24 hours; a limit of 0 shows each unit.
    expectTexts({{second2Src(3725.5), "01:02:05"},
                 {second2Src(360000), "100:00:00"},
                 {second2HouMinSec(90000), "25:00:00"},
                 {second2MinSec(3725), "02:05"},
                 {sec2ms(3725), "62:05"},
                 {sec2hm(3725), "01:02"},
                 {second2DayHouMin(3599).text, "60分"},
                 {second2DayHouMin(3600).text, "1小时0分"},
                 {second2DayHouMin(90061).text, "1天1小时2分"},
                 {second2DayHouMinSec(3661), "1小时01分01秒"},
                 {second2DayHouMinSec(86400), "1天00秒"},
                 {second2DayHouMinSecLen(86461, 2), "1天"},
                 {second2DayHouMinSecLen(86400, 2), "24时"},
                 {second2DayHouMinSecLen(60, 2), "60秒"},
                 {second2DayHouMinSecLen(90061, 0), "1天1时1分1秒"},
                 {second2DayHouMinSecLen(-3), "0秒"}});
}

TEST(FuncTexts, ADateTakesWhatItLacksFromTheServersClock) {
    const int64_t morning = string2serverTime("2016-03-05 09:05:00");
    EXPECT_EQ(ChangeTime(std::to_string(morning)), "2016-3-5 9:05");
    // Makes the server's clock read 09:05 on that day, so the texts below take their missing parts
    // from it.
    serverClock().g_SER_SUB_TIME = morning - static_cast<int64_t>(Clock::wall());
    EXPECT_EQ(string2serverTime("12:30:00"), morning + 3 * 3600 + 25 * 60);
    // An earlier time stays on the same day instead of moving to the next.
    EXPECT_EQ(string2serverTime("8:05:00"), morning - 3600);
    // Two parts are minutes and seconds; the hour, 9, comes from the clock.
    EXPECT_EQ(string2serverTime("30:00"), morning + 25 * 60);
    serverClock() = {};
}

TEST(FuncTexts, ABegunDayCountsUnlessItsOnlyTheClocksThatDiffer) {
    // With the clock standing still, now remains exact through the loop.
    Clock::driveByHand();
    constexpr int64_t kMonth = 30 * 86400;
    const int64_t now = getCurServerTime();
    // One second left already counts as a day, but two seconds over thirty days are put down to
    // differing clocks and still give 30; sixty make it 31.
    for (const auto& [left, days] :
         {std::pair<int64_t, int>{-1, 0}, {1, 1}, {kMonth, 30}, {kMonth + 2, 30}, {kMonth + 60, 31}})
        EXPECT_EQ(daysUntil(now + left), days) << left;
}

}  // namespace
}  // namespace vuro
