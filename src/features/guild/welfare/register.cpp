#include "core/Features.h"
#include "features/guild/welfare/FactionContribute.h"
#include "features/guild/welfare/FactionItemGet.h"
#include "features/guild/welfare/FactionSanders.h"
#include "features/guild/welfare/FactionShop.h"
#include "features/guild/welfare/GuildCards.h"
#include "model/guild/Guild.h"

namespace vuro {

void registerGuildWelfare(Features& features) {
    features.window<FactionFunction>("FactionFunction");
    features.window<FactionReward>("FactionReward");
    features.window<FactionContribute>("FactionContribute")
        .method("showResult", &FactionContribute::showResult)
        .method("showTotals", &FactionContribute::showTotals);
    features.window<FactionSanders>("FactionSanders")
        .opener("requestShow", &FactionSanders::requestShow)
        .method("InitData", &FactionSanders::InitData)
        .method("showResult", &FactionSanders::showResult);
    features.window<FactionShop>("FactionShop").method("AddData", &FactionShop::AddData);
    features.window<FactionItemGet>("FactionItemGet").opener("initData", &FactionItemGet::initData);

    features.script("s2c_faction_donate", "FactionContribute", "showResult");
    features.script("s2c_faction_donate_value", "FactionContribute", "showTotals");
    features.script("s2c_faction_pray_info", "FactionSanders", "InitData");
    features.script("s2c_faction_pray", "FactionSanders", "showResult");
    features.script("s2c_faction_shop_info", "FactionShop", "AddData");
    features.script("s2c_faction_shop_rfsh", [](const Value&) { FactionShop::getInstance().forgetGoods(); });
    Guild::events().cleared.connect([] {
        if (FactionShop::hasInstance()) FactionShop::getInstance().CallBasePageReset();
    });
}

}  // namespace vuro
