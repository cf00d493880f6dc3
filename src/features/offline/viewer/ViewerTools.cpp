#include "base/Text.h"
#include "engine/model/ModelCache.h"
#include "features/offline/localtest.h"
#include "features/offline/viewer/AvatarCopy.h"
#include "features/offline/viewer/localtestUI.h"
#include "ui/notice/TipsLayer.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

using namespace viewer;

namespace {

constexpr int kUsualFrameNumber = 30;

bool hasModel(const BaseObject& avatar) { return avatar.body3D() && avatar.body3D()->mSprite3D(); }

void reloadBoneEffects(BaseObject& avatar) {
    if (!avatar.body3D()) return;
    for (PartSprite* const part : avatar.body3D()->partSprites()) {
        BodyEffect3D::removeAllBindBody3DEffect(*part, true);
        BodyEffect3D::autoBindBody3DEffect(*part);
    }
}

}  // namespace

void localtestUI::addToolButtons() {
    button("btnLoadPlayerInfo", [this] { btnLoadPlayerInfo(); });
    avatarButton("btnSwitch3DSprite", [this](BaseObject& avatar) { btnSwitch3DSprite(avatar); });
    avatarButton("btnSetBodyPart", [this](BaseObject& avatar) {
        if (m_selectPartType) localtest::wear(avatar, *m_selectPartType, m_selObj3DId);
    });
    avatarButton("btnDelBodyPart", [this](BaseObject& avatar) {
        if (m_selectPartType) localtest::wear(avatar, *m_selectPartType, 0);
    });
    avatarButton("btnViewAction", [this](BaseObject& avatar) { btnViewAction(avatar); });
    avatarButton("btnSwitchKeyFrame", [this](BaseObject& avatar) { btnSwitchKeyFrame(avatar); });
    avatarButton("btnViewPrevFrame", [this](BaseObject& avatar) { stepFrame(avatar, -1); });
    avatarButton("btnViewNextFrame", [this](BaseObject& avatar) { stepFrame(avatar, 1); });
    avatarButton("btnUpdateObject", rebuildAvatar);
    avatarButton("btnCloneObject", cloneAvatar);
    avatarButton("btnReloadEffect", reloadBoneEffects);
}

void localtestUI::closeKeyFrame() {
    ObjectSurroundings& forced = objectSurroundings();
    forced.mForceActionId.reset();
    forced.mForceFrameNumber = 0;
    forced.mForceFrameIndex = -1;
}

void localtestUI::btnLoadPlayerInfo() {
    BaseObject* const avatar = ObjectMng::getSelfObject();
    if (!avatar) return;
    setText("LabelZoomSize", strformat("%.2f", avatar->scale().x));
    loadActionList(avatar->m_iBodyId);
    if (const BodyRow* const row = Object3DBodyConf::getConfig(avatar->m_iBodyId)) showOffsets(*row);
    m_FrameNumber = 0;
    closeKeyFrame();
    if (loadPresses_.isThird()) dumpAllModels(*avatar);
}

void localtestUI::btnSwitch3DSprite(BaseObject& avatar) {
    if (m_selObj3DId <= 0 || !hasModel(avatar)) return;
    closeKeyFrame();  // first, or the new body would begin in the frozen frame
    ModelCache::removeUnused();
    avatar.setBodyId(0);
    avatar.setBodyId(m_selObj3DId);
    avatar.SetBodyPartId(OBJECTBODY_WEAPON, m_selObj3DWeaponId);
    avatar.SetBodyPartId(OBJECTBODY_HAIR, m_selObj3DHairId);
    btnLoadPlayerInfo();
}

void localtestUI::btnViewAction(BaseObject& avatar) {
    if (!hasModel(avatar) || m_selectAction.empty()) return;
    closeKeyFrame();
    m_FrameNumber = m_selectActNum > 0 ? m_selectActNum : kUsualFrameNumber;
    playAction(avatar);
}

void localtestUI::btnSwitchKeyFrame(BaseObject& avatar) {
    const bool hasRow = Object3DBodyConf::getConfig(avatar.m_iBodyId) != nullptr;
    if (hasModel(avatar) && keyFramePresses_.isThird() && hasRow) return dumpModel(avatar);
    if (m_FrameNumber <= 0 || m_selectAction.empty() || !hasRow) return;
    if (ObjectSurroundings& forced = objectSurroundings(); forced.isForceActionFrame()) {
        closeKeyFrame();
    } else {
        forced.mForceActionId = m_selectAction;
        forced.mForceFrameNumber = m_FrameNumber;
        forced.mForceFrameIndex = 0;
        setText("LabelFrameIndex", 0);
    }
    playAction(avatar);
}

void localtestUI::stepFrame(BaseObject& avatar, int step) {
    if (ObjectSurroundings& forced = objectSurroundings(); forced.isForceActionFrame()) {
        forced.mForceFrameIndex =
            (forced.mForceFrameIndex + step + forced.mForceFrameNumber) % forced.mForceFrameNumber;
        setText("LabelFrameIndex", forced.mForceFrameIndex);
    }
    playAction(avatar);
}

void localtestUI::playAction(BaseObject& avatar) const {
    if (avatar.body3D() && !m_selectAction.empty()) avatar.body3D()->setObjectAction(m_selectAction, 0);
}

}  // namespace vuro
