/*
 * Fills the guild model with a made-up guild whose names are long and whose numbers spread widely,
 * and leaves a player who has a guild alone.
 */
#include "features/guild/frame/Samples.h"

#include "core/func/Times.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"

namespace vuro::GuildSamples {

void join() {
    if (Guild::GetFactionId() != 0) return;
    const int64_t now = Func::getCurServerTime();
    MemberList members;
    for (const char* name : {kLongestName, "云无涯", "慕容听雪", "WWWWWWWWWWWW", "叶长风", "苏若水", "上官惊鸿",
                             "沈子衿", "陆问天", "白疏影", "南宫千山", "萧归尘"}) {
        // Counts up from 0, so the first entry carries the player's own id. Place 3 gets level 82,
        // job 4 and contri 12'499, which is 99'999 halved three times; places 9 to 11 are offline.
        const int place = static_cast<int>(members.size());
        members.push_back({.id = OwnPlayer::getInstance().charId() + place,
                           .name = name,
                           .level = 100 - 6 * place,
                           .job = 1 + place % 6,
                           .contri = 99'999 >> place,
                           .ttcontri = 999'999 >> place,
                           .post = place <= GuildPosts::kHallMaster ? place : GuildPosts::kMember,
                           .online = place < 9,
                           .time = now - 40'000 * place,
                           .weekContri = 9999 >> place,
                           .weekStart = now});
    }
    Guild::setRecord({1001, "西岐封神义军", kLongestName, 3, 5, 12, 150, 8400, 15'000, 2700, 6000, 480, 3000});
    Guild::setNotice(
        "顺天应人，扶周灭纣。凡我门下，每日祭天，不得懈怠；周末闯关，务必到齐。新人入帮，有问必答，同甘共苦。");
    // Copies the first four, so it has to run before setMembers(), which moves the list away.
    Guild::setApplicants({members.begin(), members.begin() + 4});
    Guild::setMembers(std::move(members));
}

}  // namespace vuro::GuildSamples
