#include "features/chat/register.h"

#include "core/Features.h"
#include "engine/layout/Layout.h"
#include "features/chat/ChatLines.h"
#include "features/home/Home.h"
#include "network/TChatSocket.h"
#include "ui/notice/TipsLayer.h"
#include "ui/text/RichMarkup.h"
#include "world/looks/ObjectDecorations.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kStripColorStyle = 1;

void showBubble(const ChatSender& sender, const std::string& text) {
    BaseObject* speaker = sender.oid       ? ObjectMng::getObject(*sender.oid)
                          : sender.id != 0 ? ObjectMng::getCharIdObject(sender.id)
                                           : nullptr;
    if (speaker) speaker->decorations().showChat(text, kBubbleSeconds, {sender.qp, sender.job});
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

}  // namespace

void registerChat(Features& features) {
    const auto add = [](const Value& record) { ChatLines::getInstance().addMsgData(ChatMessage::from(record)); };
    TChatSocket::getInstance().lineReady.connect(add);
    TChatSocket::getInstance().muted.connect(
        [](const std::string& text) { TipsLayer::Instance().showNoticeMsg(text); });
    TipsLayer::events().chatEcho.connect([](const ChatEcho& echo) {
        chat(Value::table({{"type", echo.type}, {"wintype", echo.wintype}, {"msg", echo.msg}}));
    });
    ChatLines::getInstance().spoken.connect(showBubble);
    ChatLines::getInstance().forHomeStrip.connect(
        [](const ChatMessage& line) { Home::addChatMsgData(stripMarkup(line)); });
    features.reset(ResetStage::Models, [] { ChatLines::getInstance().Reset(); });
}

}  // namespace vuro
