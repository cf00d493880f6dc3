/*
 * Makes the output files of all recipes, skipping those whose result is still good. The ledger of
 * the last run tells what each recipe was made from, read and wrote. Worker threads compare that
 * with the present files and remake what differs; afterwards a single thread collects the
 * outcomes, deletes output that no recipe claims any more and writes the new ledger. The workers
 * share only data that stays unchanged while they run, a counter, and one result slot per recipe.
 */
#include "art/Build.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <set>
#include <thread>

#include "art/Cookbook.h"
#include "art/Kinds.h"
#include "base/Json.h"

namespace vuro::art {
namespace {

namespace fs = std::filesystem;

// Beside the output folder. For each recipe's path: {"from": fingerprint, "read": {path: fingerprint}, "wrote": […]}.
std::string ledgerPlace(const std::string& outFolder) { return outFolder + ".made.json"; }

// On failure only the error is set. The empty record claims no files, so the recipe's earlier
// output is removed as orphaned, and the next run tries again.
struct Outcome {
    Value record;
    bool wasMade = false;
    double seconds = 0;
    std::string error;
};

// Counts processor time of the calling thread only, so neither waiting nor the other workers add
// to a recipe's time.
double threadSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

class Builder {
public:
    Builder(const std::string& resFolder, const std::string& outFolder)
        : resFolder_(resFolder),
          outFolder_(outFolder),
          cookbook_(resFolder + "/art"),
          tool_(fingerprint(readFile("/proc/self/exe"))) {
        // A ledger that does not parse counts as empty, which makes every recipe stale.
        const Value ledger = parseJson(readFile(ledgerPlace(outFolder))).value_or(Value());
        for (const auto& [path, record] : ledger.fields()) before_[path.toText()] = record;
    }

    bool run(bool reportTimes) {
        const auto& recipes = cookbook_.recipes();
        const std::vector<Outcome> outcomes = makeAll();
        Value ledger = Value::table();
        int made = 0, failed = 0;
        for (size_t at = 0; at < recipes.size(); ++at) {
            const auto& [record, wasMade, seconds, error] = outcomes[at];
            const char* path = recipes[at].path.c_str();
            ledger.set(path, record);
            made += wasMade;
            failed += !error.empty();
            if (!error.empty())
                std::fprintf(stderr, "art: %s: %s: %s\n", recipes[at].file.c_str(), path, error.c_str());
            if (reportTimes && wasMade) std::printf("%7.1f ms  %s\n", seconds * 1000, path);
        }
        // The old ledger is replaced only after the removal, so a run that breaks off here still
        // leaves the list of files to remove.
        removeOrphans(ledger);
        writeFile(ledgerPlace(outFolder_), toJson(ledger));
        if (made > 0) std::printf("art: made %d of %zu\n", made, recipes.size());
        return failed == 0;
    }

private:
    std::vector<Outcome> makeAll() const {
        std::vector<Outcome> outcomes(cookbook_.recipes().size());
        std::atomic<size_t> next = 0;
        std::vector<std::jthread> workers;
        // The number of cores may be reported as 0 when unknown; the clamp then still gives one
        // worker.
        for (unsigned count = std::clamp(std::thread::hardware_concurrency(), 1u, 8u); count > 0; --count) {
            workers.emplace_back([&] {
                // The atomic counter hands each index to one worker, which writes only that
                // element of a vector that no longer grows, so no lock is needed.
                for (size_t at; (at = next++) < outcomes.size();) outcomes[at] = update(cookbook_.recipes()[at]);
            });
        }
        // Destroying the threads joins them; the outcomes must not be returned before that.
        workers.clear();
        return outcomes;
    }

    // The checks run from cheap to costly and stop at the first failure. Written files only have
    // to exist; their content is not compared.
    bool isFresh(const Value& record, int64_t from) const {
        const auto isUnchanged = [&](const Value::Entry& input) {
            return input.value == int64_t(fingerprint(readFile(resFolder_ + "/" + input.key.toText())));
        };
        const auto isThere = [&](const Value& path) { return fs::exists(outFolder_ + "/" + path.toText()); };
        return record["from"] == from && std::ranges::all_of(record["read"].fields(), isUnchanged) &&
               std::ranges::all_of(record["wrote"].items(), isThere);
    }

    Outcome update(const Recipe& recipe) const {
        const auto from = int64_t(fingerprint(cookbook_.ingredients(recipe)) ^ tool_);
        const auto before = before_.find(recipe.path);
        if (before != before_.end() && isFresh(before->second, from)) return {before->second};
        // An exception that left a worker thread would end the whole program, so a failed recipe
        // becomes an error text and the others go on.
        try {
            const double start = threadSeconds();
            Job job(recipe.path, cookbook_.expanded(recipe), cookbook_.palette(), resFolder_, outFolder_);
            make(job);
            Value read = Value::table(), wrote = Value::list();
            for (const auto& [path, print] : job.inputs()) read.set(path, int64_t(print));
            for (const std::string& path : job.written()) wrote.append(path);
            return {Value::table({{"from", from}, {"read", read}, {"wrote", wrote}}), true, threadSeconds() - start};
        } catch (const std::exception& error) {
            return {.error = error.what()};
        }
    }

    // Only files that an earlier run has written are ever removed.
    void removeOrphans(const Value& ledger) const {
        // Gathers the files of all recipes first, so one that has passed from one recipe to
        // another is kept.
        std::set<std::string> kept;
        for (const auto& entry : ledger.fields()) {
            for (const Value& path : entry.value["wrote"].items()) kept.insert(path.toText());
        }
        for (const auto& [recipePath, record] : before_) {
            for (const Value& path : record["wrote"].items()) {
                if (!kept.contains(path.toText())) fs::remove(outFolder_ + "/" + path.toText());
            }
        }
    }

    std::string resFolder_, outFolder_;
    Cookbook cookbook_;
    uint64_t tool_;
    // Filled in the constructor and only read afterwards, which lets the workers search it
    // together.
    std::map<std::string, Value> before_;
};

}  // namespace

// Gives false if at least one recipe failed; the rest are made and recorded all the same.
bool build(const std::string& resFolder, const std::string& outFolder, bool reportTimes) {
    return Builder(resFolder, outFolder).run(reportTimes);
}

}  // namespace vuro::art
