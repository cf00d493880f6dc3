#include "engine/widget/EditBox.h"

#include "base/Utf8.h"
#include "engine/Director.h"
#include "engine/render/Display.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {

constexpr size_t kLongestLine = 2000;
constexpr float kSideMargin = 12, kCaretWidth = 2;
constexpr double kBlinkSeconds = 1;

std::string oneLine(std::string_view text) {
    std::string line = utf8::repaired(text);
    std::erase_if(line, [](unsigned char byte) { return byte < ' ' || byte == 0x7F; });
    return line;
}

size_t boundaryBefore(std::string_view text, size_t at) { return at == 0 ? 0 : utf8::firstBytes(text, at - 1).size(); }

size_t boundaryAfter(std::string_view text, size_t at) {
    if (at < text.size()) utf8::next(text, at);
    return at;
}

}  // namespace

EditBox::EditBox(Size size) : Panel(size) {
    setAnchor({0.5, 0.5});
    setTouchEnabled(true);
    makeParts();
}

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
    arrange();
}

void EditBox::takePlaceOf(Node& field) {
    setSize(field.size());
    setAnchor(field.anchor());
    setPosition(field.position());
    setName(field.name());
    setTag(field.tag());
    if (Node* parent = field.parent()) parent->add(shared_from_this(), field.order());
    field.remove();
}

size_t EditBox::limit() const { return settings_.maxLength > 0 ? settings_.maxLength : kLongestLine; }

void EditBox::setText(std::string_view text) {
    text_ = std::string(utf8::firstCharacters(oneLine(text), limit()));
    caret_ = text_.size();
    composition_.clear();
    arrange();
}

void EditBox::setMaxLength(size_t characters) {
    settings_.maxLength = characters;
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
    if (!isInScene()) return;
    open_ = true;
    caret_ = text_.size();
    Director::setFocus(this);
    if (Display* display = Director::display()) display->setTextInput(true, worldBox());
    outsideTouch_ = Director::events().touchBegan.subscribe([this](Vec2 point) {
        if (!contains(point)) close();
    });
    setUpdating(true);
    arrange();
    raise(EditEvent::Began);
}

void EditBox::finish(bool byKey) {
    if (!open_) return;
    releaseKeyboard();
    raise(EditEvent::Ended);
    if (isInScene()) raise(EditEvent::Return, byKey);
}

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
    if (const auto handler = handler_) guarded("an edit box", [&] { handler(event, byKey); });
}

void EditBox::handleTouch(TouchPhase phase, Touch& touch) {
    if (phase != TouchPhase::Ended) return;
    open_ ? moveCaretTo(touch.location) : open();
}

void EditBox::moveCaretTo(Vec2 windowPoint) {
    if (!composition_.empty()) return;
    const std::string line = shown(text_);
    const size_t bytes = offsetAt(line, settings_.fontSize, line_->toLocal(windowPoint).x + shift_);
    caret_ = utf8::firstCharacters(text_, utf8::length(std::string_view(line).substr(0, bytes))).size();
    arrange();
}

bool EditBox::onInput(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (!open_ || event.kind == Kind::Wheel) return false;
    if (event.kind == Kind::Text) insert(event.text);
    if (event.kind == Kind::Composition) composition_ = oneLine(event.text);
    if (event.kind == Kind::KeyPressed && composition_.empty()) pressKey(event.key);
    arrange();
    return true;
}

void EditBox::pressKey(Key key) {
    switch (key) {
        case Key::Enter: return finish(true);
        case Key::Escape: return close();
        case Key::Tab:
            if (next_) close();
            if (next_) next_->open();
            return;
        case Key::Backspace: return erase(boundaryBefore(text_, caret_), caret_);
        case Key::Delete: return erase(caret_, boundaryAfter(text_, caret_));
        case Key::Paste: return insert(Director::display() ? Director::display()->clipboardText() : "");
        case Key::Left: caret_ = boundaryBefore(text_, caret_); break;
        case Key::Right: caret_ = boundaryAfter(text_, caret_); break;
        case Key::Home: caret_ = 0; break;
        case Key::End: caret_ = text_.size(); break;
        default: break;
    }
}

void EditBox::insert(std::string_view typed) {
    composition_.clear();
    const std::string fitting(utf8::firstCharacters(oneLine(typed), limit() - utf8::length(text_)));
    if (fitting.empty()) return;
    text_.insert(caret_, fitting);
    caret_ += fitting.size();
    raise(EditEvent::Changed);
}

void EditBox::erase(size_t from, size_t to) {
    if (from == to) return;
    text_.erase(from, to - from);
    caret_ = from;
    raise(EditEvent::Changed);
}

void EditBox::update(double delta) {
    if (!isOnScreen() || !isEnabled() || Director::focus() != this) return close();
    blinkTime_ = std::fmod(blinkTime_ + delta, kBlinkSeconds);
    caretMark_->setVisible(blinkTime_ < kBlinkSeconds / 2);
}

std::string EditBox::shown(std::string_view text) const {
    return settings_.password ? std::string(utf8::length(text), '*') : std::string(text);
}

void EditBox::arrange() {
    const float fontSize = settings_.fontSize, room = std::max(0.f, width() - 2 * kSideMargin);
    const std::string before = shown(text_.substr(0, caret_)), unfinished = shown(composition_);
    const std::string line = before + unfinished + shown(text_.substr(caret_));
    label_->setFontSize(fontSize);
    label_->setText(line.empty() ? settings_.placeholder : line);
    label_->setColor(line.empty() ? settings_.placeholderColor : settings_.textColor);

    const float start = Font::width(before, fontSize), caretX = start + Font::width(unfinished, fontSize);
    const float overhang = std::max(0.f, Font::width(line, fontSize) + kCaretWidth - room);
    shift_ = open_ ? std::min({std::max(shift_, caretX + kCaretWidth - room), caretX, overhang}) : 0;

    const float bottom = (height() - fontSize) / 2 - 2;
    line_->setPosition(kSideMargin, 0);
    line_->setSize({room, height()});
    label_->setPosition(-shift_, height() / 2);
    caretMark_->setPosition(caretX - shift_, bottom);
    caretMark_->setSize({kCaretWidth, fontSize + 4});
    underline_->setPosition(start - shift_, bottom);
    underline_->setSize({caretX - start, 1});
    for (Panel* mark : {caretMark_, underline_}) {
        mark->setColor(settings_.textColor);
        mark->setVisible(open_);
    }
    blinkTime_ = 0;
}

}  // namespace vuro
