#pragma once

#include "world/looks/MultiRiderMng.h"
#include "world/object/BaseObject.h"

namespace vuro {

// The pet that follows a player for show.
struct ViewPetRecord {
    int64_t oid = 0, poid = 0;  // its own id, 0 for no pet; its owner's
    int id = 0, color = 0;
    std::string name;

    static ViewPetRecord read(const Value& record);
};

// What stands in for the object's own state when its speed is worked out.
struct SpeedInputs {
    std::optional<int> mount, body;
    std::optional<bool> flying;
    float factor = 1;
};

// What an object rides, wears and is turned into, how fast that makes it, and its view pet.
class ObjectRiding final : public ObjectComponent {
public:
    static constexpr int kCloudEffect = 990000;
    static constexpr int kFirstCreatureBody = 1000100;

    explicit ObjectRiding(BaseObject& object);

    void SetMount(int mount, bool keep = false);  // 0 gets off; `keep` only hides the mount that it has
    bool isOnFlyMount() const { return bOnFlyMount; }
    bool isDriving() const { return m_rider1Oid != 0 && m_rider1Oid == object_.m_ullOid; }  // a shared mount
    void fitToMount();  // wings, cloak, marks and effects, after the mount on show has changed
    void setBodyMountPart(int part);
    void updateBodyMountPart();  // after the setting `hideMount` has changed

    void SetWing(int wing);  // by the wing table
    void setWingId(int wingBody);
    void SetCloak(int item);

    int GetViewBodyId() const;
    bool isChangeShape() const { return shapeBody > 0; }
    bool ChangeShape();  // shows `shapeBody`, or else the own look with mount or cloak; true when transformed
    void updateObject3DFace();
    void MarryHide(bool hide) { object_.setObjectHideKey(OBJECT_HIDE_HUNLI, hide, hide); }

    void setSpeedChange(std::optional<float> factor);  // counts from the next updateSpeed
    void updateSpeed(const SpeedInputs& inputs = {});
    static constexpr float getObjectSpeed() { return OBJECT_SPEED_DEFAULT; }

    void setObjectFly(bool fly, bool zoom = false);
    void showCloud(bool show = true, int effect = kCloudEffect);
    void lockActionId(std::optional<int> action);  // nothing unlocks

    void addPet(const ViewPetRecord& record);  // in place of the present one
    void createViewPet();
    void updateViewPet(bool show) { show ? createViewPet() : removeViewPet(); }
    void removeViewPet();
    void resetPetPosition();

    void onMountPartSet() override { setWingId(mRealWingId); }
    void onReset() override;
    void onDestroyed() override;
    void onScaleChanged(float applied) override;

    int shapeBody = 0, shapePos = 0;                  // "57" and "58" of the server's records
    std::optional<RideRecord> asDriver, asPassenger;  // "55" and "56"
    int64_t m_rider1Oid = 0, m_rider2Oid = 0;         // driver and passenger, while it sits on a shared mount
    int mRealWingId = 0, cloakId = 0;
    std::optional<float> mSpeedChange;
    std::optional<ViewPetRecord> mViewPetInfo;
    bool bOnFlyMount = false, mbInChangeShape = false;

private:
    void getOn(int mount);
    void getOff();
    bool takeSeat(int mount);
    bool keepSeat();
    void leaveSharedMount();
    void wearViewBody(int mountPart, bool onlyWhatDiffers);
    void dress(int body, bool onlyWhatDiffers);
    bool isMountHidden() const;
    void updateCloud();
    void bindCloak(int item);
    void hideBoundObjects(bool parts, bool riders);
    void hideEquipment(bool hide);
    void showShape();
    void showOwnLook();

    BaseObject& object_;
};

}  // namespace vuro
