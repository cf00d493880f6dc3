#pragma once

#include "ui/tips/BaseTip.h"
#include "ui/tips/Confirm.h"

namespace vuro {

// A message between a sure and a cancel button. It grows around its middle with the text.
class ConfirmDialog : public BaseTip {
public:
    void initDataView(Confirm confirm);  // also replaces what a shown dialog says
    void setCtrlVisible(std::string_view path, bool visible) const { setChildVisible(path, visible); }

    // Counts down on that answer's button, hidden or not, and then gives the answer.
    void answerAfter(int seconds, bool sure, std::string unit = {});

    void closedByHost() override;

protected:
    ConfirmDialog(std::string name, Confirm confirm);

    void initView() override { initDataView(confirm_); }
    virtual void arrangeButtons() {}
    virtual std::function<void()> callbackFor(bool sure, bool timeIsUp) const;

private:
    void showMessage();
    void growBy(float height);
    void setCaption(bool sure, std::string_view text) const;
    std::string captionOf(bool sure) const;
    void answer(bool sure, bool timeIsUp);

    Confirm confirm_;
};

// A single button stands in the middle.
class RichWarningTips final : public ConfirmDialog {
public:
    explicit RichWarningTips(Confirm confirm) : ConfirmDialog("RichWarningTips", std::move(confirm)) {}

private:
    void arrangeButtons() override;

    std::optional<float> buttonOffset_;  // from the middle, in the layout
};

// With a tick for "don't ask again", which TipsLayer reads.
class RichWarningTipsOne final : public ConfirmDialog {
public:
    explicit RichWarningTipsOne(Confirm confirm);

private:
    void gouBtnHandler();
};

class RichSelectTips final : public ConfirmDialog {
public:
    RichSelectTips(std::string text, Selection::Callback onSure, Selection options);

private:
    void initView() override;
    std::function<void()> callbackFor(bool sure, bool timeIsUp) const override;
    std::optional<bool> stateOf(std::string_view box) const;

    Selection::Callback onSure_;
    Selection options_;
};

}  // namespace vuro
