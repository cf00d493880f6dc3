/*
 * Makes the developers' trials callable by name and, when the setting asks for it, sets up the
 * offline mode. registerDemos runs in either case; the viewer window, the localtest module, the
 * stub dump and the start handler are added after the check.
 */
#include "config/combat/PetsConf.h"
#include "config/world/BodyIds.h"
#include "core/Features.h"
#include "core/Settings.h"
#include "features/offline/Demos.h"
#include "features/offline/InterfaceStubs.h"
#include "features/offline/localtest.h"
#include "features/offline/viewer/localtestUI.h"
#include "ui/figure/Figure.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

// What windows show as the own player, of whom no server tells.
std::optional<FigureLook> testAvatarLook() {
    const int body = localtest::playerBody().part(OBJECTBODY_BODY);
    // Bodies above kBody3DBase are looked up as pets by what is left after subtracting it. A role
    // gets its full look, a pet the body of its row, and another id is shown as it is.
    const auto* const pet = PetsConf::getPetsDataByPetId(body > kBody3DBase ? body - kBody3DBase : body);
    return roleNumber(body) > 0 ? FigureLook::ofRole(body) : FigureLook{.body = pet ? pet->body : body};
}

void registerDemos(Features& features) {
    features.function("myadd", myadd);
    features.function("TestRichText",
                      [](std::optional<std::string> markup) { TestRichText(sceneLayer(Layer::WinLayer), markup); });
    features.function("ShowEmotePanel", ShowEmotePanel);
    features.function("src/test", runStringTrial);
}

}  // namespace

// Nothing but the demonstrations, unless `g_tester_local_run` is set.
void registerOfflineTest(Features& features) {
    registerDemos(features);
    // Read once, at registration; setting it later adds nothing.
    if (!settings().g_tester_local_run) return;
    features.window<localtestUI>("localtestUI");
    features.module("localtest")
        .function("switchMap", localtest::switchMap)
        .function("reloadConfig", localtest::reloadConfig)
        .function("setPlayerScale", localtest::setPlayerScale);
    features.function("dump_script_register_data", dump_script_register_data);
    features.start([] {
        // Set before the mode starts, so that windows it opens already find a look for the player.
        figureSource().ownLook = testAvatarLook;
        localtest::localtestMain();
    });
}

}  // namespace vuro
