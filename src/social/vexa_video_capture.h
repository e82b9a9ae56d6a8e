// Records a race as a video.
//
// STAND-IN: nothing can be recorded, so a recording never begins.
#pragma once

#include "engine/object/callback.h"

namespace VexaVideoCapture {

inline bool IsSupportedAndEnabled() {
  return false;
}
inline bool CanStartRecording() {
  return false;
}
inline void StartRecording(const Callback<>& /*began*/) {}
inline bool IsRecording() {
  return false;
}
inline void StopRecording(const Callback<>& /*stopped*/) {}
inline void StopRecordingAndDiscard() {}
inline void ClearRecording() {}

}  // namespace VexaVideoCapture
