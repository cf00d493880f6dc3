#pragma once

#include <string>

// Beats at the interval that the server sets, and closes a link on which nothing has come since the beat before.
namespace vuro::SocketHeartBeat {

void StartTimer(double interval);
void StopTimer();
double tInterval();
std::string text();  // of a beat

void heardFromServer();

}  // namespace vuro::SocketHeartBeat
