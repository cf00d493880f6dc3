#include "features/chat/cells/SampleLines.h"

#include "core/func/ChatLink.h"

namespace vuro {

std::vector<ChatMessage> sampleChatLines(std::string_view channel) {
    const std::string type(channel);
    const ChatSender girl{.id = 901, .name = "叶小满", .job = 8, .qp = 10, .photo = true};
    const ChatSender monk{.id = 902, .name = "醉山翁", .job = 11, .qp = 1};
    const ChatShowRecord sword{.oid = 1, .quality = 3, .name = "鱼肠剑", .funcType = g_CHAT_ITEM_TIPS};
    return {
        {.type = type, .msg = "今晚戌时开启#cc005世界首领#cc000，请各位侠士做好准备。", .sys = true},
        {.type = type, .msg = "恭喜发财，大吉大利", .hongBao = "1", .info = monk},
        {.type = type, .msg = "soundInput_sample_4_我在西岐城门口", .info = monk},
        {.type = type, .msg = mentionMark("程远山") + "刚打到一把" + sword.link() + "，你要不要#13", .info = girl},
        {.type = type, .msg = "好！", .info = monk},
    };
}

}  // namespace vuro
