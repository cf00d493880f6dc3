#include "core/Features.h"
#include "features/guild/welfare/FactionContribute.h"
#include "features/guild/welfare/FactionItemGet.h"
#include "features/guild/welfare/FactionSanders.h"
#include "features/guild/welfare/FactionShop.h"
#include "features/guild/welfare/GuildCards.h"
#include "model/guild/Guild.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

void s2c_faction_pray_info(const Value& reply) {
    if (!FactionSanders::getInstance().IsShow()) FactionSanders::getInstance().Show();
    FactionSanders::getInstance().InitData(reply);
    UIManager::closeUI("FactionFunction");
}

}  // namespace

void registerGuildWelfare(Features& features) {
    features.window<FactionFunction>("FactionFunction");
    features.window<FactionReward>("FactionReward");
    features.window<FactionContribute>("FactionContribute")
        .method("showResult", &FactionContribute::showResult)
        .method("showTotals", &FactionContribute::showTotals);
    features.window<FactionSanders>("FactionSanders").method("showResult", &FactionSanders::showResult);
    features.window<FactionShop>("FactionShop").method("AddData", &FactionShop::AddData);
    features.window<FactionItemGet>("FactionItemGet").opener("initData", &FactionItemGet::initData);

    features.script("s2c_faction_donate", "FactionContribute", "showResult");
    features.script("s2c_faction_donate_value", "FactionContribute", "showTotals");
    features.script("s2c_faction_pray_info", s2c_faction_pray_info);
    features.script("s2c_faction_pray", "FactionSanders", "showResult");
    features.script("s2c_faction_shop_info", "FactionShop", "AddData");
    features.script("s2c_faction_shop_rfsh", [](const Value&) { FactionShop::getInstance().forgetGoods(); });
    Guild::events().cleared.connect([] {
        if (FactionShop::hasInstance()) FactionShop::getInstance().CallBasePageReset();
    });
}

}  // namespace vuro
