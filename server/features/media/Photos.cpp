// The photo service: three avatars a role, and free images. It serves those who show the key of their last login.

#include "engine/io/Digest.h"
#include "engine/render/Bombs.h"
#include "engine/render/Jpeg.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/media/MediaStore.h"

namespace vuro::server {
namespace {

constexpr size_t kLargestPhoto = 1024 * 1024, kRoom = 64 * 1024 * 1024;
constexpr float kLongestSide = 2047;
constexpr int kSlots = 3;

// answer sends this to the client as "result", so the order of the names is part of the protocol.
enum class Result { Done, BadKey, BadRequest, BadPicture, NotSaved };

// The pictures go to the data folder if there is one. The key digests live in memory only, so
// after a restart a role must enter the world again before its requests are accepted.
struct Photos {
    explicit Photos(Server& server)
        : avatars(server.options.dataFolder, "avatars", kRoom), images(server.options.dataFolder, "images", kRoom) {}

    MediaStore avatars, images;
    std::map<int64_t, std::string> keyDigests;  // by character
};

WebReply answer(Result result, Value more = Value::table()) { return WebReply::json(more.set("result", result)); }

// Role 12 and slot 3 give "role12slot3", which MediaStore accepts as a name. It is the same for
// every upload to that slot, so a new avatar replaces the old one.
std::string avatarName(int64_t charid, int slot) { return valueToString("role", charid, "slot", slot); }

// Each start makes a new key and overwrites the digest, which ends the use of the previous key.
// The key itself goes to the client; only its digest is kept here.
void sendKey(Player& player) {
    const std::string key = Digest::randomText(32);
    player.server.service<Photos>().keyDigests[player.role.charid] = Digest::sha256(key);
    player.script("S219", Value::table({{"0", key}, {"1", wallSeconds()}}));
}

// False as well for a character that has not been sent a key since the server started.
bool showsKey(const Photos& photos, const Value& form) {
    const auto known = photos.keyDigests.find(form["charid"].toInt64());
    return known != photos.keyDigests.end() && Digest::sameSecret(known->second, Digest::sha256(form["key"].toText()));
}

Result store(MediaStore& in, const std::string& name, std::string bytes) {
    // Anything over 1 MiB is not even parsed; it gets the same empty size as data in which no JPEG
    // size is found, and both end as BadPicture.
    const auto size = bytes.size() <= kLargestPhoto ? Jpeg::sizeOf(bytes) : std::nullopt;
    if (!size || size->width > kLongestSide || size->height > kLongestSide || isJpegBomb(bytes))
        return Result::BadPicture;
    return in.put(name, std::move(bytes)) ? Result::Done : Result::NotSaved;
}

WebReply show(const MediaStore& from, const Value& form) {
    const std::string* picture = from.find(form["pickcode"].toText());
    return picture ? WebReply{*picture, 200, "image/jpeg"} : WebReply{"no such picture", 404};
}

// Empty slots are left out. As a slot's pickcode never changes, the digest of the bytes in
// "refresh" is what tells the client that the picture did.
WebReply listAvatars(const MediaStore& avatars, int64_t owner) {
    Value slots = Value::table();
    for (int slot = 1; slot <= kSlots; ++slot) {
        const std::string name = avatarName(owner, slot);
        if (const std::string* picture = avatars.find(name))
            slots.set(valueToString("id", slot),
                      Value::table({{"pickcode", name}, {"refresh", Digest::md5(*picture)}}));
    }
    return answer(Result::Done, slots);
}

// Uploads go to "charid", the character whose key was checked, while "tcharid" may name another
// role whose avatars are to be listed. Only an upload needs a slot, from 1 to 3.
WebReply avatarPage(Photos& photos, const std::string& action, const Value& form) {
    if (action == "show") return show(photos.avatars, form);
    if (action == "url") return listAvatars(photos.avatars, form["tcharid"].toInt64());
    const int slot = form["id"].toInt();
    if (action != "up" || slot < 1 || slot > kSlots) return answer(Result::BadRequest);
    return answer(store(photos.avatars, avatarName(form["charid"].toInt64(), slot), form["avatar_file"].toText()));
}

WebReply imagePage(Photos& photos, const std::string& action, const Value& form) {
    if (action == "show") return show(photos.images, form);
    if (action != "up") return answer(Result::BadRequest);
    // A fresh name for each upload, so images don't replace each other; they go when the room runs
    // out. The client learns the name only if the image was stored.
    const std::string pickcode = Digest::randomText(32);
    const Result result = store(photos.images, pickcode, form["image_file"].toText());
    if (result != Result::Done) return answer(result);
    return answer(result, Value::table({{"image", Value::table({{"pickcode", pickcode}})}}));
}

}  // namespace

void registerPhotos(Server& server) {
    server.playerStarted.connect(sendKey);
    for (const auto& [path, page] : {std::pair("/avatar.php", &avatarPage), std::pair("/image.php", &imagePage)}) {
        // Both pages pass the key check here, before their action is looked at, so the page
        // functions rely on "charid" being proven.
        server.onPage(path, [&server, page = page](const WebRequest& request) {
            Photos& photos = server.service<Photos>();
            if (!showsKey(photos, request.fields)) return answer(Result::BadKey);
            return page(photos, request.fields["action"].toText(), request.fields);
        });
    }
}

}  // namespace vuro::server
