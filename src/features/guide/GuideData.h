/*
 * Tells the server how far a guide has come, by script.
 */
#pragma once

#include "network/NetSend.h"

namespace vuro::GuideData {

inline void setNewbieProcess(int gid, int process) {
    NetSendScript("setNewbieProcess", Value::table({{"gid", gid}, {"process", process}}));
}

}  // namespace vuro::GuideData
