#include "world/house/HouseMObject.h"

#include "config/world/house/FornitureConf.h"
#include "engine/Director.h"
#include "engine/world/Footprint.h"
#include "engine/world/SceneManager.h"
#include "ui/page/UIManager.h"
#include "world/map/MapDecorations.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

constexpr int kFacing = 3, kDraggedDeep = 14200000, kDraggedBlockDeep = 14100000;
constexpr Color kFree{0, 255, 0}, kTaken{255, 0, 0};
constexpr float kUnknownHeight = 100, kHalfBar = 110;

}  // namespace

HouseMObject::Events& HouseMObject::events() {
    static Events signals;
    return signals;
}

HouseMObject::HouseMObject(BaseObject& piece) : piece_(piece) {
    BaseObject* const block = ObjectMng::createHouseBlockObject(piece.m_iBodyId);
    if (!block) return;
    bindObjectOid = block->m_ullOid;
    block->m_bHouseObj = true;
    block->m_ulNotifyObjMsg = 0;
    block->SetBodyInfo(KMBaseObject::kKeep, EAction_RUN, kFacing);
    block->bodyNode().setVisible(false);
    const FurnitureCells cells = fornitureConf::cellsOf(piece.m_iBodyId);
    footprint_ = block->add(make<Footprint>(Cell{cells.left, cells.bottom}, Cell{cells.right, cells.top}));
    piece.AddNotifyObjMsg(EMessageObjectMove);
    followPiece();
    CheckBlock(true);
}

void HouseMObject::onDestroyed() { ObjectMng::destroyObject(GetBlockObject()); }

BaseObject* HouseMObject::GetBlockObject() const { return ObjectMng::getObject(bindObjectOid); }

void HouseMObject::followPiece() {
    if (BaseObject* block = GetBlockObject()) block->SetPixelPos(piece_.position());
}

void HouseMObject::SetDir(int dir) {
    piece_.setFaceDir(dir);
    if (BaseObject* block = GetBlockObject()) block->setFaceDir(dir);
}

void HouseMObject::setBlockLevel(int level) {
    if (footprint_) footprint_->setBlockLevel(level);
}

void HouseMObject::showBlock(std::optional<Color> color) {
    if (BaseObject* block = GetBlockObject()) block->setVisible(color.has_value());
    if (footprint_ && color) footprint_->setTint(*color);
}

void HouseMObject::AddBindBlock(bool noBlock) {
    showBlock({});
    if (footprint_ && !noBlock) footprint_->AddObjectBlock();
}

void HouseMObject::DelBindBlock() {
    if (footprint_) footprint_->DelObjectBlock();
}

void HouseMObject::CheckBlock(bool quiet) {
    if (mSide == 1) {
        mBlock = !MapManager::CheckHouseWallObject(piece_.position().x, piece_.position().y);
        piece_.bodyNode().setTint(mBlock ? kTaken : kWhite);
    } else if (footprint_) {
        mBlock = !footprint_->CheckBlockInfo();
        if (mBlock || !quiet) showBlock(mBlock ? kTaken : kFree);
    }
    if (!quiet) SetPosView();
}

void HouseMObject::SetMoveFlag(bool on, int extra) {
    MapManager::ShowHouseWall(on && mSide == 1);
    if (!on) {
        movedOid = 0;
        return events().released();
    }
    showBlock({});
    DelBindBlock();
    piece_.SetBaseDeep(kDraggedDeep);
    if (BaseObject* block = GetBlockObject()) block->SetBaseDeep(kDraggedBlockDeep);
    UIManager::closeUI("BackpackUI");
    events().picked(piece_.m_ullOid, extra);
    SetPosView();
}

float HouseMObject::getObjectTopPos() const {
    const float height = piece_.body3D() ? piece_.getObjectTopPos() : piece_.GetTopPos();
    return height != 0 ? height : kUnknownHeight;
}

Vec2 HouseMObject::convertMapPixelToView(Vec2 pixel) {
    if (SceneManager::IsInFight()) return pixel;
    return pixel - SceneManager::getInstance().GetLastViewPos() + Director::windowSize().center();
}

void HouseMObject::SetPosView() const {
    const Vec2 scale = SceneManager::getInstance().scale();
    events().barMoved(convertMapPixelToView(piece_.position()) +
                      Vec2(-kHalfBar * scale.x, getObjectTopPos() * scale.y));
}

void HouseMObject::ChickObject() const {
    if (mItemId != 0) events().used(mItemId);
}

}  // namespace vuro
