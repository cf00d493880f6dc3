#include "network/KeyChange.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace vuro {
namespace {

Value json(std::string_view text) { return parseJson(text).value(); }

TEST(KeyChange, RenamesByTheMessagesMap) {
    const struct {
        const char *name, *wire, *renamed;
    } cases[] = {
        {"S2C_DELOBJECT", R"({"1":5001,"99":1})", R"({"oid":5001,"99":1})"},
        {"S2C_DELOBJECT", R"([5001])", R"({"oid":5001})"},
        {"S2C_DELOBJECT", R"("no table")", "{}"},
        {"S2C_NEWMAP", R"({"1":7,"6":2,"10":[{"1":8,"2":10,"3":12},4]})",
         R"({"oid":7,"type":2,"member":[{"oid":8,"x":10,"y":12},4]})"},
        {"S2C_NEWMAP", R"({"10":[]})", R"({"member":[]})"},
        {"S2C_NEWMAP", R"({"10":3})", R"({"member":3})"},
        {"s2c_faction_member", R"({"1":"add","2":{"1":3,"3":40}})", R"({"cmd":"add","info":{"id":3,"level":40}})"},
        {"s2c_faction_applier", R"({"info":{"5":1,"9":2}})", R"({"info":{"5":1,"time":2}})"},
        {"s2cDailySignInfo", R"({"3":{"2":{"2":{"1":9}}}})", R"({"target":{"2":{"itemInfo":{"1":9}}}})"},
        {"unmapped", R"({"1":2})", R"({"1":2})"},
    };
    for (const auto& each : cases) EXPECT_EQ(toJson(NetKeyChange(each.name, json(each.wire))), each.renamed);
    EXPECT_EQ(toJson(NetKeyChange(S2C_NEWMAP, json(R"({"4":1001})"))), R"({"id":1001})");
}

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
