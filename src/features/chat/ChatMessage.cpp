#include "features/chat/ChatMessage.h"

#include "base/Find.h"

namespace vuro {

namespace {

constexpr ChatChannel kChannels[] = {
    {worldChannel, "世界", {0, 205, 0}, "sjBtn", true, true},
    {curChatChannel, "当前", {255, 205, 0}, "dqBtn", true},
    {factionChannel, "帮派", {255, 255, 0}, "bpBtn", true, true},
    {jobChatChannel, "职业", {255, 0, 0}, "zyBtn", true},
    {teamChatChannel, "队伍", {0, 255, 255}, "dwBtn", true, true},
    {allTeamChatChannel, "组队", {0, 255, 255}, "zdBtn"},
    {systemChannel, "系统", {255, 0, 0}, "xtBtn"},
    {myChatChannel, "个人", {255, 0, 0}, "grBtn"},
    {allChannel, "综合"},
    {privateChatChannel, "私聊", {255, 205, 0}},
    {friendChatChannel, "好友", {255, 205, 0}},
};

ChatSender senderFrom(const Value& info) {
    return {.id = info["id"].toInt64(),
            .oid = info["oid"].maybeInt64(),
            .name = info["name"].toText(),
            .job = info["job"].toInt(),
            .hd = info["hd"].toInt(),
            .qp = info["qp"].toInt(),
            .ct = info["ct"].toInt(),
            .photo = info["photo"].toInt() == 1};
}

}  // namespace

std::span<const ChatChannel> chatChannels() { return kChannels; }

const ChatChannel* findChatChannel(std::string_view id) { return findEntry(kChannels, id, &ChatChannel::id); }

ChatMessage ChatMessage::from(const Value& record) {
    return {.type = record["type"].toText(),
            .wintype = record["wintype"].toInt(wintype_win),
            .msg = record["msg"].toText(),
            .sys = record["sys"].isTruthy(),
            .hongBao = record["hongBao"].toText(),
            .info = record["info"].isTable() ? std::optional(senderFrom(record["info"])) : std::nullopt,
            .msgIdx = record["msgIdx"].maybeInt(),
            .to = record["to"].toInt64(),
            .time = record["time"].toInt64()};
}

Value ChatMessage::record() const {
    Value record = Value::table({{"type", type}, {"msg", soundInput.empty() ? msg : soundInput}});
    if (wintype != wintype_win) record.set("wintype", wintype);
    if (sys) record.set("sys", true);
    if (!hongBao.empty()) record.set("hongBao", hongBao);
    if (to != 0) record.set("to", to);
    if (time != 0) record.set("time", time);
    if (!info) return record;
    return record.set("info", Value::table({{"id", info->id},
                                            {"name", info->name},
                                            {"job", info->job},
                                            {"hd", info->hd},
                                            {"qp", info->qp},
                                            {"ct", info->ct},
                                            {"photo", info->photo ? 1 : 0}}));
}

}  // namespace vuro
