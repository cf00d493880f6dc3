/*
 * Checks that Features refuses a second claim to a function or script name, reports it, and leaves
 * the first entry in place.
 */
#include "core/Features.h"

#include <gtest/gtest.h>

#include "base/Guard.h"

namespace vuro {
namespace {

TEST(Features, ANameTakenTwiceIsAnErrorAndTheFirstKeepsIt) {
    Registry registry;
    Features features(registry);
    features.module("Bag").function("size", [] { return 1; });
    features.script("heard", [](const Value&) {});
    features.script("routed", "Bag", "size");
    // The count covers the whole process, so only its growth matters: one error for each of the
    // three repeats.
    const int before = reportedErrorCount();

    features.module("Bag").function("size", [] { return 2; });
    features.script("heard", "Bag", "size");
    features.script("routed", [](const Value&) {});
    EXPECT_EQ(reportedErrorCount(), before + 3);
    EXPECT_EQ(registry.call("Bag", "size"), 1);
    EXPECT_FALSE(registry.findScript("heard")->route);
    EXPECT_FALSE(registry.findScript("routed")->handler);
}

}  // namespace
}  // namespace vuro
