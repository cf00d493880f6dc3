/*
 * Edits one line of UTF-8 text, held in text_ with caret_ and anchor_ as byte offsets on character
 * boundaries. Once open has taken the focus, onInput passes typed text, unfinished input-method
 * text and keys on to insert, erase and moveCaret, and arrange lays out the result. finish commits
 * what is unfinished, gives the keyboard back and raises the closing events. Handlers run in the
 * midst of these steps and may close the box or take it out of the scene, which is why some
 * conditions are tested twice.
 */
#include "engine/widget/EditBox.h"

#include "base/Clock.h"
#include "base/Utf8.h"
#include "engine/Director.h"
#include "engine/KeyChords.h"
#include "engine/render/Display.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {

// Counted in characters, not bytes, like the limit that setMaxLength gives.
constexpr size_t kLongestLine = 2000;
constexpr float kSideMargin = 12, kCaretWidth = 2;
constexpr double kBlinkSeconds = 1, kDoubleTapSeconds = 0.35;
constexpr Color kSelectionColor{60, 140, 220, 90};

std::string oneLine(std::string_view text) {
    std::string line = utf8::repaired(text);
    // Drops control bytes, so that a pasted "a\nb" becomes "ab". The byte must be unsigned: as a
    // negative char, each byte of a multi-byte character would compare below the space and be
    // lost.
    std::erase_if(line, [](unsigned char byte) { return byte < ' ' || byte == 0x7F; });
    return line;
}

// Asking for the whole characters within at - 1 bytes leaves out the one that ends at `at`, which
// gives the place where it starts.
size_t boundaryBefore(std::string_view text, size_t at) { return at == 0 ? 0 : utf8::firstBytes(text, at - 1).size(); }

size_t boundaryAfter(std::string_view text, size_t at) {
    if (at < text.size()) utf8::next(text, at);
    return at;
}

// Its candidates belong below the unfinished text.
void showInputMethod(const Node& text) {
    if (Display* display = Director::display()) display->setTextInput(true, text.worldBox());
}

}  // namespace

EditBox::EditBox(Size size) : Panel(size) {
    setAnchor({0.5, 0.5});
    setTouchEnabled(true);
    makeParts();
}

// The parts are built anew and the copy starts closed, without the other's selection, unfinished
// text or next box.
EditBox::EditBox(const EditBox& other)
    : Panel(other), settings_(other.settings_), handler_(other.handler_), text_(other.text_) {
    makeParts();
}

Ref<Node> EditBox::cloneSelf() const { return make<EditBox>(*this); }

void EditBox::makeParts() {
    line_ = addInner(make<Widget>(), 0);
    line_->setClipping(true);
    label_ = line_->add(make<Label>());
    label_->setAnchor({0, 0.5});
    caretMark_ = line_->add(make<Panel>());
    underline_ = line_->add(make<Panel>());
    selectionMark_ = line_->add(make<Panel>(Size(), kSelectionColor));
    // Must come last, since arrange uses all the parts without checking them.
    arrange();
}

size_t EditBox::limit() const { return settings_.maxLength > 0 ? settings_.maxLength : kLongestLine; }

void EditBox::setText(std::string_view text) {
    text_ = std::string(utf8::firstCharacters(oneLine(text), limit()));
    // The caret has to be moved before arrange, where substr would throw for an offset beyond a
    // text that has become shorter.
    moveCaret(text_.size(), false);
    composition_.clear();
    arrange();
}

void EditBox::setMaxLength(size_t characters) {
    settings_.maxLength = characters;
    // Cuts the present text to the new limit. setText builds its result in a separate string
    // first, so passing text_ itself does no harm.
    setText(text_);
}

void EditBox::setPassword(bool on) {
    settings_.password = on;
    arrange();
}

void EditBox::setPlaceholder(std::string_view text) {
    settings_.placeholder = text;
    arrange();
}

void EditBox::setFontSize(float size) {
    settings_.fontSize = size;
    arrange();
}

void EditBox::setTextColor(Color color) {
    settings_.textColor = color;
    arrange();
}

void EditBox::setPlaceholderColor(Color color) {
    settings_.placeholderColor = color;
    arrange();
}

void EditBox::setSize(Size size) {
    Panel::setSize(size);
    arrange();
}

void EditBox::open() {
    if (open_ || !isInScene()) return;
    if (auto* other = dynamic_cast<EditBox*>(Director::focus())) other->close();
    // Closing the other box runs its handler, which may have taken this one out of the scene.
    if (!isInScene()) return;
    // Set ahead of arrange, which shows the caret only in an open box, and of Began, whose handler
    // may ask isOpen.
    open_ = true;
    moveCaret(text_.size(), false);
    Director::setFocus(this);
    outsideTouch_ = Director::events().touchBegan.subscribe([this](Vec2 point) {
        if (!contains(point)) close();
    });
    setUpdating(true);
    arrange();
    showInputMethod(*underline_);
    raise(EditEvent::Began);
}

