/*
 * Writes a stack trace, a raw dump and a note about the run when a fatal signal arrives, then
 * gives the signal back to whatever handled it before. install() prepares the paths, a separate
 * stack and the handlers in advance, and describeRun() fills the line for the note, so the handler
 * works with fixed buffers and plain system calls. packLastDump() compresses a raw dump left in a
 * folder. stackText() serves ordinary code and may allocate.
 */
#include "engine/platform/CrashTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>
#include <zlib.h>

#include <charconv>
#include <climits>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <string_view>
#include <utility>

#include "base/Text.h"
#include "engine/io/Files.h"

namespace vuro::CrashTrace {

namespace {

constexpr int kMostFrames = 64;
constexpr int kFatalSignals[] = {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};
constexpr char kRawDumpFile[] = "mini.dmp";

// The handler may not allocate, so all that it needs stands ready.
char tracePath[PATH_MAX];
char dumpPath[PATH_MAX];
char runPath[PATH_MAX];
char runLine[512];
// An overflow of the normal stack leaves no room on it for the handler.
char handlerStack[128 * 1024];
struct sigaction earlierActions[NSIG];

// A name that can't be demangled, such as that of a C function, comes back as it is.
std::string demangled(const char* symbol) {
    if (!symbol) return "?";
    char* const readable = abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr);
    std::string name = readable ? readable : symbol;
    std::free(readable);
    return name;
}

// The handler has no way to deal with a failed write. With -1 for a file that didn't open, the
// call fails and the report goes on.
void put(int file, std::string_view text) {
    [[maybe_unused]] const ssize_t ignored = write(file, text.data(), text.size());
}

// std::to_chars neither allocates nor looks at the locale; 32 characters are enough for 64 bits in
// base 10 or 16.
void putNumber(int file, uintptr_t number, int base) {
    char digits[32];
    put(file, {digits, std::to_chars(digits, std::end(digits), number, base).ptr});
}

// Leaves the file open for the caller to add to and close.
int beginReport(const char* path, const siginfo_t& info) {
    const int file = open(path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    put(file, "signal ");
    putNumber(file, static_cast<uintptr_t>(info.si_signo), 10);
    put(file, " at 0x");
    putNumber(file, reinterpret_cast<uintptr_t>(info.si_addr), 16);
    put(file, "\n");
    return file;
}

void onFatalSignal(int signal, siginfo_t* info, void*) {
    void* frames[kMostFrames];
    const int trace = beginReport(tracePath, *info);
    // Writes straight to the file, whereas backtrace_symbols() would allocate.
    backtrace_symbols_fd(frames, backtrace(frames, kMostFrames), trace);
    close(trace);

    const int dump = beginReport(dumpPath, *info);
    // The memory map shows where each library was loaded, which is needed to place raw addresses.
    const int map = open("/proc/self/maps", O_RDONLY | O_CLOEXEC);
    char bytes[4096];
    for (ssize_t count; (count = read(map, bytes, sizeof bytes)) > 0;) put(dump, {bytes, static_cast<size_t>(count)});
    close(map);
    close(dump);

    const int run = open(runPath, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    put(run, runLine);
    put(run, "\n");
    putNumber(run, static_cast<uintptr_t>(time(nullptr)), 10);
    close(run);

    // A fault comes again by itself when the handler returns; a signal that was sent does not.
    sigaction(signal, &earlierActions[signal], nullptr);
    // Codes above 0 come from the kernel: a bad memory access simply repeats on return. abort()
    // sends its signal with a negative code, so it has to be raised again; it stays blocked until
    // this handler returns.
    if (info->si_code <= 0) raise(signal);
}

}  // namespace

std::string stackText() {
    void* frames[kMostFrames];
    const int count = backtrace(frames, kMostFrames);
    std::string text;
    // Level 0 is this function itself.
    for (int level = 1; level < count; ++level) {
        Dl_info place{};
        dladdr(frames[level], &place);
        // The distance from the module's start stays the same wherever it is loaded. If dladdr()
        // finds nothing, `place` stays zero and the full address is printed.
        const auto offset = reinterpret_cast<uintptr_t>(frames[level]) - reinterpret_cast<uintptr_t>(place.dli_fbase);
        text += strformat("\t[%s]:0x%zx in function `%s`\n", place.dli_fname ? place.dli_fname : "?", offset,
                          demangled(place.dli_sname).c_str());
    }
    return text;
}

void install(const std::string& folder) {
    Files::createFolder(folder);
    std::snprintf(tracePath, sizeof tracePath, "%s/%s", folder.c_str(), kTraceFile);
    std::snprintf(dumpPath, sizeof dumpPath, "%s/%s", folder.c_str(), kRawDumpFile);
    std::snprintf(runPath, sizeof runPath, "%s/%s", folder.c_str(), kRunFile);
    static bool installed = false;
    // A later call still changes the folder, but must not install again: it would record
    // onFatalSignal as the earlier action, and the signal would come back to it.
    if (std::exchange(installed, true)) return;

    void* frame = nullptr;
    backtrace(&frame, 1);  // the first call loads a library, which the handler couldn't
    // Keeps an alternate stack that is already in use. The setting holds for the calling thread
    // only.
    if (stack_t current{}; sigaltstack(nullptr, &current) == 0 && (current.ss_flags & SS_DISABLE)) {
        const stack_t stack{.ss_sp = handlerStack, .ss_size = sizeof handlerStack};
        sigaltstack(&stack, nullptr);
    }
    struct sigaction action {};
    action.sa_sigaction = onFatalSignal;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int signal : kFatalSignals) sigaction(signal, &action, &earlierActions[signal]);
}

// copy() returns at most 511, so the closing zero always fits.
void describeRun(std::string_view line) { runLine[line.copy(runLine, sizeof runLine - 1)] = '\0'; }

bool packLastDump(const std::string& folder) {
    const std::string raw = folder + '/' + kRawDumpFile;
    const auto bytes = Files::read(raw);
    if (!bytes) return false;
    const gzFile packed = gzopen((folder + '/' + kDumpFile).c_str(), "wbe");
    if (!packed) return false;
    const bool written = gzfwrite(bytes->data(), 1, bytes->size(), packed) == bytes->size();
    // gzclose() comes first because it must run even after a failed write, and it reports what
    // fails in the last flush. The raw dump is removed only when the packed one is complete.
    return gzclose(packed) == Z_OK && written && Files::removeFile(raw);
}

}  // namespace vuro::CrashTrace
