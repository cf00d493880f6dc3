#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace vuro {

class Node;

// The installed version. There is no update channel: nothing is downloaded, and so nothing has to be read again.
namespace UpdateManager {

inline constexpr bool isUpdateSuccess = false;

void checkUpdate(const std::function<void()>& done);  // ends in `done`, whatever comes of it
void resetModuleFile();                               // later uses of a file see the newest one
void showCurVersion(Node& scene);

std::string getApkVersion();
std::string getVerFileUrl();
std::string getVerListUrl();

// Above 0 when `a` is newer. Part by part; a missing part is 0.
int comparePackVersion(std::string_view a, std::string_view b);

}  // namespace UpdateManager

}  // namespace vuro
