#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace vuro {

class BaseObject;

inline Signal<> npcMenuAsked;  // the entries gathered for the last one are void

struct StatueMenu {
    struct Option {
        std::string label, request;
    };

    int npcId, body;
    std::string name, text;
    std::vector<Option> options;
};
inline Signal<const StatueMenu&> statueSpoke;

// Brings the player within reach, unless `direct`, and asks for the NPC's menu. Statues answer without the server.
void clickNpc(BaseObject& npc, bool direct);
// From where he stands, and for the whole menu: a task that waits there too is one of its entries.
void askForServices(const BaseObject& npc);

// What the talk window shows of him. Never a role's number, which the window would take for another's shape.
int portraitBodyOf(const BaseObject& npc);
void talkTo(const BaseObject& npc, int action);  // goes on with the talk: a g_NPCTALKTOACTION_…

}  // namespace vuro
