#include "app/FeatureList.h"

#include "base/Guard.h"
#include "core/Features.h"
#include "features/activities/register.h"
#include "features/arena/register.h"
#include "features/baby/register.h"
#include "features/bag/register.h"
#include "features/battle/register.h"
#include "features/campwar/register.h"
#include "features/chat/register.h"
#include "features/chest/register.h"
#include "features/convoy/register.h"
#include "features/duel/register.h"
#include "features/entry/register.h"
#include "features/events/register.h"
#include "features/exit/register.h"
#include "features/friends/register.h"
#include "features/gifts/register.h"
#include "features/growth/register.h"
#include "features/guide/register.h"
#include "features/guild/register.h"
#include "features/help/register.h"
#include "features/home/register.h"
#include "features/house/register.h"
#include "features/instance/register.h"
#include "features/itempicker/register.h"
#include "features/itemtips/register.h"
#include "features/itemuse/register.h"
#include "features/lineup/register.h"
#include "features/links/register.h"
#include "features/login/register.h"
#include "features/mail/register.h"
#include "features/merchant/register.h"
#include "features/mines/register.h"
#include "features/missions/register.h"
#include "features/notices/register.h"
#include "features/npc/register.h"
#include "features/numberpad/register.h"
#include "features/offline/register.h"
#include "features/pay/register.h"
#include "features/pets/register.h"
#include "features/photo/register.h"
#include "features/purchase/register.h"
#include "features/quest/register.h"
#include "features/quickuse/register.h"
#include "features/quiz/register.h"
#include "features/recharge/register.h"
#include "features/relay/register.h"
#include "features/rewards/register.h"
#include "features/settings/register.h"
#include "features/shortcuts/register.h"
#include "features/skills/register.h"
#include "features/story/register.h"
#include "features/sweep/register.h"
#include "features/target/register.h"
#include "features/teaching/register.h"
#include "features/team/register.h"
#include "features/trials/register.h"
#include "features/voice/register.h"
#include "network/register.h"
#include "ui/cells/register.h"
#include "ui/page/register.h"
#include "ui/tips/register.h"
#include "world/looks/register.h"
#include "world/map/registerMapExtras.h"
#include "world/object/register.h"
#include "world/registry/register.h"
#include "world/sound/register.h"

namespace vuro {

namespace {

// Lower layers first. Starts, and the resets of one stage, run in this order too.
constexpr void (*kFeatures[])(Features&) = {
    registerNetwork,         //
    registerPages,           //
    registerTips,            //
    registerNotices,         //
    registerExit,            //
    registerSound,           //
    registerWorldObjects,    //
    registerLooks,           //
    registerObjectRegistry,  //
    registerMapExtras,       //
    registerSettings,        //
    registerCells,           //
    registerNumberPad,       //
    registerPurchase,        //
    registerBag,             //
    registerItemTips,        //
    registerQuickUse,        //
    registerItemPickers,     //
    registerMerchants,       //
    registerItemUse,         //
    registerChests,          //
    registerNpcs,            //
    registerTargets,         //
    registerInstances,       //
    registerVoice,           //
    registerPhotos,          //
    registerChat,            //
    registerFriends,         //
    registerMail,            //
    registerTeams,           //
    registerHome,            //
    registerGuide,           //
    registerPets,            //
    registerHelp,            //
    registerBaby,            //
    registerSkills,          //
    registerGrowth,          //
    registerBattle,          //
    registerTeaching,        //
    registerShortcuts,       //
    registerRewards,         //
    registerPay,             //
    registerRecharge,        //
    registerGifts,           //
    registerHouse,           //
    registerMissions,        //
    registerEvents,          //
    registerLinks,           //
    registerGuild,           //
    registerActivities,      //
    registerSweep,           //
    registerMines,           //
    registerQuizzes,         //
    registerLineUps,         //
    registerCampWar,         //
    registerArena,           //
    registerConvoy,          //
    registerTrials,          //
    registerDuels,           //
    registerRelay,           //
    registerStories,         //
    registerQuests,          //
    registerEntry,           //
    registerLogin,           // its start opens the first window
    registerOfflineTest,     // or else this one's
};

}  // namespace

void startFeatures() {
    Features features(Registry::instance());
    for (const auto registerFeature : kFeatures)
        guarded("a feature's registration", [&] { registerFeature(features); });
    features.runStarts();
}

}  // namespace vuro
