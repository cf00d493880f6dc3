/*
 * Drives all transfers on one thread with curl's multi interface. start() queues a Job under the
 * lock and wakes the thread, which moves it to running_, lets its Transfer configure a fresh
 * handle and works on it until curl reports the end. The Transfer is then told the result, and
 * `done` is posted through Background. Callers share only the queue, the wake-up and the stop flag
 * with the thread.
 */
#include "engine/net/Transfers.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdlib>
#include <list>
#include <mutex>
#include <thread>

#include "engine/Background.h"

namespace vuro::Transfers {

namespace {

// Can be long, because a wake-up ends the wait and curl shortens it for its own timers.
constexpr int kIdleWaitMs = 60'000;

// Lives in a list and is never moved in memory, since curl keeps a pointer to its error buffer.
struct Job {
    std::shared_ptr<Transfer> transfer;
    std::function<void()> done;
    CURL* handle = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    Background::Pending pending;
};

std::string hostsWithoutProxy() {
    const char* listed = std::getenv("no_proxy");
    if (!listed) listed = std::getenv("NO_PROXY");
    const std::string others = listed ? listed : "";
    return others == "*" ? others : "localhost,127.0.0.1,::1," + others;
}

class Driver {
public:
    static Driver& instance() {
        // Never deleted, so no destructor runs at exit while the thread may still use the members;
        // stop() ends the thread instead.
        static Driver* const driver = [] {
            curl_global_init(CURL_GLOBAL_DEFAULT);
            std::atexit([] { instance().stop(); });  // registered last, so it runs before the TLS library's clean-up
            return new Driver;
        }();
        return *driver;
    }

    void add(std::shared_ptr<Transfer> transfer, std::function<void()> done) {
        const std::scoped_lock locked(lock_);
        Job& job = waiting_.emplace_back();
        job.transfer = std::move(transfer);
        job.done = std::move(done);
        // One of the few multi calls that curl allows from another thread.
        curl_multi_wakeup(multi_);
    }

private:
    using Jobs = std::list<Job>;

    void stop() {
        stopping_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
    }

    void run() {
        while (!stopping_) {
            beginWaiting();
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
                // The handles in multi_ all belong to jobs in running_, so the search needs no end
                // check.
                auto job = running_.begin();
                while (job->handle != message->easy_handle) ++job;
                finish(job, message->data.result);
            }
            curl_multi_poll(multi_, nullptr, 0, kIdleWaitMs, nullptr);
        }
    }

    void beginWaiting() {
        std::unique_lock locked(lock_);
        if (waiting_.empty()) return;
        auto job = waiting_.begin();
        // Iterators survive a splice, so `job` now points at the first of the new jobs within
        // running_.
        running_.splice(running_.end(), waiting_);
        // configure() runs without the lock, so it can't hold up start(). The loop steps on before
        // begin() is called, because a failed start erases the job.
        locked.unlock();
        while (job != running_.end()) begin(job++);
    }

    void begin(Jobs::iterator job) {
        CURL* const handle = job->handle = curl_easy_init();
        if (!handle) return finish(job, CURLE_FAILED_INIT);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, job->error);
        curl_easy_setopt(handle, CURLOPT_NOPROXY, withoutProxy_.c_str());
        job->transfer->configure(handle);
        if (curl_multi_add_handle(multi_, handle) != CURLM_OK) finish(job, CURLE_FAILED_INIT);
    }

    // Also serves jobs that never got going: the handle may be null then, and ended() is still
    // called. curl's detailed text is preferred to the general one for the code.
    void finish(Jobs::iterator job, CURLcode code) {
        curl_multi_remove_handle(multi_, job->handle);
        job->transfer->ended(job->handle, code,
                             code == CURLE_OK ? ""
                             : *job->error    ? job->error
                                              : curl_easy_strerror(code));
        curl_easy_cleanup(job->handle);
        // Holds the transfer until `done` has run, as the job itself is erased next.
        Background::post([transfer = std::move(job->transfer), done = std::move(job->done)] { done(); });
        running_.erase(job);
    }

    const std::string withoutProxy_ = hostsWithoutProxy();
    CURLM* const multi_ = curl_multi_init();
    std::mutex lock_;
    Jobs waiting_;
    Jobs running_;  // the transfer thread's own
    std::atomic<bool> stopping_ = false;
    // Declared last, so the lists, the lock and the multi handle exist before the thread starts.
    std::thread thread_{[this] { run(); }};
};

}  // namespace

void start(std::shared_ptr<Transfer> transfer, std::function<void()> done) {
    Driver::instance().add(std::move(transfer), std::move(done));
}

}  // namespace vuro::Transfers
