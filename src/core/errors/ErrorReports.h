#pragma once

#include <string>
#include <string_view>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// Makes G_TRACKBACK the error handler, arms the crash trace and reports the last run's crash. Runs before the features.
void setUpErrorReports();

// A crash from now on leaves the player's name and the start of the run beside its dump.
void nameRunInCrashes();

// Logs the error with the stack, then starts the self-repair or reports it.
void G_TRACKBACK(const std::string& error);

// Shows the text when g_ShowErrorLog is on, and on Android mails the first one of a run.
void error_process(const std::string& text);

// Raised with a text for the tip unit TipsErrorLog, at (0, 0).
Signal<const std::string&>& errorLogWanted();

// Mails the dump that lies in the folder, which ends in a slash, if there is one.
void uploadMiniDmp(std::string_view folder = "/sdcard/com.dralo.kavremor/");

std::string my_tostringex(const Value& value, int depth = 0);
std::string tracebackex();

}  // namespace vuro
