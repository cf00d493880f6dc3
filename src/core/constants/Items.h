#pragma once

#include <string_view>

namespace vuro {

// Item types.
inline constexpr int g_ITEM_TYPE_XIAO_HAO = 1;        // consumable
inline constexpr int g_ITEM_TYPE_ZHUANG_BEI = 2;      // equipment
inline constexpr int g_ITEM_TYPE_PET_SKILL_BOOK = 4;  // star-energy card
inline constexpr int g_ITEM_TYPE_XING_SHI = 5;        // star stone
inline constexpr int g_ITEM_TYPE_LI_BAO = 6;          // gift pack
inline constexpr int g_ITEM_TYPE_TREASUREMAP = 7;
inline constexpr int g_ITEM_TYPE_UNLOCK_MOUNT = 8;       // mount unlock
inline constexpr int g_ITEM_TYPE_UNLOCK_WING = 9;        // wing unlock
inline constexpr int g_ITEM_TYPE_SKILL_POINT = 10;       // skill points
inline constexpr int g_ITEM_TYPE_UNLOCK_HELPER = 11;     // star-general unlock
inline constexpr int g_ITEM_TYPE_AWARD_PET = 12;         // gives a pet
inline constexpr int g_ITEM_TYPE_XING_WEI_SHI = 13;      // star-trait stone
inline constexpr int g_ITEM_TYPE_LING_QI = 14;           // used directly
inline constexpr int g_ITEM_TYPE_GIVE_SOMETHING = 15;    // used directly
inline constexpr int g_ITEM_TYPE_CHONGZHIBAO_ITEM = 16;  // recharge pack
inline constexpr int g_ITEM_TYPE_SHIPIN = 17;            // accessory
inline constexpr int g_ITEM_TYPE_CLOAK = 18;
inline constexpr int g_ITEM_TYPE_PET_EQUIP = 19;  // pet equipment
inline constexpr int g_ITEM_TYPE_PET_ITEM = 20;   // pet in item form
inline constexpr int kFormationBook = 21;
inline constexpr int g_ITEM_TYPE_CAILIAO_ITEM = 38;  // life-skill material
inline constexpr int g_ITEM_TYPE_46 = 46;            // used directly
inline constexpr int kAlchemyGoods = 63;
inline constexpr int g_ITEM_TYPE_67 = 67;  // festival hand-in goods

// Item sub-kind, worn slot and task parameter are one numbering.
inline constexpr int g_ITEM_SUBTYPE_TOU_KUI = 0;  // helmet
inline constexpr int g_EQUIP_CAP = g_ITEM_SUBTYPE_TOU_KUI;
inline constexpr int g_ITEM_SUBTYPE_YI_FU = 1;  // clothes
inline constexpr int g_EQUIP_CLOTH = g_ITEM_SUBTYPE_YI_FU;
inline constexpr int g_ITEM_SUBTYPE_WU_QI = 2;  // weapon
inline constexpr int g_EQUIP_WEAPON = g_ITEM_SUBTYPE_WU_QI;
inline constexpr int g_ITEM_SUBTYPE_YAO_DAI = 3;  // belt
inline constexpr int g_EQUIP_BELT = g_ITEM_SUBTYPE_YAO_DAI;
inline constexpr int g_ITEM_SUBTYPE_HU_WAN = 4;  // bracers
inline constexpr int g_EQUIP_ARMGUARD = g_ITEM_SUBTYPE_HU_WAN;
inline constexpr int g_ITEM_SUBTYPE_XIE_ZI = 5;  // shoes
inline constexpr int g_EQUIP_SHOE = g_ITEM_SUBTYPE_XIE_ZI;

// Where an item lies.
inline constexpr int g_ITEM_POSITION_WILD = 1;       // worn gear
inline constexpr int g_ITEM_POSITION_POCKET = 2;     // bag
inline constexpr int g_ITEM_POSITION_STORE = 3;      // warehouse
inline constexpr int g_ITEM_POSITION_TEMP = 4;       // temporary bag
inline constexpr int g_ITEM_POSITION_TASK = 5;       // task-item bag
inline constexpr int g_ITEM_POSITION_SHIPIN = 6;     // worn accessories
inline constexpr int g_ITEM_POSITION_CLOAK = 7;      // worn cloak
inline constexpr int g_ITEM_POSITION_PET_EQUIP = 8;  // worn by a pet or the baby

// Item binds.
inline constexpr int g_NO_BIND_ITEM = 0;
inline constexpr int g_BIND_ITEM = 1;

// Item precious.
inline constexpr int g_PU_TONG_ITEM = 0;    // ordinary
inline constexpr int g_GUI_ZHONG_ITEM = 1;  // precious

// Item qualitys.
inline constexpr int g_ITEM_QUALITY_YOU_LIAN = 1;                                                         // 优良
inline constexpr int g_ITEM_QUALITY_JING_ZHI = 2;                                                         // 精致
inline constexpr int g_ITEM_QUALITY_SHEN_GONG = 4;                                                        // 神工
inline constexpr std::string_view g_ITEM_QUALITY_NAME_DATA[] = {"普通", "优良", "精致", "传说", "神工"};  // by quality

// Modes of an item tip; 0 is the bag's own.
inline constexpr int g_ITEM_TIPS_NO_BUTTON_TYPE = 1;       // no action buttons
inline constexpr int g_ITEM_TIPS_SHELVES_TYPE = 2;         // market shelf and pickers
inline constexpr int g_ITEM_TIPS_STORE_TYPE = 3;           // warehouse
inline constexpr int g_ITEM_TIPS_UP_QUALITY_TYPE = 4;      // development screens
inline constexpr int g_ITEM_TIPS_CHAT_SHOW_ITEM_TYPE = 5;  // another player's item

// Items that the client knows by id.
inline constexpr int g_ITEM_WEI_ZHI = 4010;          // placeholder for unknown items
inline constexpr int g_ITEM_YIN_QIAN_DAI = 4011;     // silver purse
inline constexpr int g_ITEM_JIN_QIAN_DAI = 4012;     // gold-coin purse
inline constexpr int g_ITEM_XIAO_LA_BA = 4013;       // loudspeaker item "传音符"
inline constexpr int g_ITEM_YUE_KA = 4014;           // month card in the mall
inline constexpr int g_ITEM_BAN_NIAN_KA = 4015;      // half-year card in the mall
inline constexpr int g_BABY_REBUILDITEM = 6181;      // rebuild manual
inline constexpr int g_ITEM_YI_JI_DAN = 6183;        // 易技丹, combat skill chosen anew
inline constexpr int g_ITEM_YI_SUI_DAN = 6184;       // 易髓丹, points reset
inline constexpr int g_ITEM_YI_WANG_SHOU_CE = 6185;  // forget manual
inline constexpr int kWashPill = 103, kFineWashPill = 104, kChallengeToken = 110, kFirstRechargeStar = 143;
inline constexpr int kSweepTicket = 5000, kGuildEdict = 5057, kGreatMap = 5101, kDoublePointsPill = 8000;
inline constexpr int kMoneyItem = 10000, kGoldItem = 10001, kExpItem = 10004;  // these stand for a role's numbers
inline constexpr int kCoinItem = 10011, kPetExpItem = 10017;

// Item limits.
inline constexpr int g_EQUIP_MAX_STAR = 10;
inline constexpr int g_SHIPIN_MAX_STAR = 10;
inline constexpr int g_ZHULING_MAX_LEVEL = 10;
inline constexpr int g_ZhuLingOpen = 60;  // equipment level for infusion
inline constexpr int g_ShiPinOpen = 40;

// Field SFROM of S2C_OBJECT_TIPS.
inline constexpr int g_SFROM_CHAT = 1;  // a chat link
inline constexpr int G_SFROM_RANK = 2;  // a ranking

// Field OTYPE of S2C_OBJECT_TIPS.
inline constexpr int g_OBJECTTYPE_ITEM = 1;
inline constexpr int g_OBJECTTYPE_PET = 2;

// State of a shelf entry; 0 is on sale, 1 sold.
inline constexpr int AE_STATE_EXPIRED = 2;

}  // namespace vuro
