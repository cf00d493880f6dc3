#include <map>
#include <utility>

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "world/fly/FlyManager.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"

namespace vuro::FlyManager {
namespace {

constexpr char kTimer[] = "FlyManager.processAll";

std::map<std::string, Process> m_zoomProcessList;
std::map<std::string, Process> m_zoomProcTmpList;  // asked for during a tick; an empty one stops
bool m_zoomInProcess = false;
double m_zoomTime = 0;

// What a figure wears and rides depends on whether it flies and whether the sky shows.
void reviewShapes() {
    for (const auto& object : ObjectMng::allObjects()) {
        if (object->body3D() && !object->isDestroyed()) object->riding().ChangeShape();
    }
}

void change(const std::string& key, Process process) {
    if (m_zoomInProcess) return void(m_zoomProcTmpList[key] = std::move(process));
    if (m_zoomProcessList.empty()) m_zoomTime = Clock::monotonic();
    process ? void(m_zoomProcessList[key] = std::move(process)) : void(m_zoomProcessList.erase(key));
    m_zoomProcessList.empty() ? KMTimer::killTimer(kTimer)
                              : void(KMTimer::startTimer(kTimer, KMTimer::kEveryFrame, processAll));
}

}  // namespace

void startProcess(const std::string& key, Process process) {
    reviewShapes();
    change(key, std::move(process));
}

bool stopProcess(const std::string& key) {
    if (!m_zoomProcessList.contains(key)) return false;
    reviewShapes();
    change(key, nullptr);
    return true;
}

void processAll() {
    const double last = std::exchange(m_zoomTime, Clock::monotonic());
    if (m_zoomTime <= last) return;
    m_zoomInProcess = true;
    for (const auto& entry : m_zoomProcessList) {
        if (!m_zoomProcTmpList.contains(entry.first))
            guarded(entry.first, [&] { entry.second(static_cast<float>(m_zoomTime - last)); });
    }
    m_zoomInProcess = false;
    for (auto& [key, process] : std::exchange(m_zoomProcTmpList, {})) change(key, std::move(process));
}

}  // namespace vuro::FlyManager
