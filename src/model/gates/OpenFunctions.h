#pragma once

#include <set>
#include <span>
#include <utility>

#include "base/Signal.h"
#include "core/constants/Functions.h"

namespace vuro {

// The functions (g_OpenFun…) that the server has opened for this role.
class OpenFunctions {
public:
    // Level and id of those that the client opens by itself.
    static constexpr std::pair<int, int> kByLevel[] = {{30, g_OpenFunQH}, {52, g_OpenFunQiangHua}};

    bool GetOpenFun(int id) const { return openFunList.contains(id); }

    void setOpen(std::span<const int> ids);  // the list of a login, and those of the player's level
    void open(int id);                       // a new one
    void reset();

    Signal<> changed;
    Signal<int> opened;  // after `changed`

private:
    std::set<int> openFunList;
};

OpenFunctions& openFunctions();

}  // namespace vuro
