/*
 * Lists the red packets still open to the player and sends a grab for the one tapped. Creating the
 * window asks for the list, SetData fills it from the answer, and DeleteHongBao drops a packet
 * once its grab has ended. The rows read data_ by index, so both methods update them after
 * changing it.
 */
#include "features/guild/packets/HongBaoQHB.h"

#include "features/guild/frame/Samples.h"
#include "features/guild/packets/RedPackets.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"

namespace vuro {

HongBaoQHB::HongBaoQHB() : Page("HongBaoQHB") {
    button("btnSend", [] { UIManager::showUI("HongBaoFHB"); });
    button("btnRecords", [] { UIManager::showUI("HongBaoJL"); });
}

void HongBaoQHB::AfterCreate() {
    data_.clear();
    rows_.build(get("PanelList"), &data_, [this](Button& row, int index) {
        const Packet& packet = data_[index];
        setFitted(row, "txtName", packet.sender);
        setFitted(row, "txtWish", packet.wish);
        // The id is copied into the handler, since data_ may be refilled or shortened before the
        // tap.
        row.find<Widget>("btnGrab")->onClick([this, id = packet.id] { ChatQHB(id); });
    });
    watch(Guild::events().cleared, [this] { Close(); });
    NetSendScript("c2s_hongbao_list");
}

void HongBaoQHB::ChatQHB(int64_t packetId) const { RedPackets::grab(packetId); }

void HongBaoQHB::SetData(const Value& packets) {
    // A list that arrives after the window has closed is dropped; AfterCreate asks for a fresh
    // one.
    if (!IsShow()) return;
    data_.clear();
    for (const Value& packet : packets.items())
        data_.push_back({packet["7"].toInt64(), packet["3"].toText(), packet["4"].toText()});
    rows_.update();
}

void HongBaoQHB::DeleteHongBao(int64_t packetId) {
    std::erase_if(data_, [packetId](const Packet& packet) { return packet.id == packetId; });
    rows_.update();
}

void HongBaoQHB::showSample() {
    if (!Show()) return;
    Value packets = Value::list();
    for (int i = 0; i < 7; ++i) {
        packets.append(Value::table({{"7", i + 1},
                                     {"3", GuildSamples::nameAt(i)},
                                     {"4", i % 2 ? "恭喜发财，大吉大利！" : "大家辛苦了，喝杯茶！"}}));
    }
    SetData(packets);
}

}  // namespace vuro
