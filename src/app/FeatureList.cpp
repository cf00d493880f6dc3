#include "app/FeatureList.h"

#include "base/Guard.h"
#include "chat/ChatLines.h"
#include "core/Features.h"
#include "entry/register.h"
#include "exit/register.h"
#include "home/register.h"
#include "instance/register.h"
#include "itemtips/register.h"
#include "login/register.h"
#include "network/http/JournalHttp.h"
#include "network/register.h"
#include "notices/register.h"
#include "npc/register.h"
#include "offline/register.h"
#include "settings/SystemSetUp.h"
#include "target/register.h"
#include "ui/cells/register.h"
#include "ui/page/OpenPages.h"
#include "ui/page/PlaceholderPage.h"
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
    registerJournal,         //
    registerPages,           //
    registerPlaceholders,    //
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
    registerItemTips,        //
    registerNpcs,            //
    registerTargets,         //
    registerInstances,       //
    registerChat,            //
    registerHome,            //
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
