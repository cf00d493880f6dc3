#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "server/Role.h"

namespace vuro::server {

struct Account {
    std::string username;
    std::string salt, passwordHash;  // empty for the account of a channel
    int rounds = 0;
    std::optional<std::string> ban;  // the text that the player is shown
    int lastZone = 0;
    std::map<int, int> lastServers;          // by zone
    std::deque<std::string> authkeyDigests;  // saved, so that clients reconnect to a restarted server

    void setPassword(std::string_view password, int hashRounds);
    bool hasPassword(std::string_view password) const;

    // What proves a sign-in to later requests. The newest few hold.
    std::string newAuthkey();
    bool hasAuthkey(std::string_view authkey) const;
};
void savedFields(Fields& field, Account& account);

// Accounts and roles; references to them stay good.
class Accounts {
public:
    static constexpr int kTicketSeconds = 600;

    Account* find(std::string_view username);
    Account& add(const std::string& username);
    void remove(const Account& account) { accounts_.erase(accounts_.find(account.username)); }

    Role* findRole(int64_t charid);
    Role* findRoleOf(std::string_view username, int serverid);
    Role* findRoleNamed(std::string_view name, int serverid);
    std::vector<Role*> roles();
    Role& addRole(Role role);  // gives it its id
    void removeRole(const Role& role) { roles_.erase(role.charid); }

    // A session id lets one connection certify for one role, once.
    std::string newSession(const Role& role);
    bool takeSession(std::string_view sessionid, int64_t charid);

    Value saved() const;
    bool restore(const Value& saved);

private:
    struct Ticket {
        int64_t charid;
        double expiresAt;
    };

    Role* findRoleBy(std::string Role::*field, std::string_view text, int serverid);

    std::map<std::string, Account, std::less<>> accounts_;
    std::map<int64_t, Role> roles_;
    std::map<std::string, Ticket> tickets_;  // by the digest of the session id
};

}  // namespace vuro::server
