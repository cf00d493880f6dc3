#pragma once

#include <string>
#include <string_view>

// Stack texts name each frame by its file and offset, which addr2line turns into a line of source.
namespace vuro::CrashTrace {

inline constexpr char kTraceFile[] = "traceback.txt";
inline constexpr char kDumpFile[] = "mini.dmp.gz";
inline constexpr char kRunFile[] = "run.txt";

// The calling thread's stack, a frame a line.
std::string stackText();

// From now on a fatal signal leaves the trace file and a dump in `folder` before the process dies. The dump holds the
// signal and the map of the address space but none of the memory, and so no secret.
void install(const std::string& folder);

// What a crash writes to kRunFile, in a line before the second of its wall clock.
void describeRun(std::string_view line);

// Packs the dump of an earlier run as kDumpFile. True once for each crash.
bool packLastDump(const std::string& folder);

}  // namespace vuro::CrashTrace
