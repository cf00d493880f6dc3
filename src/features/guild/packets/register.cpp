/*
 * Connects the red packet windows and the server's scripts S150 to S158 to their handlers. A new
 * packet goes to RedPackets, lists and logs go to the window that shows them, and the two answers
 * to a grab first clear the packet away and then may open a result window. When the guild is
 * cleared, RedPackets is reset too.
 */
#include "core/Features.h"
#include "features/guild/packets/HongBaoFHB.h"
#include "features/guild/packets/HongBaoQHB.h"
#include "features/guild/packets/HongBaoRecords.h"
#include "features/guild/packets/HongBaoResults.h"
#include "features/guild/packets/RedPackets.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

void S150(const Value& packet) {
    RedPackets::announce(packet);
    // An open list lacks the new packet, so it is asked for again.
    if (HongBaoQHB::getInstance().IsShow()) NetSendScript("c2s_hongbao_list");
}

void endGrab(const Value& result) {
    const int64_t packetId = result["2"].toInt64();
    // The window's list and the set in RedPackets are separate, so the packet has to leave both.
    if (HongBaoQHB::getInstance().IsShow()) HongBaoQHB::getInstance().DeleteHongBao(packetId);
    RedPackets::withdraw(packetId);
}

void S156(const Value& details) {
    // A bare 0 in place of a table means that the packet has expired, so no window opens.
    if (details.isNumber() && details.toNumber() == 0) return tell("红包已过期");
    HongBaoDesc::getInstance().SetData(details);
}

}  // namespace

void registerRedPackets(Features& features) {
    features.window<HongBaoQHB>("HongBaoQHB").opener("ChatQHB", &HongBaoQHB::ChatQHB);
    features.window<HongBaoFHB>("HongBaoFHB");
    features.window<HongBaoSuc>("HongBaoSuc");
    features.window<HongBaoFail>("HongBaoFail");
    features.window<HongBaoDesc>("HongBaoDesc");
    features.window<HongBaoJL>("HongBaoJL");

    features.script("S150", S150);
    features.script("S151", RedPackets::offer);
    // The tab passed here tells HongBaoJL which log has come, as the records themselves do not; it
    // drops the one not on view.
    features.script("S152", [](const Value& records) { HongBaoJL::getInstance().SetData(records, HongBaoJL::selFHB); });
    features.script("S153", [](const Value& records) { HongBaoJL::getInstance().SetData(records, HongBaoJL::selQHB); });
    features.script("S154", [](const Value& packets) { HongBaoQHB::getInstance().SetData(packets); });
    features.script("S155", [](const Value& id) { RedPackets::withdraw(id.toInt64()); });
    features.script("S156", S156);
    features.script("S157", [](const Value& result) {
        // Done before the check, so the packet goes even if the player no longer awaits the
        // result.
        endGrab(result);
        if (RedPackets::isGrabAwaited()) HongBaoSuc::getInstance().SetData(result);
    });
    features.script("S158", [](const Value& result) {
        endGrab(result);
        if (RedPackets::isGrabAwaited()) HongBaoFail::getInstance().SetData(result);
    });
    Guild::events().cleared.connect(RedPackets::Reset);
}

}  // namespace vuro
