#pragma once

// Beats at the interval that the server sets, and closes a link on which nothing has come since the beat before.
namespace vuro::SocketHeartBeat {

void StartTimer(double interval);
void StopTimer();
double tInterval();

void heardFromServer();

}  // namespace vuro::SocketHeartBeat
