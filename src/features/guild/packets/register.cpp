#include "features/guild/register.h"

#include "core/Features.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/packets/RedPackets.h"
#include "model/guild/Guild.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

void endGrab(const Value& result) {
    UIManager::callShownUIFunction("HongBaoQHB", "DeleteHongBao", result["2"]);
    RedPackets::withdraw(result["2"].toInt64());
}

void S156(const Value& details) {
    if (details.isNumber() && details.toNumber() == 0) return tell("红包已过期");
    callUIFunction("HongBaoDesc", "SetData", details);
}

}  // namespace

void registerRedPackets(Features& features) {
    features.script("S150", RedPackets::announce);
    features.script("S151", RedPackets::offer);
    features.script("S152", [](const Value& records) {
        callUIFunction("HongBaoJL", "SetData", records, callUIFunction("HongBaoJL", "selFHB"));
    });
    features.script("S153", [](const Value& records) {
        callUIFunction("HongBaoJL", "SetData", records, callUIFunction("HongBaoJL", "selQHB"));
    });
    features.script("S154", "HongBaoQHB", "SetData");
    features.script("S155", [](const Value& id) { RedPackets::withdraw(id.toInt64()); });
    features.script("S156", S156);
    features.script("S157", [](const Value& result) {
        endGrab(result);
        callUIFunction("HongBaoSuc", "SetData", result);
    });
    features.script("S158", [](const Value& result) {
        endGrab(result);
        callUIFunction("HongBaoFail", "SetData", result);
    });
    Guild::events().cleared.connect(RedPackets::Reset);
}

}  // namespace vuro
