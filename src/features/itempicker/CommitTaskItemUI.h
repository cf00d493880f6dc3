#pragma once

#include "features/itempicker/PickerPage.h"

namespace vuro {

// Hands one item of the bag in: for a task, or to whoever asked for a type of item.
class CommitTaskItemUI final : public PickerPage, public Single<CommitTaskItemUI> {
public:
    using Receiver = std::function<void(int64_t oid)>;

    CommitTaskItemUI();

    // A lowest quality of -1, or none, accepts any.
    void showCommitTaskItemUI(int taskId, int itemId, std::optional<int> quality = {});
    void showCommitTaskByType(int taskId, int itemType);
    void showCommitTaskByBW(int taskId, int subType, std::optional<int> quality = {});
    void showCommitTaskByLevel(int taskId, int level, std::optional<int> quality = {});
    void showCommitItemByType(int itemType, Receiver receiver = {});  // without one it goes to the apothecary

    void showSample() override;

private:
    struct Wanted {
        std::optional<int> taskId = 0;
        int taskItemId = 0;
        std::optional<int> taskItemQuality, itemType, itemBW, itemLevel;
        Receiver callBackFunc;
    };

    void BeforeClose() override { wanted_ = {}; }
    bool offers(const ItemRecord& record) const override;
    void submit() override;

    void open(Wanted wanted);
    void giveAway(int64_t oid);
    void handIn(int64_t oid);

    Wanted wanted_;
};

}  // namespace vuro
