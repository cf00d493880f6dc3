#pragma once

#include <optional>
#include <string>

// Trials of the client's facilities, for its developers.
namespace vuro {

class Node;

inline double myadd(double first, double second) { return first + second; }

// A panel with the markup, or with a sample, that logs touches and clicks on links.
void TestRichText(Node& parent, const std::optional<std::string>& markup = {});

// A grid of the animated emoticons, on the window layer.
void ShowEmotePanel();

// Cuts an element out of a text with commas, and prints the steps on the console.
void runStringTrial();

}  // namespace vuro
