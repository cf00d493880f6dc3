#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class LineUpEditor;

// A star general's card. Opened from a line-up editor, it fields or rests him.
class StarGeneralInfoUI final : public Page<StarGeneralInfoUI> {
public:
    StarGeneralInfoUI() : Page("StarGeneralInfoUI") {}

    void showById(int id, bool forLineUp = false, int64_t oid = 0, bool inLineUp = false);
    void showByTab(int /*page*/, int /*tab*/, int id) { showById(id); }
    void answerTo(LineUpEditor& editor);

private:
    void AfterCreate() override;
    void BeforeClose() override;

    int id_ = 0;
    int64_t oid_ = 0;
    bool inLineUp_ = false;
};

}  // namespace vuro
