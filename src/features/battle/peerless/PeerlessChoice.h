#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/widget/Widget.h"

namespace vuro {

class TFighter;

struct PeerlessEntry {
    std::string state;  // "OK", "LACK" of energy, "CD" cooling down; anything else: unable to act
    std::optional<int> count;
    std::optional<int> cost;  // in place of the skill's
};

using PeerlessOffer = std::map<int, PeerlessEntry>;  // by server index

PeerlessOffer readPeerlessOffer(const Value& message);

// Who may use a peerless skill, and who is chosen. A `key` names an own fighter: by its place, or in a team fight by
// its shape, which is one of the six corners of the hexagon.
namespace Nodouble {

inline constexpr int kSoloShapes[] = {2, 4, 6, 3, 5, 1};

struct Overlay {
    Weak<Widget> layer, bg;       // null while it is closed
    PeerlessOffer offer;          // likewise empty
    std::vector<int> PetIconPos;  // the places of a solo fight's fighters, in the order in which they take shapes
    std::vector<int> Selects;     // keys, in the order chosen
    bool showAction = false;      // the fight button has its caption for a choice
    int ts = 0;                   // seconds until the automatic submit

    std::optional<int> petindex, showpetindex;  // the key that is being introduced, and the last that was
    bool petguide = false;
    bool hinting = false;  // each choice is followed by a hint at the next
    int guidetag = 0;
};

Overlay& overlay();

int keyOf(const TFighter& fighter);
int shapeOf(int key);
std::optional<int> getPetIndex(int place);
int TeamIndexChange(int place, int64_t teamId);  // 0 for no shape
int GetPosByType(int64_t body);                  // a key, or 0

TFighter* getActorById(int key);  // only one that is offered
TFighter* getActorByPos(int side, int place);
const PeerlessEntry* entryOf(const TFighter* fighter);

int needws(const TFighter& fighter);
int getChosenWsValue();  // the energy that the choice costs
int getLeftWsValue();
int GetSelectIndex(int key);  // from 1; 0 when it isn't chosen
bool isCanScale(int key);     // offered, and able
bool isSelect(int key);
bool isEnergyEnough(int key);
bool CanUseWS(int key);

}  // namespace Nodouble

}  // namespace vuro
