/*
 * Checks how numbered keys from the wire get their names, by comparing JSON before and after. One
 * function follows a map built in code, the other a map that is itself a value handed in by the
 * caller. In both, keys without a name stay as they are.
 */
#include "network/KeyChange.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace vuro {
namespace {

Value json(std::string_view text) { return parseJson(text).value(); }

TEST(KeyChange, RenamesByTheMessagesMap) {
    const KeyMap member = numberedKeys({"oid", "x", "y"});
    const KeyMap map =
        numberedKeys({"oid"}, {{"6", "type"}, {"7", "info", member}, {"10", "member", member, KeyRule::Holds::List}});
    // A bare list counts from key 1, so [5001] gives oid. In a List each table is renamed and
    // other entries stay. Renaming goes as deep as the map does: below x there is no map, so "1"
    // remains.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"1":5001,"99":1})", R"({"oid":5001,"99":1})"},
        {R"([5001])", R"({"oid":5001})"},
        {R"("no table")", "{}"},
        {R"({"1":7,"6":2,"10":[{"1":8,"2":10,"3":12},4]})",
         R"({"oid":7,"type":2,"member":[{"oid":8,"x":10,"y":12},4]})"},
        {R"({"10":[]})", R"({"member":[]})"},
        {R"({"10":3})", R"({"member":3})"},
        {R"({"7":{"1":3,"5":40}})", R"({"info":{"oid":3,"5":40}})"},
        {R"({"10":{"2":{"2":{"1":9}}}})", R"({"member":{"2":{"x":{"1":9}}}})"},
    };
    for (const auto& [wire, renamed] : cases) EXPECT_EQ(toJson(NetKeyChange(map, json(wire))), renamed);
}

// "_*_" applies to each entry that is a table, and "_name_" renames the entry's own key. A value
// that is no table comes back unchanged, where the other function gives an empty table.
TEST(KeyChange, RenamesByACallersMap) {
    const struct {
        const char *map, *wire, *renamed;
    } cases[] = {
        {R"({"_*_":{"1":"a"}})", R"({"7":{"1":5},"8":6})", R"({"7":{"a":5},"8":6})"},
        {R"({"_*_":["rank","charid"]})", R"({"1":[3,9001]})", R"({"1":{"rank":3,"charid":9001}})"},
        {R"({"1":{"_name_":"row","2":"b"},"2":{"1":"c"}})", R"({"1":{"2":4},"2":[5],"3":[6]})",
         R"({"row":{"b":4},"2":{"c":5},"3":[6]})"},
        {"null", R"({"1":2})", R"({"1":2})"},
        {R"({"1":"a"})", "7", "7"},
    };
    for (const auto& each : cases) EXPECT_EQ(toJson(NetMapKeyChange(json(each.map), json(each.wire))), each.renamed);
}

}  // namespace
}  // namespace vuro
