#pragma once

#include "ui/tips/BaseTip.h"

// Units that play something or show a result, and then go away.
namespace vuro {

// Fills in 0.8 s; a tap cancels it.
class NpcProgressBar final : public BaseTip {
public:
    // The bar has run through and closed: the NPC that was talked to goes on with this action.
    static Signal<int>& finished();

    NpcProgressBar();

    void progressStart(std::string_view text = {});
    void progressEnd();

private:
    void initView() override;
    void step();
    void setBarWidth(float width);

    int count_ = 1;
};

class LevelUpTips final : public BaseTip {
public:
    LevelUpTips() : BaseTip("LevelUpTips", Outside::ClosesOnRelease) {}

    void update();  // fills in the own player's numbers
    void close() override;

private:
    using Node::update;
    void initView() override;
};

class StoryTaskReward final : public BaseTip {
public:
    explicit StoryTaskReward(int taskId = 0) : BaseTip("StoryTaskReward"), taskId_(taskId) {}

    void update(int taskId);
    void reset();
    void setItemCount(int slot, int itemId, int64_t count);  // slots count from 1

private:
    using Node::update;
    void initView() override { update(taskId_); }

    int taskId_;
};

// A team dungeon's result: 0 is a defeat.
class ZdfbResult final : public BaseTip {
public:
    explicit ZdfbResult(int result = 0) : BaseTip("ZdfbResult"), result_(result) {}

private:
    void initView() override;

    int result_;
};

// A team dungeon's entry.
class zdfb_tips final : public BaseTip {
public:
    zdfb_tips(int dungeon, int difficulty) : BaseTip("zdfb_tips"), dungeon_(dungeon), difficulty_(difficulty) {}

    void initDataView(int dungeon, int difficulty);
    void updateRewards(std::span<const int> idsAndCounts);

private:
    void initView() override { initDataView(dungeon_, difficulty_); }

    int dungeon_, difficulty_;
};

}  // namespace vuro
