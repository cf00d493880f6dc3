#pragma once

#include "engine/Input.h"
#include "engine/widget/Panel.h"

namespace vuro {

class Label;

enum class EditEvent { Began, Changed, Ended, Return };

// One line of typed text. A tap opens it; Enter, Escape or a touch outside closes it. Anchor: centre.
// A drag, a double tap and the usual keys select, copy, cut and paste; a password is never copied.
// `makeStyled<EditBox>("edit")` (Layout.h) gives one in the look of the windows.
class EditBox : public Panel {
public:
    // Closing raises Ended, then Return; `byKey` tells whether Enter did it. A box that leaves the scene raises
    // nothing.
    using Handler = std::function<void(EditEvent event, bool byKey)>;

    explicit EditBox(Size size = {});
    EditBox(const EditBox& other);

    void onEdit(Handler handler) { handler_ = std::move(handler); }

    void setText(std::string_view text) override;  // cut to the limit; raises no event
    std::string text() const override { return text_; }
    void setMaxLength(size_t characters);  // 0: as much as any line may hold
    void setPassword(bool on);
    void setPlaceholder(std::string_view text);
    void setFontSize(float size);
    void setTextColor(Color color);
    void setPlaceholderColor(Color color);

    void setNextOnTab(EditBox* next) { next_ = next; }

    void open();  // only in the scene
    void selectAll();
    void close() { finish(false); }
    bool isOpen() const { return open_; }

    void setSize(Size size) override;
    bool keepsDrag() const override { return open_ && isPressed(); }

protected:
    Ref<Node> cloneSelf() const override;
    void handleTouch(TouchPhase phase, Touch& touch) override;
    bool onInput(const InputEvent& event) override;
    void update(double delta) override;
    void onLeaveScene() override;

private:
    struct Settings {
        std::string placeholder;
        size_t maxLength = 0;
        float fontSize = 22;
        Color textColor = kWhite, placeholderColor = Color::rgb(0x999999);
        bool password = false;
    };

    void makeParts();
    size_t limit() const;
    std::string shown(std::string_view text) const;
    void pressKey(Key key, std::string_view held);
    void moveCaret(size_t to, bool selecting);
    std::pair<size_t, size_t> selection() const { return std::minmax(anchor_, caret_); }
    bool copySelection();
    void insert(std::string_view typed);
    void erase(size_t from, size_t to);
    void moveCaretTo(Vec2 windowPoint, bool selecting);
    void finish(bool byKey);
    void releaseKeyboard();
    void raise(EditEvent event, bool byKey = false);
    void arrange();

    Settings settings_;
    Handler handler_;
    Weak<EditBox> next_;
    std::string text_, composition_;
    size_t caret_ = 0, anchor_ = 0;  // in bytes; what lies between them is selected
    float shift_ = 0;                // of a text that is longer than the box
    double blinkTime_ = 0;
    std::optional<double> lastTap_;
    bool open_ = false;
    Subscription outsideTouch_;
    Node* line_ = nullptr;
    Label* label_ = nullptr;
    Panel *caretMark_ = nullptr, *underline_ = nullptr, *selectionMark_ = nullptr;
};

}  // namespace vuro
