/*
 * Keeps accounts by username, roles by charid and short-lived session tickets, and turns accounts
 * and roles into a Value and back. Passwords are stored as salted hashes, authkeys and session ids
 * as SHA-256 digests; the plain text of a new key goes to the caller and is not kept. Tickets are
 * not saved, so a session id does not outlive the process. The containers are std::map, whose
 * entries stay in place while others come and go, which is what lets callers hold pointers to
 * them.
 */
#include "server/Accounts.h"

#include <algorithm>

#include "base/Clock.h"
#include "engine/io/Digest.h"
#include "server/Collections.h"

namespace vuro::server {

namespace {

constexpr size_t kSecretLength = 32;
constexpr size_t kKeptAuthkeys = 8;
constexpr int64_t kFirstCharid = 10001;

}  // namespace

// The names in the text stand in the order of the members after them, so a new field must go to
// the same place in both.
void savedFields(Fields& field, Account& account) {
    field.all("username, salt, hash, rounds, keyDigests, ban, lastZone, lastServers", account.username, account.salt,
              account.passwordHash, account.rounds, account.authkeyDigests, account.ban, account.lastZone,
              account.lastServers);
}

void Account::setPassword(std::string_view password, int hashRounds) {
    salt = Digest::randomText(kSecretLength);
    // The rounds are stored with the hash, so a later change of hashRounds leaves older passwords
    // valid.
    rounds = hashRounds;
    passwordHash = Digest::passwordHash(password, salt, rounds);
}

bool Account::hasPassword(std::string_view password) const {
    // Rounds stay 0 until setPassword has run, so an account without a password matches no input.
    return rounds > 0 && Digest::sameSecret(passwordHash, Digest::passwordHash(password, salt, rounds));
}

std::string Account::newAuthkey() {
    std::string authkey = Digest::randomText(kSecretLength);
    authkeyDigests.push_back(Digest::sha256(authkey));
    // With eight digests kept, the ninth sign-in drops the oldest, and the client that holds that
    // key must sign in again.
    if (authkeyDigests.size() > kKeptAuthkeys) authkeyDigests.pop_front();
    return authkey;
}

bool Account::hasAuthkey(std::string_view authkey) const {
    return std::ranges::find(authkeyDigests, Digest::sha256(authkey)) != authkeyDigests.end();
}

Account* Accounts::find(std::string_view username) { return findValue(accounts_, username); }

Account& Accounts::add(const std::string& username) {
    // A username that exists already keeps its account, which is returned unchanged.
    return accounts_.try_emplace(username, Account{.username = username}).first->second;
}

Role* Accounts::findRole(int64_t charid) { return findValue(roles_, charid); }

// Walks all roles in the order of their ids and returns the first match on that server. The member
// pointer lets the searches by username and by name share this loop.
Role* Accounts::findRoleBy(std::string Role::*field, std::string_view text, int serverid) {
    for (auto& [charid, role] : roles_) {
        if (role.serverid == serverid && role.*field == text) return &role;
    }
    return nullptr;
}

Role* Accounts::findRoleOf(std::string_view username, int serverid) {
    return findRoleBy(&Role::username, username, serverid);
}

Role* Accounts::findRoleNamed(std::string_view name, int serverid) { return findRoleBy(&Role::name, name, serverid); }

std::vector<Role*> Accounts::roles() {
    std::vector<Role*> all;
    for (auto& [charid, role] : roles_) all.push_back(&role);
    return all;
}

Role& Accounts::addRole(Role role) {
    // One more than the highest id in use: after 10001 and 10003 comes 10004, and the gap stays.
    const int64_t charid = roles_.empty() ? kFirstCharid : roles_.rbegin()->first + 1;
    role.charid = charid;
    return roles_[charid] = std::move(role);
}

std::string Accounts::newSession(const Role& role) {
    const double now = Clock::monotonic();
    // Tickets that nobody took are cleared out here, which keeps the map from growing with
    // abandoned sign-ins.
    std::erase_if(tickets_, [now](const auto& entry) { return entry.second.expiresAt < now; });
    std::string sessionid = Digest::randomText(kSecretLength);
    tickets_[Digest::sha256(sessionid)] = {role.charid, now + kTicketSeconds};
    return sessionid;
}

bool Accounts::takeSession(std::string_view sessionid, int64_t charid) {
    // The ticket leaves the map before it is checked, so a known session id is used up even when
    // the charid is wrong or the time is over.
    const auto ticket = tickets_.extract(Digest::sha256(sessionid));
    return ticket && ticket.mapped().charid == charid && ticket.mapped().expiresAt >= Clock::monotonic();
}

Value Accounts::saved() const {
    Value accounts = Value::list(), roles = Value::list();
    for (const auto& [username, account] : accounts_) accounts.append(toSaved(account));
    for (const auto& [charid, role] : roles_) roles.append(role.saved());
    return Value::table({{"accounts", accounts}, {"roles", roles}});
}

bool Accounts::restore(const Value& saved) {
    if (!saved["accounts"].isList() || !saved["roles"].isList()) return false;
    // Accounts come first, because the check of each role below looks up its username among them.
    for (const Value& account : saved["accounts"].items()) fromSaved(account, add(account["username"].toText()));
    for (const Value& entry : saved["roles"].items()) {
        const Role role = Role::restored(entry);
        const bool sound = role.charid > 0 && role.charid <= INT32_MAX && find(role.username);
        // A charid that appears twice fails the restore as well. Entries read before a failure
        // stay in the maps.
        if (!sound || !roles_.try_emplace(role.charid, role).second) return false;
    }
    return true;
}

}  // namespace vuro::server
