#include "features/mail/FriendsMail.h"

#include "features/friends/SocialTabs.h"
#include "features/mail/MailPage.h"

namespace vuro {

namespace {

MailData& mailbox() { return MailData::getInstance(); }

const char* iconOf(const MailRecord& mail) {
    return mail.bAttachment ? "social/mail_gift.png" : mail.bRead ? "social/mail_read.png" : "social/mail.png";
}

}  // namespace

FriendsMail::FriendsMail() : Page("FriendsMail") { setStackPage(); }

void FriendsMail::showSample() {
    constexpr int64_t kSomeDay = 1'790'000'000;
    mailbox().list = {{1, {1, "江湖须知", "引路仙子", kSomeDay, false, true}},
                      {2, {2, "比武奖励", "系统", kSomeDay, true, false}},
                      {3, {3, "帮派来信", "帮派总管", kSomeDay, false, false}}};
    Show();
}

void FriendsMail::AfterCreate() {
    SocialTabs::attach(*this);
    awaited_.reset();
    list_ = EntryList::fill(get("mails"), "信箱空空，暂无来信");
    watch(mailbox().changed, [this] {
        updateMailDetail();
        if (awaited_ && mailbox().detail.contains(*awaited_)) open(*std::exchange(awaited_, std::nullopt));
    });
    updateMailDetail();
    MailData::sendGetMailList();
}

void FriendsMail::updateMailDetail() {
    std::vector<ListEntry> entries;
    for (const MailRecord& mail : mailbox().inViewOrder()) {
        entries.push_back({.icon = iconOf(mail),
                           .title = mail.title,
                           .detail = mail.sender + "  " + mailTimeText(mail.time),
                           .note = mail.bAttachment ? "附件待领取"
                                   : mail.bRead     ? "已读"
                                                    : "未读",
                           .dimmed = mail.bRead && !mail.bAttachment,
                           .dotted = !mail.bRead,
                           .onTap = [this, id = mail.id] { open(id); }});
    }
    list_->show(std::move(entries));
    setText("txtSummary",
            valueToString("共", std::max<int64_t>(mailbox().mailCount, std::ssize(mailbox().list)), "封"));
}

void FriendsMail::open(int64_t id) {
    if (mailbox().detail.contains(id)) return mailbox().showDetailUI(id);
    awaited_ = id;
    MailData::sendReadMail(id);
}

}  // namespace vuro
