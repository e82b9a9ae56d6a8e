// Records a race as a video, where the device can and the game's data allows it. Elsewhere every question is
// answered with no, and nothing happens: no callback is called then.
#pragma once

#include <string>

#include "engine/object/callback.h"

namespace VexaVideoCapture {

bool IsSupportedAndEnabled();
bool CanStartRecording();
bool IsRecording();

void StartRecording(const Callback<>& began);
void StopRecording(const Callback<>& stopped);
void StopRecordingAndDiscard();
void ClearRecording();  // one that is finished
// Shows the finished one, for the player to cut and send.
void Share(const Callback<>& shown, const Callback<const std::string&>& failed, const Callback<>& closed);

}  // namespace VexaVideoCapture
