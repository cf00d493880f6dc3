#pragma once

#include "ui/tips/BaseTip.h"

// Units that only show something.
namespace vuro {

// An item, beside the touched point. The set-up fails for an unknown one.
class TaskTip final : public BaseTip {
public:
    struct Data {
        int itemid = 0;
        std::optional<int> day;  // of the monthly sign-in that gives it
        std::optional<int> itemQuality;
    };

    explicit TaskTip(std::optional<Data> data = {}) : BaseTip("TaskTip"), data_(data) {}

    void update(const Data& data);
    bool standsAtTouch() const override { return true; }

private:
    using Node::update;
    void initView() override;

    std::optional<Data> data_;
    Weak<Node> item_;
};

// A monster, likewise.
class MonTip final : public BaseTip {
public:
    explicit MonTip(std::optional<int> monid = {}) : BaseTip("MonTip"), monid_(monid) {}

    void update(int monid);
    bool standsAtTouch() const override { return true; }

private:
    using Node::update;
    void initView() override;

    std::optional<int> monid_;
    Weak<Node> mon_;
};

class VitalityTips final : public BaseTip {
public:
    VitalityTips() : BaseTip("VitalityTips") {}

    void initDataView();
};

// A text on a background of its size.
class TipsContent final : public BaseTip {
public:
    explicit TipsContent(std::string text) : BaseTip("TipsContent"), text_(std::move(text)) {}

    void setColor(Color color);

private:
    void initView() override;

    std::string text_;
};

class TipsLabel final : public BaseTip {
public:
    explicit TipsLabel(std::string text) : BaseTip("TipsLabel"), text_(std::move(text)) {}

private:
    void initView() override { setChildText("Panel_1__label", text_); }

    std::string text_;
};

// Stays until its button is pressed.
class TipsErrorLog final : public BaseTip {
public:
    explicit TipsErrorLog(std::string text);

    void addText(std::string_view line);  // on top
    void close() override;

private:
    void initView() override { setChildText("txt", text_); }

    std::string text_;
};

class TestTip final : public BaseTip {
public:
    TestTip() : BaseTip("TestTip") {}
};

// A hint of the mission screen.
class MissionHint : public BaseTip {
public:
    void initData(float x, float y);  // beside this design point

protected:
    explicit MissionHint(std::string name) : BaseTip(std::move(name), Outside::ClosesOnRelease) {}
};

class MissionTips final : public MissionHint {
public:
    explicit MissionTips(std::string taskName) : MissionHint("MissionTips"), taskName_(std::move(taskName)) {}

private:
    void initView() override;

    std::string taskName_;
};

class MissionHideBossTips final : public MissionHint {
public:
    explicit MissionHideBossTips(int missionIndex) : MissionHint("MissionHideBossTips"), missionIndex_(missionIndex) {}

private:
    void initView() override;

    int missionIndex_;
};

}  // namespace vuro
