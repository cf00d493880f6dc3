#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeindex>

#include "base/Signal.h"
#include "config/ApkVersionConf.h"
#include "server/Accounts.h"
#include "server/Attributes.h"
#include "server/Goods.h"
#include "server/Looks.h"
#include "server/SaveFile.h"
#include "server/World.h"
#include "server/Zones.h"
#include "server/net/Connection.h"
#include "server/net/Web.h"

namespace vuro::server {

struct Options {
    int httpPort = 0;  // 0 takes a free one
    int gamePort = 0;
    std::string dataFolder;  // empty: nothing is saved
    int passwordRounds = 600'000;
    int heartbeatSeconds = 15;
    double longestSilence = 35;  // of a frozen client: two heartbeats. Then its link is cut
    std::string clientVersion{ApkVersionConf::getLatestVersionInfo().version};
    std::string loginValidityKey;  // shared with channel builds; empty: no channel login
    bool inhabited = true;         // by NPCs and monsters
    int startLevel = 1;            // of new roles
    std::vector<Zone> zones = defaultZones();
};

// The local game server and web back-end, on the loopback address. It has no thread: all happens inside poll().
//
// A feature is one file in `features`, with one function that registers its handlers and one line in FeatureList.cpp.
class Server {
public:
    using Handler = std::function<void(Player&, const Value& data)>;
    using Certifier = std::function<void(Connection&, const Value&)>;

    explicit Server(Options options = {});
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;
    virtual ~Server();

    // Reads the save file and listens; false, with a log line, when it can't. After stop() it takes the same ports.
    bool start();
    // Ends all links, empties the world and saves. Accounts and roles stay. Not from within a handler.
    void stop();
    // False while there is no room, or the folder can't be written for another reason.
    bool save();
    bool isKept() const { return isKept_; }  // what came of the last save

    // Never waits. True when it found work, so that another call may find more.
    bool poll();
    // The last poll() found no work, no web request is half done and no byte waits to be sent.
    bool isIdle() const;

    double awakeSince() const { return awakeSince_; }  // before that nobody could be heard

    int httpPort() const { return options.httpPort; }
    int gamePort() const { return options.gamePort; }
    std::string url(std::string_view path) const;

    // Game links stay open and new ones are taken, but nothing is heard or said on them. The web goes on.
    void setSilent(bool silent);

    // Registering twice throws. Requests come from certified clients only, with fields of any kind.
    void onFrame(MessageCode code, Handler handler);
    void onScript(std::string fn, Handler handler);
    // For handlers that only tell, and may do so again. The server looks whether the answer to a request has changed,
    // and then sends what is new in it: at once when the client has been heard or told something, and else once a
    // second, as at midnight or after what another player did.
    void onQuery(std::string fn, Handler handler);
    void onQuery(MessageCode code, Handler handler);
    // The same, as if each client asked at its login. The script message, if any, has it told in full again.
    void publish(std::function<void(Player&)> tell, std::string fn = {});
    void onCertification(Certifier handler);
    // Serves every path that ends so: clients append the names of scripts to whatever base they are given.
    void onPage(std::string pathEnd, Page page);

    // For tests that answer otherwise, whether or not a feature serves the request.
    void replaceFrame(MessageCode code, Handler handler);
    void replaceScript(std::string fn, Handler handler);
    void replaceCertification(Certifier handler);
    void replacePage(std::string pathEnd, Page page);

    // Each player who is told something passes here.
    void noteHearer(const Player& player) { othersHeard_ |= &player != acting_; }

    // What a feature keeps for the world: see States.h.
    template <class T>
    T& state() {
        return states_.get<T>();
    }

    // A feature's one object that is not saved, made when it is first asked for, from the server if it wants that.
    template <class T>
    T& service() {
        std::shared_ptr<void>& held = services_[typeid(T)];
        if constexpr (std::is_default_constructible_v<T>) {
            if (!held) held = std::make_shared<T>();
        } else if (!held) {
            held = std::make_shared<T>(*this);
        }
        return *static_cast<T*>(held.get());
    }

    Options options;
    Accounts accounts;
    World world{*this};
    ItemKeeper itemKeeper;

    // Before the handler; the character id is 0 until the client has certified.
    Signal<int64_t, MessageCode, const Value&> requestCame;
    Signal<const WebRequest&> webRequestCame;
    // Once for each connection, when its first map is loaded: the time for items, tasks and pets.
    Signal<Player&> playerStarted;
    // The client has applied the login record. It drops the role's numbers that come before.
    Signal<Player&> playerReady;
    // Saving fails from now on, or works again; see isKept().
    Signal<> savingChanged;
    // The last chance to change what is saved.
    Signal<> stopping;
    // At every poll(): for what moves by itself.
    Signal<> ticked;

    // At its start level, before it is first saved: the time for what a newcomer owns.
    Signal<Role&> roleCreated;
    // With the level before, which may be several lower; the client has been told.
    Signal<Player&, int> levelRose;

    // Features add their share, and call sendLooks when it changes.
    Signal<const Role&, Attributes&> addingBonuses;
    Signal<const Role&, Looks&> dressing;
    Signal<const Role&, Value&> describingObject;  // the record for the map: title, mount, wings …
    Signal<const Role&, Value&> describingLogin;

private:
    Handler repeated(Handler handler);
    void tellNews();
    bool load();
    bool restore(const Value& saved);
    bool acceptLinks();
    void endOldUploads();
    void removeEndedLinks();
    void receive(Connection& connection, MessageCode code, const Value& payload);
    WebReply serve(const WebRequest& request);

    TcpListener webListener_, gameListener_;
    std::list<WebConnection> webLinks_;
    std::list<Connection> gameLinks_;
    bool silent_ = false;
    bool foundWork_ = false;
    const Player* acting_ = nullptr;  // whose request is being handled
    bool othersHeard_ = false;        // of that request

    std::map<MessageCode, Handler> frames_;
    std::map<std::string, Handler> scripts_;
    Certifier certify_;
    int queries_ = 0;
    std::map<std::string, Page> pages_;
    std::set<std::string> loggedAsUnserved_;

    States states_;
    std::map<std::type_index, std::shared_ptr<void>> services_;

    bool loaded_ = false;
    std::optional<SaveFile> saveFile_;
    bool isKept_ = true;
    double nextSaveAt_ = 0, nextNewsAt_ = 0;
    double polledAt_ = 0, awakeSince_ = 0;
};

void registerFeatures(Server& server);  // FeatureList.cpp

}  // namespace vuro::server
