/*
 * A raising page that spends one or ten of the chosen training item.
 */
#pragma once

#include "features/baby/raising/BabyItemPage.h"

namespace vuro {

class BabyTrain final : public BabyItemPage, public Single<BabyTrain> {
public:
    BabyTrain();

private:
    void showInformation() override;
    void train(int count);
};

}  // namespace vuro
