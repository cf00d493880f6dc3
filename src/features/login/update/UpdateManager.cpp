/*
 * Reports and compares client versions, shows the installed one on a scene and builds the
 * addresses that the version check fetches, while checkUpdate merely logs and calls `done` before
 * it returns.
 */
#include "features/login/update/UpdateManager.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Text.h"
#include "config/ApkVersionConf.h"
#include "core/Settings.h"
#include "engine/io/Files.h"
#include "engine/widget/Label.h"
#include "ui/scene/GameScene.h"

namespace vuro::UpdateManager {

namespace {

constexpr char kLabelName[] = "clientVersion";

// The name is appended as it is, so the folder must end in its separator. An empty folder gives an
// empty address, which the version check takes as nothing to ask.
std::string fileIn(const std::string& folder, const char* name) { return folder.empty() ? "" : folder + name; }

}  // namespace

void checkUpdate(const std::function<void()>& done) {
    cclogex("UpdateManager: no update channel; staying at ", getApkVersion());
    done();
}

void resetModuleFile() { Files::forgetLookups(); }

void showCurVersion(Node& scene) {
    // Removing the earlier label first keeps repeated calls from stacking several on one scene.
    scene.removeChild(kLabelName);
    Label* label = scene.add(make<Label>("v" + getApkVersion(), 13.f), static_cast<int>(Layer::TipsLayer), kLabelName);
    label->setShadow(kBlack);
    label->setOpacity(150);
    label->setAnchor({1, 0});
    label->setPosition(scene.width() - 6, 0);
}

std::string getApkVersion() { return std::string(ApkVersionConf::getLatestVersionInfo().version); }

std::string getVerFileUrl() { return fileIn(settings().g_VersionFileUrl, "version"); }

std::string getVerListUrl() { return fileIn(settings().g_UpdateListUrl, "versionlist"); }

// Parts are compared as numbers, not as text: "1.10" is newer than "1.9" because 10 > 9, and "1.2"
// equals "1.2.0" after padding.
int comparePackVersion(std::string_view a, std::string_view b) {
    std::vector<std::string> left = split(a, "."), right = split(b, ".");
    const size_t parts = std::max(left.size(), right.size());
    left.resize(parts);
    right.resize(parts);
    for (size_t i = 0; i < parts; ++i) {
        const int64_t mine = Value(left[i]).toInt64(), other = Value(right[i]).toInt64();
        if (mine != other) return mine > other ? 1 : -1;
    }
    return 0;
}

}  // namespace vuro::UpdateManager
