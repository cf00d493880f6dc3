#pragma once

#include <functional>
#include <string>
#include <utility>

#include "features/voice/Upload.h"

// A web service can put a recording's words into its chat line. It is off unless the settings name its addresses.
namespace vuro::SoundRecMng {

// The zone and the server that the player has chosen; the login knows them.
inline std::function<std::pair<int, int>()> selectedServer;

void tryInitSpeechRecognition();  // asks for the token that serves for the whole run
bool bInitRecognition();

struct Speech {
    std::string path;  // of the file to upload
    int rate = 0;
    std::string base64;  // the 16-bit samples
    size_t size = 0;     // their bytes
    int seconds = 0;
    Addressee to;
};

// The upload follows in any case: with the words, or without any.
void speechRecognition(Speech speech);

}  // namespace vuro::SoundRecMng
