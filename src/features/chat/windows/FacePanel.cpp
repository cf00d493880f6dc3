/*
 * Runs a tabbed panel whose picks go to a receiver: the composer given to showFor or the callback
 * given to showUI. The receiver is set before Show(), because AfterCreate looks at the callback to
 * decide which tabs to offer, and BeforeClose drops both. selectTab marks the tab and calls its
 * draw method, and all of these lists share listPanel, which emptyList() clears first.
 */
#include "features/chat/windows/FacePanel.h"

#include "base/Log.h"
#include "core/constants/Screen.h"
#include "engine/Tap.h"
#include "engine/widget/Button.h"
#include "features/chat/ChatLines.h"
#include "features/chat/input/BubbleState.h"
#include "features/chat/input/SentHistory.h"
#include "ui/kit/Placement.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr std::string_view kTabs[] = {"faceBtn", "qiPaoBtn", "historyBtn", "itemBtn", "petBtn", "consignmentBtn"};
constexpr std::string_view kShowTabs[] = {"itemBtn", "petBtn", "consignmentBtn"};

}  // namespace

FacePanel::FacePanel() : Page("FacePanel") {
    setOverlay();
    for (const std::string_view tab : kTabs) button(std::string(tab), [this, tab] { selectTab(tab); });
    button("downBtn", [this] { Close(); });
    button("btnHongBao", [this] {
        Close();
        UIManager::showUI("HongBaoFHB");
    });
}

void FacePanel::showFor(ChatComposer& composer) {
    // Must come before composer_ is set, since BeforeClose clears it.
    Close();
    composer_ = &composer;
    Show();
}

void FacePanel::showUI(const std::string& kind, Callback callBackBySelec) {
    // A panel that is already open keeps its receiver, and the new callback is dropped.
    if (IsShow()) return;
    cclogex("FacePanel opens for ", kind);
    callBackBySelec_ = std::move(callBackBySelec);
    Show();
}

void FacePanel::AfterCreate() {
    RemoveMask();
    resetPosition();
    // A touch beside the panel closes it, and goes on to what it was meant for.
    bg()->addTouchListener({.began = [this](Touch& touch) {
        const bool isOutside = !get("frame").contains(touch.location);
        // The second touch of a double tap doesn't count, so it leaves the panel open.
        if (isOutside && !isSecondOfDoubleTap(Tap::now(touch.location, true))) Close();
        return false;
    }});
    arrangeButtons();
    // Comes after arrangeButtons, which may have hidden the last chosen tab. The emoticons then
    // take its place.
    selectTab(get(curSelectedBtn_).isVisible() ? curSelectedBtn_ : kTabs[0]);
    watch(SentHistory::changed(), [this] {
        // Drawing empties the shared list, so a change in the history must not touch it while
        // another tab is shown.
        if (curSelectedBtn_ == "historyBtn") drawHistory();
    });
    BubbleState::request();
}

void FacePanel::BeforeClose() {
    composer_ = nullptr;
    callBackBySelec_ = nullptr;
}

void FacePanel::resetPosition() { Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_BOTTOMLEFT, true); }

// The entries that can't be offered are the last ones, so the others need not close up.
void FacePanel::arrangeButtons() {
    for (const std::string_view tab : kShowTabs) get(tab).setVisible(!callBackBySelec_);
    get("btnHongBao").setVisible(!callBackBySelec_ && ChatLines::getInstance().curChannel == factionChannel);
}

void FacePanel::selectTab(std::string_view tab) {
    curSelectedBtn_ = tab;
    selectedFace_ = -1;
    for (const std::string_view each : kTabs) get<Button>(each).setSelected(each == tab);
    if (tab == "faceBtn") drawFaces();
    if (tab == "qiPaoBtn") drawBubbles();
    if (tab == "historyBtn") drawHistory();
    if (tab == "itemBtn") drawItems();
    if (tab == "petBtn") drawPets();
    if (tab != "consignmentBtn") return;
    // Replaces the former tab's list with blank cards before the listings are asked for.
    updateConsignmentListPanel(false);
    UIManager::callUIFunction("Consignment", "c2sAuctionMyShelf");
}

Node& FacePanel::emptyList() {
    Node& list = get("listPanel");
    list.removeChildren();
    return list;
}

void FacePanel::show(const ChatShowRecord& record) {
    if (composer_) composer_->setChatShowInput(record);
}

}  // namespace vuro
