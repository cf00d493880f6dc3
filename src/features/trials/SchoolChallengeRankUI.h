#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The best times of the school challenge; equal times share a rank.
class SchoolChallengeRankUI final : public Page<SchoolChallengeRankUI> {
public:
    SchoolChallengeRankUI() : Page("SchoolChallengeRankUI") {}

    void showWith(const Value& reply);
    void setData(const Value& reply);  // ignored while it is closed
    void showSample() override;

private:
    struct Record {
        int rank = 0;
        std::string name;
        int body = 0, level = 0;
        int64_t time = 0, degree = 0;
        bool isOwn = false;
    };

    void setMyInfo(const Record* own);
    static void createCell(Widget& cell, const Record& record);

    std::vector<Record> records_;
};

}  // namespace vuro
