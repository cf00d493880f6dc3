#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The tracker of the inner-demon trial, in the corner of the map.
class DemonsInfoUI final : public Page<DemonsInfoUI> {
public:
    DemonsInfoUI();

    void showWith(const Value& record);
    void showSample() override;

private:
    struct State {
        bool expire = false;
        int pass = 0, nid = 0;
        std::string nn;
        int ft = 0;
    };

    void AfterCreate() override;
    void BeforeClose() override { state_.reset(); }
    void setDataInfo();
    void write(std::string_view panel, std::string_view markup);

    std::optional<State> state_;
};

}  // namespace vuro
