#pragma once

// The kinds of entry in the reward hub. Their names and their order stand in RewardConf.
namespace vuro::RewardType {

inline constexpr int mrqdIndex = 1;      // daily sign-in
inline constexpr int sclbIndex = 2;      // first recharge
inline constexpr int vipjlIndex = 3;     // has no page
inline constexpr int ykjlIndex = 4;      // has no page
inline constexpr int qtlbIndex = 5;      // seven days
inline constexpr int djlbIndex = 6;      // level gifts
inline constexpr int lcjlIndex = 7;      // cumulative recharge
inline constexpr int xsthIndex = 8;      // limited offers
inline constexpr int mycardIndex = 9;    // gifts of the month and year cards
inline constexpr int lotteryIndex = 10;  // lucky wheel
inline constexpr int xsdlIndex = 11;     // limited login
inline constexpr int jzhdIndex = 12;     // word collection
inline constexpr int yghdIndex = 13;     // preview
inline constexpr int hydhdIndex = 14;    // liveness
inline constexpr int dhhdIndex = 15;     // exchange
inline constexpr int ljxfIndex = 16;     // cumulative spending
inline constexpr int hgdlIndex = 17;     // returning player: login
inline constexpr int hgdhIndex = 18;     // has no page
inline constexpr int hghydIndex = 19;    // returning player: liveness
inline constexpr int dbczIndex = 20;     // single recharge
inline constexpr int mrczIndex = 21;     // daily recharge
inline constexpr int phhdIndex = 22;     // ranking
inline constexpr int zhdlIndex = 23;     // recall: login
inline constexpr int zhhydIndex = 24;    // recall: liveness
inline constexpr int rsyjIndex = 25;     // winner in life
inline constexpr int zrwlIndex = 26;     // helping others
inline constexpr int bwczIndex = 27;     // grow with me
inline constexpr int czhlsIndex = 28;    // recharge bonus
inline constexpr int nktqIndex = 29;     // privileges of the cards
inline constexpr int xslbIndex = 30;     // limited pack
inline constexpr int mrlbIndex = 31;     // daily packs
inline constexpr int mrxgIndex = 32;     // daily limited purchases
inline constexpr int czjjIndex = 33;     // growth fund
inline constexpr int lbmdhIndex = 34;    // gift codes

inline constexpr int mBtnIndexNewYear = 58, mBtnIndexMine = 59, mBtnIdxFactionClg = 81;  // have no page
inline constexpr int mBtnIndexWeekly = 60;
inline constexpr int mBtnIndexAlone1 = 61, mBtnIndexAloneMax = 79;
inline constexpr int mBtnIndexOnline = 80;
inline constexpr int mFestivalGiftIndex = 82;

}  // namespace vuro::RewardType
