#pragma once

#include <deque>

#include "features/chat/bullets/BulletLanes.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Comments that fly across a cut-scene, each at the moment for which it was written. The server's switches and the
// player's choices outlast a relogin.
class BulletScreenUI final : public Page<BulletScreenUI> {
public:
    BulletScreenUI();

    // `color` is a further colour for this story, as 0xRRGGBB.
    void showBulletScreen(std::optional<int> storyId, std::optional<int> color = {});
    void closeBulletScreen();
    void closeBullet(std::optional<int> code);
    void procSvrProtocol(const Value& comments);

    void showSample() override;

private:
    void AfterCreate() override;

    void addSwatches();
    void switchShowScreen(bool show);
    void loadMsgInfoFromConfig();
    void addMsgInfo(BulletComment comment);
    void runScreenBullet();
    void send();
    int getRealColor(int color) const;
    int getDefaultColor() const;

    bool mForceCloseBullet = true, mCloseBulletScreen = false, mCloseSendBullet = false;
    bool mShowBulletScreen = true;
    size_t mSelClrIndex = 0;
    std::optional<int> storyColor_;
    int mSceneId = 0;
    double mBeginTime = 0;
    std::deque<BulletComment> mShowMsgList;  // the earliest first
    Weak<BulletLanes> lanes_;
};

}  // namespace vuro
