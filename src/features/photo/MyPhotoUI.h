#pragma once

#include "features/photo/GetPhotoManager.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The own role's photo. The picker is open from the start, and again when the player asks for it.
class MyPhotoUI final : public Page<MyPhotoUI> {
public:
    MyPhotoUI();

private:
    void AfterCreate() override;
    void BeforeClose() override;
    void pick();
    void onResult(const GetPhotoManager::Result& result);
    void showPicking(bool picking);
};

}  // namespace vuro
