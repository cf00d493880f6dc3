#pragma once

#include "features/chat/input/ChatComposer.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Offers emoticons, bubbles, earlier lines, items, pets and market listings to the line that is being written.
class FacePanel final : public Page<FacePanel> {
public:
    enum InputType { faceInputType = 1, historyInputType };
    using Callback = std::function<void(int inputType, const Value& value)>;

    FacePanel();

    void showFor(ChatComposer& composer);
    bool serves(const ChatComposer& composer) const { return composer_ == &composer; }
    // For a screen without a composer, which gets emoticons and earlier lines only. `kind` is its name for the log.
    void showUI(const std::string& kind, Callback callBackBySelec);

    void updateConsignmentListPanel(bool filled);

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void resetPosition();
    void arrangeButtons();
    void selectTab(std::string_view tab);
    Node& emptyList();
    void drawFaces();
    void drawBubbles();
    void drawHistory();
    void drawItems();
    void drawPets();
    void show(const ChatShowRecord& record);

    Weak<ChatComposer> composer_;
    Callback callBackBySelec_;
    std::string_view curSelectedBtn_ = "faceBtn";
    int selectedFace_ = -1;
};

}  // namespace vuro
