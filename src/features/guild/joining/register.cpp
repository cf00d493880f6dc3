/*
 * Connects the joining windows with the server's messages. Some go by name to FactionList's
 * methods, so those names have to match the ones registered; others run the small handlers here,
 * which tell the outcome and move between windows.
 */
#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "features/friends/PrivateChats.h"
#include "features/guild/joining/FactionBuild.h"
#include "features/guild/joining/FactionList.h"
#include "features/guild/joining/FactionRename.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

// Escaped because the name goes into a message where codes in it could act as markup.
std::string guildNameIn(const Value& data) { return escapeRichText(data["name"].toText()); }

void s2c_create_faction(const Value&) {
    tell("成功创建帮派");
    UIManager::closeUI("FactionBuild");
    UIManager::showUI("FactionInfo");
}

void s2c_faction_agree(const Value& data) {
    tell("成功加入" + guildNameIn(data) + "帮派");
    UIManager::closeUI("FactionList");
}

void s2c_faction_contact(const Value& data) {
    // The id comes as cid or, failing that, as charid, and may be absent altogether.
    const auto leader = data[data.has("cid") ? "cid" : "charid"].maybeInt64();
    if (leader == 0) tell("所选帮派的帮主不在线哦");
    // An empty optional compares less than any number, so a reply without an id ends here
    // silently, as does a negative one; only 0 gets the message above.
    if (leader <= 0) return;
    UIManager::closeUI("FactionList");
    // Works on a copy that has the id under cid, whichever field it came in.
    PrivateChats::open(PlayerCard::from(Value(data).set("cid", *leader)));
}

}  // namespace

void registerGuildJoining(Features& features) {
    features.window<FactionList>("FactionList")
        .method("AddData", &FactionList::AddData)
        .method("SetIdData", &FactionList::SetIdData)
        .method("AddApplyData", &FactionList::AddApplyData)
        .method("setNotice", &FactionList::setNotice);
    features.window<FactionBuild>("FactionBuild");
    features.window<FactionRename>("FactionRename");

    features.script("s2c_faction_list", "FactionList", "AddData");
    features.script("s2c_faction_search", "FactionList", "SetIdData");
    features.script("s2c_apply_faction_list", "FactionList", "AddApplyData");
    features.script("s2c_faction_notice", "FactionList", "setNotice");
    features.script("s2c_apply_faction", [](const Value&) { tell("申请成功，请耐心等待审批"); });
    features.script("s2c_create_faction", s2c_create_faction);
    features.script("s2c_faction_agree", s2c_faction_agree);
    features.script("s2c_faction_reject", [](const Value& data) { tell("被拒绝加入" + guildNameIn(data) + "帮派"); });
    features.script("s2c_faction_contact", s2c_faction_contact);
    features.script("L_S2C_M_5_1", s2c_faction_contact);
}

}  // namespace vuro
