#pragma once

#include <deque>

#include "ui/notice/TipsLayer.h"

namespace vuro {

// A column of floating messages, shown in batches.
class MessageChannel final : public Node {
public:
    enum class Kind { Middle, Left };
    struct Message {
        Ref<Node> node;
        Size room;
    };

    // With a width, the background fits what is written.
    static Message build(Kind kind, std::string_view text, std::optional<float> width = {});

    explicit MessageChannel(Kind kind) : kind_(kind) {}

    void show(std::string_view text, const NoticeOptions& options, bool aside = false);
    void start(const NoticeOptions& options);  // its times hold until the queue has run empty
    void pause();
    void setAside();   // news, also on screen, and what a pause holds back wait on alone, until …
    void bringBack();  // … this call
    void dropFightNews();
    void forgetWaiting();
    bool takeBack(std::string_view text);  // false: it doesn't wait any more

private:
    struct Waiting {
        std::string text;
        bool ofFight, isNews;
    };

    void stop();
    void showBatch(double holdSeconds);
    void addTipMsg(const Message& message, float y, double delay, double holdSeconds);

    Kind kind_;
    std::deque<Waiting> msgList_, aside_;
    bool isRunAction_ = false;  // or paused
};

}  // namespace vuro
