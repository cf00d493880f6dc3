/*
 * Declares the two windows that show a grab's result, one for each outcome.
 */
#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What a grab has brought.
class HongBaoSuc final : public Page<HongBaoSuc> {
public:
    HongBaoSuc();
    void SetData(const Value& result);
    void showSample() override;

private:
    // From the last result; 0 until SetData has stored one.
    int64_t packetId_ = 0;
};

class HongBaoFail final : public Page<HongBaoFail> {
public:
    HongBaoFail();
    void SetData(const Value& result);
    void showSample() override;

private:
    int64_t packetId_ = 0;
};

}  // namespace vuro
