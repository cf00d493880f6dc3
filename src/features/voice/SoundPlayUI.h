/*
 * Declares the page that counts along with a playing voice message and animates the icon in its
 * chat cell. The page holds the cell by a Ref from setRichText until another cell replaces it or
 * the page closes.
 */
#pragma once

#include "engine/widget/RichText2.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Shows that a voice message plays: Show, perhaps setRichText, then startPlayTime.
class SoundPlayUI final : public Page<SoundPlayUI> {
public:
    SoundPlayUI() : Page("SoundPlayUI") {}

    void setRichText(Ref<RichText2> voiceCell);
    void startPlayTime(const Value& seconds);
    void setTips(std::string_view text);
    int maxTime() const { return maxTime_; }
    static std::string_view getPlayFileKey() { return "playSound1"; }
    void showSample() override;

private:
    void AfterCreate() override { RemoveMask(); }
    void BeforeClose() override { richTxtStopAction(); }
    void richTxtRunAction();
    void richTxtStopAction();

    int maxTime_ = 0;
    Ref<RichText2> richText_;
};

}  // namespace vuro
