/*
 * Checks how tables travel through text: JSON, Lua-like table text, CSV and the stored user
 * settings. The readers share one habit, to return an empty result or a fallback for text they
 * can't take, while fromCSV throws. Expected tables are mostly written as short literals that
 * json() parses. The file tests work in a temporary folder.
 */
#include <gmock/gmock.h>

#include "../InTemporaryFolder.h"
#include "base/Json.h"
#include "base/Log.h"
#include "core/func/Csv.h"
#include "core/func/TableText.h"
#include "core/func/UserSettings.h"
#include "core/func/Values.h"
#include "engine/io/Store.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using FuncFiles = InTemporaryFolder;

// value() throws on a literal that doesn't parse, so a mistake in an expectation can't pass for an
// empty table.
Value json(std::string_view text) { return parseWireTable(text).value(); }

TEST(FuncTables, DecodesTablesOnly) {
    // 9007199254740993 is 2^53 + 1, which a double can't hold, so this proves that integers aren't
    // turned into doubles on the way.
    const Value history = Value::list({"a\"b", 9007199254740993});
    EXPECT_EQ(kmjsondecode(Func::tbToString(history)), history);
    for (const char* text : {"5", "\"a\"", "{", ""}) {
        // Cleared for each text, or the message of the case before would satisfy the check.
        Log::clearCollected();
        EXPECT_EQ(kmjsondecodeex(text, "fallback"), "fallback") << text;
        EXPECT_THAT(Log::collected(), HasSubstr("***** json error *****"));
    }
}

