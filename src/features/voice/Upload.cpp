/*
 * Uploads a sound file under a fresh key and announces it in the chat. uploadSound builds a
 * Message, uploadRecordSound posts the file, and the reply leads either to sendChatMsg or to
 * reportFailure. The chat line waits for the server's good answer, so listeners don't get a key
 * without a file.
 */
#include "features/voice/Upload.h"

#include <algorithm>
#include <cinttypes>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "config/words/FilterFontConf.h"
#include "core/Settings.h"
#include "core/func/ChatLink.h"
#include "core/func/RichEscape.h"
#include "core/state/MyInfo.h"
#include "engine/io/Digest.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "network/http/KMHttpRequest.h"
#include "network/http/Replies.h"
#include "ui/notice/Tell.h"

namespace vuro::SoundRecMng {

namespace {

constexpr double kUploadTimeout = 10;
constexpr int kFriendChannel = 7;
constexpr size_t kLongestFailure = 100;  // characters: a reply may be a whole error page

// The upload's callback keeps a copy of this. charid is the character at the time of the upload,
// to be compared when the reply comes.
struct Message {
    std::string key, text;
    int seconds;
    int64_t charid;
    Addressee to;
};

// The voice line carries the filtered words, while nf_msg carries them as they came.
void sendChatMsg(const Message& message) {
    const VoiceText voice{message.key, valueToString(message.seconds),
                          FilterFontConf::replaceFilterByWordEx(message.text)};
    const int channel = message.to.channel;
    Value payload =
        Value::table({{"type", channel}, {"talk", channel}, {"msg", voice.text()}, {"nf_msg", message.text}});
    if (channel == kFriendChannel) {
        payload.set("id", message.to.chatId);
        sentToFriend(voice.text(), message.to.chatId);
    }
    NetSend(C2S_SAY, payload);
}

void reportFailure(std::string_view text) {
    // Shortened before escaping, so the cut can't split an escape; escaping keeps markup in a
    // server's reply from taking effect in the notice.
    const std::string shown(utf8::firstCharacters(text, kLongestFailure));
    cclogex(shown);
    tell(escapeRichText(shown));
}

// Gives nothing on success. The checks go from the transport to the content, so each one may rely
// on those before it; only a result of 1 counts as stored.
std::optional<std::string> failureOf(const KMHttpPostFile& reply, bool ok, int code1, int code2) {
    if (!ok) return valueToString("音频上传失败，错误号：", code1, "-", code2);
    if (!isTextReply(reply)) return "音频上传失败，返回异常信息";
    const Value msg = jsonReply(reply)["msg"];
    if (!msg.isTable()) return "音频上传失败，返回错误信息：" + reply.getRecvInfo();
    if (msg["result"].toNumber() != 1) return "音频上传失败，返回上传信息：" + msg["message"].toText();
    return std::nullopt;
}

void uploadRecordSound(const std::string& path, const Message& message) {
    cclogex("语音文件上传开始 :[", message.key, "] userid :[", message.charid, "]");
    const auto onReply = [message](KMHttpPostFile& reply, bool ok, int code1, int code2) {
        if (message.charid != MyInfo.charid) return;  // another role plays by now
        if (const auto failure = failureOf(reply, ok, code1, code2)) return reportFailure(*failure);
        // The upload may outlast the game connection, and the chat line needs that connection.
        if (!TGameSocket::getInstance().isConnected()) return reportFailure("与服务器断开连接，语音消息没有发出。");
        sendChatMsg(message);
    };
    const Value fields = Value::table({{"key", message.key}, {"userid", message.charid}});
    if (!KMHttpRequest::HttpPost(settings().g_SoundUpload, fields, onReply, kUploadTimeout, {{"sound", path}}))
        reportFailure("上传音频文件失败，无法连接服务器。");
}

}  // namespace

// Whoever knows a key can hear the message: the session in the digest keeps others from working it out.
std::string createRandKey() {
    static int64_t autoIncKey = 0;
    // Runs 1, 8, 15 and so on, so two keys made in the same second still have different digest
    // input.
    autoIncKey += autoIncKey == 0 ? 1 : 7;
    const auto now = static_cast<uint32_t>(Clock::wall());
    const std::string login = valueToString(MyInfo.username, MyInfo.serverid, MyInfo.charid, MyInfo.sessionid);
    const std::string digest =
        Digest::md5(valueToString(login, "-", now, "-", Random::between(1000, 9999), "-", autoIncKey));
    // Server 26 and character 255 give "sound1azffz", then eight hex digits of time and ten of the
    // digest. The longest key has 5 + 8 + 1 + 16 + 1 + 8 + 10 = 49 characters, within the 64 that
    // VoiceDownloads accepts.
    return strformat("sound%xz%" PRIx64 "z%08x", static_cast<unsigned>(MyInfo.serverid),
                     static_cast<uint64_t>(MyInfo.charid), now) +
           digest.substr(0, 10);
}

void uploadSound(const std::string& path, const std::string& text, int seconds, Addressee to) {
    // The length ends up between 1 and 16, which is inside the range up to 21 that a listener's
    // download accepts.
    uploadRecordSound(path, {createRandKey(), text, std::clamp(seconds, 1, kLongestSent), MyInfo.charid, to});
}

}  // namespace vuro::SoundRecMng
