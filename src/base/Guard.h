#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace vuro {

// Tells the error handler that one thing could not go on. Without a handler it is logged.
void reportError(std::string_view where, std::string_view message);
void setErrorHandler(std::function<void(const std::string& text)> handler);
int reportedErrorCount();

// For catch blocks.
void reportCurrentException(std::string_view where);

// Runs a call-out (handler, timer, action, touch …). What it throws is reported; the answer is then false.
template <class Call>
bool guarded(std::string_view where, Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        reportCurrentException(where);
        return false;
    }
}

}  // namespace vuro
