#include "features/offline/viewer/localtestUI.h"

#include "base/Text.h"
#include "core/Settings.h"
#include "core/state/FightState.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/ListView.h"
#include "features/offline/localtest.h"
#include "world/Memory.h"
#include "world/map/extras/MapExtras.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

using namespace viewer;

namespace {

constexpr std::string_view kPanels[] = {"PanelMap", "Panel3DSprite", "PanelFightSprite"};
constexpr double kFineZoom = 1.05, kCoarseZoom = 1.2, kLeastZoom = 0.1, kGreatestZoom = 10;
constexpr double kReadoutSeconds = 0.1;
constexpr float kEntryFontSize = 20, kScrollBarRoom = 12;
constexpr int kDirections = 8;

template <class Entry, class Select>
void fillList(ListView* list, std::vector<Entry> entries, Select select) {
    if (!list) return;
    const Color plain = styleColor("light"), chosen = styleColor("lightGreen");
    list->clear();
    for (const Entry& entry : entries) {
        Label* const label = list->content().add(make<Label>(entry.text, kEntryFontSize, plain));
        label->setSize({list->width() - kScrollBarRoom, 0});
        label->setAlign(TextAlign::Left);
    }
    list->refresh();
    list->jumpToTop();
    list->onSelect([=, entries = std::move(entries)](size_t index, Node& touched) {
        for (Node* line : list->entries()) static_cast<Label*>(line)->setColor(line == &touched ? chosen : plain);
        select(entries[index]);
    });
}

void turn(BaseObject& avatar) { avatar.setFaceDir((avatar.m_iFaceDir + 1) % kDirections); }

}  // namespace

localtestUI::localtestUI() : Page("localtestUI") {
    setOverlay();
    setPartOfPlace();
    button("btnShowMap", [this] {
        if (togglePanel("PanelMap")) showBlocking();
    });
    button("btnShow3DSprite", [this] {
        if (togglePanel("Panel3DSprite")) btnLoadPlayerInfo();
    });
    button("btnShowFightSprite", [this] {
        if (togglePanel("PanelFightSprite")) btnLoadPlayerInfo();
    });
    button("btnSwitchMap", [this] { btnSwitchMap(); });
    avatarButton("btnSwitchBlock", [this](BaseObject& avatar) { btnSwitchBlock(avatar); });

    button("btnZoomLarger", [this] { zoom(kFineZoom); });
    button("btnZoomSmall", [this] { zoom(1 / kFineZoom); });
    button("btnZoomFightLarger", [this] { zoom(kCoarseZoom); });
    button("btnZoomFightSmall", [this] { zoom(1 / kCoarseZoom); });
    avatarButton("btnTurnFaceAngle", turn);
    avatarButton("btnTurnFaceFightAngle", turn);

    button("btnShowHP", [this] { btnShowHP(); });
    button("btnSetDefault", [this] { setHeightInfo(); });
    button("btnPlayEffect", [this] { btnSwitchEffectSprite(); });
    button("btnSwitchEffectSprite", [this] { btnSwitchEffectSprite(); });
    addToolButtons();
}

void localtestUI::avatarButton(std::string name, std::function<void(BaseObject&)> tool) {
    button(std::move(name), [tool = std::move(tool)] {
        if (BaseObject* const avatar = ObjectMng::getSelfObject()) tool(*avatar);
    });
}

void localtestUI::AfterCreate() {
    RemoveMask();
    m_selMapId = m_selObj3DId = m_selObj3DWeaponId = m_selObj3DHairId = m_FrameNumber = 0;
    m_selectPartType.reset();
    for (const std::string_view panel : kPanels) showChildUI(panel, false);
    initTextInput();
    loadMapList();
    load3DSpriteList();
    loadEffectSpriteList();
    initBodyPartType();
    setText("LabelZoomSize", "1.0");
    const auto update = [this] {
        showPosition();
        showChildUI("bar", !fightState().inFight);  // the gauge stands there
    };
    if (Node* const readout = GetChild("LabelPos"))
        readout->runAction(act::forever(act::sequence({act::delay(kReadoutSeconds), act::call(update)})));
}

bool localtestUI::togglePanel(std::string_view panel) {
    const bool show = !isChildUIVisible(panel);
    for (const std::string_view each : kPanels) showChildUI(each, show && each == panel);
    return show;
}

void localtestUI::loadMapList() {
    fillList(GetChild<ListView>("ListViewMap"), mapEntries(), [this](const MapEntry& entry) {
        m_selMapId = entry.mMapId;
        setText("LabelSelMap", entry.mMapName);
    });
}

void localtestUI::load3DSpriteList() {
    fillList(GetChild<ListView>("ListView3DSprite"), bodyEntries(), [this](const BodyEntry& entry) {
        m_selObj3DId = entry.body;
        m_selObj3DWeaponId = entry.weapon;
        m_selObj3DHairId = entry.hair;
        setHeightInfo();
        setText("LabelSel3DSprite", entry.mObjName);
    });
}

void localtestUI::loadEffectSpriteList() {
    fillList(GetChild<ListView>("ListViewFightSprite"), effectEntries(), [this](const EffectEntry& entry) {
        m_selEffectId = entry.mObjId;
        setText("LabelSelEffectSprite", entry.mPath);
        setText("txtTips", entry.mTips);
    });
}

void localtestUI::initBodyPartType() {
    fillList(GetChild<ListView>("ListViewBodyPart"), partEntries(), [this](const PartEntry& entry) {
        m_selectPartType = entry.mTypeKey;
        setText("LabelSelBodyPart", entry.name);
    });
}

void localtestUI::loadActionList(int body) {
    fillList(GetChild<ListView>("ListViewAction"), actionEntries(body), [this](const ActionListEntry& entry) {
        m_selectAction = entry.text;
        m_selectActNum = entry.mFrameNum;
        setText("LabelSelAction", entry.text);
    });
}

void localtestUI::showPosition() {
    const BaseObject* const avatar = ObjectMng::getSelfObject();
    if (!avatar) return setText("LabelPos", "无操作对象");
    setText("LabelPos",
            valueToString("坐标：(", std::floor(avatar->position().x), ",", std::floor(avatar->position().y), ")-(",
                          avatar->GetPosX(), ",", avatar->GetPosY(), ")"));
}

void localtestUI::showBlocking() {
    const BaseObject* const avatar = ObjectMng::getSelfObject();
    setText("btnSwitchBlock", avatar && avatar->m_ucPathBlock != 0 ? "设无阻挡" : "设有阻挡");
}

void localtestUI::btnSwitchBlock(BaseObject& avatar) {
    settings().g_tester_noblock = avatar.m_ucPathBlock != 0;
    avatar.m_ucPathBlock = settings().g_tester_noblock ? 0 : BlockGrid::kAnyBlock;
    showBlocking();
}

void localtestUI::btnSwitchMap() {
    if (m_selMapId <= 0) return;
    settings().g_tester_local_mappath.clear();
    MapManager::releaseMapInfo();
    cacheRemoveUnusedTextures();
    localtest::switchMap(m_selMapId);
    cacheRemoveUnusedTextures();
}

void localtestUI::zoom(double factor) {
    double scale = Value(get("LabelZoomSize").text()).toNumber() * factor;
    if (scale < kLeastZoom || scale > kGreatestZoom) scale = 1;
    setText("LabelZoomSize", strformat("%.2f", scale));
    localtest::setPlayerScale(scale);
}

}  // namespace vuro
