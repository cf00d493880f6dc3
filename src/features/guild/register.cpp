/*
 * Wires the guild's server scripts, badge updates and reset into Features, then has each part of
 * the guild register its own. S42 stores the guild record and refreshes what depends on it, while
 * s2c_faction_delete clears the guild and refreshes the same places once the player has left.
 */
#include "core/Features.h"
#include "core/func/Times.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/frame/Rows.h"
#include "features/home/Home.h"
#include "model/activities/Activities.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"

namespace vuro {

// Its parts.
void registerGuildMembers(Features& features);
void registerGuildJoining(Features& features);
void registerGuildWelfare(Features& features);
void registerGuildSkills(Features& features);
void registerGuildBoss(Features& features);
void registerGuildChallenge(Features& features);
void registerGuildGauntlet(Features& features);
void registerGuildWar(Features& features);
void registerRedPackets(Features& features);

namespace {

void S42(const Value& data) {
    // The record is stored first, as the id is then read back from Guild. An id of 0 means no
    // guild, and the rest is skipped.
    Guild::setRecord(FactionRecord::from(data));
    if (Guild::GetFactionId() == 0) return;
    Home::showBangChatBtn(true);
    Activities::checkRedCircle();
    // BPTZ_C2S_2 goes out with the first S42 that brings a guild; later ones stop here for as long
    // as the time is set.
    if (Guild::g_sendBPTZ_Time) return;
    Guild::g_sendBPTZ_Time = Func::getCurServerTime();
    NetSendScript("BPTZ_C2S_2");
}

void s2c_faction_delete(const Value&) {
    // Comes before the refreshes below, so that they work from the cleared guild.
    Guild::Reset();
    for (const char* closedForAFight : {"FactionBoss", "FactionChallengeUI"})
        std::erase(openPages().g_FightOpenUI, closedForAFight);
    tell("你已脱离了帮派");
    Home::showBangChatBtn(false);
    Activities::checkRedCircle();
    Home::updateIsCanImprove();
}

}  // namespace

void registerGuild(Features& features) {
    features.script("S42", S42);
    features.script("S71", [](const Value& data) { Guild::setNotice(data["6"].toText()); });
    features.script("S25", [](const Value& data) {
        // Without field 1 the contribution stays as it was.
        if (data.has("1")) Guild::SetContriData(data["1"].toInt64());
    });
    features.script("s2c_faction_delete", s2c_faction_delete);
    // The badge is worked out again both when the applicants change and when the home screen has
    // been built.
    Guild::events().applicantsChanged.connect(GuildBadges::FactionBtnRedCircle);
    Home::events().built.connect(GuildBadges::FactionBtnRedCircle);
    features.reset(ResetStage::Models, Guild::Reset);

    registerGuildMembers(features);
    registerGuildJoining(features);
    registerGuildWelfare(features);
    registerGuildSkills(features);
    registerGuildBoss(features);
    registerGuildChallenge(features);
    registerGuildGauntlet(features);
    registerGuildWar(features);
    registerRedPackets(features);
}

}  // namespace vuro
