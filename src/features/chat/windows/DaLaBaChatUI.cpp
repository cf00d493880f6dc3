/*
 * Lets the player write a line that goes out through Sending::shout. The send button and the
 * composer's onEnter both lead to send(), which closes the page only when shout reports success,
 * so after a refusal the page stays open. While it is open, a watch on the backpack keeps the
 * count of loudspeaker items in the label current.
 */
#include "features/chat/windows/DaLaBaChatUI.h"

#include "core/constants/Items.h"
#include "core/constants/Screen.h"
#include "features/chat/input/Sending.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/items/BackpackData.h"
#include "ui/kit/Placement.h"
#include "ui/text/PlayerStatus.h"

namespace vuro {

namespace {

constexpr int kLoudspeakerWords = 8;

}  // namespace

DaLaBaChatUI::DaLaBaChatUI() : Page("DaLaBaChatUI") {
    setOverlay();
    button("qxBtn", [this] { Close(); });
    button("fsBtn", [this] { send(); });
    button("faceBtn", [this] { composer_->openFacePanel(); });
}

// The gate is asked first, so a closed feature never reaches Show(), and the result is true only
// if both succeed.
bool DaLaBaChatUI::showUI(bool notify) { return GameFunctionOpen::checkOpenDaLaBa(notify) && Show(); }

void DaLaBaChatUI::AfterCreate() {
    // The panel of emoticons takes the lower half of the screen.
    Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_TOP, true);
    composer_ = ChatComposer::fill(get("PanelPanel"));
    composer_->onEnter = [this] { send(); };
    Node& holder = get("effectPanel");
    PlayerStatus* banner = holder.add(make<PlayerStatus>());
    banner->createImg(kLoudspeakerWords);
    banner->setPosition(holder.size().center());
    updateXiaoLaBaNum();
    watch(BackpackData::events().changed, [this] { updateXiaoLaBaNum(); });
}

void DaLaBaChatUI::BeforeClose() {
    if (composer_) composer_->closeFacePanel();
}

void DaLaBaChatUI::updateXiaoLaBaNum() {
    setText("numLabel", valueToString("（当前喇叭数量：", BackpackData::getCountByItemId(g_ITEM_XIAO_LA_BA), "）"));
}

void DaLaBaChatUI::send() {
    if (Sending::shout(composer_->sendMsg())) Close();
}

}  // namespace vuro
