#pragma once

// The buttons at the bottom right, and the auto button of the corner, which shows while they don't.
namespace vuro::TCombatUI {

void drawPanel();  // what `commands().content` asks for
void InitPanelIcon();
void setPanelCovered(bool covered);  // by the peerless overlay

void SetAutoSec(int seconds);
void ClearAutoSec();
void SetAutoFightLock(bool open = true);
void AutoGuide(bool shown);  // the tutorial's pointer on the corner's button

void SetViewCacelBtn(bool watching);
void SetVideoPlayCacelBtn();

void showHelperIdle();  // on the home screen's star-fight button; without a layer its ring goes

}  // namespace vuro::TCombatUI
