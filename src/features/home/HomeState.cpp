#include "features/home/HomeState.h"

namespace vuro {

namespace {

HomeState state;

}  // namespace

const HomeState& homeState() { return state; }

Signal<>& homeChanged() {
    static Signal<> signal;
    return signal;
}

void changeHome(const std::function<void(HomeState&)>& change) {
    change(state);
    homeChanged()();
}

}  // namespace vuro
