#include "features/npc/NpcTalkUI.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "config/world/roles/RoleShapeConf.h"
#include "core/audio/AudioMananger.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText2.h"
#include "features/npc/NpcFuncData.h"
#include "features/npc/NpcTasks.h"
#include "network/NetSend.h"
#include "ui/figure/Enlargement.h"
#include "ui/figure/Figure.h"
#include "ui/kit/FittedText.h"
#include "ui/page/FloatingPages.h"
#include "ui/page/PageSounds.h"
#include "ui/page/PutsAway.h"
#include "ui/text/RichMarkup.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr size_t kMostOptions = 20;
constexpr float kOptionsInView = 5.5f;  // half a row shows that the list goes on
constexpr float kOptionGap = 6, kCaptionMargin = 14;
constexpr int kVeilOpacity = 60;
constexpr float kPortraitScale = 2.2f, kPortraitAngle = 20;
constexpr float kTextSize = 24, kSmallestTextSize = 14, kTextRoom = 116;

void fitText(RichText2& speech, std::string_view markup) {
    for (float size = kTextSize; size >= kSmallestTextSize; size -= 2) {
        speech.setDefaultFontSize(size);
        speech.setText(markup);
        if (speech.height() <= kTextRoom) return;
    }
}

// Null for a body that has no such portrait.
Ref<Node> makeShapePortrait(int shapeId) {
    const RoleShapeRow* const row = RoleShapeConf::getInfo(shapeId);
    if (!row) return nullptr;
    const std::string stem(row->spinePath);
    const auto skeleton = KMAnimationSpine::createWithJsonFile(stem + ".json", stem + ".atlas");
    if (!skeleton) return nullptr;
    skeleton->setPosition(row->npctalkOffX, row->npctalkOffY);
    skeleton->setScale(row->npctalkScale);
    if (row->spineSpeed > 0) skeleton->setSpeed(row->spineSpeed);
    skeleton->setAnimation("animation", true);
    return skeleton;
}

void chooseTask(NpcTaskEntry entry) {
    if (entry.type != NpcTaskEntry::Type::HandIn) return NpcTasks::showStoryTalk(entry.taskId);
    if (!NpcTasks::handIn(entry.taskId)) NpcTasks::commit(entry.taskId);
}

}  // namespace

void NpcTalkUI::AfterCreate() {
    moveToUpperLayer(*this);
    SetWindowPos(g_UIPOSTYPE_BOTTOM);
    AddMask(false, kVeilOpacity);
    for (Widget* read : {mask(), &get("speech")}) {
        read->onClick([this] { dismiss(); });
        putsAway(*read);
    }
    watch(MapManager::events().loaded, [this] { Close(); });

    AudioMananger::Played voice;
    if (const int sound = std::exchange(soundId_, std::nullopt).value_or(0); sound > 0) {
        voice = AudioMananger::getInstance().playEffect(sound);
    }
    voice_ = voice.audioId;
    mSoundDuration = voice.duration;
    mBeginShowTime = Clock::monotonic();
}

void NpcTalkUI::BeforeClose() {
    dismissed_ = nullptr;
    options_.clear();
    if (voice_ >= 0) AudioMananger::getInstance().stopEffect(std::exchange(voice_, -1));
}

void NpcTalkUI::setInfo(std::string_view text, std::string_view name, int body, std::function<void()> dismissed) {
    if (!IsShow()) return;
    dismissed_ = std::move(dismissed);
    setText("txtName", name);
    fitText(get<RichText2>("txtTalk"), ToNewRichStr(text));
    showPortrait(body);
}

void NpcTalkUI::showLine(std::string_view text, std::string_view name, int body, int soundId) {
    setNpcTalkSoundId(soundId);
    if (Show()) setInfo(text, name, body);
}

