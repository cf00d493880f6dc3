// The login API: accounts, the server list, role creation, and the ticket for the game connection.

#include <algorithm>
#include <cctype>
#include <utility>

#include "base/Text.h"
#include "base/Utf8.h"
#include "config/words/NameFiltersConf.h"
#include "core/constants/Objects.h"
#include "engine/io/Digest.h"
#include "server/Server.h"
#include "server/features/WallTime.h"

namespace vuro::server {

namespace {

enum class Answer { NoRole = -1, Refused = 0, Accepted = 1 };

constexpr size_t kLongestUsername = 32;
constexpr size_t kLongestPassword = 128;
constexpr size_t kShortestRoleName = 2;
constexpr size_t kLongestRoleName = 12;
constexpr int kHighestHead = 6;
constexpr char kRealmLoginPath[] = "/login_game.php";
constexpr char kSignInAgain[] = "登录已过期，请重新登录";
constexpr char kNoRoom[] = "服务器暂时无法保存新的账号和角色，请稍后再试";

// The server under which the role's client keeps its chats and settings, by whatever name of a merged one he enters.
struct KeptUnder {
    int serverid = 0;
    SAVED_AS("keptUnder", serverid)
};

Value refusal(std::string_view text) { return Value::table({{"code", Answer::Refused}, {"msg", text}}); }

bool isUsername(std::string_view name) {
    return !name.empty() && utf8::isValid(name) && utf8::length(name) <= kLongestUsername &&
           std::ranges::none_of(name, [](unsigned char byte) { return byte <= ' '; });
}

// Or a name that was pasted would open a second account that looks like the first.
bool isLegible(const std::string& name) { return utf8::visible(name) == name && name.find("　") == name.npos; }

// Other players see it, so it holds nothing that markup gives a meaning.
bool hasOnlyNameCharacters(std::string_view name) {
    for (size_t at = 0; at < name.size();) {
        const char32_t character = utf8::next(name, at);
        const bool latin = character < 0x80 && (std::isalnum(static_cast<int>(character)) || character == '_');
        const bool chinese = character >= 0x4E00 && character <= 0x9FA5;  // the rarer ones have no shape to be told by
        if (!latin && !chinese) return false;
    }
    return true;
}

Value zoneList(const Server& server) {
    Value zones = Value::table();
    for (const Zone& zone : server.options.zones) {
        Value realms = Value::table();
        for (const Realm& realm : zone.realms) {
            realms.set(std::to_string(realm.id), Value::table({{"s_id", realm.id},
                                                               {"s_name", realm.name},
                                                               {"s_stat", realm.state},
                                                               {"s_badge", realm.badge},
                                                               {"server_new_id", realm.mergedInto}}));
        }
        const std::string url = server.url(kRealmLoginPath);
        zones.set(std::to_string(zone.id),
                  Value::table({{"name", zone.name}, {"url", url}, {"url_bak", url}, {"servers", realms}}));
    }
    return zones;
}

Value lastChoice(const Account& account) {
    if (!account.lastServers.contains(account.lastZone)) return {};
    Value zones = Value::table();
    for (const auto& [zone, serverid] : account.lastServers) zones.set(std::to_string(zone), serverid);
    return Value::table({{"zones", zones},
                         {"last_zone", account.lastZone},
                         {"last_serverid", account.lastServers.at(account.lastZone)}});
}

Value loginReply(const Server& server, Account& account) {
    Value reply = Value::table({{"code", Answer::Accepted},
                                {"username", account.username},
                                {"authkey", account.newAuthkey()},
                                {"shiming", 1},
                                {"IPv4", "127.0.0.1"},
                                {"data", zoneList(server)},
                                {"lastZoneSerId", lastChoice(account)}});
    for (const Zone& zone : server.options.zones) {
        const auto realm = std::ranges::find(zone.realms, RealmBadge::Recommended, &Realm::badge);
        if (realm == zone.realms.end()) continue;
        reply.set("recommend_default_zone_id", zone.id).set("recommend_default_server_id", realm->id);
    }
    return reply;
}

// Nothing while it can't be kept.
Account* addAccount(Server& server, const std::string& username, std::string_view password) {
    Account& account = server.accounts.add(username);
    if (!password.empty()) account.setPassword(password, server.options.passwordRounds);
    if (server.save()) return &account;
    server.accounts.remove(account);
    return nullptr;
}

Value accountLogin(Server& server, const Value& form) {
    const std::string username = form["user_name"].toText(), password = form["user_pw"].toText();
    Account* account = server.accounts.find(username);
    if (!isUsername(username) || (!account && !isLegible(username)))
        return refusal("账号须为1到32个字符，且不能包含空格");
    if (password.empty() || password.size() > kLongestPassword) return refusal("请输入1到128位的密码");

    if (account && !account->hasPassword(password)) return refusal("账号或密码错误");
    if (!account) account = addAccount(server, username, password);
    return account ? loginReply(server, *account) : refusal(kNoRoom);
}

// There is no channel to ask whose token it is: each token is an account.
Value channelAccountLogin(Server& server, const Value& form) {
    const std::string sign =
        Digest::md5(valueToString(form["sid"], form["channel"], form["phoneid"], "login", form["timestamp"]));
    if (server.options.loginValidityKey.empty()) return refusal("本服务器未开放渠道登录");
    if (form["sid"].toText().empty() || sign != toLower(form["sign"].toText())) return refusal("登录验证失败");

    const std::string username =
        valueToString(form["channel"].toInt(), "_", Digest::sha256(form["sid"].toText()).substr(0, 20));
    Account* account = server.accounts.find(username);
    if (!account) account = addAccount(server, username, {});
    if (!account) return refusal(kNoRoom);
    if (!account->passwordHash.empty()) return refusal("登录验证失败");
    return loginReply(server, *account).set("userid", username).set("channelUID", form["channelUID"]);
}

// A refusal is signed too, or the client would take it for a failed attempt.
Value channelLogin(Server& server, const Value& form) {
    Value reply = channelAccountLogin(server, form);
    for (const char* echoed : {"channel", "phoneid", "action", "timestamp"}) reply.set(echoed, form[echoed]);
    return reply.set("sign",
                     Digest::md5(valueToString(reply["userid"], reply["channel"], reply["phoneid"], reply["action"],
                                               reply["timestamp"], server.options.loginValidityKey)));
}

// The signed-in account and the open server that a request names, or why there are none.
struct Choice {
    Account* account = nullptr;
    const Realm* realm = nullptr;
    int usualId = 0;  // by which he has entered it before
    const char* objection = nullptr;
};

Choice choose(Server& server, const Value& form) {
    Account* account = server.accounts.find(form["username"].toText());
    if (!account || !account->hasAuthkey(form["authkey"].toText())) return {.objection = kSignInAgain};
    for (const Zone& zone : server.options.zones) {
        const auto realm = std::ranges::find(zone.realms, form["serverid"].toInt(), &Realm::id);
        if (realm == zone.realms.end()) continue;
        if (realm->state == RealmState::Maintenance) return {.objection = "服务器维护中"};
        if (realm->state < RealmState::Smooth) return {.objection = "服务器尚未开放"};
        account->lastZone = zone.id;
        const int last = std::exchange(account->lastServers[zone.id], realm->id);
        const auto before = std::ranges::find(zone.realms, last, &Realm::id);
        const bool isSame = before != zone.realms.end() && before->hostId() == realm->hostId();
        return {account, &*realm, isSame ? last : realm->id};
    }
    return {.objection = "服务器不存在"};
}

Value connectionReply(Server& server, const Choice& choice, Role& role) {
    int& keptUnder = role.state<KeptUnder>().serverid;
    if (keptUnder == 0) keptUnder = choice.usualId;
    return Value::table({{"code", Answer::Accepted},
                         {"sessionid", server.accounts.newSession(role)},
                         {"username", role.username},
                         {"charid", role.charid},
                         {"serverid", keptUnder},
                         {"timestamp", wallSeconds()},
                         {"expire", wallSeconds() + Accounts::kTicketSeconds},
                         {"serverip", "127.0.0.1"},
                         {"serverport", server.gamePort()},
                         {"create_time", role.createTime}});
}

// Tied to the sign-in by the authkey, which is all that role creation has to trust.
std::string creationSign(const Value& form, const Value& timestamp) {
    return Digest::sha256(
        valueToString(form["username"], "\n", form["serverid"], "\n", timestamp, "\n", form["authkey"]));
}

Value realmLogin(Server& server, const Value& form) {
    const Choice choice = choose(server, form);
    if (choice.objection) return refusal(choice.objection);
    if (Role* role = server.accounts.findRoleOf(choice.account->username, choice.realm->hostId())) {
        return connectionReply(server, choice, *role);
    }
    const int64_t timestamp = wallSeconds();
    const Value ticket = Value::table({{"setup", 1},
                                       {"username", choice.account->username},
                                       {"serverid", choice.realm->id},
                                       {"timestamp", timestamp},
                                       {"sign", creationSign(form, timestamp)}});
    return Value::table({{"code", Answer::NoRole}, {"data", ticket}, {"default_job_id", 1}, {"default_sex_id", 0}});
}

Value createRole(Server& server, const Value& form) {
    const Choice choice = choose(server, form);
    if (choice.objection) return refusal(choice.objection);
    if (!Digest::sameSecret(form["sign"].toText(), creationSign(form, form["timestamp"]))) return refusal(kSignInAgain);

    const Role wanted{.username = choice.account->username,
                      .serverid = choice.realm->hostId(),
                      .name = form["charname"].toText(),
                      .job = form["job"].toInt(),
                      .sex = form["sex"].toInt() == 0 ? 0 : 1,
                      .head = std::clamp(form["head"].toInt(), 1, kHighestHead),
                      .createTime = wallSeconds(),
                      .level = server.options.startLevel};
    if (Role* own = server.accounts.findRoleOf(wanted.username, wanted.serverid)) {
        // The same name again is a client that has missed the first answer.
        return own->name == wanted.name ? connectionReply(server, choice, *own) : refusal("你在该服务器已有角色");
    }
    const size_t length = utf8::length(wanted.name);
    if (length < kShortestRoleName || length > kLongestRoleName) return refusal("角色名须为2到12个字");
    if (!hasOnlyNameCharacters(wanted.name)) return refusal("角色名只能使用常用汉字、字母、数字和下划线");
    if (const auto word = checkName(wanted.name)) return refusal("角色名有过滤字" + *word + "，请重新输入");
    if (server.accounts.findRoleNamed(wanted.name, wanted.serverid)) return refusal("该角色名已被使用");
    if (wanted.job < 1 || wanted.job > g_ROLE_JOB_MAX) return refusal("请选择职业");

    Role& role = server.accounts.addRole(wanted);
    server.world.stepAside(role);
    server.roleCreated(role);
    if (server.save()) return connectionReply(server, choice, role);
    server.accounts.removeRole(role);
    return refusal(kNoRoom);
}

}  // namespace

void registerLogin(Server& server) {
    const auto form = [&server](const char* pathEnd, Value (*answer)(Server&, const Value&)) {
        server.onPage(pathEnd, [&server, answer](const WebRequest& request) {
            return WebReply::json(answer(server, request.fields));
        });
    };
    form("login_server_all.php", accountLogin);
    form("login_channel.php", channelLogin);
    form(kRealmLoginPath, realmLogin);
    form("login_create.php", createRole);
}

}  // namespace vuro::server