void EditBox::finish(bool byKey) {
    if (!open_) return;
    // insert clears composition_ before it reads its argument, so the text is moved out first; the
    // temporary lives until the call is over.
    insert(std::exchange(composition_, {}));  // a tap elsewhere takes it as it stands
    // The Changed event from insert may have led its handler to close the box; going on would
    // raise Ended twice.
    if (!open_) return;
    releaseKeyboard();
    raise(EditEvent::Ended);
    // Return is left out if the handler of Ended has taken the box out of the scene.
    if (isInScene()) raise(EditEvent::Return, byKey);
}

// Closes without raising events, which is all that leaving the scene needs. The focus is given up
// only if it is still here, so that a box which has taken it meanwhile keeps it.
void EditBox::releaseKeyboard() {
    open_ = false;
    composition_.clear();
    outsideTouch_.cancel();
    setUpdating(false);
    if (Director::focus() == this) Director::setFocus(nullptr);
    if (Display* display = Director::display()) display->setTextInput(false);
    arrange();
}

void EditBox::onLeaveScene() {
    Panel::onLeaveScene();
    if (open_) releaseKeyboard();
}

void EditBox::raise(EditEvent event, bool byKey) {
    // Works on a copy, so that the handler may call onEdit while it runs.
    if (const auto handler = handler_) guarded("an edit box", [&] { handler(event, byKey); });
}

void EditBox::handleTouch(TouchPhase phase, Touch& touch) {
    if (open_ && (phase == TouchPhase::Began || phase == TouchPhase::Moved))
        moveCaretTo(touch.location, phase == TouchPhase::Moved);
    if (phase != TouchPhase::Ended) return;
    const auto before = std::exchange(lastTap_, Clock::monotonic());
    if (!open_) return open();
    // Taps that end at 10.0 and 10.3 seconds select everything, at 10.0 and 10.4 they don't. The
    // tap that opened the box counts as the first. A selection just made by dragging is kept.
    if (!before || *lastTap_ - *before > kDoubleTapSeconds || anchor_ != caret_ || !composition_.empty()) return;
    selectAll();
}

void EditBox::selectAll() {
    anchor_ = 0, caret_ = text_.size();
    arrange();
}

void EditBox::moveCaretTo(Vec2 windowPoint, bool selecting) {
    // The line on screen then holds unfinished text that text_ lacks, so offsets in the two
    // wouldn't match.
    if (!composition_.empty()) return;
    const std::string line = shown(text_);
    const size_t bytes = offsetAt(line, settings_.fontSize, line_->toLocal(windowPoint).x + shift_);
    // Goes by characters because a password shows one-byte stars. For "éa", shown as "**", a touch
    // after the first star is at byte 1, hence one character, hence byte 2 of text_.
    moveCaret(utf8::firstCharacters(text_, utf8::length(std::string_view(line).substr(0, bytes))).size(), selecting);
    arrange();
}

void EditBox::moveCaret(size_t to, bool selecting) {
    caret_ = to;
    if (!selecting) anchor_ = to;
}

bool EditBox::onInput(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (!open_ || event.kind == Kind::Wheel) return false;
    if (event.kind == Kind::Text) insert(event.text);
    // Unfinished text replaces the selection as soon as there is some; an empty composition only
    // ends one and erases nothing.
    if (event.kind == Kind::Composition && !event.text.empty()) erase(selection().first, selection().second);
    if (event.kind == Kind::Composition) composition_ = oneLine(event.text);
    // While text is unfinished, keys don't edit text_ or close the box, though they still count as
    // handled.
    if (event.kind == Kind::KeyPressed && composition_.empty()) pressKey(event.key, event.text);
    arrange();
    return true;
}

