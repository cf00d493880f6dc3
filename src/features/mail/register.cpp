#include "core/Features.h"
#include "features/friends/SocialTabs.h"
#include "features/mail/FriendsMail.h"
#include "features/mail/MailPage.h"
#include "model/social/FriendData.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

MailData& mailbox() { return MailData::getInstance(); }

// A private chat on the screen is not torn away; the tab's red dot tells of the mail.
void turnToMailTab() {
    if (!FriendData::getInstance().curPrivateChatId) SocialTabs::setTabView("btnMail");
}

void onMailLeft(bool listIsAskedFor) {
    const bool isRead = uisys::winUI::isShowUI("MailInfoUI");
    if (isRead && !mailbox().list.contains(MailInfoUI::getInstance().index())) return uisys::winUI::back();
    if (!isRead && !listIsAskedFor) turnToMailTab();
}

void showDetail(const MailBody& body, bool hasAttachment) {
    hasAttachment ? MailInfoUI::getInstance().setMailDetail(body) : MailContentUI::getInstance().setMailDetail(body);
}

}  // namespace

void registerMail(Features& features) {
    mailbox().flagChanged.connect(Func::checkSocialityUIRedCircle);
    mailbox().mailCame.connect(turnToMailTab);
    mailbox().mailLeft.connect(onMailLeft);
    mailbox().detailWanted.connect(showDetail);
    mailbox().claimAnswered.connect([](bool taken) { tell(taken ? "成功收取邮件附件！" : "收取邮件附件失败！"); });

    features.window<FriendsMail>("FriendsMail");
    features.window<MailInfoUI>("MailInfoUI");
    features.window<MailContentUI>("MailContentUI");
    features.frame("mailList", [](const NetMessage& frame) { mailbox().mailList(frame.msg); });
    features.frame("mailDetail", [](const NetMessage& frame) { mailbox().mailDetail(frame.msg); });
    features.frame("newMail", [](const NetMessage& frame) { mailbox().newMail(frame.msg); });
    features.frame("mailAttachStatu", [](const NetMessage& frame) { mailbox().mailAttachStatu(frame.msg); });
    features.frame("s2cMailDelete", [](const NetMessage& frame) { mailbox().s2cMailDelete(frame.msg); });
    features.reset(ResetStage::Models, [] { mailbox().clearMail(); });
}

}  // namespace vuro
