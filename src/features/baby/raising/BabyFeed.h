/*
 * A raising page that feeds the baby one or ten at a time.
 */
#pragma once

#include "features/baby/raising/BabyItemPage.h"

namespace vuro {

class BabyFeed final : public BabyItemPage, public Single<BabyFeed> {
public:
    BabyFeed();

private:
    void showInformation() override;
    void feed(int count);
};

}  // namespace vuro
