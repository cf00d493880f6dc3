#pragma once

#include "features/lineup/LineUpEditor.h"

namespace vuro {

// The line-up of the camp war, which has a formation too.
class CampFightList final : public LineUpEditor, public Single<CampFightList> {
public:
    static constexpr int kLineUpType = 1;

    CampFightList();
    void SetData(const Value& lineUp);
    void SetZhenFa(std::optional<int> id = {});

private:
    void AfterCreate() override;
    void Reset() override;
    void request() override;
    void save(const std::string& slotsJson, int64_t pet) override;

    int zhenId = 0;
};

}  // namespace vuro
