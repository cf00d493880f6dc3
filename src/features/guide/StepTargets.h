#pragma once

namespace vuro::Guide {

enum class Shown {
    Nothing,
    Step,        // this one, or the neighbour that the window's state calls for
    StoneInlay,  // the way back to the inlay window, from one of its sister tabs
};

// Looks for the step's widget on its screen, and highlights it.
Shown ShowGuideByIdStep(int id, int step);

}  // namespace vuro::Guide
