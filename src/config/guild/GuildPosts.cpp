/*
 * Ranks the posts by their place in one table and works out from it which appointments a member
 * can make.
 */
#include "config/guild/GuildPosts.h"

#include <algorithm>

namespace vuro::GuildPosts {

namespace {

struct Row {
    int post;
    std::string_view name;
};

constexpr Row kByRank[] = {{kLeader, "帮主"},     {kVice, "副帮主"}, {kElder, "长老"},
                           {kHallMaster, "堂主"}, {kElite, "精英"},  {kMember, "成员"}};

std::vector<int> givenBy(int own) {
    switch (own) {
        case kLeader: return {kHallMaster, kElder, kMember, kElite, kVice, kLeader};
        case kVice: return {kHallMaster, kElder, kMember, kElite, kVice};
        case kElder: return {kHallMaster, kMember, kElite};
        case kHallMaster: return {kMember, kElite};
        default: return {};
    }
}

}  // namespace

// An unknown post gets the end of the table, 6, so it outranks nobody.
int placeOf(int post) { return static_cast<int>(std::ranges::find(kByRank, post, &Row::post) - kByRank); }

std::string_view nameOf(int post) {
    const int place = placeOf(post);
    return place < std::ssize(kByRank) ? kByRank[place].name : "";
}

std::vector<int> offered(int own, int current) {
    if (!outranks(own, current)) return {};
    std::vector<int> posts = givenBy(own);
    // The present post is no change, so it is not offered.
    std::erase(posts, current);
    return posts;
}

std::optional<int> suggested(int own, int current) {
    const std::vector<int> posts = offered(own, current);
    if (posts.empty()) return std::nullopt;
    // Something was offered, so `own` outranks `current` and the place is at least 1.
    const int stepUp = kByRank[placeOf(current) - 1].post;
    // An elder facing a hall master cannot offer elder, the step up, so elite is suggested, the
    // higher of elite and member.
    return std::ranges::count(posts, stepUp) > 0 ? stepUp : std::ranges::min(posts, {}, placeOf);
}

}  // namespace vuro::GuildPosts
