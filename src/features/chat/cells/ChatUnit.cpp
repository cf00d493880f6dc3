#include "features/chat/cells/ChatUnit.h"

#include "core/func/ChatLink.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/Panel.h"
#include "features/chat/PlayerCards.h"
#include "features/chat/cells/CellParts.h"
#include "features/chat/input/BubbleState.h"
#include "features/voice/Playback.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"
#include "ui/notice/NoticeText.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

constexpr float kSystemWidth = 420, kTextWidth = 315, kCardTextWidth = 305, kPacketRoom = 80;
constexpr float kOneLine = 20, kRowHeight = 75, kNameHeight = 24;
constexpr Size kSmallestBubble{66, 65};
constexpr Vec2 kBubblePlace{66, -6};
constexpr float kBubbleSides = 47, kTailSide = 26;
constexpr int kBubbleColors = 2, kSystemColors = 6, kLastRoleJob = 99;
constexpr double kHoldSeconds = 1;

bool isSystemChannel(const ChatMessage& line) { return line.type == systemChannel || line.type == myChatChannel; }

std::string imageTag(std::string_view path) { return valueToString("<img=\"", path, "\">"); }

std::string textOf(const ChatMessage& line) {
    const std::string icon = line.wintype == wintype_daLaBa ? imageTag(laBaImgPath) : "";
    return icon + (isSystemChannel(line) ? "#cc100" : "#cc000") + line.msg;
}

Ref<Widget> systemCell(const ChatMessage& line) {
    const std::string text = imageTag(channelBadgePath(line.type)) + " " + textOf(line);
    const auto block = makeChatText(text, kSystemWidth, kSystemColors, LinkSurface::ChatCell);
    const auto unit = make<Panel>(Size(kChatUnitWidth, block->height() + 4));
    unit->add(block)->setPosition(4, 2);
    return unit;
}

void wireHead(Widget& head, const ChatSender& sender, HeadHeld onHeld) {
    head.onTouch([sender, onHeld, held = std::make_shared<bool>()](Widget& self, TouchPhase phase) {
        if (phase == TouchPhase::Moved) return;
        self.stopAllActions();
        const bool wasHeld = std::exchange(*held, false);
        if (phase == TouchPhase::Began && onHeld && !sender.name.empty())
            self.after(kHoldSeconds, [=] { *held = onHeld(sender); });
        if (phase == TouchPhase::Ended && !wasHeld && sender.id > 0)
            PlayerCards::C2S_PLAYER_CARD(g_CHAT_PLAYER_OP_UI, sender.id);
    });
}

// Places its parts from the speaker's side.
struct PlayerCell {
    Widget& unit;
    bool own;

    template <class T>
    T* put(const Ref<T>& part, float fromSide, float y) const {
        part->setAnchor({});
        part->setPosition(own ? kChatUnitWidth - fromSide - part->boundingBox().width : fromSide, y);
        return unit.add(part);
    }

    void addSender(const ChatMessage& line, HeadHeld onHeld) const {
        const ChatSender& sender = *line.info;
        Widget* head = put(makeChatHead(sender, own), 0, unit.height() - kChatHeadSide - 2);
        if (!own) wireHead(*head, sender, std::move(onHeld));

        const float y = unit.height() - kNameHeight;
        float x = kChatHeadSide + 8;
        x += put(make<ImageView>(channelBadgePath(line.type)), x, y)->width() + 6;
        x += put(make<Label>(sender.name, 20, styleColor("heading")), x, y - 1)->width() + 6;
        if (own || !sender.photo) return;
        const auto space = make<ImageView>("newui/space/btn_jiaose.png");
        space->setScale(0.7f);
        put(space, x, y)->onTouch([id = sender.id](Widget&, TouchPhase phase) {
            if (phase == TouchPhase::Began) openBy("KJ_LiuYanBanUI", "getKongJianRoleInfoData", id);
        });
    }
};

Ref<Widget> playerCell(const ChatMessage& line, HeadHeld onHeld) {
    const ChatSender& sender = *line.info;
    const bool isRole = sender.job >= 1 && sender.job <= kLastRoleJob;
    const auto* style = isRole ? ChatQiPaoConf::getDataByTypeJob(sender.qp, sender.job) : nullptr;
    const bool narrow = style ? style->id != puTongQiPaoId : sender.ct == g_YUE_KA_CHAT || sender.ct == g_NIAN_KA_CHAT;
    const float packetRoom = line.hongBao.empty() ? 0 : kPacketRoom;
    const float width = (narrow ? kCardTextWidth : kTextWidth) - packetRoom;
    const auto block = makeChatText(textOf(line), width, kBubbleColors, LinkSurface::ChatCell, style);

    const float extra = std::max({block->height(), packetRoom > 0 ? kChatHeadSide : 0, kOneLine}) - kOneLine;
    const Size frame(std::max(writtenWidth(*block) + packetRoom + kBubbleSides, kSmallestBubble.width),
                     kSmallestBubble.height + extra);
    const auto unit = make<Panel>(Size(kChatUnitWidth, kRowHeight + extra));
    const PlayerCell cell{*unit, sender.id != 0 && sender.id == OwnPlayer::getInstance().charId()};
    const Rect bubble = cell.put(makeChatBubble(style, frame, cell.own), kBubblePlace.x, kBubblePlace.y)->boundingBox();

    const float left = bubble.x + (cell.own ? kBubbleSides - kTailSide : kTailSide), middle = bubble.center().y;
    unit->add(block)->setPosition(left + packetRoom, middle - block->height() / 2);
    if (packetRoom > 0) {
        Node* packet = unit->add(makeHeadFrame());
        packet->setPosition(left, middle - kChatHeadSide / 2);
        packet->add(make<ImageView>("godui/hongbao/icon_hongbao.png"))->setPosition(packet->size().center());
    }
    cell.addSender(line, std::move(onHeld));
    return unit;
}

void playVoice(const ChatMessage& line, RichText2* block) {
    if (const auto voice = VoiceText::read(line.soundInput)) {
        SoundRecMng::soundGetAndPlay(voice->key, Value(voice->seconds).toInt(), block, true);
    }
}

// The words of such a line may be a link that does nothing, and would keep the tap from the row.
void wireRow(Widget& unit, const ChatMessage& line) {
    if (line.soundInput.empty() && line.hongBao.empty()) return;
    auto* block = unit.find<RichText2>(kChatTextTag);
    block->onLink({});
    unit.onClick([line, block] {
        line.soundInput.empty() ? openBy("HongBaoQHB", "ChatQHB", line.hongBao) : playVoice(line, block);
    });
}

}  // namespace

Ref<Widget> createChatUnit(const ChatMessage& line, HeadHeld onHeld) {
    const bool plain = isSystemChannel(line) || line.sys || !line.info;
    const Ref<Widget> unit = plain ? systemCell(line) : playerCell(line, std::move(onHeld));
    wireRow(*unit, line);
    return unit;
}

}  // namespace vuro