void EditBox::pressKey(Key key, std::string_view held) {
    const auto [from, to] = selection();
    if (held == chord::kSelectAll) selectAll();
    if (held == chord::kCopy) copySelection();
    if (held == chord::kCut && copySelection()) erase(from, to);

    const bool selecting = held == chord::kSelecting, selected = from != to;
    // Measured after the chords above, as a cut has changed text_ and the caret.
    const size_t before = boundaryBefore(text_, caret_), after = boundaryAfter(text_, caret_);
    switch (key) {
        case Key::Enter: return finish(true);
        case Key::Escape: return close();
        case Key::Tab:
            if (next_) close();
            // Closing runs handlers that may destroy the next box, so the weak reference is asked
            // again.
            if (next_) next_->open();
            return;
        // Without a selection `from` and `to` are both the caret, and one end moves by a
        // character: here back to `before`, for Delete on to `after`.
        case Key::Backspace: return erase(selected ? from : before, to);
        case Key::Delete: return erase(from, selected ? to : after);
        case Key::Paste: return insert(Director::display() ? Director::display()->clipboardText() : "");
        case Key::Left: return moveCaret(selected && !selecting ? from : before, selecting);
        case Key::Right: return moveCaret(selected && !selecting ? to : after, selecting);
        case Key::Home: return moveCaret(0, selecting);
        case Key::End: return moveCaret(text_.size(), selecting);
        default: break;
    }
}

bool EditBox::copySelection() {
    const auto [from, to] = selection();
    // The false result also keeps a cut from erasing what wasn't copied, such as a password.
    if (from == to || settings_.password || !Director::display()) return false;
    Director::display()->setClipboardText(text_.substr(from, to - from));
    return true;
}

void EditBox::insert(std::string_view typed) {
    composition_.clear();
    const auto [from, to] = selection();
    // The selected characters are about to go, so they count as room: with a limit of 10, a full
    // text and 3 selected, 3 new ones fit.
    const size_t room = limit() - utf8::length(text_) + utf8::length(std::string_view(text_).substr(from, to - from));
    const std::string fitting(utf8::firstCharacters(oneLine(typed), room));
    if (fitting.empty()) return;
    text_.replace(from, to - from, fitting);
    moveCaret(from + fitting.size(), false);
    raise(EditEvent::Changed);
}

void EditBox::erase(size_t from, size_t to) {
    if (from == to) return;
    text_.erase(from, to - from);
    moveCaret(from, false);
    raise(EditEvent::Changed);
}

void EditBox::update(double delta) {
    // Nothing notifies the box when it is hidden, disabled or loses the focus, so each update
    // looks for it.
    if (!isOnScreen() || !isEnabled() || Director::focus() != this) return close();
    showInputMethod(*underline_);  // the window may still slide into its place
    blinkTime_ = std::fmod(blinkTime_ + delta, kBlinkSeconds);
    caretMark_->setVisible(blinkTime_ < kBlinkSeconds / 2);
}

std::string EditBox::shown(std::string_view text) const {
    return settings_.password ? std::string(utf8::length(text), '*') : std::string(text);
}

void EditBox::arrange() {
    const float fontSize = settings_.fontSize, room = std::max(0.f, width() - 2 * kSideMargin);
    const std::string before = shown(text_.substr(0, caret_)), unfinished = shown(composition_);
    // Unfinished text is shown at the caret but stays out of text_ until insert takes it.
    const std::string line = before + unfinished + shown(text_.substr(caret_));
    label_->setFontSize(fontSize);
    label_->setText(line.empty() ? settings_.placeholder : line);
    label_->setColor(line.empty() ? settings_.placeholderColor : settings_.textColor);

    const float start = Font::width(before, fontSize), caretX = start + Font::width(unfinished, fontSize);
    const float overhang = std::max(0.f, Font::width(line, fontSize) + kCaretWidth - room);
    // Scrolls no further than the caret needs. With room 100, a line of 200 and the caret at 150,
    // shift_ goes from 0 to 52, and the caret ends at the right edge. Moved back to 30, the caret
    // pulls shift_ down to 30 and stands at the left edge. The overhang keeps shortened text from
    // leaving a gap on the right.
    shift_ = open_ ? std::min({std::max(shift_, caretX + kCaretWidth - room), caretX, overhang}) : 0;

    const float bottom = (height() - fontSize) / 2 - 2;
    line_->setPosition(kSideMargin, 0);
    line_->setSize({room, height()});
    label_->setPosition(-shift_, height() / 2);
    caretMark_->setPosition(caretX - shift_, bottom);
    caretMark_->setSize({kCaretWidth, fontSize + 4});
    underline_->setPosition(start - shift_, bottom);
    underline_->setSize({caretX - start, 1});
    const float anchorX = anchor_ == caret_ ? start : Font::width(shown(text_.substr(0, anchor_)), fontSize);
    selectionMark_->setPosition(std::min(start, anchorX) - shift_, bottom);
    selectionMark_->setSize({std::abs(start - anchorX), fontSize + 4});
    selectionMark_->setVisible(open_ && anchor_ != caret_);
    for (Panel* mark : {caretMark_, underline_}) {
        mark->setColor(settings_.textColor);
        mark->setVisible(open_);
    }
    // Restarts the blinking, so that the caret stays visible while someone types.
    blinkTime_ = 0;
}

}  // namespace vuro
