#include "features/photo/MyPhotoUI.h"

#include "core/func/RichEscape.h"
#include "core/state/MyInfo.h"
#include "engine/platform/PhotoPicker.h"
#include "features/photo/PhotoErrors.h"
#include "features/photo/RolePhoto.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kSide = 256;

}  // namespace

MyPhotoUI::MyPhotoUI() : Page("MyPhotoUI") {
    button("btnPick", [this] { pick(); });
}

void MyPhotoUI::AfterCreate() {
    showRolePhoto(get("photo"), MyInfo.charid);
    pick();
}

void MyPhotoUI::BeforeClose() { PhotoPicker::giveUp(); }

void MyPhotoUI::pick() {
    showPicking(true);
    GetPhotoManager::uploadImage({.iWidth = kSide,
                                  .iHeight = kSide,
                                  .zoneId = valueToString(MyInfo.serverid),
                                  .userId = valueToString(MyInfo.charid),
                                  .uploadType = kRolePhotoSlot,
                                  .checkKey = GetPhotoManager::m_checkKey,
                                  .pfnCallback = [this, owner = MyInfo.charid](const GetPhotoManager::Result& result) {
                                      if (owner == MyInfo.charid) onResult(result);
                                  }});
}

void MyPhotoUI::onResult(const GetPhotoManager::Result& result) {
    if (result.code != GetPhotoManager::kGivenUp) tell(result.code == 0 ? "照片上传成功" : escapeRichText(result.text));
    if (!IsShow()) return;
    showPicking(false);
    if (result.code == 0) showPhotoFile(get("photo"), result.text);
}

void MyPhotoUI::showPicking(bool picking) {
    get("dropHint").setVisible(picking);
    get("btnPick").setVisible(!picking);
}

}  // namespace vuro
