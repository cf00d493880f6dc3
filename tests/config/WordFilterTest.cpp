/*
 * Fixes how WordFilter masks and finds listed words, and how chat text and names are judged. The
 * first two tests build small filters of their own, while the last runs on the configured lists
 * and depends on their content.
 */
#include <gtest/gtest.h>

#include "config/words/FilterFontConf.h"
#include "config/words/NameFiltersConf.h"
#include "core/func/Strings.h"

namespace vuro {
namespace {

TEST(WordFilter, MasksEveryWordLiterallyAlsoInsideAndAcrossOthers) {
    const WordFilter filter({"ab", "bc", "x.y", "a(", "", "qrst", "rs", "坏人"});
    // Overlapping hits merge into one mask, adjacent ones do not: abc holds ab and bc and gives
    // one star, abab gives two. In qrsu the word qrst fails at its last letter, yet rs inside it
    // is still masked.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"aab", "a*"},
        {"abab", "**"},
        {"abc", "*"},
        {"xzy x.y", "xzy *"},
        {"a( A(", "* A("},
        {"qrsu", "q*u"},
        {"坏坏人好人", "坏*好人"},
        {"qrst", "*"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(filter.masked(text, "*"), expected) << text;
}

TEST(WordFilter, ReportsTheWordThatStandsFirstInTheList) {
    const WordFilter filter({"cd", "abcde", "ab", "cd"});
    // Positions count from 1. Here cd wins by list order, although abcde and ab start earlier in
    // the text.
    EXPECT_EQ(filter.find("abcde")->position, 1);
    EXPECT_EQ(filter.find("abc")->word, "ab");
    EXPECT_FALSE(filter.find("acbd"));
    EXPECT_FALSE(filter.wordAt(0) || filter.wordAt(5));
}

TEST(WordFilter, NamesPassBothListsAndChatOnlyItsOwn) {
    EXPECT_EQ(FilterFontConf::replaceFilterByWordEx("客服说外挂100%"), "客服说~@~100~@~");
    EXPECT_EQ(FilterFontConf::replaceFilterByWordEx("好\xFF"), "~@~");
    EXPECT_EQ(FilterFontConf::replaceFilterByWordEx("外\u200B挂，\n好\u2060人"), "~@~，\n好人");
    EXPECT_EQ(checkName("客服卖号"), "卖号");
    for (const char* name : {"玉虚宫\u200B", "\u3164", "玉\u2003虚宫"}) EXPECT_TRUE(Func::checkSpecialCharByTxt(name));
    EXPECT_FALSE(Func::checkSpecialCharByTxt("玉虚宫"));
    EXPECT_EQ(checkName("小客服"), "客服");
    EXPECT_EQ(checkName("\xFF"), "(string error)");
    EXPECT_FALSE(checkName("程远山") || checkName(""));
}

}  // namespace
}  // namespace vuro
