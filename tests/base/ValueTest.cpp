/*
 * Pins down how a Value converts between numbers and text, finds its keys, copies and keeps order,
 * and how the JSON and wire readers and writers carry it. The tests build values directly or parse
 * them from text, then compare the result or its written form. One test measures processor time,
 * to catch tables whose cost grows with the square of their length.
 */
#include <gmock/gmock.h>

#include <ctime>

#include "base/Json.h"
#include "base/Text.h"

namespace vuro {
namespace {

TEST(Value, ReadsNumbersTolerantly) {
    const std::pair<Value, double> cases[] = {{{}, 0},      {false, 0}, {true, 1},          {"", 0},
                                              {"abc", 0},   {"7a", 0},  {"12.5", 12.5},     {" 7 ", 7},
                                              {"0x10", 16}, {"inf", 0}, {Value::table(), 0}};
    for (const auto& [value, number] : cases) EXPECT_EQ(valueToNumber(value), number) << value.toText();
    // This is 2^53 + 1, which a double can't hold, so the text has to be read as an integer
    // without a detour through a double.
    EXPECT_EQ(Value("9007199254740993").toInt64(), 9007199254740993);
    // A number too large for an int stops at the largest int.
    EXPECT_EQ(Value(1e300).toInt(), std::numeric_limits<int>::max());
    EXPECT_EQ(valueToString("a", nullptr, 5.0, true, 0.1), "a5true0.1");
}

TEST(Value, NumberAndTextKeysFindTheSameEntry) {
    Value table = Value::table({{"1", "text"}, {3, "c"}});
    EXPECT_EQ(table[1], "text");
    EXPECT_EQ(table["3"], "c");

    Value list = Value::table({{2, "b"}, {3, "c"}, {1, "a"}});
    EXPECT_EQ(list.length(), 3u);
    EXPECT_EQ(list["2"], "b");
    // Text finds a numbered entry only in its plain form: "2" does, "02" doesn't.
    EXPECT_TRUE(list["02"].isNothing());
}

TEST(Value, CopiesAreIndependentAndMayComeFromInside) {
    Value first = Value::table({{"inner", Value::list({1})}});
    Value second = first;
    second.set("more", 2);
    EXPECT_FALSE(first.has("more"));
    // The source lives inside the value that is being overwritten, so it must outlive the release
    // of the old content.
    first = first["inner"];
    EXPECT_EQ(toJson(first), "[1]");
}

TEST(Value, LargeTablesKeepOrderAcrossRemovals) {
    Value table;
    for (int i = 0; i < 100; ++i) table.set(valueToString("k", i), i);
    // Setting nothing removes the entry. The later ones close up, so k11 takes position 10, and
    // lookups by key must follow that shift.
    table.set("k10", {});
    const Value& last = table["k99"];
    EXPECT_FALSE(table.has("k10"));
    EXPECT_EQ(table.fields()[10].key, "k11");
    EXPECT_EQ(last, 99) << "reading moves nothing";
}

TEST(Value, ReadingATableCostsAboutAsMuchAsItsLengthWhateverTheOrderOfItsKeys) {
    constexpr int kMembers = 5'000, kHalf = kMembers / 2;
    const auto tableOf = [](int members, auto memberAt) {
        std::string text = "{";
        for (int i = 0; i < members; ++i) text += (i == 0 ? "" : ",") + memberAt(i);
        return text + "}";
    };
    // In processor time, which other programs don't use up.
    const auto secondsFor = [](auto read, const std::string& text) {
        const std::clock_t begin = std::clock();
        EXPECT_TRUE(read(text, nullptr)) << text.substr(0, 40);
        return double(std::clock() - begin) / CLOCKS_PER_SEC;
    };
    const auto wire = [](const std::string& text, std::string*) { return parseWireTable(text); };

    // Even keys come first, then the odd ones that fill the gaps: 2, 4 ... 5000, then 1, 3 ...
    // 4999.
    const auto gaps = [](int i) { return valueToString(i < kHalf ? 2 * i + 2 : 2 * (i - kHalf) + 1, ":1"); };
    const auto falling = [](int i) { return valueToString(kMembers - i, ":1"); };
    // The first half sets k0 to k2499 and the second half removes the same keys in the same order,
    // each time from the front.
    const auto erased = [](int i) { return valueToString("\"k", i % kHalf, "\":", i < kHalf ? "1" : "null"); };
    // The yardstick is ten times the cost of 5,000 distinct text keys. Quadratic work on as many
    // members would go far beyond that, while ordinary noise stays below.
    const double most = 10 * secondsFor(wire, tableOf(kMembers, [](int i) { return valueToString("\"k", i, "\":1"); }));
    EXPECT_LT(secondsFor(wire, tableOf(kMembers, gaps)), most);
    EXPECT_LT(secondsFor(wire, tableOf(kMembers, falling)), most);
    EXPECT_LT(secondsFor(wire, tableOf(kMembers, erased)), most);
    EXPECT_LT(secondsFor(parseJson, tableOf(kMembers, erased)), most);
}

TEST(Json, RoundTripsExactlyAndInOrder) {
    const std::string text = R"({"z":9007199254740993,"a":[1,null,"2",0.5],"empty":[],"t":true,"q":"\"\\\n侠"})";
    EXPECT_EQ(toJson(*parseJson(text)), text);
    EXPECT_EQ(toJson(*parseWireTable(text)), text);
}

TEST(Json, BothReadersRefuseBrokenAndBottomlessTexts) {
    // The brackets balance, so only the depth of the nesting can be the reason to refuse this
    // text.
    const std::string deep = std::string(5000, '[') + std::string(5000, ']');
    for (const std::string& text : {std::string(), {"{"}, {"[1,]"}, {R"({"a":})"}, {R"("\ud800")"}, {"1 2"}, deep}) {
        EXPECT_FALSE(parseJson(text)) << text.substr(0, 20);
        EXPECT_FALSE(parseWireTable(text)) << text.substr(0, 20);
    }
}

TEST(WireTable, WritesBareNumberKeysAndCannotBeBrokenOutOf) {
    EXPECT_EQ(toWireTable(Value::list({10, 20, "a"})), R"({1:10,2:20,3:"a"})");
    EXPECT_EQ(toWireTable(Value::table({{"x", true}, {"data", Value::list()}})), R"({"x":nil,"data":{}})");

    // Unescaped, the quotes in this message would end it early and add a field "gm" of their own.
    // The number is beyond 2^53 and must stay an integer on the way.
    const Value chat = Value::table({{"msg", R"(hi","gm":"1)"}, {"oid", int64_t{100000000000000001}}});
    EXPECT_EQ(*parseWireTable(toWireTable(chat)), chat);
    // A backslash before an ordinary character just drops out: \d becomes d and \% becomes %.
    EXPECT_EQ(*parseWireTable(R"({1:"C:\d\"50\%"})"), Value::list({R"(C:d"50%)"}));
}

}  // namespace
}  // namespace vuro
