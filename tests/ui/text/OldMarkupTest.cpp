/*
 * Checks how old markup is split into rows of runs and images. Text goes through explainTxt and
 * then buildBr, and rowsOf flattens the result into strings that show the size and colour of each
 * run.
 */
#include "ui/text/OldMarkup.h"

#include <gmock/gmock.h>

#include "base/Value.h"

namespace vuro::OldMarkup {
namespace {

using testing::ElementsAre;

// The rows from the top; a run as (size|colour), an image in square brackets.
std::vector<std::string> rowsOf(std::string_view text, float width = 1000, Images images = Images::Pictures) {
    std::vector<std::string> rows;
    for (const Line& row : buildBr(explainTxt(text), width, images)) {
        // buildBr returns the bottom row first, so inserting at the front puts the rows in reading
        // order.
        std::string& shown = *rows.emplace(rows.begin());
        for (const Run& run : row) {
            shown += valueToString("(", run.header.size, "|", run.header.color, ")");
            for (const Element& element : run.elements)
                shown += element.isImage ? '[' + element.text + ']' : element.text;
        }
    }
    return rows;
}

TEST(OldMarkup, LinesCarryTheLastHeader) {
    // A header carries over a line break, but the row that opens with an image shows 20|0. The
    // one-digit <2|1> stays text, and the closing <br> leaves an empty row.
    EXPECT_THAT(rowsOf("a<22|01>b<br>c<2|1><br><i=x>d<br>"),
                ElementsAre("(20|0)a(22|1)b", "(22|1)c<2|1>", "(20|0)[x]d", "(22|1)"));
    EXPECT_THAT(rowsOf("<1=2><20|03><08|50>y"), ElementsAre("(20|3)(8|50)y"));
    EXPECT_THAT(rowsOf(""), ElementsAre());
}

TEST(OldMarkup, PairsAreImagesAndEscapedTextIsNoMarkup) {
    // HP=100 also yields an image, placed ahead of the text, which keeps its words.
    EXPECT_THAT(rowsOf("a<k=v1>b HP=100 =x y="), ElementsAre("(20|0)a[v1][100]b HP=100 =x y="));
    EXPECT_THAT(rowsOf(escapeRichText("<26|05>#<br>")), ElementsAre("(20|0)<26|05>#<br>"));
}

TEST(OldMarkup, TheTwoWidgetsWrapByTheirOwnEstimates) {
    const std::string_view line = "一二三四五六七八九十甲乙";
    EXPECT_THAT(rowsOf(line, 100), ElementsAre("(20|0)一二三四五", "(20|0)六七八九十甲", "(20|0)乙"));
    EXPECT_THAT(rowsOf(line, 100, Images::Emotes), ElementsAre("(20|0)一二三四五", "(20|0)六七八九十", "(20|0)甲乙"));
    EXPECT_THAT(rowsOf("abcd<i=1>efgh", 40), ElementsAre("(20|0)abcd[1]", "(20|0)efg", "(20|0)h"));
    EXPECT_THAT(rowsOf("abcd<i=1>ef", 40, Images::Emotes), ElementsAre("(20|0)abcd", "(20|0)[1]e", "(20|0)f"));
}

}  // namespace
}  // namespace vuro::OldMarkup
