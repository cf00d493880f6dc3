// The comments that players leave on cut-scenes.

#include "base/Text.h"
#include "base/Utf8.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/chat/Parts.h"

namespace vuro::server {

namespace {

constexpr int kFullyOpen = 103;
constexpr size_t kMostStories = 500, kMostComments = 200, kLongestComment = 20;
constexpr int kMostByOneRole = 10, kLatestMs = 3'600'000, kFontSize = 25;

struct Comment {
    std::string msg;
    int tmpos = 0, msgclr = 0;
    int64_t charid = 0;
    SAVED_FIELDS(msg, tmpos, msgclr, charid)
};

struct Comments {
    std::map<int, std::vector<Comment>> byStory;  // the oldest first
    SAVED_AS("bulletComments", byStory)
};

void post(const Player& player, int story, const Value& info) {
    const std::string text = cleaned(utf8::firstCharacters(info["msg"].toText(), kLongestComment));
    const int position = info["tmpos"].toInt(-1);
    auto& byStory = player.server.state<Comments>().byStory;
    if (story <= 0 || trim(text).empty() || position < 0 || position > kLatestMs) return;
    if (byStory.size() >= kMostStories && !byStory.contains(story)) return;

    std::vector<Comment>& comments = byStory[story];
    const int64_t writer = player.role.charid;
    if (std::ranges::count(comments, writer, &Comment::charid) >= kMostByOneRole)
        comments.erase(std::ranges::find(comments, writer, &Comment::charid));
    if (comments.size() >= kMostComments) comments.erase(comments.begin());
    comments.push_back({text, position, info["msgclr"].toInt() & 0xFFFFFF, writer});
}

void sendComments(const Player& player, int story) {
    const Value list = listOf(valueAt(player.server.state<Comments>().byStory, story), [](const Comment& comment) {
        return Value::table({{"msg", comment.msg},
                             {"tmpos", comment.tmpos},
                             {"msgclr", comment.msgclr},
                             {"msgsize", kFontSize},
                             {"charid", comment.charid}});
    });
    player.script("L_S2C_M_11_1", list);
}

void onRequest(Player& player, const Value& request) {
    enum Code { kPost = 1, kFetch };
    if (request["code"].toInt() == kPost) post(player, request["id"].toInt(), request["info"]);
    if (request["code"].toInt() == kFetch) sendComments(player, request["id"].toInt());
}

}  // namespace

void registerBulletComments(Server& server) {
    server.onScript("L_C2S_M_78", onRequest);
    server.playerStarted.connect([](Player& player) {
        player.script("L_S2C_M_1_2", Value::table({{"10005", kFullyOpen}}));
    });
}

}  // namespace vuro::server
