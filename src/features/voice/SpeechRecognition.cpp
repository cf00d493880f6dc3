/*
 * Asks a web service for the words of a recording and then passes the file and the words to
 * uploadSound. tryInitSpeechRecognition fetches a token early on, and keepToken stores it in
 * recognition_Info, which each later request reads. speechRecognition sends the samples and leaves
 * the upload to the reply; without a token, or when no request goes out, it uploads at once
 * without words.
 */
#include "features/voice/SpeechRecognition.h"

#include <algorithm>

#include "base/Log.h"
#include "core/Settings.h"
#include "core/state/MyInfo.h"
#include "engine/io/Digest.h"
#include "network/http/KMHttpRequest.h"
#include "network/http/Replies.h"

namespace vuro::SoundRecMng {

namespace {

constexpr double kRecognitionTimeout = 10;
// Eight base64 characters carry 6 bytes, and a 16-bit sample takes 2 of them.
constexpr size_t kBase64Block = 8;  // three whole samples
constexpr const char* kTokenSecrets[] = {"access_token", "refresh_token", "session_key", "session_secret"};

Value recognition_Info;  // the token reply; nothing until a valid one has come

bool isFilledText(const Value& value) { return value.isText() && !value.toText().empty(); }

bool isTokenReply(const Value& reply) {
    return reply.has("expires_in") && isFilledText(reply["scope"]) &&
           std::ranges::all_of(kTokenSecrets, [&](const char* name) { return isFilledText(reply[name]); });
}

// Accepts a reply only with all its fields, and logs the first one of the run. The secrets are
// blanked in a copy, because the log learns them only in keepToken.
KMHttpRequest::Verdict checkTokenReply(KMHttpPostFile& request, bool, int, int) {
    static bool logged = false;
    const Value reply = jsonReply(request);
    if (!std::exchange(logged, true)) {
        Value shown = reply;
        for (const char* name : kTokenSecrets) shown.set(name, {});
        cclogex("SoundRecMng: the speech service answers ", toJson(shown));
    }
    return {.good = isTokenReply(reply)};
}

// Runs for a reply that checkTokenReply has accepted, so the four secrets are filled texts here.
void keepToken(KMHttpPostFile& request, bool, int, int) {
    recognition_Info = jsonReply(request);
    for (const char* name : kTokenSecrets) Log::addSecret(recognition_Info[name].toText());
    cclog("SoundRecMng_initRecognitionSuccess");
}

// The wide comma and the wide space take three bytes each in UTF-8, hence the 3. Two wide
// characters followed by a wide comma and a space are 10 bytes, then 9, then 6. Texts of three
// bytes or fewer are left alone, so the result of a filled text is never empty.
std::string withoutTrailingPause(std::string words) {
    while (words.size() > 3) {
        if (words.ends_with(' ') || words.ends_with(',')) {
            words.pop_back();
        } else if (words.ends_with("，") || words.ends_with("\u3000")) {
            words.resize(words.size() - 3);
        } else {
            break;
        }
    }
    return words;
}

// An empty result stands for each kind of failure; the caller then uploads without words.
// Otherwise the first candidate with text in it wins.
std::string transcriptOf(const KMHttpPostFile& request) {
    if (!isTextReply(request)) return "";
    cclogex("SoundRecMng.SoundRecMng_recognitionCallback res : ", request.getRecvInfo());
    const Value reply = jsonReply(request);
    if (reply["err_no"].maybeNumber() != 0) return "";
    const auto candidates = reply["result"].items();
    const auto first = std::ranges::find_if(candidates, isFilledText);
    return first == candidates.end() ? "" : withoutTrailingPause(first->toText());
}

std::string requestBody(int rate, std::string_view base64) {
    const auto [zone, server] = selectedServer ? selectedServer() : std::pair(0, 0);
    // Cuts to whole blocks, so no sample is split: of 28 characters 24 stay, and the length sent
    // is 24 / 4 * 3 = 18 bytes. It is taken from the shortened text, not from Speech::size.
    base64.remove_suffix(base64.size() % kBase64Block);
    return toJson(Value::table({{"channel", 1},
                                {"format", "pcm"},
                                {"lan", "zh"},
                                {"rate", rate},
                                {"cuid", Digest::md5(valueToString(zone, "-", server, "-", MyInfo.charid))},
                                {"token", recognition_Info["access_token"]},
                                {"speech", base64},
                                {"len", base64.size() / 4 * 3}}));
}

// False when no reply will come.
bool trySpeechRecognition(const Speech& speech) {
    // With fewer than eight characters requestBody would cut everything away.
    if (speech.size == 0 || (speech.rate != 8000 && speech.rate != 16'000) || speech.base64.size() < kBase64Block)
        return false;
    const auto request = KMHttpRequest::createHttpRequest();
    request->setPostURL(KMHttpRequest::replaceURLIP(settings().recognition_URL));
    request->setPostPerform(true);
    request->setTimeout(kRecognitionTimeout);
    request->addHeaderInfoToList("Content-Type:application/json");
    request->addHeaderInfoToList("charset: utf-8");
    request->setPostBody(requestBody(speech.rate, speech.base64));
    // The reply comes after the caller's Speech is gone, so its fields are copied. The character
    // is remembered too: if another one plays by then, the recording is not uploaded in that one's
    // name.
    request->registerNotify([path = speech.path, seconds = speech.seconds, to = speech.to, speaker = MyInfo.charid](
                                KMHttpPostFile& reply, bool ok, int, int) {
        if (speaker == MyInfo.charid) uploadSound(path, ok ? transcriptOf(reply) : "", seconds, to);
    });
    return request->perform();
}

}  // namespace

void tryInitSpeechRecognition() {
    const Settings& service = settings();
    if (service.recognition_InitURL.empty()) return;
    cclogex("SoundRecMng.tryInitSpeechRecognition : ", service.recognition_InitURL);
    const Value query = Value::table({{"grant_type", "client_credentials"},
                                      {"client_id", service.recognition_APIKEY},
                                      {"client_secret", service.recognition_SECRETKEY}});
    KMHttpRequest::HttpGetEx(service.recognition_InitURL, query,
                             {.onOk = keepToken,
                              .onFail = [](const auto&) { cclog("SoundRecMng_initRecognitionFail"); },
                              .validate = checkTokenReply,
                              .timeout = 30,
                              .maxTries = 2,
                              .retryDelay = 10});
}

bool bInitRecognition() { return !recognition_Info.isNothing(); }

void speechRecognition(Speech speech) {
    // The upload happens here only when no reply is to come; otherwise the callback does it, and
    // doing both would send the message twice.
    if (!bInitRecognition() || !trySpeechRecognition(speech)) uploadSound(speech.path, "", speech.seconds, speech.to);
}

}  // namespace vuro::SoundRecMng
