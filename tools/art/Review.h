#pragma once

#include <string>
#include <vector>

// Ways to see what there is and what is lacking.
namespace vuro::art {

// "path (file that names it)" for each picture, sound, font or animation that `src` or `res/layouts` name in full
// and that is neither in `res` nor among the made files.
std::vector<std::string> missingResources(const std::string& sourceFolder, const std::string& outFolder);

// One labelled picture of all made pictures whose paths contain one of the words.
void writeContactSheet(const std::string& outFolder, const std::vector<std::string>& words, const std::string& place);

}  // namespace vuro::art
