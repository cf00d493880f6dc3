#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

class Node;

// How features reach the home screen. What it is told is kept until the next login, whether or not it exists yet.
// It draws the own numbers, the map plate and the team by itself.
namespace Home {

struct Events {
    Signal<> built;  // a frame after the screen was made: the time to put badges and shortcuts on it
    Signal<> returnLoginPressed;
    Signal<> starFightPressed;
    Signal<int, int> mapTypeChanged;  // from, to
};
Events& events();

// The screen

void show();                            // builds it when it is missing
Node* screen();                         // null while there is none
Node* getChild(std::string_view path);  // a name, or names joined by "__"
void setVisible(bool visible);
void hideHome();  // folds all but the head away
void showHome();  // visible, and unfolded
void resetHomeUI();
inline void hideStageHome() { setVisible(false); }
void showReconnectInfo(std::optional<bool> visible, bool withButton);

// What the map leaves of it

void ProcHomeUIWin(bool whole, std::optional<int> mode = {});  // as the map and instance code give them
void setMapType(int type);                                     // the play type of the instance information
int mapType();
void setEnterFight(bool onMap);
bool isEnterFight();
void ShowPanelHead(bool shown);
void ShowFactionFight(bool shown);

// Head and map plate

void setPetHead(int body);  // 0: none fights
void setPetLevel(int level);
void setPetName(std::string name);
void checkPetPoint(int64_t oid);
void SetWorldIcon();
void updateHomeUITime();
void askToBuyVitality();  // asks how often it was bought today; the answer opens the tip
void setMyQiHunInfo(const Value& info);
const Value& myQiHunInfo();

// Buttons

bool CheckOpenInfo(std::string_view buttonName);  // offered, opened by the server, and its level is reached
void setBtnInfoByKey(std::string buttonName, int openLevel);
void pressButton(std::string_view buttonName);  // opens its window, or says that there is none yet
Node* twinOf(std::string_view buttonName);      // another button that opens the same window, or null
inline void recharge() { pressButton("btnRecharge"); }
void ShowOpenHomeBtnEffect(int functionId);

// The two sets of the function row; the buttons that the battle bar copies first, and those it never copies.
std::vector<std::string_view> HomeBtnList();
std::vector<std::string_view> MoreBtnList();
inline constexpr std::string_view mFightPanelBtnList[] = {"btnAward", "btnQianXiu"};
inline constexpr std::string_view mFightHideBtn[] = {"btnPvp", "btnPk"};

bool bIconShow();                                   // the first set is the one shown
void MoveBtn();                                     // unfolds it
void revealRowButton(std::string_view buttonName);  // unfolds the row and turns to that button's set
void showMapPanel(bool unfolded);

void setOpenIconPosIndex(int column);  // of the next feature's icon, in the second row of shortcuts
void setOpenBtnIcon(std::optional<int> icon);
void setMountFlyBtnStatus();
void showPlayerStatus(bool shown, int kind);  // kind 4: matching
void showLabaBtn(bool shown);
void showBangChatBtn(bool shown);
void setTempBackBtnStatus(bool shown);
void showFBBtn(bool shown);
void SetHongBaoBtn(bool shown);
void showStarFightBtn(bool shown);  // in a fight that the player leads
void updateIsCanImprove();
void upBtnSignRedCircle();

// Tasks and team

enum class Tab { Task = 1, Team = 2 };
Tab taskTabSel();
void selectTab(Tab tab);
bool btnTaskStatus();  // the list is unfolded
// A tap selects the tab; on the selected one, and in a battle, it opens the window.
void btnTaskClick();
void btnTeamClick();

void setTaskInfo(bool showTab = false);  // rebuilds the list

// Lines above the tasks, until the next map. A record without a text takes its line away.
void SetTeamInstInfo(const Value& record);
void SetTrainingInfo(const Value& record);
void showKuaFuDLDStatus(const Value& record);

// The chat strip

// Without an action for its links, a tap on the line opens the chat as one beside it does.
void addChatMsgData(std::string_view markup, std::function<void()> onLink = {});
void clearHomeUIChatMsgData();

// Nothing in the client calls these.
bool getIconShow();  // the row is unfolded
void showHeroBtn(bool shown);
void setTaskLayout(bool shown);
void setTeamMemberListVisible(bool shown);

}  // namespace Home

}  // namespace vuro
