#include "features/battle/commands/FightCommand.h"

#include "base/Log.h"
#include "core/constants/Battle.h"
#include "features/battle/fight/CombatState.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

void FightCommand::send() const {
    if (!combat().isLive()) return;
    const Value record = Value::table({{"fighter_index", fighter_index},
                                       {"cmd_code", cmd_code},
                                       {"p1", p1},
                                       {"p2", p2},
                                       {"p3", p3},
                                       {"command", command}});
    cclogex("C2S_FIGHTCMD ", payloadText(record));
    NetSend(C2S_FIGHTCMD, record, cmd_code != E_AUTO && kEachTapCounts);
}

}  // namespace vuro
