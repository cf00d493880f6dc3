#pragma once

namespace vuro {

class BaseObject;

// Brings the player within reach, unless `direct`, and asks for the NPC's menu. Statues answer without the server.
void clickNpc(BaseObject& npc, bool direct);
void talkTo(const BaseObject& npc, int action);  // goes on with the talk: a g_NPCTALKTOACTION_…

}  // namespace vuro
