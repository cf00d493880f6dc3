#include "server/FeatureList.h"

namespace vuro::server {

// Declares and calls the one public function of the file or folder of that name in `features`.
#define FEATURE(name)             \
    void register##name(Server&); \
    register##name(server)

void registerFeatures(Server& server) {
    FEATURE(Baby);
    FEATURE(Calendar);
    FEATURE(Chests);
    FEATURE(Errands);
    FEATURE(Friends);
    FEATURE(Events);
    FEATURE(Gates);
    FEATURE(Generals);
    FEATURE(Guides);
    FEATURE(Guilds);
    FEATURE(Items);
    FEATURE(Chat);  // after the items: what it hands a newcomer lies behind theirs
    FEATURE(LineUps);
    FEATURE(Contests);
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
    FEATURE(Rewards);
    FEATURE(Gifts);
    FEATURE(Session);
    FEATURE(Shop);
    FEATURE(Skills);  // after items and guilds: passive skills raise what those have added to
    FEATURE(Surprises);
    FEATURE(Teams);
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
