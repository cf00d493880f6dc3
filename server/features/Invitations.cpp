#include "server/features/Invitations.h"

#include <map>

#include "base/Clock.h"
#include "base/Seconds.h"
#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Questions.h"
#include "server/features/battle/Fights.h"
#include "server/features/tasks/Tasks.h"

namespace vuro::server {

namespace {

constexpr double kSecondsToAnswer = 60, kSecondsAfterRefusal = 30;
constexpr std::string_view kNames[] = {"", "组队", "同骑"};

struct Invitations {
    struct Entry {
        double endsAt = 0;
        Value details;
        std::function<void(const Player&)> ask;
        bool refused = false;
    };
    using Key = std::tuple<int64_t, int64_t, Invitation>;  // the inviter and the invited

    explicit Invitations(Server& server) {
        server.world.leaving.connect([this](const Player& player) { withdrawAll(player); });
        server.playerStarted.connect(
            [this](Player& player) { whenFree(player, [this](Player& one) { repeat(one); }); });
    }

    // With all the time that the question counts down.
    void repeat(const Player& invited) {
        for (auto& [key, entry] : entries) {
            const bool stands = entry.ask && entry.endsAt > Clock::monotonic();
            if (!stands || std::get<1>(key) != invited.role.charid) continue;
            entry.endsAt = Clock::monotonic() + kSecondsToAnswer;
            entry.ask(invited);
        }
    }

    void withdrawAll(const Player& inviter) {
        std::erase_if(entries, [&inviter](const auto& one) {
            const auto& [inviterId, invitedId, kind] = one.first;
            if (inviterId != inviter.role.charid || one.second.refused) return false;
            const Player* invited = inviter.server.world.find(invitedId);
            if (invited && one.second.endsAt > Clock::monotonic()) {
                withdraw(*invited, valueToString("player", inviterId));
                invited->notice(escapeRichText(inviter.role.name) + "已离开，邀请已失效");
            }
            return true;
        });
    }

    Entry* find(const Key& key) {
        std::erase_if(entries, [](const auto& entry) { return entry.second.endsAt <= Clock::monotonic(); });
        return findValue(entries, key);
    }

    std::map<Key, Entry> entries;
};

}  // namespace

bool invite(const Player& inviter, const Player& other, Invitation kind, Value details,
            std::function<void(const Player&)> ask) {
    const std::string_view name = kNames[static_cast<size_t>(kind)];
    const Invitations::Key key{inviter.role.charid, other.role.charid, kind};
    auto& invitations = inviter.server.service<Invitations>();
    if (isFighting(other) || isInTeachingFight(other)) return inviter.notice("对方正在战斗中"), false;
    if (const double seconds = refusedFor(inviter, other, kind); seconds > 0) {
        inviter.notice(valueToString(name, "邀请被拒，需要等待", begunSeconds(seconds), "秒！"));
        return false;
    }
    inviter.notice(valueToString("已发出", name, "邀请，等待对方回应"));
    if (invitations.find(key)) return false;
    if (ask && other.started) ask(other);
    invitations.entries[key] = {Clock::monotonic() + kSecondsToAnswer, std::move(details), std::move(ask)};
    return true;
}

std::optional<Value> answerInvitation(const Player& invited, int64_t inviter, Invitation kind, bool accepts) {
    const Invitations::Key key{inviter, invited.role.charid, kind};
    auto& invitations = invited.server.service<Invitations>();
    Invitations::Entry* const entry = invitations.find(key);
    if (!entry || entry->refused) {
        if (accepts) invited.notice("邀请已失效");
        return std::nullopt;
    }
    Value details = std::move(entry->details);
    if (accepts)
        invitations.entries.erase(key);
    else
        *entry = {.endsAt = Clock::monotonic() + kSecondsAfterRefusal, .refused = true};
    return details;
}

double refusedFor(const Player& inviter, const Player& other, Invitation kind) {
    const Invitations::Entry* const entry =
        inviter.server.service<Invitations>().find({inviter.role.charid, other.role.charid, kind});
    return entry && entry->refused ? entry->endsAt - Clock::monotonic() : 0;
}

}  // namespace vuro::server
