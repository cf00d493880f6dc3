#pragma once

#include <string>
#include <vector>

// The desktop's picture picker, behind the bridge command "KMGetPhoto". Camera and album alike wait for a file that the
// player drops on the window. Its middle is cut to the size asked for and written as a JPEG, and the bridge calls back
// with "KMGetPhoto,CODE,DETAIL".
namespace vuro::PhotoPicker {

// "isSupport", or "getPhotoAndClip" or "getPictureAndClip" with width, height, quality and the URL-encoded target.
bool command(const std::vector<std::string>& arguments);

// Both do nothing unless a picture is waited for.
void fileDropped(const std::string& path);
void giveUp();

}  // namespace vuro::PhotoPicker
