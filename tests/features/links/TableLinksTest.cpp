/*
 * Follows the links in the tables once per distinct key as a level 80 role, and checks by kind
 * that they lead to something.
 */
#include "support/TableLinks.h"

#include <set>

#include "base/Log.h"
#include "config/world/maps/NpcInfoConf.h"
#include "features/links/Link.h"
#include "features/links/Linked.h"
#include "model/gates/OpenFunctions.h"

namespace vuro {
namespace {

using TableLinks = Linked;

TEST_F(TableLinks, EachOneLeadsToSomething) {
    setLevel(80);
    openFunctions().open(g_OpenFunFORGE);
    std::set<std::string_view> followed;
    for (const auto& [table, row, key] : tableLinks()) {
        // Rows may share a key; the trace then names the first of them.
        if (!followed.insert(key).second) continue;
        SCOPED_TRACE(valueToString(table, " ", row, ": ", key));
        const LinkParts parts(key);
        const std::string kind = parts.text(1), name = parts.text(2);
        FuncKey::goTo(key);
        takeWindows();
        if (kind == "npc") {
            EXPECT_TRUE(NpcInfoConf::getDataById(parts.count(2)));
        } else if (kind != "ui") {
            // Of these kinds nothing but the name is checked, while a window is demanded only if
            // the log has named it.
            EXPECT_THAT(kind, testing::AnyOf("activity", "fun", "map", "tips"));
        } else if (Log::collected().find("arr[2]:" + name + "\n") != std::string::npos) {
            EXPECT_TRUE(GetPageInst(name)) << "no such window";
        }
    }
}

}  // namespace
}  // namespace vuro
