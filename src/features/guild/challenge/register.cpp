/*
 * Hooks the guild challenge into the client: windows, incoming messages and signals. Script
 * messages go straight to the GuildChallenge model, whose signals then update the pages and the
 * guild's red dot. Ranking replies are shared with the general ranking page and are sorted here by
 * type.
 */
#include "core/Features.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/challenge/FactionChallengePrise.h"
#include "features/guild/challenge/FactionChallengeRank.h"
#include "features/guild/challenge/FactionChallengeUI.h"
#include "model/guild/Guild.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

void On_S2C_RANKING_INFO(const NetMessage& message) {
    constexpr int kFirstOfChallenge = 31000, kPastChallenge = 38000;
    if (message.msg.isNothing()) return;
    const int type = message.msg["type"].toInt();
    // FactionChallengeRank builds its types as 30000 + class * 1000 + level * 10 + measure, so
    // 32152 belongs to it. Classes 1 to 7 fit below the upper bound, which is itself excluded.
    if (type >= kFirstOfChallenge && type < kPastChallenge)
        return FactionChallengeRank::getInstance().recvData(message.msg);
    UIManager::callUIFunction("RankUI", "setRankInfo", message.msg);
}

// A list that nobody asked for opens the window; a requested one must not.
void openForUnaskedList(bool unasked) {
    if (unasked && !FactionChallengeUI::getInstance().IsShow()) FactionChallengeUI::getInstance().Show();
}

}  // namespace

void registerGuildChallenge(Features& features) {
    features.window<FactionChallengeUI>("FactionChallengeUI");
    features.window<FactionChallengePrise>("FactionChallengePrise");
    features.window<FactionChallengeRank>("FactionChallengeRank").opener("showRank", &FactionChallengeRank::showRank);
    features.script("BPTZ_S2C_1", GuildChallenge::setLevels);
    features.script("BPTZ_S2C_2", GuildChallenge::setPrizes);
    features.script("BPTZ_S2C_3", GuildChallenge::setProgress);
    features.frame("On_S2C_RANKING_INFO", On_S2C_RANKING_INFO);
    GuildChallenge::events().levelsChanged.connect(openForUnaskedList);
    GuildChallenge::events().claimableChanged.connect(GuildBadges::FactionBtnRedCircle);
    Guild::events().cleared.connect(GuildChallenge::Reset);
}

}  // namespace vuro
