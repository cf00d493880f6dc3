#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro {

// What the registry needs of anything that can be shown by name.
class NamedWindow {
public:
    virtual ~NamedWindow() = default;
    virtual bool IsShow() const = 0;
    virtual void showByName() = 0;
    virtual void closeByName() = 0;
};

// The one argument of a frame handler.
struct NetMessage {
    Value msg;  // nothing for an empty payload, an empty table for one that isn't JSON, a text for a raw one
};

// The order of the relogin reset. Within a stage, resets run in the order of the feature list.
enum class ResetStage { Notices, Battle, Pages, Tips, World, Models, Home, Last };

using Arguments = std::vector<Value>;

// All that can be reached by name, and nothing else. Features fill it through `Features`.
class Registry {
public:
    using Member = std::function<Value(const Arguments&)>;
    using FrameHandler = std::function<void(const NetMessage&)>;
    using ScriptHandler = std::function<void(const Value& data)>;
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    // A window, or a module that only has members.
    struct Module {
        std::string name;
        std::function<NamedWindow&()> window;  // makes the instance at the first call
        std::function<bool()> hasInstance;
        ByName<Member> members;
        std::set<std::string, std::less<>> openers;  // the members that open the window, or tell it what to open on
    };

    struct ScriptRoute {
        std::string window, method;
    };

    struct Script {
        std::optional<ScriptRoute> route;  // one of the two
        ScriptHandler handler;
    };

    static Registry& instance();

    const Module* findModule(std::string_view nameOrAlias) const;
    std::string_view resolveAlias(std::string_view name) const;
    std::vector<std::string> windowNames() const;

    // A module or member that isn't built is logged once and answers nothing.
    Value call(std::string_view module, std::string_view member, const Arguments& arguments = {});
    // A function that belongs to no module.
    Value callFunction(std::string_view name, const Arguments& arguments = {}) { return call("", name, arguments); }
    bool has(std::string_view module, std::string_view member) const;

    const FrameHandler* findFrameHandler(std::string_view handlerName) const;
    const Script* findScript(std::string_view name) const;

    void runResets();

    // The names registered so far: a table for each window and module, and the tables "functions", "frames" and
    // "scripts". What can be called is opaque; a script message that goes to a window names its method.
    Value describe() const;

private:
    friend class Features;

    ByName<Module> modules_;
    ByName<std::string> aliases_;
    ByName<FrameHandler> frames_;
    ByName<Script> scripts_;
    std::multimap<ResetStage, std::function<void()>> resets_;
    ByName<bool> loggedAsMissing_;
};

}  // namespace vuro
