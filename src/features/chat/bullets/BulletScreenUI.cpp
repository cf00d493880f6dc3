#include "features/chat/bullets/BulletScreenUI.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "config/rewards/BulletScreenConf.h"
#include "config/words/FilterFontConf.h"
#include "core/constants/Screen.h"
#include "core/func/RichEscape.h"
#include "core/state/MyInfo.h"
#include "core/state/SafeArea.h"
#include "engine/widget/EditBox.h"
#include "network/NetSend.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr int kMulticolor = -1, kFontSize = 25, kLargestSize = 48, kOrder = 1000;
constexpr size_t kMostCharacters = 20, kMostBytes = 64, kMostFromServer = 1000;
constexpr double kTickSeconds = 0.01;
enum Request { kPost = 1, kFetch };

struct Swatch {
    int color;
    std::string_view name;
};
constexpr Swatch kSwatches[] = {{kMulticolor, "cai"}, {0xF913F1, "zi"},  {0xFFFFFF, "bai"},
                                {0x00FF00, "lv"},     {0x0000FF, "lan"}, {0xFFFF00, "huang"}};

std::string imageOf(const Swatch& swatch) { return valueToString("godui/chat/icon_", swatch.name, ".png"); }

}  // namespace

BulletScreenUI::BulletScreenUI() : Page("BulletScreenUI") {
    button("btnSend", [this] { send(); });
    button("btnShowScreen", [this] { switchShowScreen(true); });
    button("btnHideScreen", [this] { switchShowScreen(false); });
    button("ButtonColor", [this] { get("ListViewColor").setVisible(!isWidgetVisible("ListViewColor")); });
}

void BulletScreenUI::showBulletScreen(std::optional<int> storyId, std::optional<int> color) {
    if (mForceCloseBullet) return;
    if (mCloseBulletScreen || !storyId) return closeBulletScreen();
    cclogex("BulletScreenUI:showBulletScreen:", *storyId);
    mSceneId = *storyId;
    storyColor_ = color && std::ranges::count(kSwatches, *color, &Swatch::color) == 0 ? color : std::nullopt;
    mBeginTime = Clock::monotonic();
    if (!Show(&sceneLayer(Layer::WinLayer2))) return;
    NetSendScript("L_C2S_M_78", Value::table({{"code", kFetch}, {"id", mSceneId}}));
}

void BulletScreenUI::closeBulletScreen() {
    if (IsShow()) Close();
}

void BulletScreenUI::closeBullet(std::optional<int> code) {
    if (!code) return;
    const bool switchesOn = *code >= 101 && *code <= 199;
    if (switchesOn) mForceCloseBullet = false;
    const int mode = switchesOn ? *code - 100 : *code;
    mCloseBulletScreen = mode == 2;
    mCloseSendBullet = mode == 1 || mode == 2;
}

void BulletScreenUI::showSample() {
    mBeginTime = Clock::monotonic();
    if (!Show()) return;
    for (const char* text : {"前方高能#23", "姜子牙好帅", "第三次来看了", "这一段百看不厌#14"})
        addMsgInfo({text, 0, getRealColor(kMulticolor)});
    runScreenBullet();
    for (Node* label : lanes_->children()) label->setX(Random::real(0.2f, 0.8f) * lanes_->width());
}

void BulletScreenUI::AfterCreate() {
    RemoveMask();
    SetWindowPos(g_UIPOSTYPE_CENTER, false);
    bg()->setOrder(kOrder);
    Widget& onOff = get("PanelSwitch");
    onOff.setX(onOff.position().x - float(safeArea().g_RIGHT_EMPTY_WIDTH));
    lanes_ = get("PanelScreen").add(make<BulletLanes>(bg()->size()), 0, "lanes");
    get<EditBox>("inputField").onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) send();
    });
    addSwatches();
    switchShowScreen(mShowBulletScreen);
    mShowMsgList.clear();
    loadMsgInfoFromConfig();
    bg()->runAction(act::forever(act::sequence({act::delay(kTickSeconds), act::call([this] { runScreenBullet(); })})));
}

