#pragma once

#include <functional>
#include <string>
#include <vector>

#include "features/battle/records/FightResultItem.h"

// What a fight that the client stages by itself does in the server's place. All waits end with the fight.
namespace vuro::Staging {

struct Line {
    std::string text;  // "#selfname" stands for the player's name
    std::string name;  // empty: the player's
    int body = 0;      // 0: the player's
    int soundId = 0;
};

void speak(const Line& line, std::function<void()> then);  // goes on when the talk window has closed
void after(double seconds, std::function<void()> then);
void flash(double seconds, int opacity = 220);

void showPanel();  // without a way to give up, and without a round until the first begins
void beginBout(int bout);
void playRound(std::vector<FightStep> steps);

int figureOf(int body);  // for the few of a lesson's cast whose number names somebody else on the map
int ownBodyNumber();  // 1 to 14
int ownJobClass();    // 1 to 7

}  // namespace vuro::Staging
