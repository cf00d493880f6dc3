#pragma once

namespace vuro::SoundRecMng {

void resetRecording();  // the recorder's share of stopAll

}  // namespace vuro::SoundRecMng
