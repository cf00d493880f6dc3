#pragma once

#include "base/Value.h"

namespace vuro {

struct CrossServer {
    bool g_KuaFuConnect = false;  // the next certification sends the ticket
    Value g_KuaFuData;            // the ticket, as the server sent it
    bool g_KUAFU_SEV = false;     // the connected server is a cross server
    bool g_KuaFuJbsBtn = false;
};

inline CrossServer& crossServer() {
    static CrossServer state;
    return state;
}

}  // namespace vuro
