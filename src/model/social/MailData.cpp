/*
 * Keeps the mails received so far, with bodies in a second map under the same ids, and the number
 * of mails on the server. List replies and new mails fill the records, and a body is accepted for
 * a listed mail. Removing a mail drops both parts, lowers the count and asks for more when the
 * view has room. The new-mail flag follows the unread records.
 */
#include "model/social/MailData.h"

#include <algorithm>

#include "base/Text.h"
#include "core/func/KeyedRows.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

MailRecord readRecord(const Value& mail) {
    return {.id = mail["index"].toInt64(),
            .title = mail["title"].toText(),
            .sender = mail["from"].toText(),
            .time = mail["t"].toInt64(),
            .bAttachment = mail["attach"].toInt() != 0,
            .bRead = mail["flags"].toInt() != 0,
            .mType = mail["type"].toInt()};
}

// Coins carry their id under "type" and items under "id", hence the key as a parameter.
std::vector<MailBody::Gift> readGifts(const Value& records, std::string_view idKey) {
    std::vector<MailBody::Gift> gifts;
    for (const Value& record : records.items()) gifts.push_back({record[idKey].toInt(), record["count"].toInt64()});
    return gifts;
}

// Turns back these three escapes and leaves others, such as &amp;, as they are.
std::string unescaped(std::string_view content) {
    return replaceAll(replaceAll(replaceAll(content, "&lt;", "<"), "&gt;", ">"), "&quot;", "\"");
}

}  // namespace

MailData& MailData::getInstance() {
    static MailData instance;
    return instance;
}

void MailData::sendGetMailList() { NetSend(C2S_MAIL_LIST); }
void MailData::sendReadMail(int64_t id) { NetSend(C2S_MAIL_READ, Value::table({{"index", id}})); }
void MailData::sendGetMailAttachment(int64_t id) { NetSend(C2S_MAIL_ATTACHMENT, Value::table({{"index", id}})); }

void MailData::mailList(const Value& reply) {
    if (reply["value"].empty()) return;
    // Without all these columns the reply is dropped whole, before the count or a record changes.
    if (!Func::namesColumns(reply["key"], {"index", "title", "from", "t", "attach", "flags", "type"})) return;
    mailCount = reply["mailCount"].toInt64();
    for (const auto& [id, row] : Func::recordsByField(reply["key"], reply["value"], "index")) {
        list[id] = readRecord(row);
        // A held body proves that the mail was opened, so a row that still says unread can't undo
        // it. Mails missing from the reply stay in the list.
        list[id].bRead |= detail.contains(id);
    }
    changed();
    checkNewMail();
}

void MailData::newMail(const Value& mail) {
    const auto id = mail["index"].maybeInt64();
    if (!id) return;
    // A mail sent again under a held id replaces its record without being counted twice.
    if (!list.contains(*id)) ++mailCount;
    list[*id] = readRecord(mail);
    changed();
    mailCame();
    setNewMailFlag(true);
}

void MailData::mailDetail(const Value& body) {
    const auto found = list.find(body["index"].toInt64());
    if (found == list.end()) return;
    MailRecord& mail = found->second;
    mail.bRead = true;
    // Title, sender and time come from the list record; the reply supplies the content and the
    // gifts.
    detail[mail.id] = {.index = mail.id,
                       .title = mail.title,
                       .sender = mail.sender,
                       .time = mail.time,
                       .content = unescaped(body["content"].toText()),
                       .attachCoin = readGifts(body["attachCoin"], "type"),
                       .attachItem = readGifts(body["attachItem"], "id")};
    changed();
    checkNewMail();
}

void MailData::mailAttachStatu(const Value& reply) {
    if (!reply.has("index") || !reply.has("status")) return;
    // Any other status leaves the mail in place. Status 1 removes the whole mail, not just its
    // attachment.
    if (reply["status"].toInt() != 1) return claimAnswered(false);
    removeMail(reply["index"].toInt64());
    refill();
    claimAnswered(true);
    changed();
}

void MailData::s2cMailDelete(const Value& deletion) {
    if (!deletion.has("index")) return;
    removeMail(deletion["index"].toInt64());
    refill();
    changed();
}

std::vector<MailRecord> MailData::inViewOrder() const {
    std::vector<MailRecord> mails;
    for (const auto& [id, mail] : list) mails.push_back(mail);
    std::ranges::sort(mails, std::greater(), [](const MailRecord& mail) {
        // Sorted downwards: a read mail with an attachment from time 100 stands before a plain
        // read one from time 900. The id settles equal times, so the order is stable between
        // calls.
        return std::tuple(!mail.bRead || mail.bAttachment, mail.time, mail.id);
    });
    mails.resize(std::min(mails.size(), viewMaxCount));
    return mails;
}

void MailData::showDetailUI(int64_t id) const {
    if (list.contains(id) && detail.contains(id)) detailWanted(detail.at(id), list.at(id).bAttachment);
}

bool MailData::checkNewMail() {
    // A read mail whose attachment is still there doesn't raise the flag, though inViewOrder puts
    // it first.
    setNewMailFlag(std::ranges::any_of(list, [](const auto& entry) { return !entry.second.bRead; }));
    return newMailFlag;
}

void MailData::setNewMailFlag(bool flag) {
    newMailFlag = flag;
    flagChanged();
}

void MailData::clearMail() {
    list.clear();
    detail.clear();
    mailCount = 0;
    newMailFlag = false;
}

void MailData::removeMail(int64_t id) {
    list.erase(id);
    detail.erase(id);
    // Never falls below 0: 5 becomes 4, and 0 stays 0.
    mailCount = std::max<int64_t>(mailCount, 1) - 1;
    checkNewMail();
}

void MailData::refill() {
    // With 19 mails held and 40 on the server, more are asked for; with 19 held and 19 there, none
    // are.
    const bool moreWait = list.size() < viewMaxCount && std::ssize(list) < mailCount;
    mailLeft(moreWait);
    if (moreWait) sendGetMailList();
}

}  // namespace vuro
