#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "config/guide/FunOpenTipsConf.h"
#include "core/constants/Screen.h"
#include "model/gates/HomeShortcutButton.h"

// Whether a feature is open to the player yet. Every check takes whether he is to be told why not:
//
//     if (!GameFunctionOpen::checkOpenMarket(true)) return;
namespace vuro::GameFunctionOpen {

struct LevelCheck : FunOpenTipsConf::Gate {
    bool operator()(bool tell = false) const;
};

inline constexpr LevelCheck checkOpenMarket{45, "45级开放市场功能"};
inline constexpr LevelCheck checkOpenStoneInlay{52, "52级开启装备镶嵌功能！"};
inline constexpr LevelCheck checkOpenStoneCompose{52, "52级开放星石合成功能"};
inline constexpr LevelCheck checkOpenDaLaBa{FunOpenTipsConf::kLoudspeaker};
inline constexpr LevelCheck checkOpenEquipUpStar{FunOpenTipsConf::kStars};
inline constexpr LevelCheck checkOpenEquipDownStar{60, "60级后才可以使用装备重置星级功能"};
inline constexpr LevelCheck checkOpenEquipSgWash{50, "50级才可以使用装备洗炼功能"};
inline constexpr LevelCheck checkOpenAddPropertyTwo{35, "等级达到35级后开放加点方案二"};
inline constexpr LevelCheck checkOpenGeRenKongJian{50, "50级开放空间功能"};
inline constexpr LevelCheck checkOpenTwoSkillPlans{35, "等级达到35级开放第二套技能加点方案"};
inline constexpr LevelCheck checkOpenPetEquipTiLian{55, "等级达到55级开放召唤兽装备提炼功能"};
inline constexpr LevelCheck checkOpenPetEquipJingLian{55, "等级达到55级开放召唤兽装备精炼功能"};
inline constexpr LevelCheck checkOpenAutoSkillSet{35, "等级达到35级开放挂机技能设置！"};
inline constexpr LevelCheck checkOpenQiHunXingWei{50, "该功能50级开放"};
inline constexpr LevelCheck checkOpenQiHunXingWeiJiNeng = checkOpenQiHunXingWei;
bool checkOpenFactionDiscipline(bool tell = false);

// Open once the server has opened that function.
struct FunctionCheck {
    int id;

    bool operator()(bool tell = false) const;
};

inline constexpr FunctionCheck checkOpenMount{g_OpenFunMOUNT};
inline constexpr FunctionCheck checkOpenWing{g_OpenFunWING};
inline constexpr FunctionCheck checkOpenActivity{g_OpenFunHD};

// Announcements of new features. The history belongs to the device, not to a role.

const FunOpenTipsConf::Row* getOpenFun();  // the next one, or null
void addOpenFun(int id);
std::vector<int> getHistoryFun();

// Icons of the home screen (g_…IconBtnId) that wait for a level.

struct HeldIcon {
    std::optional<int> group;  // of the shortcuts, for an icon that is one
    HomeShortcutButton button;
};

// Below the icon's level `held` is kept, in place of an earlier one, and comes back by `iconReleased`.
bool checkIconBtnShowById(int iconId, std::optional<HeldIcon> held = {});
void delIconBtnShowById(int iconId);
void updateIconBtnShow();
void resetIconBtnData();

struct Events {
    Signal<std::string_view> refused;  // what the player is to be told
    Signal<int, const HeldIcon&> iconReleased;
};
Events& events();

}  // namespace vuro::GameFunctionOpen
