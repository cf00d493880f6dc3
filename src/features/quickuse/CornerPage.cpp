#include "features/quickuse/CornerPage.h"

#include "core/state/SafeArea.h"
#include "engine/Director.h"
#include "engine/scene/Away.h"
#include "ui/effects/particleEffect.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"

namespace vuro {
namespace {

constexpr float kFromRight = 270, kFromBottom = 100;
constexpr float kSparkSpeed = 150;
constexpr double kHaloSeconds = 15;

}  // namespace

CornerPage::CornerPage(std::string name) : BasePage(std::move(name)) {
    setLayout("QuickUseUI");
    setOverlay();
    setPartOfPlace();
}

void CornerPage::takePlace() {
    RemoveMask();
    const float right = Director::windowSize().width - float(safeArea().g_RIGHT_EMPTY_WIDTH);
    bg()->setPosition(bg()->parent()->toLocal({right - kFromRight, kFromBottom}));
    // It waits while the home screen is covered, somebody speaks or another has its place.
    Widget& offer = get("offer");
    OpenPages& windows = vuro::openPages();
    const auto showOver = [this, &offer](bool covered) {
        setAway(offer, covered || uisys::winUI::getShowUI() || UIManager::isShow("NpcTalkUI") || isOutranked());
    };
    showOver(windows.g_TopShowUI);
    watch(windows.covered, showOver);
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
