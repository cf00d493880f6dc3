/*
 * Small trials of rich text, the emoticon grid and string cutting. TestRichText and ShowEmotePanel
 * build widgets, attach them to the scene and log what is touched; runStringTrial works on fixed
 * texts and prints to the console. They share no changing state, so they can be run in any order.
 */
#include "features/offline/Demos.h"

#include <cstdio>

#include "base/Log.h"
#include "config/rewards/FaceConf.h"
#include "engine/widget/Panel.h"
#include "ui/list/GridList.h"
#include "ui/scene/GameScene.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr char kSample[] = R"(</size><link="abcd">以下是阴影字<shadow><color=0xFF0000>绿色字体)"
                           R"(<img="newui/home/btnAward.png"><em4="89,8,0.2,1001,1"></link>)";
// The same number stands in the sample's em4 item, which lets the link handler find that emoticon.
constexpr Node::Tag kEmoticonTag = 1001;
constexpr int kFaceLimit = 80, kTextOrder = 100000, kGridOrder = 10000;
constexpr float kTextWidth = 380;
constexpr int kGridRows = 4, kGridColumns = 10;
constexpr float kCellSide = 48;

void fillEmoteCell(TableViewCell& cell, int /*row*/, int index, int column) {
    const FaceConf::Row* const face = FaceConf::getDataByIndex(index);
    if (!face) return;
    Panel* const holder = cell.add(make<Panel>(Size(24, 24)));
    // Columns count from 1, so the first lies at x 10 and the second at 58.
    holder->setPosition(static_cast<float>(column - 1) * kCellSide + 10, 15);
    holder->add(CreateRichItem(kCellSide, 0,
                               valueToString("<em4=\"", index, ",", face->frameNumber, ",", face->frameRate, "\">")));
}

}  // namespace

void TestRichText(Node& parent, const std::optional<std::string>& markup) {
    const Ref<RichText2> text = CreateRichItem(kTextWidth, 0, ToNewRichStr(markup.value_or(kSample), kFaceLimit), {10});
    const Size size(kTextWidth - text->getLeftSpaceWidth() + 10, text->height() + 20);
    Panel* const panel = parent.add(make<Panel>(size, Color{0, 55, 55}), kTextOrder, "TestRichText");
    panel->setAnchor({0, 1});
    // With the anchor at y 1 and a height of 20 more than the text's, the panel reaches from y 180
    // to 200 plus the text height.
    panel->setPosition(0, 200 + text->height());
    panel->add(text)->setPosition(5, 5);

    cclog("_richText test!");
    panel->onTouch([](Widget&, TouchPhase) { cclog("OnTouchRichText"); });
    // The text owns this handler, so a Ref to it in here would keep it alive for ever. The shared
    // flag lets a constant lambda toggle it, and copies of the handler see the same value; the
    // first click on a link passes true.
    text->onLink([widget = text.get(), runs = std::make_shared<bool>()](Node::Tag tag, const std::string& link) {
        cclogex("ClickLink = ", link);
        cclogex("tag =", tag);
        if (!widget->getSpriteFromTag(kEmoticonTag)) return;
        cclog("vvvvvvvvvv");
        widget->runActionByTag(kEmoticonTag, *runs = !*runs);
    });
}

void ShowEmotePanel() {
    TableViewWrap* const grid = InitMTV(
        sceneLayer(Layer::WinLayer), kFaceLimit - 1, kGridRows, kGridColumns, kCellSide, kCellSide,
        [](TableViewCell&, Vec2, int index) { cclogf("fnSelected idx = %d", index); }, fillEmoteCell);
    grid->setName("EmotePanel");
    // Ten columns of 48 need 480, more than this width; four rows need 192 and fit the height.
    grid->setViewSize({400, 200});
    grid->jumpToTop();
    grid->setPosition(200, 50);
    grid->setOrder(kGridOrder);
}

void runStringTrial() {
    const std::string src = "abc,def,ghi", element = "def";
    const size_t at = src.find(element);
    // Here `at` is 4: "abc" and ",ghi" join to "abc,ghi". The comma before the element goes with
    // it, so the element must not be the first.
    const std::string key = src.substr(0, at - 1) + src.substr(at + element.size());
    std::printf("pos:%zu\nlen:%zu\nkey:%s\n", at + 1, element.size(), key.c_str());
}

}  // namespace vuro
