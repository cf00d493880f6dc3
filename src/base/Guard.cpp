/*
 * Counts each reported error and passes its text to the one handler, or to the log when none is
 * set.
 */
#include "base/Guard.h"

#include <exception>

#include "base/Log.h"

namespace vuro {

namespace {

std::function<void(const std::string&)> errorHandler;
bool handling = false;
int errorCount = 0;

}  // namespace

void reportError(std::string_view where, std::string_view message) {
    ++errorCount;
    const std::string text = valueToString(where, ": ", message);
    // An error that arises while the handler runs is only logged; otherwise a failing handler
    // would be called again without end.
    if (!errorHandler || handling) return cclogex("error in ", text);
    handling = true;
    // Guarded so that `handling` is reset even if the handler throws. That exception is reported
    // and counted as an error of its own.
    guarded("the error handler", [&] { errorHandler(text); });
    handling = false;
}

void setErrorHandler(std::function<void(const std::string&)> handler) { errorHandler = std::move(handler); }

int reportedErrorCount() { return errorCount; }

void reportCurrentException(std::string_view where) {
    try {
        // Throws the exception being handled once more to learn its type. Outside a catch block
        // there is none, and the program would be terminated.
        throw;
    } catch (const std::exception& error) {
        reportError(where, error.what());
    } catch (...) {
        reportError(where, "unknown exception");
    }
}

}  // namespace vuro
