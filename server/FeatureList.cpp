/*
 * Registers the features on a server, one after the other in a fixed order. The macro declares
 * each function right where it is called, so the features need no headers, and a name without a
 * definition shows up only when the program is linked. The order is part of the behaviour: some
 * features build on what earlier ones have registered, as the remarks on their lines say.
 */
#include "server/Server.h"

namespace vuro::server {

// Declares and calls the function with which a file of `features` registers.
#define FEATURE(name)             \
    void register##name(Server&); \
    register##name(server)

// FEATURE(Baby) becomes the declaration of registerBaby(Server&) and the call
// registerBaby(server), so the parameter here must keep its name. Such a declaration belongs to
// vuro::server, where the definition has to stand too, outside any unnamed namespace. The macro
// makes two statements and needs braces around it under an if.
void registerFeatures(Server& server) {
    FEATURE(Baby);
    FEATURE(Calendar);
    FEATURE(Chests);
    FEATURE(Errands);
    FEATURE(Friends);
    FEATURE(Events);
    FEATURE(Gates);
    FEATURE(Generals);
    FEATURE(Guilds);
    FEATURE(GuildChannel);
    FEATURE(GuildJoining);
    FEATURE(GuildOffices);
    FEATURE(GuildImpeachment);
    FEATURE(GuildGifts);
    FEATURE(GuildShop);
    FEATURE(GuildPackets);
    FEATURE(Gathering);
    FEATURE(GuildSkills);
    FEATURE(GuildBoss);
    FEATURE(GuildChallenge);
    FEATURE(GuildGauntlet);
    FEATURE(GuildCoop);
    FEATURE(GuildLeague);
    FEATURE(GuildWar);
    FEATURE(Items);
    FEATURE(Storage);
    FEATURE(Gear);
    FEATURE(ItemUses);
    FEATURE(Stars);
    FEATURE(Chat);  // after the items: what it hands a newcomer lies behind theirs
    FEATURE(ShownThings);
    FEATURE(ChatBubbles);
    FEATURE(Whispers);
    FEATURE(BulletComments);
    FEATURE(LineUps);
    FEATURE(Squads);
    FEATURE(CampWar);
    FEATURE(Arena);
    FEATURE(Convoy);
    FEATURE(InnerDemons);
    FEATURE(SchoolChallenge);
    FEATURE(DemonHunt);
    FEATURE(Duels);
    FEATURE(Fights);
    FEATURE(Finds);
    FEATURE(Login);
    FEATURE(Flying);
    FEATURE(House);
    FEATURE(Maze);
    FEATURE(Missions);
    FEATURE(Mail);
    FEATURE(Mines);
    FEATURE(Npcs);
    FEATURE(Numbers);
    FEATURE(Pastimes);
    FEATURE(Pets);
    FEATURE(Photos);
    FEATURE(Purchases);
    FEATURE(Questions);
    FEATURE(QuizEvent);
    FEATURE(Reports);
    FEATURE(SignIn);
    FEATURE(NewcomerGifts);
    FEATURE(RechargeEvents);
    FEATURE(LimitedPacks);
    FEATURE(Cards);
    FEATURE(LoginEvent);
    FEATURE(WordEvent);
    FEATURE(GrowthFund);
    FEATURE(GiftCodes);
    FEATURE(DailyGifts);
    FEATURE(LimitedGoods);
    FEATURE(OnlineGifts);
    FEATURE(FestivalGifts);
    FEATURE(WeeklyPicks);
    FEATURE(Session);
    FEATURE(Orders);
    FEATURE(Shop);
    FEATURE(Skills);  // after items and guilds: passive skills raise what those have added to
    FEATURE(Surprises);
    FEATURE(Teams);
    FEATURE(TeamJoining);
    FEATURE(TeamFollowing);
    FEATURE(Rides);
    FEATURE(Sweep);
    FEATURE(TeamQuiz);
    FEATURE(TradingHouse);
    FEATURE(Tasks);
    FEATURE(Goals);
    FEATURE(Travel);
    FEATURE(Unavailable);
    FEATURE(Voices);
    FEATURE(Walking);
    FEATURE(Wanderers);
}

}  // namespace vuro::server
