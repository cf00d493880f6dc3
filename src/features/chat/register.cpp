#include "core/Features.h"
#include "engine/layout/Layout.h"
#include "features/chat/ChatData.h"
#include "features/chat/ChatLines.h"
#include "features/chat/ChatLinks.h"
#include "features/chat/Mentions.h"
#include "features/chat/PlayerCards.h"
#include "features/chat/ShownObjects.h"
#include "features/chat/StripFilter.h"
#include "features/chat/bullets/BulletScreenUI.h"
#include "features/chat/input/BubbleState.h"
#include "features/chat/input/MessageBuilder.h"
#include "features/chat/input/Sending.h"
#include "features/chat/windows/CallMsgUI.h"
#include "features/chat/windows/CallPlayerUI.h"
#include "features/chat/windows/ChatPanel.h"
#include "features/chat/windows/DaLaBaChatUI.h"
#include "features/chat/windows/DaLaBaShowChatUI.h"
#include "features/chat/windows/FacePanel.h"
#include "features/chat/windows/HomeChatSetupUI.h"
#include "features/chat/windows/QiPaoItemUI.h"
#include "features/home/Home.h"
#include "features/story/stage.h"
#include "features/voice/Upload.h"
#include "model/player/OwnPlayer.h"
#include "network/TChatSocket.h"
#include "ui/notice/NoticeText.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenBy.h"
#include "ui/text/RichMarkup.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kStripColorStyle = 1;

void showBubble(const ChatSender& sender, const std::string& text) {
    BaseObject* speaker = sender.oid       ? ObjectMng::getObject(*sender.oid)
                          : sender.id != 0 ? ObjectMng::getCharIdObject(sender.id)
                                           : nullptr;
    if (!speaker) return;
    BaseObject* driver = ObjectMng::getObject(speaker->riding().m_rider1Oid);  // who shows both on a shared mount
    (driver ? driver : speaker)->decorations().showChat(text, kBubbleSeconds, {sender.qp, sender.job});
}

// The channels' own colours are too dark for the glass.
Color lightened(Color color) {
    const auto lift = [](int part) { return static_cast<uint8_t>(part + (255 - part) * 2 / 5); };
    return {lift(color.r), lift(color.g), lift(color.b)};
}

std::string stripMarkup(const ChatMessage& line) {
    const ChatChannel& channel = *findChatChannel(line.type);
    std::string markup = colored(lightened(channel.color), valueToString("[", channel.name, "] "));
    if (line.info && !line.sys) markup += colored(styleColor("gold"), escapeRichText(line.info->name) + "：");
    return markup + ToNewRichStr(ChatColorChange(line.msg, kStripColorStyle), allFaces());
}

void fileOwnVoiceLine(const std::string& text, int64_t friendId) {
    const OwnPlayer& own = OwnPlayer::getInstance();
    const ChatSender sender{.id = own.charId(), .name = own.name(), .job = own.getSelfJob(), .hd = own.head()};
    ChatLines::getInstance().addMsgData(
        {.type = std::string(friendChatChannel), .msg = text, .info = sender, .to = friendId});
}

void connectLines() {
    ChatLines& lines = ChatLines::getInstance();
    TChatSocket::getInstance().lineReady.connect(
        [](const Value& record) { ChatLines::getInstance().addMsgData(ChatMessage::from(record)); });
    TChatSocket::getInstance().muted.connect([](const std::string& text) { tell(text); });
    TipsLayer::events().chatEcho.connect([](const ChatEcho& echo) {
        chat(Value::table({{"type", echo.type}, {"wintype", echo.wintype}, {"msg", echo.msg}}));
    });
    noticeLinkTapped.connect([](const std::string& payload) { OnClickLink(payload); });
    SoundRecMng::sentToFriend.connect(fileOwnVoiceLine);
    lines.spoken.connect(showBubble);
    lines.forHomeStrip.connect([](const ChatMessage& line) {
        std::function<void()> grab;
        if (!line.hongBao.empty()) grab = [id = line.hongBao] { openBy("HongBaoQHB", "ChatQHB", id); };
        Home::addChatMsgData(stripMarkup(line), std::move(grab));
    });
    lines.shouted.connect([](const ChatMessage& line) {
        if (DaLaBaShowChatUI* ticker = DaLaBaShowChatUI::ui()) ticker->addChatMsg(line);
    });
    Home::events().built.connect([] { DaLaBaShowChatUI::showDaLaBaShowChatUI(*Home::screen()); });
}

void registerWindows(Features& features) {
    features.window<ChatPanel>("ChatPanel").opener("setChannelByType", &ChatPanel::setChannelByType);
    features.window<FacePanel>("FacePanel")
        .opener("showUI", &FacePanel::showUI)
        .opener("updateConsignmentListPanel", &FacePanel::updateConsignmentListPanel);
    features.window<QiPaoItemUI>("QiPaoItemUI");
    features.window<DaLaBaChatUI>("DaLaBaChatUI").opener("showUI", &DaLaBaChatUI::showUI);
    features.window<CallMsgUI>("CallMsgUI");
    features.window<CallPlayerUI>("CallPlayerUI").opener("showUIByType", &CallPlayerUI::showUIByType);
    features.window<HomeChatSetupUI>("HomeChatSetupUI");
}

void registerBulletScreen(Features& features) {
    features.window<BulletScreenUI>("BulletScreenUI").method("procSvrProtocol", &BulletScreenUI::procSvrProtocol);
    features.script("L_S2C_M_11_1", "BulletScreenUI", "procSvrProtocol");
    stage::events().started.connect([](int64_t story, std::optional<Color> color) {
        const auto rgb = color ? std::optional(static_cast<int>(color->toRgba() >> 8)) : std::nullopt;
        if (story > 0) BulletScreenUI::getInstance().showBulletScreen(static_cast<int>(story), rgb);
    });
    stage::events().ended.connect([](int64_t, stage::End) { BulletScreenUI::getInstance().closeBulletScreen(); });
}

void forgetRole() {
    ChatLines::getInstance().Reset();
    ChatData::getInstance().Reset();
    Mentions::getInstance().Reset();
    BubbleState::getInstance().Reset();
    DaLaBaShowChatUI::clear();
    MessageBuilder::Reset();
    PlayerCards::Reset();
    Sending::Reset();
    ShownObjects::Reset();
    StripFilter::Reset();
}

}  // namespace

void registerChat(Features& features) {
    connectLines();
    registerWindows(features);
    registerBulletScreen(features);
    features.frame("setPlayerCard", [](const NetMessage& message) { PlayerCards::setPlayerCard(message.msg); });
    features.frame("s2cObjectTips", [](const NetMessage& message) { ShownObjects::s2cObjectTips(message.msg); });
    features.script("S244", "BabyInfoUI", "setData");
    features.script("L_S2C_M_8_1", [](const Value& state) { BubbleState::getInstance().setQiPaoData(state); });
    features.reset(ResetStage::Models, forgetRole);
}

}  // namespace vuro
