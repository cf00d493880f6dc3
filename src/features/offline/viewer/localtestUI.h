#pragma once

#include "features/offline/viewer/Entries.h"
#include "features/offline/viewer/ModelDump.h"
#include "ui/page/BasePage.h"

namespace vuro {

class EditBox;

// The resource viewer: lists of maps, bodies and effects, and tools that put them on the test avatar.
class localtestUI final : public Page<localtestUI> {
public:
    static constexpr Node::Tag m_effectTag = 96333311, m_hpTag = 96333312;  // children of the avatar

    localtestUI();

    bool isChildUIVisible(std::string_view name) const { return isWidgetVisible(name); }
    void showChildUI(std::string_view name, bool visible) const { setChildWidgetVisible(name, visible); }
    static void closeKeyFrame();

private:
    void AfterCreate() override;

    // A button that does nothing while there is no avatar.
    void avatarButton(std::string name, std::function<void(BaseObject&)> tool);
    bool togglePanel(std::string_view panel);  // true when it is shown now

    void loadMapList();
    void load3DSpriteList();
    void loadEffectSpriteList();
    void initBodyPartType();
    void loadActionList(int body);
    void showPosition();
    void showBlocking();
    void btnSwitchMap();
    void zoom(double factor);
    void btnSwitchBlock(BaseObject& avatar);

    // ViewerPreviews.cpp
    void initTextInput();
    void showOffsets(const BodyRow& row);
    void setHeightInfo();
    void btnSwitchEffectSprite();
    void btnShowHP();
    void showHpBar();

    // ViewerTools.cpp
    void addToolButtons();
    void btnLoadPlayerInfo();
    void btnSwitch3DSprite(BaseObject& avatar);
    void btnViewAction(BaseObject& avatar);
    void btnSwitchKeyFrame(BaseObject& avatar);
    void stepFrame(BaseObject& avatar, int step);
    void playAction(BaseObject& avatar) const;

    int m_selMapId = 0;
    int m_selObj3DId = 0, m_selObj3DWeaponId = 0, m_selObj3DHairId = 0;
    std::optional<int> m_selectPartType;
    int m_FrameNumber = 0;  // 0: the frame view can't be switched on
    Weak<EditBox> uTxtH, uTxtX, uTxtY;

    // These outlast a closing.
    std::string m_selectAction;
    int m_selectActNum = 0, m_selEffectId = 0;
    bool m_ShowHP = false;
    viewer::QuickPresses loadPresses_, keyFramePresses_;
};

}  // namespace vuro
