#pragma once

#include "features/lineup/LineUpEditor.h"

namespace vuro {

// The line-up of the arena.
class StarFightUI final : public LineUpEditor, public Single<StarFightUI> {
public:
    StarFightUI();
    void SetData(const Value& lineUp) { receive(lineUp["1"], lineUp["2"]); }

private:
    void request() override;
    void save(const std::string& slotsJson, int64_t pet) override;
};

}  // namespace vuro
