#include "features/guild/packets/HongBaoFHB.h"

#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

HongBaoFHB::HongBaoFHB() : Page("HongBaoFHB") {
    button("btnSend", [this] { send(); });
}

void HongBaoFHB::AfterCreate() {
    rows_.build(get("PanelList"), &data_, [this](Button& row, int index) {
        setFitted(row, "txtDesc", data_[index]->desc.view());
        row.setSelected(chosen_ == size_t(index));
        row.onClick([this, index] {
            chosen_ = size_t(index);
            rows_.update();
        });
    });
    watch(OwnPlayer::getInstance().coinsChanged, [this] { UpdateIndex(); });
    watch(Guild::events().cleared, [this] { Close(); });
    UpdateIndex();
}

void HongBaoFHB::UpdateIndex() const {
    setText("txtGold", valueToString("我的元宝：", OwnPlayer::getInstance().getSelfGold()));
}

void HongBaoFHB::send() {
    const HongBaoConf::Row& row = *data_[chosen_];
    if (Guild::GetFactionId() == 0) return tell("你还没有帮派，请先加入帮派");
    if (OwnPlayer::getInstance().getSelfGold() < row.costvalue) return tell("元宝不足");
    NetSendScript(
        "c2s_hongbao_send",
        Value::table(
            {{"type", row.id}, {"money", row.costvalue}, {"count", row.playercount}, {"msg", get("input").text()}}),
        kEachTapCounts);
    Close();
}

}  // namespace vuro
