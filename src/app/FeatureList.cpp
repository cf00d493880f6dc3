#include "app/FeatureList.h"

#include "base/Guard.h"
#include "core/Features.h"

namespace vuro {

// Declares and calls the one public function of the folder that registers the feature.
#define FEATURE(name)               \
    void register##name(Features&); \
    guarded("a feature's registration", [&] { register##name(features); })

void startFeatures() {
    Features features(Registry::instance());
    // Lower layers first. Starts, and the resets of one stage, run in this order too.
    FEATURE(Network);
    FEATURE(Pages);
    FEATURE(Tips);
    FEATURE(Notices);
    FEATURE(Exit);
    FEATURE(Sound);
    FEATURE(WorldObjects);
    FEATURE(Looks);
    FEATURE(ObjectRegistry);
    FEATURE(MapExtras);
    FEATURE(Settings);
    FEATURE(NumberPad);
    FEATURE(Purchase);
    FEATURE(Bag);
    FEATURE(ItemTips);
    FEATURE(QuickUse);
    FEATURE(ItemPickers);
    FEATURE(Merchants);
    FEATURE(ItemUse);
    FEATURE(Chests);
    FEATURE(Npcs);
    FEATURE(Targets);
    FEATURE(Instances);
    FEATURE(Voice);
    FEATURE(Photos);
    FEATURE(Chat);
    FEATURE(Friends);
    FEATURE(Mail);
    FEATURE(Teams);
    FEATURE(Home);
    FEATURE(Guide);
    FEATURE(Pets);
    FEATURE(Help);
    FEATURE(Baby);
    FEATURE(Skills);
    FEATURE(Growth);
    FEATURE(Battle);
    FEATURE(Teaching);
    FEATURE(Shortcuts);
    FEATURE(Rewards);
    FEATURE(Pay);
    FEATURE(Recharge);
    FEATURE(Gifts);
    FEATURE(House);
    FEATURE(Missions);
    FEATURE(Events);
    FEATURE(Links);
    FEATURE(Guild);
    FEATURE(Activities);
    FEATURE(Sweep);
    FEATURE(Mines);
    FEATURE(Quizzes);
    FEATURE(LineUps);
    FEATURE(CampWar);
    FEATURE(Arena);
    FEATURE(Convoy);
    FEATURE(Trials);
    FEATURE(Duels);
    FEATURE(Relay);
    FEATURE(Stories);
    FEATURE(Quests);
    FEATURE(Entry);
    FEATURE(Login);        // its start opens the first window
    FEATURE(OfflineTest);  // or else this one's
    features.runStarts();
}

}  // namespace vuro
