#pragma once

#include <string_view>

#include "engine/widget/RichText2.h"

// How screens make rich text. The widgets come laid out and anchored at their lower left; a height of 0 follows the
// text, and the width in use is width() - getLeftSpaceWidth().
namespace vuro {

class ScrollView;

struct LineSpace {
    float extra = 0;
};

// These take tags: convert hash codes and run headers first (RichMarkup.h). The last two drop carriage returns.
Ref<RichText2> CreateRichItemEx(float width, float height, std::string_view text, float size, LineSpace vspace = {});
Ref<RichText2> CreateRichItem(float width, float height, std::string_view text, LineSpace vspace = {});  // size 24
Ref<RichText2> CreateRichItem2(float width, float height, std::string_view text, float size = 24,
                               LineSpace vspace = {});

// Converts the text and adds it to a scroll view or any other node, at size 24. The units of `align` place it across
// (0 left, 1 centre, 2 right), the tens down (0 top, 1 middle, 2 bottom).
RichText2* CreateRichItemInScrollView(Node* view, std::string_view text, int align = 0, LineSpace vspace = {});

// These convert the text and put it in place of all that the node held, at the top, in the body colour at size 20.
void SetPanelRichText(Node* panel, std::string_view text);
void SetScrollViewRichText(ScrollView* view, std::string_view text);

// A rich text with a background as wide as what is written, which is placed and touched in its stead. The caller adds
// both to their parents.
class RichItemNode : public RichText2 {
public:
    RichItemNode(float width, float height, std::string_view text, float size = 30, LineSpace vspace = {});

    void setPosition(Vec2 position) { bgLayer->setPosition(position); }
    void addTouchEventListener(TouchHandler handler) { bgLayer->onTouch(std::move(handler)); }
    void setTouchEnabled(bool on) { bgLayer->setTouchEnabled(on); }

    const Ref<Widget> bgLayer;
};

// Puts a sample of what rich text can show on the parent.
RichText2* createRichtext(Node& parent);

}  // namespace vuro
