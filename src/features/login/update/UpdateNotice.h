#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What is new in this version: the plain text at g_UpdateNoticeUrl.
class UpdateNotice final : public Page<UpdateNotice> {
public:
    UpdateNotice();

    void checkShow();  // once a version; without a text nothing
    void showSample() override;

private:
    void AfterCreate() override;

    std::string text_;
};

}  // namespace vuro
