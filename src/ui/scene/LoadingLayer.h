#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

class ProgressBarPlus;

// The loading screen, which takes all touches while it shows. It doesn't cover a battle until progress is told.
class LoadingLayer final : public Node {
public:
    static LoadingLayer& Instance();
    LoadingLayer();

    void show();
    void setProgress(double fraction, std::string_view label = {});
    void close();  // the load has ended, which the journal hears of
    void hide();   // it was given up

private:
    void build();

    ProgressBarPlus* bar_ = nullptr;
    bool fight_ = false;
};

// The picture over everything while the first map of a login loads.
namespace MapWaitPicture {
inline constexpr Node::Tag kTag = 600001;
void show();
void hide();
}  // namespace MapWaitPicture

}  // namespace vuro
