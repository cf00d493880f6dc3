#pragma once

#include <string>

namespace vuro {

// "velko_log_<date and hour>.txt" in the writable folder. The stamp is that of the first call and holds for the run.
std::string logFilePath();

// Sets g_FileLog and acts on it: start-up hands in the setting, the tester commands switch it later. Only Android and
// the desktop write a file.
void setFileLog(bool on);

}  // namespace vuro
