#pragma once

#include <functional>
#include <memory>
#include <string>

// The one thread that drives all web and mail transfers. For the files of this folder only.
namespace vuro::Transfers {

using Handle = void;  // the transfer library's easy handle

class Transfer {
public:
    virtual ~Transfer() = default;

    // Both run on the transfer thread. `code` is 0 for a complete transfer.
    virtual void configure(Handle* handle) = 0;
    virtual void ended(Handle* handle, int code, std::string error) = 0;
};

// Background::settle() waits for it. `done` follows on the main thread. Transfers that run at exit are dropped.
void start(std::shared_ptr<Transfer> transfer, std::function<void()> done);

}  // namespace vuro::Transfers
