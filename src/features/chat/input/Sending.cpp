#include "features/chat/input/Sending.h"

#include <map>

#include "base/Clock.h"
#include "base/Text.h"
#include "config/rewards/OtherKindsConf.h"
#include "core/constants/Items.h"
#include "core/func/Strings.h"
#include "features/chat/ChatData.h"
#include "features/chat/ChatLines.h"
#include "features/chat/input/MessageBuilder.h"
#include "features/purchase/Purchase.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "world/team/Team.h"

namespace vuro::Sending {

namespace {

constexpr int sendMsgCooling = 1000, worldChannelCooling = 46000, jobChatChannelCooling = 30000;
constexpr int worldSoundCooling = 46000, factionSoundCooling = 10000, teamSoundCooling = 2000;

struct Rule {
    std::string_view channel;
    int pauseMs;
    std::string_view tooSoon;  // empty: refused without a word
    int gate = 0;              // row of OtherKindsConf
};
constexpr Rule kTextRules[] = {
    {worldChannel, worldChannelCooling, "世界频道发言时间间隔为45秒", OtherKindsConf::kWorldChatGate},
    {curChatChannel, sendMsgCooling, "", OtherKindsConf::kLocalChatGate},
    {jobChatChannel, jobChatChannelCooling, "职业频道发言时间间隔为30秒", OtherKindsConf::kJobChatGate},
};
constexpr Rule kOtherText{"", sendMsgCooling, "请不要说话太快"};
constexpr Rule kVoiceRules[] = {
    {worldChannel, worldSoundCooling, "世界频道语音发言时间间隔为45秒"},
    {factionChannel, factionSoundCooling, "帮派频道语音发言时间间隔为10秒"},
    {teamChatChannel, teamSoundCooling, "队伍频道发言时间间隔为5秒"},
};

using Times = std::map<std::string, int64_t, std::less<>>;
Times lastSendTimeTb, lastSoundSendTimeTb;

bool refuse(std::string_view notice) {
    tell(notice);
    return false;
}

bool startPause(Times& times, std::string_view channel, const Rule& rule, std::string_view ending) {
    const auto last = times.find(channel);
    const int64_t leftMs = last == times.end() ? 0 : last->second + rule.pauseMs - Clock::monotonicMs();
    if (leftMs > 0)
        return !rule.tooSoon.empty() && refuse(valueToString(rule.tooSoon, "\n还剩", (leftMs + 999) / 1000, ending));
    times[std::string(channel)] = Clock::monotonicMs();
    return true;
}

bool isTooLong(std::string_view typed) { return Func::getGBKCharNumber(typed) > ChatLines::maxInputCount; }

}  // namespace

bool say(std::string_view channel, const std::string& typed, const std::string& mention) {
    std::string& lastSendMsg = ChatData::getInstance().lastSendMsg;
    if (trim(typed).empty()) return false;
    if (typed == lastSendMsg) return refuse("不能重复发送相同内容");
    if (isTooLong(typed)) return refuse("输入内容不得超过50个汉字");

    const Rule* own = std::ranges::find(kTextRules, channel, &Rule::channel);
    const Rule& rule = own == std::end(kTextRules) ? kOtherText : *own;
    const int level = OwnPlayer::getInstance().getSelfLevel();
    if (const auto refusal = OtherKindsConf::refusalAt(rule.gate, level)) return refuse(*refusal);
    if (!startPause(lastSendTimeTb, channel, rule, "秒才能发言。")) return false;

    const BuiltMessage built = MessageBuilder::buildChatShowSameItem(typed);
    lastSendMsg = typed;
    NetSend(C2S_SAY, built.request(channel).set("msg", mention + built.msg));
    SentHistory::addHistoryMsg({typed, built.msg});
    return true;
}

bool shout(const std::string& typed) {
    if (BackpackData::getCountByItemId(g_ITEM_XIAO_LA_BA) <= 0) {
        TipsLayer::Instance().showWarning("您当前没有传音符道具，是否去商城购买？",
                                          [] { Purchase::showStarGeneralBuyById(g_ITEM_XIAO_LA_BA, 1); });
        return false;
    }
    if (trim(typed).empty()) return false;
    if (isTooLong(typed)) return refuse("聊天内容不能超过50个汉字");
    const BuiltMessage built = MessageBuilder::buildChatShowSameItem(typed);
    NetSend(C2S_SAY, built.request(worldChannel).set("lb", 1), kEachTapCounts);
    SentHistory::addHistoryMsg({typed, built.msg});
    return true;
}

bool mayEnter(std::string_view channel) {
    if (channel == factionChannel && !Guild::IsJoinFaction()) return refuse("请先加入帮派才能进行帮派聊天");
    if (channel == teamChatChannel && Team::getInstance().teamInfo().isNothing())
        return refuse("未加入队伍不能在此频道发言");
    return true;
}

bool mayRecord(std::string_view channel) {
    const Rule* rule = std::ranges::find(kVoiceRules, channel, &Rule::channel);
    if (rule == std::end(kVoiceRules)) return refuse("该频道无法进行语音聊天");
    if (!mayEnter(channel) || !startPause(lastSoundSendTimeTb, channel, *rule, "才能发言。") ||
        !checkSoundSendCost(channel))
        return false;
    if (channel == worldChannel) tell(valueToString("世界频道每条语音花费", OtherKindsConf::kWorldVoicePrice, "银两"));
    return true;
}

bool checkSoundSendCost(std::string_view channel) {
    if (channel != worldChannel) return channel == factionChannel || channel == teamChatChannel;
    return OwnPlayer::getInstance().getSelfMoney() >= OtherKindsConf::kWorldVoicePrice ||
           refuse("银两不够，无法发送语音消息");
}

void Reset() {
    lastSendTimeTb.clear();
    lastSoundSendTimeTb.clear();
}

}  // namespace vuro::Sending
