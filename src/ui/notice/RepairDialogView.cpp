#include "ui/notice/RepairDialogView.h"

#include "core/errors/SelfRepair.h"
#include "engine/Director.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/BaseUI.h"

namespace vuro {

namespace {

constexpr const char* kButtons[] = {"box__btnConfirm", "box__btnClose"};

void showDialog() {
    const auto dialog = make<BaseUI>("Dialog");
    if (!dialog->init()) return;
    BaseUI::initBgTouch(*dialog);
    for (const char* button : kButtons) dialog->handler[button] = Director::quit;
    dialog->registerListener();
    GameScene::run();  // the start may have failed before it came that far
    GameScene::Instance().add(dialog, RepairDialog::kZOrder);
    dialog->hold(RepairDialog::events().changed.subscribe([view = dialog.get()](const std::string& text, bool buttons) {
        view->setChildText("box__txt", text);
        for (const char* button : kButtons) view->setChildVisible(button, buttons);
    }));
    RepairDialog::startCountDown();
}

}  // namespace

void setUpRepairDialog() { RepairDialog::events().wanted.connect(showDialog); }

}  // namespace vuro
