// The voice service, and a speech service that never understands a word.

#include <algorithm>
#include <cinttypes>

#include "base/Text.h"
#include "core/func/ChatLink.h"
#include "engine/io/Digest.h"
#include "server/Server.h"
#include "server/features/chat/Chat.h"
#include "server/features/media/MediaStore.h"

namespace vuro::server {
namespace {

constexpr size_t kLargestVoice = 256 * 1024, kRoom = 32 * 1024 * 1024, kUnsaidRoom = 2 * 1024 * 1024;
constexpr char kFilePage[] = "/SoundPHP/file.php";

// Anyone can upload, so a recording is kept only once a player has said it in a chat line. The client does both in
// turn.
struct Voices {
    explicit Voices(Server& server) : said(server.options.dataFolder, "voices", kRoom) {}

    MediaStore said, unsaid{"", "", kUnsaidRoom};

    const std::string* find(const std::string& key) const {
        const std::string* sound = said.find(key);
        return sound ? sound : unsaid.find(key);
    }
};

void keepWhatWasSaid(const Player& speaker, const Value& line) {
    Voices& voices = speaker.server.service<Voices>();
    const auto voice = VoiceText::read(line["msg"].toText());
    const std::string* sound = voice ? voices.unsaid.find(voice->key) : nullptr;
    if (sound && !voices.said.find(voice->key)) voices.said.put(voice->key, *sound);
}

WebReply accepted(Value msg = Value::table()) { return WebReply::json(Value::table({{"msg", msg.set("result", 1)}})); }

WebReply refused(std::string_view why) {
    return WebReply::json(Value::table({{"msg", Value::table({{"result", 0}, {"message", why}})}}));
}

// An upload carries no ticket. All that can be asked is that its key names a role that is in the world, and the server
// that its player has chosen, which may be merged into the role's.
bool isKeyOfSpeaker(Server& server, const std::string& key, int64_t charid) {
    const Player* speaker = server.world.find(charid);
    const auto isChosen = [&](const Realm& realm) {
        return realm.hostId() == speaker->role.serverid &&
               key.starts_with(strformat("sound%xz%" PRIx64 "z", unsigned(realm.id), uint64_t(charid)));
    };
    return speaker && MediaStore::isName(key) && std::ranges::any_of(server.options.zones, [&](const Zone& zone) {
               return std::ranges::any_of(zone.realms, isChosen);
           });
}

WebReply upload(Server& server, const Value& form) {
    Voices& voices = server.service<Voices>();
    const std::string key = form["key"].toText(), sound = form["sound"].toText();
    if (!isKeyOfSpeaker(server, key, form["userid"].toInt64()) || voices.find(key)) return refused("语音编号无效");
    if (sound.size() > kLargestVoice) return refused("语音文件过大");
    if (!sound.starts_with("\xFF") && !sound.starts_with("ID3")) return refused("语音格式错误");
    return voices.unsaid.put(key, sound) ? accepted() : refused("语音保存失败");
}

// The route stands where the query would, and so arrives as a field's name.
WebReply route(Server& server, const Value& form) {
    if (form.has("/sound/upload")) return upload(server, form);
    const std::string key = form["key"].toText();
    if (!form.has("/sound/get/" + key)) return {"no such page", 404};
    if (!server.service<Voices>().find(key)) return refused("语音不存在");
    return accepted(Value::table({{"url", server.url(kFilePage) + "?key=" + key}}));
}

void registerSpeech(Server& server) {
    server.onPage("/speech/token", [](const WebRequest&) {
        Value token = Value::table({{"expires_in", 30 * 24 * 60 * 60}, {"scope", "speech"}});
        for (const char* name : {"access_token", "refresh_token", "session_key", "session_secret"})
            token.set(name, Digest::randomText(32));
        return WebReply::json(token);
    });
    server.onPage("/speech/recognize", [](const WebRequest&) {
        return WebReply::json(Value::table({{"err_no", 1}, {"err_msg", "no speech heard"}, {"result", Value::list()}}));
    });
}

}  // namespace

void registerVoices(Server& server) {
    server.onPage("/SoundPHP/index.php",
                  [&server](const WebRequest& request) { return route(server, request.fields); });
    server.onPage(kFilePage, [&server](const WebRequest& request) {
        const std::string* sound = server.service<Voices>().find(request.fields["key"].toText());
        return sound ? WebReply{*sound, 200, "audio/mpeg"} : WebReply{"no such voice", 404};
    });
    chatEvents(server).said.connect(keepWhatWasSaid);
    registerSpeech(server);
}

}  // namespace vuro::server