void BulletScreenUI::addSwatches() {
    const auto choose = [this](size_t index) {
        mSelClrIndex = index;
        get<Panel>("PanelBtnColor").setBackground(imageOf(kSwatches[index]));
        get("ListViewColor").setVisible(false);
    };
    for (size_t index = 0; index < std::size(kSwatches); ++index)
        button(valueToString("swatch_", kSwatches[index].name), [choose, index] { choose(index); });
    choose(mSelClrIndex);
}

void BulletScreenUI::switchShowScreen(bool show) {
    mShowBulletScreen = show;
    for (const char* part : {"PanelScreen", "PanelInput", "btnHideScreen"}) get(part).setVisible(show);
    get("btnShowScreen").setVisible(!show);
}

void BulletScreenUI::loadMsgInfoFromConfig() {
    for (const BulletScreenConf::Row* row : BulletScreenConf::getDataListBySceneId(mSceneId)) {
        if (Random::between(1, 1000) <= row->weight)
            addMsgInfo({std::string(row->strInfo), row->showTime, getRealColor(row->clrInfo), row->sizeInfo});
    }
}

// Other players wrote these: they keep their emoticons and nothing else.
void BulletScreenUI::procSvrProtocol(const Value& comments) {
    if (!IsShow()) return;
    for (const Value& entry : comments.items().first(std::min(comments.length(), kMostFromServer))) {
        const std::string text = entry["msg"].toText();
        const double position = entry["tmpos"].toNumber(-1);
        if (text.empty() || !(position >= 0)) continue;
        addMsgInfo({escapeChatText(utf8::firstBytes(text, kMostBytes)), position / 1000,
                    getRealColor(entry["msgclr"].toInt(getDefaultColor())),
                    std::clamp(entry["msgsize"].toInt(kFontSize), 0, kLargestSize),
                    entry["charid"].maybeInt64() == MyInfo.charid});
    }
}

void BulletScreenUI::addMsgInfo(BulletComment comment) {
    const auto later = std::ranges::lower_bound(mShowMsgList, comment.timePos, {}, &BulletComment::timePos);
    mShowMsgList.insert(later, std::move(comment));
}

void BulletScreenUI::runScreenBullet() {
    const auto later =
        std::ranges::upper_bound(mShowMsgList, Clock::monotonic() - mBeginTime, {}, &BulletComment::timePos);
    const std::vector<BulletComment> due(mShowMsgList.begin(), later);
    mShowMsgList.erase(mShowMsgList.begin(), later);
    lanes_->procScreenBullet(due);
}

void BulletScreenUI::send() {
    Widget& input = get("inputField");
    const std::string typed = input.text();
    if (mSceneId == 0 || trim(typed).empty()) return;
    const std::string_view fitting = utf8::firstBytes(utf8::firstCharacters(typed, kMostCharacters), kMostBytes);
    if (fitting != typed) return input.setText(fitting);

    const std::string text = FilterFontConf::replaceFilterByWordEx(typed);
    const auto position = static_cast<int64_t>((Clock::monotonic() - mBeginTime) * 1000);
    const int color = getRealColor(kSwatches[mSelClrIndex].color);
    if (!mCloseSendBullet) {
        const Value info = Value::table(
            {{"tmpos", position}, {"msg", text}, {"msgclr", color}, {"msgsize", kFontSize}, {"charid", MyInfo.charid}});
        NetSendScript("L_C2S_M_78", Value::table({{"code", kPost}, {"id", mSceneId}, {"info", info}}));
    }
    addMsgInfo({escapeChatText(text), static_cast<double>(position) / 1000, color, kFontSize, true});
    input.setText("");
}

int BulletScreenUI::getRealColor(int color) const {
    if (color != kMulticolor) return color;
    const int fixed = static_cast<int>(std::size(kSwatches));
    const int drawn = Random::between(1, storyColor_ ? fixed : fixed - 1);
    return drawn == fixed ? *storyColor_ : kSwatches[drawn].color;
}

int BulletScreenUI::getDefaultColor() const { return storyColor_.value_or(kSwatches[1].color); }

}  // namespace vuro
