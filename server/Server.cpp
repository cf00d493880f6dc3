/*
 * Runs the game server and its web back-end from repeated calls of poll(), which takes new links,
 * serves web requests, hands game messages to handlers, drops what has ended, tells news and
 * saves. Features register their handlers in the constructor; start() then loads the save file
 * before it listens, and stop() undoes this in an order that keeps links and players from pointing
 * at each other after they are gone. A game message finds its handler by its code, or by the name
 * inside it when it is a script message. Answers to queries are kept with the player and made
 * again later, so that only what differs from the last answer is sent.
 */
#include "server/Server.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>
#include <utility>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Utf8.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/net/ClientLog.h"

namespace vuro::server {

namespace {

constexpr double kSecondsBetweenSaves = 5;
constexpr size_t kMostLinks = 256;  // of each kind
constexpr int kMostAcceptedAtOnce = 64;
constexpr double kLongestWebTurn = 0.05;                   // seconds, while the players wait
constexpr size_t kMostUnansweredBytes = 16 * 1024 * 1024;  // of all web requests
constexpr size_t kMostLoggedNames = 1000;
constexpr size_t kLongestLoggedName = 64;
constexpr double kSecondsBetweenNews = 1;
constexpr double kLongestPause = 5;                        // between two polls; in a longer one the computer has slept
constexpr size_t kMostQueries = 150, kLongestQuery = 200;  // that a client goes on being told about

void requireNew(bool isNew, std::string_view name) {
    if (!isNew) throw std::logic_error(valueToString("the server has two handlers for ", name));
}

// Says what the client hasn't been told by the query before. Nobody wants to read refusals that he hasn't asked for.
void answer(Player& player, Player::Query& query, bool asked) {
    // While overheard points here, what the handler says is gathered in this list. The pointer is
    // reset before the loop, because the sends there are meant for the client and the list ends
    // with this function.
    std::vector<Player::Message> said;
    player.overheard = &said;
    guarded("the server's answer", [&] { query.tell(player); });
    player.overheard = nullptr;
    for (const auto& [code, payload] : said) {
        // After an answer of A and B, an unasked one of A and C sends only C, while an asked one
        // sends both again. A message counts as known only when code and payload are both equal.
        const bool isNews =
            code != S2C_SYSTEM_MSG_ME && std::ranges::count(query.answer, Player::Message{code, payload}) == 0;
        if (asked || isNews) player.send(code, payload);
    }
    query.answer = std::move(said);
}

}  // namespace

// Registering in the body means that the world, the signals and the handler maps already exist
// when the features use them.
Server::Server(Options options) : options(std::move(options)) { registerFeatures(*this); }

Server::~Server() { stop(); }

bool Server::start() {
    // A start after stop() keeps the accounts and states in memory and doesn't read the file
    // again.
    if (!loaded_ && !load()) return false;
    loaded_ = true;
    if (!webListener_.listen(options.httpPort) || !gameListener_.listen(options.gamePort)) {
        cclogex("server: can't listen on the ports ", options.httpPort, " and ", options.gamePort,
                "; does another program, or another user's server, have them?");
        // The web port may have been taken before the game port failed, so it is given back.
        webListener_.close();
        return false;
    }
    // When the options ask for port 0, the port really taken is stored, so that url() is right and
    // a later start() uses the same one.
    options.httpPort = webListener_.port();
    options.gamePort = gameListener_.port();
    return true;
}

void Server::stop() {
    // A listening game port is the sign of a running server: a second stop() neither fires
    // stopping nor saves.
    const bool wasRunning = gameListener_.port() != 0;
    if (wasRunning) stopping();
    webListener_.close();
    gameListener_.close();
    for (Connection& link : gameLinks_) link.cut();
    // Players go before the links are cleared, since detaching a player writes to its connection.
    // Saving comes last, to include what the handlers of stopping and leaving have changed.
    for (Player* player : world.players()) world.remove(*player);
    gameLinks_.clear();
    webLinks_.clear();
    if (wasRunning) save();
}

bool Server::load() {
    if (options.dataFolder.empty()) return true;
    saveFile_.emplace(options.dataFolder);
    return saveFile_->lock() && saveFile_->read([this](const Value& saved) { return restore(saved); });
}

bool Server::restore(const Value& saved) {
    // Read into a separate object, so that a file that can't be restored leaves the present
    // accounts untouched.
    Accounts restored;
    if (!restored.restore(saved)) return false;
    accounts = std::move(restored);
    states_.restore(saved["data"]);
    return true;
}

bool Server::save() {
    if (options.dataFolder.empty()) return true;
    // Without loaded_ nothing is written, so a save file that couldn't be read isn't overwritten
    // with empty accounts. The features' states go under "data", where restore() looks for them.
    const bool kept = loaded_ && saveFile_ && saveFile_->write(accounts.saved().set("data", states_.saved()));
    // Only a change of the outcome is logged and signalled: a disk that stays full gives one line,
    // not one at every try.
    if (std::exchange(isKept_, kept) != kept) {
        cclogex("server: ", kept ? "all is saved again" : "nothing can be saved any more; is the disk full?", " (",
                options.dataFolder, ")");
        savingChanged();
    }
    return kept;
}

std::string Server::url(std::string_view path) const { return valueToString("http://127.0.0.1:", httpPort(), path); }

void Server::setSilent(bool silent) {
    silent_ = silent;
    for (Connection& link : gameLinks_) link.silent = silent;
}

bool Server::poll() {
    if (gameListener_.port() == 0) return foundWork_ = false;
    foundWork_ = acceptLinks();
    const double start = Clock::monotonic();
    // Polls at 100 and 107 seconds are 7 apart, more than kLongestPause, so awakeSince_ becomes
    // 107.
    if (start - std::exchange(polledAt_, start) > kLongestPause) awakeSince_ = start;
    for (WebConnection& link : webLinks_) {
        foundWork_ |= link.poll([this](const WebRequest& request) { return serve(request); });
        // Checked after a link's turn, so each call serves at least one, and a single slow page
        // can still take longer than the limit.
        if (Clock::monotonic() - start > kLongestWebTurn) break;
    }
    endOldUploads();
    for (Connection& link : gameLinks_) {
        foundWork_ |= link.poll(std::bind_front(&Server::receive, this));
        if (link.player && link.player->silence() > options.longestSilence) link.cut();
    }
    // Ended links go first, as detaching notes when the connection was lost, and removeAbsent()
    // counts the grace time from there.
    removeEndedLinks();
    world.removeAbsent();
    ticked();
    // News comes after the messages and ticked, so that it holds what they changed.
    tellNews();
    if (const double now = Clock::monotonic(); now >= nextSaveAt_) {
        nextSaveAt_ = now + kSecondsBetweenSaves;
        save();
    }
    return foundWork_;
}

bool Server::isIdle() const {
    return !foundWork_ && webLinks_.empty() && std::ranges::none_of(gameLinks_, &Connection::isSending);
}

bool Server::acceptLinks() {
    int accepted = 0;
    for (; accepted < kMostAcceptedAtOnce; ++accepted) {
        auto web = webListener_.accept();
        auto game = gameListener_.accept();
        if (!web && !game) break;
        // One turn can take a link of each kind, so 64 turns accept up to 128 links.
        if (web) webLinks_.emplace_back(*std::move(web));
        if (webLinks_.size() > kMostLinks) webLinks_.pop_front();
        if (game) gameLinks_.emplace_back(*std::move(game)).silent = silent_;
        // Makes room with the oldest link that has no player. The link just added has none yet, so
        // there is one to find; when all others have players, it is the newcomer that goes.
        if (gameLinks_.size() > kMostLinks)
            gameLinks_.erase(std::ranges::find(gameLinks_, nullptr, &Connection::player));
    }
    return accepted > 0;
}

// The newest have the room: whoever has taken longer gives way.
void Server::endOldUploads() {
    size_t bytes = 0;
    for (WebConnection& link : webLinks_ | std::views::reverse) {
        // With 10, 5 and 4 MiB from newest to oldest, the sums are 10, 15 and 19, so the third
        // link is dropped. The sum never falls, so any older link goes too.
        bytes += link.unansweredBytes();
        if (bytes > kMostUnansweredBytes) link.drop();
    }
}

void Server::removeEndedLinks() {
    std::erase_if(webLinks_, [](const WebConnection& link) { return link.isOver(); });
    // Players are detached before their links are erased, or they would keep pointers to
    // connections that no longer exist.
    for (Connection& link : gameLinks_) {
        if (link.isOver() && link.player) world.detach(*link.player);
    }
    std::erase_if(gameLinks_, [](const Connection& link) { return link.isOver(); });
}

void Server::tellNews() {
    const double now = Clock::monotonic();
    // Once a second every player's queries are answered anew; in the polls between, only those of
    // players who were stirred.
    const bool all = now >= nextNewsAt_;
    if (all) nextNewsAt_ = now + kSecondsBetweenNews;
    for (Player* player : world.players()) {
        if (all) world.showOthers(*player);
        if (!all && !player->stirred) continue;
        for (auto& [key, query] : player->queries) answer(*player, query, false);
        // Cleared last, so that being told something by these answers doesn't cause another round
        // at the next poll.
        player->stirred = false;
    }
}

void Server::receive(Connection& connection, MessageCode code, const Value& payload) {
    requestCame(connection.player ? connection.player->role.charid : 0, code, payload);
    const bool isScript = code == C2S_SCRIPT_DEAL;
    const std::string name = isScript ? payload["fn"].toText() : std::string(getProtocolName(code));
    acting_ = connection.player;
    if (Player* const player = connection.player) {
        // Walking and position reports don't count, or each step would have all the player's
        // queries answered again.
        player->stirred |= code != C2S_WALKTO && code != C2S_CURRPOS;
        player->heardAt = Clock::monotonic();
    }
    if (code == C2S_HEARBEAT) tellNews();                   // its answer closes what was asked before
    Role* const role = acting_ ? &acting_->role : nullptr;  // he may leave the world
    // Reset only now, because the tellNews() above may have told other players something that this
    // request didn't cause.
    othersHeard_ = false;
    guarded("the server's " + name, [&] {
        if (!connection.player) {
            // Until a player is attached, whatever arrives goes to the certifier, whatever its
            // code. Handlers can therefore rely on having a player.
            certify_(connection, payload);
        } else if (const Handler* found = isScript ? findValue(scripts_, name) : findValue(frames_, code)) {
            // A copy, so that the handler may replace its own entry in the map while it runs.
            const Handler handler = *found;
            handler(*connection.player, isScript ? payload["data"] : payload);
        } else if (const std::string shown = quotedText(utf8::firstBytes(name, kLongestLoggedName));
                   loggedAsUnserved_.size() < kMostLoggedNames && loggedAsUnserved_.insert(shown).second) {
            // Each name is logged once, cut to 64 bytes and for at most 1000 names, so a client
            // can't fill the log or the set with made-up ones.
            logOfClient(valueToString("nothing serves ", shown, " yet"));
        }
    });
    acting_ = nullptr;
    // Counted only when somebody other than the sender was told something during the request;
    // noteHearer() finds that out by comparing with acting_.
    if (role && othersHeard_) role->deeds.count();
}

WebReply Server::serve(const WebRequest& request) {
    webRequestCame(request);
    const auto* page = firstWhere(pages_, [&](const auto& entry) { return request.path.ends_with(entry.first); });
    if (!page) return {"no such page", 404};
    // The failure stands unless the page function returns and its reply replaces this one.
    WebReply reply{"the page failed", 500};
    guarded("the server's " + page->first, [&, show = page->second] { reply = show(request); });
    return reply;
}

void Server::onFrame(MessageCode code, Handler handler) {
    requireNew(!frames_.contains(code), getProtocolName(code));
    replaceFrame(code, std::move(handler));
}

void Server::onScript(std::string fn, Handler handler) {
    requireNew(!scripts_.contains(fn), fn);
    replaceScript(std::move(fn), std::move(handler));
}

Server::Handler Server::repeated(Handler handler) {
    // Each registered handler has its own number, so two handlers asked with the same data keep
    // separate answers.
    return [number = queries_++, handler = std::move(handler)](Player& player, const Value& data) {
        const std::string text = toJson(data);
        // A request that is too long, or comes when the player already has 150 queries, goes
        // straight to the handler and isn't remembered.
        if (text.size() > kLongestQuery || player.queries.size() >= kMostQueries) return handler(player, data);
        Player::Query& query = player.queries[{number, text}];
        // Handler and data are copied, since the query is told again long after this call has
        // returned.
        query.tell = [handler, data](Player& asking) { handler(asking, data); };
        answer(player, query, true);
    };
}

void Server::onQuery(std::string fn, Handler handler) { onScript(std::move(fn), repeated(std::move(handler))); }

void Server::onQuery(MessageCode code, Handler handler) { onFrame(code, repeated(std::move(handler))); }

void Server::publish(std::function<void(Player&)> tell, std::string fn) {
    const auto ask = [number = queries_++, tell = std::move(tell)](Player& player, const Value& = {}) {
        // Sends nothing itself. The new entry has an empty answer, so the next tellNews() finds
        // everything in it new and tells it in full.
        player.queries[{number, ""}] = {tell};
    };
    playerReady.connect(ask);
    // The script message shares the number taken above, so it resets the entry made at login and
    // doesn't add a second one.
    if (!fn.empty()) onScript(std::move(fn), ask);
}

void Server::onCertification(Certifier handler) {
    requireNew(!certify_, "the certification");
    replaceCertification(std::move(handler));
}

void Server::onPage(std::string pathEnd, Page page) {
    requireNew(!pages_.contains(pathEnd), pathEnd);
    replacePage(std::move(pathEnd), std::move(page));
}

// The replacing methods overwrite without asking; the registering ones above check for a duplicate
// and then use them.
void Server::replaceFrame(MessageCode code, Handler handler) { frames_[code] = std::move(handler); }

void Server::replaceScript(std::string fn, Handler handler) { scripts_[std::move(fn)] = std::move(handler); }

void Server::replaceCertification(Certifier handler) { certify_ = std::move(handler); }

void Server::replacePage(std::string pathEnd, Page page) { pages_[std::move(pathEnd)] = std::move(page); }

}  // namespace vuro::server
