#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/Features.h"

namespace vuro {

// Takes the place of a member that is called by name, and notes each call as "Module.member(1,2)".
class CallLog {
public:
    static void listen(const std::string& module, const std::string& member, Value answer = {}) {
        Features(Registry::instance()).module(module);
        auto& members = const_cast<Registry::Module*>(Registry::instance().findModule(module))->members;
        members[member] = [=](const Arguments& arguments) {
            std::string line = module + "." + member + "(";
            for (const Value& argument : arguments) {
                line += (&argument == arguments.data() ? "" : ",") + (argument.isTable() ? "{}" : argument.toText());
            }
            calls_.push_back(line + ")");
            return answer;
        };
    }

    static std::vector<std::string> take() { return std::exchange(calls_, {}); }

private:
    static inline std::vector<std::string> calls_;
};

}  // namespace vuro
