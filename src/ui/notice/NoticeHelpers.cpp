#include "ui/notice/NoticeHelpers.h"

#include "core/func/RichEscape.h"
#include "engine/widget/ImageView.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

void LoadTextureByImageView(ImageView* imageView, std::string_view path) {
    TipsLayer& layer = TipsLayer::Instance();
    if (!imageView) return layer.showNoticeMsg("错误：空图片");
    if (path.empty()) return layer.showNoticeMsg("错误：空图片路径");
    if (!imageView->load(path)) layer.showNoticeMsg("错误：空图片资源 path = " + escapeRichText(path));
}

void Func::showWaitEnterGame() { TipsLayer::Instance().showWaitEnterGame(); }

void Func::removeWaitEnterGame() { TipsLayer::Instance().removeWaitEnterGame(); }

void Func::showHelpDescByKey(std::string_view key) {
    UIManager::callUIFunction("HellRuleUI", "setDescKey", key);
    if (NamedWindow* rules = UIManager::getUIInstance("HellRuleUI")) rules->showByName();
}

}  // namespace vuro