TEST(FuncTables, WritesJsonWholeOrNotAtAll) {
    // The hole at 2 becomes null so that "c" keeps its place.
    EXPECT_EQ(Func::infoToJsonStr(json(R"({1:"a",3:"c\""})")), R"(["a",null,"c\""])");
    EXPECT_EQ(Func::infoToJsonStr(json(R"({"a":{},"b":true})"), true), R"({"a":[],"b":true})");
    EXPECT_EQ(Func::infoToJsonStr(Value()), "null");
    // A list has to start at 1 without other kinds of keys, and a far index like 9000000000 isn't
    // padded with nulls. One bad table inside refuses the whole text.
    for (const char* text : {"{2:1}", R"({1:1,"name":2})", "{0:1,1:2}", "{1:1,9000000000:2}", R"({"a":{2:1}})"}) {
        EXPECT_EQ(Func::infoToJsonStr(json(text)), std::nullopt) << text;
    }
    EXPECT_EQ(Func::infoToJsonStr(Value::list({Value::opaque(1)})), std::nullopt);
}

TEST(FuncTables, Dumps) {
    EXPECT_EQ(valueToStringEx("t", json(R"({1:10,2:{},"b":"x"})")), R"(t{ ["1"]=10, ["2"]={}, ["b"]="x"})");
    const Value nested = json(R"({"a":{"b":1}})");
    EXPECT_EQ(valueToOneStringEx(nested, ",\n"), "{\n    [\"a\"]={\n        [\"b\"]=1,\n    },\n}");
    Func::print_table(nested);
    EXPECT_THAT(Log::collected(), HasSubstr(":    [\"b\"] = 1,\n"));
}

TEST(FuncTables, TableTextReadsBackAndIsNeverRun) {
    // The opaque value can't be written as text and is left out.
    EXPECT_EQ(tableToString(Value::list({3, 7, Value::opaque(1)})), "do local ret={[1]=3,[2]=7} return ret end");
    // The literal is split because "\01" would be read as one octal escape; its length of 6 keeps
    // the zero byte inside.
    const Value odd = Value::table({{"a\"]", std::string("\\\n\r;\0"
                                                         "1",
                                                         6)},
                                    {-4, Value::list({false, 1.5, INT64_MAX})}});
    EXPECT_EQ(tableLoadString(tableToString(odd)), odd);
    // Assignments after the braces may refer to tables read before them, as ret[2]=ret[1] does.
    EXPECT_EQ(tableLoadString(R"(do local ret={[1]={[1]=5},["x"]={}}ret[2]=ret[1] ret["x"][1]=ret[1] return ret end)"),
              json(R"({1:[5],2:[5],"x":[[5]]})"));
    // A call, text after the end, an open string and a reference to a missing entry are refused,
    // not run or half read.
    for (const char* text : {"", "{}", "do local ret={[1]=run()} return ret end", "do local ret={} return ret end x",
                             "do local ret={[1]=\"a", "do local ret={}ret[1]=ret[2] return ret end"}) {
        EXPECT_EQ(tableLoadString(text), std::nullopt) << text;
    }
    // Semicolons separate like commas, and even the one inside quotes becomes a comma. A name that
    // begins with "true" is still a name, and the bare true takes the next free index, 2.
    EXPECT_EQ(Str2Table("{1; trueName = 'a;b'; true; [9]={};}"), json(R"({1:1,"trueName":"a,b",2:true,9:{}})"));
    // 100000 open braces must be refused without exhausting the stack.
    for (const std::string& text : {std::string("5"), std::string("{a}"), std::string(100000, '{')}) {
        EXPECT_EQ(Str2Table(text), std::nullopt);
    }
}

TEST(FuncTables, CsvLines) {
    // Text between a closing quote and the next comma is dropped, and a comma at the end opens one
    // more empty field.
    EXPECT_THAT(fromCSV(R"(a,"b,""c"x,)"), ElementsAre("a", "b,\"c", ""));
    EXPECT_THAT(fromCSV(""), ElementsAre(""));
    EXPECT_THROW(fromCSV("a,\"b"), std::runtime_error);
    // The inner list is flattened into the line instead of becoming one field.
    EXPECT_EQ(toCSV(json(R"([1,[2,"a\"b"],"c,d"])")), R"(1,2,"a""b","c,d")");
}

TEST_F(FuncFiles, CsvFiles) {
    const auto quoted = addResource("a.csv", "id,x\r\n7,\"  x  \",  x  ,  \"x  \"\r\nno,\"a\nb\"\n");
    // A quoted field loses the spaces before its closing quote, an unquoted one those in front,
    // and a line break within quotes disappears.
    EXPECT_EQ(LoadCsv(quoted, true), json(R"([["7","  x","x  ","x"],["no","ab"]])"));
    // Rows are keyed by their number, so the heading and the row "no" drop out.
    EXPECT_EQ(LoadCsv(quoted, false, true), json(R"({7:["7","  x","x  ","x"]})"));
    EXPECT_EQ(LoadCsv(addResource("open.csv", "a,\"b\n")), std::nullopt);
    // Empty fields are passed over, so {1;2} lands under a and x under b; "extra" has no heading
    // left and is ignored.
    EXPECT_EQ(ReadCSV(addResource("b.csv", "id,a,b\n5,,{1;2},x,extra\nk,1.5\n")),
              json(R"({5:{"a":[1,2],"b":"x"},"k":{"a":1.5}})"));
    EXPECT_EQ(ReadCSV("missing.csv"), std::nullopt);
}

TEST_F(FuncFiles, UserSettingsPreferTheEncodedEntry) {
    Store::setString("abc", "plain");
    EXPECT_EQ(getUserString("abc"), "plain");
    setUserString("abc", "\xFFz");
    EXPECT_EQ(Store::getString("GBGCGDZ____Z"), "PPHKZ____Z");
    EXPECT_EQ(getUserString("abc"), "\xFFz");
    // An empty value still counts as set, or the plain entry would show through again.
    setUserString("abc", "");
    EXPECT_EQ(getUserString("abc"), "");
    // Decoding stops at the damaged pair, so the good one after it is lost as well.
    EXPECT_EQ(decodeStringA("GBGzGC"), "a");

    const auto note = addResource("note.txt", "on disk");
    EXPECT_EQ(readFile(note), "on disk");
    // The write goes to the store, where readFile looks first; the file on disk keeps its text for
    // Read2String.
    writeFile(note, "stored");
    EXPECT_EQ(readFile(note), "stored");
    EXPECT_EQ(Read2String(note), "on disk");
}

}  // namespace
}  // namespace vuro