void NpcTalkUI::showPortrait(int body) {
    Widget& stand = get("portrait");
    Widget& shapeOrigin = get("shapeOrigin");
    stand.removeChildren();
    shapeOrigin.removeChildren();
    if (body <= 0) return;
    if (const Ref<Node> shape = makeShapePortrait(body)) {
        shapeOrigin.add(shape);
        return;
    }
    Figure* figure = stand.add(makeFigure(FigureLook::ofRole(body)));
    if (!figure) return;
    figure->setPosition(stand.width() / 2, 0);
    figure->setScale(kPortraitScale / screenEnlargementOf(body));
    figure->setFaceAngle(kPortraitAngle);
}

void NpcTalkUI::setBtn() {
    if (!IsShow()) return;
    auto& list = get<ListView>("Panel_bg");
    list.clear();
    options_.clear();
    list.setGap(kOptionGap);
    const NpcMenu& menu = NpcFuncData::data();
    if (const auto task = menu.mainTask) {
        addOption(NpcTasks::nameOf(*task), "task", [task] { NpcTasks::showStoryTalk(*task); });
    }
    for (const NpcTaskEntry& entry : menu.tasks) {
        const bool done = entry.type == NpcTaskEntry::Type::HandIn;
        addOption(NpcTasks::nameOf(entry.taskId), done ? "handIn" : "task", [entry] { chooseTask(entry); });
    }
    for (const NpcService& service : menu.services) {
        if (service.function == "close") {
            addOption(service.label, "leave", [] {});
            continue;
        }
        addOption(service.label, "service", [function = service.function, npc = ObjectManager::cashTalkToNpcOid] {
            NetSendScript(function, Value::table({{"oid", npc}}));
        });
    }

    const float rows = std::min(static_cast<float>(list.entries().size()), kOptionsInView);
    list.setVisible(rows > 0);
    if (rows > 0) list.setSize({list.width(), rows * (get("option").height() + kOptionGap) - kOptionGap});
    list.refresh();
}

void NpcTalkUI::addOption(std::string_view label, std::string_view sign, std::function<void()> chosen) {
    auto& list = get<ListView>("Panel_bg");
    const size_t number = list.entries().size() + 1;
    if (number > kMostOptions) return;
    const Ref<Node> row = get("option").clone();
    row->setName(valueToString("btnindex", number));
    row->setVisible(true);
    Widget& caption = *row->find<Widget>("txtBtn");
    setTextWithin(caption, label, row->width() - caption.position().x - kCaptionMargin);
    row->find<ImageView>("imgSign")->load(valueToString("npc/", sign, ".png"));
    options_.push_back({std::string(label), std::move(chosen)});
    row->find<Widget>("btnSel")->onClick([this, option = options_.back()] { choose(option); });
    list.append(row);
}

void NpcTalkUI::choose(Option option) {
    PlayDefSound();
    dismiss();
    option.chosen();
}

bool NpcTalkUI::answer(std::string_view wanted) {
    if (options_.empty()) {
        Close();
        return true;
    }
    const auto option = std::ranges::find_if(options_, [&](const Option& each) {
        return options_.size() == 1 || (!wanted.empty() && each.label.find(wanted) != std::string::npos);
    });
    if (option == options_.end()) return false;
    choose(*option);
    return true;
}

void NpcTalkUI::dismiss() {
    const auto dismissed = std::exchange(dismissed_, nullptr);
    Close();
    if (dismissed) dismissed();
}

void NpcTalkUI::showSample() {
    constexpr int kGuide = 140052;
    NpcFuncData::reset();
    NpcFuncData::pushTasks(kGuide, {{30010, NpcTaskEntry::Type::Offered}, {30001, NpcTaskEntry::Type::HandIn}});
    NpcFuncData::pushServices(kGuide, {{"送我去昆仑山", "c2s_npc_go_kunlun"}, {"告辞", "close"}});
    NpcFuncData::showNpcUIData(
        {.npcId = kGuide, .text = "少侠想去哪里？#red昆仑山</color>上近来妖物出没，可要多加小心。"});
}

}  // namespace vuro
