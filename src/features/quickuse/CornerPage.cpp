#include "features/quickuse/CornerPage.h"

#include "core/state/FightState.h"
#include "engine/Director.h"
#include "ui/effects/particleEffect.h"
#include "ui/page/HomeSignals.h"

namespace vuro {
namespace {

constexpr float kFromRight = 270, kFromBottom = 100;
constexpr float kSparkSpeed = 150;
constexpr double kHaloSeconds = 15;

}  // namespace

CornerPage::CornerPage(std::string name) : BasePage(std::move(name)) { setLayout("QuickUseUI"); }

void CornerPage::takePlace() {
    RemoveMask();
    bg()->setPosition(bg()->parent()->toLocal({Director::windowSize().width - kFromRight, kFromBottom}));
    // In a fight it would lie on the commands, so it waits for the map.
    Widget& offer = get("offer");
    offer.setVisible(!fightState().inFight);
    watch(homeSignals.mapShown, [&offer](bool onMap) { offer.setVisible(onMap); });
}

Widget& CornerPage::showOffer(std::string_view title, bool withHalo) {
    setText("nameLabel", title);
    Widget& halo = get("Image_3");
    halo.setVisible(withHalo);
    if (withHalo && !halo.hasActions()) halo.runAction(act::forever(act::rotateBy(kHaloSeconds, 360)));
    Widget& action = get("opBtn");
    particleEffect::runParticleRect(&action, 1, Rect({}, action.size()), kSparkSpeed, true, 0, 2);
    Widget& holder = get("itemPanel");
    holder.removeChildren();
    return holder;
}

}  // namespace vuro
