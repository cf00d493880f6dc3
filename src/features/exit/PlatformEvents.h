#pragma once

namespace vuro {

// What the native side raises. Only the first is acted on.
enum class nativeEvent {
    game_exit,
    init_ui_event,
    start_fight_event,
    fight_roundNum_autoFight,
    fight_object_info,
    fight_start_fight,
    fight_win,
    fight_tie,
    fight_lose,
    fight_tips,
    net_info,
};

void registerKeypad();  // every key counts as activity; Back asks whether to leave
void registerNativeResponse();

}  // namespace vuro
