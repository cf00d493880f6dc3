#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/platform/JavaGameInterface.h"

// The part of the bridge that every build has.
namespace vuro::GameBaseInterface {

struct GameData {
    int networkReachability = 0;  // 0: no report yet, 1: not reachable, 2 to 4: the reported kinds 1 to 3
    std::optional<std::string> networkReachabilityState;
};
inline GameData gameData;

void init();
void callback(int code, const std::string& text);
std::string GameInterfaceCall(std::string_view command, const std::vector<Value>& arguments = {});

// A separator that ends the text has nothing behind it.
JavaGameInterface::Split readString(std::string_view text, std::string_view separator);
std::vector<std::string> spriteString(std::string_view text, std::string_view separator, bool skipEmpty = false);

}  // namespace vuro::GameBaseInterface
