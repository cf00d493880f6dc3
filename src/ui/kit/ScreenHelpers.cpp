#include "ui/kit/ScreenHelpers.h"

#include "core/func/RichEscape.h"
#include "engine/widget/ImageView.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

void LoadTextureByImageView(ImageView* view, std::string_view path) {
    if (!view) {
        tell("错误：空图片");
    } else if (path.empty()) {
        tell("错误：空图片路径");
    } else if (!view->load(path)) {
        tell("错误：空图片资源 path = " + escapeRichText(path));
    }
}

void showHelpText(int id) { UIManager::callUIFunction("FactionDesc", "initData", id); }

void showRules(std::string_view text) { UIManager::callUIFunction("HellRuleUI", "setDesc", text); }

void Func::showWaitEnterGame() { TipsLayer::Instance().showWaitEnterGame(); }

void Func::removeWaitEnterGame() { TipsLayer::Instance().removeWaitEnterGame(); }

void Func::showHelpDescByKey(std::string_view key) {
    UIManager::callUIFunction("HellRuleUI", "setDescKey", key);
    UIManager::callUIFunction("HellRuleUI", "Show");
}

}  // namespace vuro
