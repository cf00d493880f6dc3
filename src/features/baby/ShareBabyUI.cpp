#include "features/baby/ShareBabyUI.h"

#include "core/platform/ShareSDKInterface.h"
#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/widget/Button.h"
#include "model/baby/BabyData.h"
#include "ui/figure/Figure.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

enum Tab { kFriend = 1, kMoments };
constexpr float kFigureScale = 1.5f, kFigureAngle = 15;

std::string boast() {
    const BabyRecord& baby = BabyData::GetData();
    return valueToString("我家", baby.name.value_or("宝贝"), "已经", baby.level.value_or(1), "级啦，快来看看吧！");
}

void tellResult(int code, const std::string& /*message*/) {
    tell(code == ShareSDKInterface::kShared      ? "分享成功"
         : code == ShareSDKInterface::kCancelled ? "已取消分享"
                                                 : "分享失败");
}

}  // namespace

ShareBabyUI::ShareBabyUI() : Page("ShareBabyUI") {
    button("tabFriend", [this] { SelTab(kFriend); });
    button("tabMoments", [this] { SelTab(kMoments); });
    button("btnShareNow", [this] { share(); });
}

void ShareBabyUI::AfterCreate() {
    Node& stand = get("shareStand");
    stand.add(makeFigure({.body = BabyData::GetData().body()}))->setFaceAngle(kFigureAngle);
    stand.setScale(kFigureScale);
    setText("txtBoast", boast());
    SelTab(kFriend);
}

void ShareBabyUI::SelTab(int tab) {
    tab_ = tab;
    if (!IsShow()) return;
    get<Button>("tabFriend").setSelected(tab != kMoments);
    get<Button>("tabMoments").setSelected(tab == kMoments);
}

void ShareBabyUI::share() const {
    const std::string picture = Files::writableFolder() + "/share.png";
    const bool taken = Director::saveScreenshot(picture);
    const ShareSDKInterface::Share share{
        .title = "我的宝贝",
        .imagePath = taken ? picture : "",
        .text = boast(),
        .callback = tellResult,
        .shareType = taken ? ShareSDKInterface::kPicture : ShareSDKInterface::kWebPage};
    const auto send = tab_ == kMoments ? ShareSDKInterface::shareToWechatMoments : ShareSDKInterface::shareToWechat;
    if (!send(share)) tell("当前设备无法分享");
}

}  // namespace vuro
