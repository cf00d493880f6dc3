#pragma once

#include "model/social/MailData.h"
#include "ui/page/BasePage.h"

namespace vuro {

// One mail as a letter.
class MailPage : public BasePage {
public:
    void setMailDetail(const MailBody& body);  // shows it
    int64_t index() const { return body_.index; }
    void showSample() override;

protected:
    explicit MailPage(std::string className);
    void AfterCreate() override;

    MailBody body_;

private:
    void Reset() override { body_ = {}; }
};

class MailContentUI final : public MailPage, public Single<MailContentUI> {
public:
    MailContentUI() : MailPage("MailContentUI") {}
};

// With an attachment to claim.
class MailInfoUI final : public MailPage, public Single<MailInfoUI> {
public:
    MailInfoUI();

private:
    void AfterCreate() override;
};

std::string mailTimeText(int64_t time);

}  // namespace vuro
