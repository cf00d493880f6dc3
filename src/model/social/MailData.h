#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

struct MailRecord {
    int64_t id = 0;
    std::string title, sender;
    int64_t time = 0;
    bool bAttachment = false, bRead = false;
    int mType = 0, mailType = 0;
};

struct MailBody {
    struct Gift {
        int id = 0;  // an item, or a kind of coin
        int64_t count = 0;
    };

    int64_t index = 0;
    std::string title, sender;
    int64_t time = 0;
    std::string content;  // markup
    std::vector<Gift> attachCoin, attachItem;
};

// The mails that the client holds; the server may have more.
class MailData {
public:
    static constexpr size_t viewMaxCount = 20;

    static MailData& getInstance();

    static void sendGetMailList();
    static void sendReadMail(int64_t id);
    static void sendGetMailAttachment(int64_t id);

    void mailList(const Value& reply);
    void newMail(const Value& mail);
    void mailDetail(const Value& body);
    void mailAttachStatu(const Value& reply);
    void s2cMailDelete(const Value& deletion);

    std::vector<MailRecord> inViewOrder() const;  // what still asks for the player first, then the newest
    void showDetailUI(int64_t id) const;          // nothing unless the body is held
    bool checkNewMail();
    void setNewMailFlag(bool flag);
    void clearMail();

    std::map<int64_t, MailRecord> list;
    std::map<int64_t, MailBody> detail;
    int64_t mailCount = 0;  // on the server
    bool newMailFlag = false;

    Signal<> changed, flagChanged, mailCame;
    Signal<bool> mailLeft;                       // whether the list has been asked for anew
    Signal<bool> claimAnswered;                  // whether the attachment was taken
    Signal<const MailBody&, bool> detailWanted;  // and whether it has an attachment

private:
    void removeMail(int64_t id);
    void refill();
};

}  // namespace vuro
