/*
 * Tracks which red packets the player can still grab and raises or removes the home screen's
 * buttons for them. announce posts a packet to the chat and offers it, offer adds ids to the set,
 * and withdraw takes one out, clearing the buttons with the last. grab sends the request and notes
 * how to tell whether its answer is still wanted; isGrabAwaited uses that note up when the answer
 * comes.
 */
#include "features/guild/packets/RedPackets.h"

#include "core/constants/Chat.h"
#include "core/func/RichEscape.h"
#include "features/home/Home.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "network/NetSend.h"
#include "network/TChatSocket.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"

namespace vuro::RedPackets {

namespace {

constexpr int kShortcutGroup = 4, kShortcutIcon = 5;
constexpr int kGuildChannel = 1;

std::set<int64_t> grabbable;
std::function<bool()> isAwaited;

void addShortcut() {
    // All packets share one shortcut, so a further offer leaves it alone.
    if (HomeShortcuts::isHomeBtnDataExist(kShortcutGroup, kShortcutIcon)) return;
    HomeShortcuts::setHomeBtnData(kShortcutGroup, {.btnType = kShortcutIcon, .endTime = 0, .effect = true});
    HomeShortcuts::ShowHomeBtnData();
}

}  // namespace

const std::set<int64_t>& canData() { return grabbable; }

void announce(const Value& packet) {
    const int64_t id = packet["7"].toInt64();
    const std::string link = valueToString("<func='{\"id\":\"", id, "\",\"type\":", g_CHAT_HONGBAO, "}'>",
                                           escapeChatText(packet["4"].toText()), "<color=0XFFFE90FF>[领取红包]</func>");
    const Value sender = Value::table({{"name", packet["3"]},
                                       {"id", packet["2"]},
                                       {"job", packet["15"]},
                                       {"hd", packet["14"]},
                                       {"ct", packet["16"]}});
    chat(Value::table(
        {{"wintype", wintype_win}, {"type", kGuildChannel}, {"hongBao", id}, {"info", sender}, {"msg", link}}));
    // With field 50 at 1 the packet appears in the chat only: its id is not added to the set and
    // no effect plays.
    if (packet["50"].toInt() == 1) return;
    offer(Value::list({id}));
    TipsLayer::Instance().showHongBaoEffect();
}

void offer(const Value& packetIds) {
    const bool any = packetIds.length() > 0;
    for (const Value& id : packetIds.items()) grabbable.insert(id.toInt64());
    if (any) addShortcut();
    Home::SetHongBaoBtn(any);
}

void grab(int64_t packetId) {
    isAwaited = stillAwaited();
    NetSendScript("c2s_hongbao_grab", Value::table({{"id", packetId}}));
}

bool isGrabAwaited() {
    // Emptied on reading, so that one grab decides for one answer; with nothing stored the result
    // is true.
    const auto asked = std::exchange(isAwaited, nullptr);
    return !asked || asked();
}

void withdraw(int64_t packetId) {
    grabbable.erase(packetId);
    if (CheckCanQHB()) return;
    HomeShortcuts::clearGroup(kShortcutGroup);
    HomeShortcuts::ShowHomeBtnData();
    Home::SetHongBaoBtn(false);
}

void Reset() {
    // The set is emptied first, so withdraw(0) finds no packet left and goes on to clear the
    // buttons.
    if (std::exchange(grabbable, {}).size() > 0) withdraw(0);
}

}  // namespace vuro::RedPackets
