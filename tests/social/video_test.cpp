/*
 * Checks video capture against a scripted recorder: the ReplayKitAPI hooks note the commands they
 * are given, and the tests send the recorder's answers as messages. Commands, errors and "done"
 * land in one list, heard, so its order shows how a request moves from command to answer. The
 * recorder's flags and its messages are separate, and a test has to keep them in step.
 */
#include <gmock/gmock.h>

#include "engine/object/world.h"
#include "platform/android_device.h"
#include "profile/player_profile.h"
#include "social/social_controller.h"
#include "social/vexa_video_capture.h"
#include "social/video/replay_kit_api.h"
#include "social/video/skarn_replay_kit.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Video : public testing::Test {
 protected:
  Video() { EXPECT_TRUE(game.Reach(ScreenID::Home)); }

  // Called by the tests that need it and not by the constructor, since the first test depends on
  // there being no recorder.
  void PlugInRecorder() {
    ReplayKitAPI::IsSupported = [] { return true; };
    // The flags are read at the time of the call, so a test can change the recorder's state
    // halfway.
    ReplayKitAPI::IsRecording = [this] { return isRecording; };
    ReplayKitAPI::IsPreviewAvailable = [this] { return hasPreview; };
    ReplayKitAPI::TryStopRecording = [this] { heard.emplace_back("StopRecording"); };
    ReplayKitAPI::TryDiscardRecording = [this] { heard.emplace_back("DiscardRecording"); };
    ReplayKitAPI::TryDisplayPreviewView = [this] { heard.emplace_back("DisplayPreview"); };
  }
  // The receiver is found by the name of its object and the method by its own name; renaming
  // either breaks this without an error from the compiler.
  static void Say(const std::string& message) {
    World::Find("ReplayKitMessageObject")->Components().front()->Call("Message", message);
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  PlayedGame game;
  SkarnReplayKit& kit = SkarnReplayKit::Instance();
  bool isRecording = false, hasPreview = false;
  std::vector<std::string> heard;
  const SkarnReplayKit::Success success{nullptr, [this] { heard.emplace_back("done"); }};
  const SkarnReplayKit::Failure failure{nullptr, [this](const std::string& why) { heard.push_back(why); }};
};

// Of the three calls only the last reports the refusal; starting and sharing are dropped in
// silence, even with a failure handler at hand.
TEST_F(Video, IsRefusedWithoutARecorder) {
  VexaVideoCapture::StartRecording(success);
  VexaVideoCapture::Share(success, failure, success);
  kit.StopRecording(success, failure);
  EXPECT_THAT(Heard(), ElementsAre("ERROR_REPLAYKIT_NOT_SUPPORTED"));
}

TEST_F(Video, DoesOneThingAtATimeAndKnowsItsAnswer) {
  PlugInRecorder();
  kit.StopRecordingAndDiscard(success, failure);
  // Refused because the kit still waits for STOPPED_RECORDING. The job before it goes on
  // undisturbed.
  kit.DiscardRecording(success, failure);
  Say("RECORDING_SAVED");
  // The first of these moves the job on to discarding. The second is the wrong answer for that
  // stage and ends the job as a failure, so the DISCARDED_RECORDING that follows finds nobody
  // waiting and "done" is never heard.
  Say("STOPPED_RECORDING");
  Say("STOPPED_RECORDING");
  Say("DISCARDED_RECORDING");
  EXPECT_THAT(
      Heard(),
      ElementsAre("StopRecording", "Waiting for other SkarnReplayKit function to finish: STOPPED_RECORDING",
                  "DiscardRecording",
                  R"(Unexpected message returned: "STOPPED_RECORDING" Expected: "DISCARDED_RECORDING")",
                  "Unexpected message: DISCARDED_RECORDING"));
  // Starting again shows that a failed job leaves the kit free. A message it doesn't know is
  // passed on as the reason.
  kit.StopRecordingAndDiscard(success, failure);
  Say("AN_ERROR");
  EXPECT_THAT(Heard(), ElementsAre("StopRecording", "AN_ERROR"));
}

TEST_F(Video, OfARaceIsSharedOnceItIsFinished) {
  struct Device : AndroidDevice {
    Device() : AndroidDevice(DeviceFacts{}) {}
    bool SupportsVideoCapture() const override { return true; }
  };
  PlugInRecorder();
  BaseDevice::CreateActiveDevice(std::make_unique<Device>());
  Player().HasBoughtFirstCar = isRecording = true;
  // While the race is still being recorded, neither sharing nor clearing may send the recorder a
  // command.
  SocialController::OnShareButton(SocialController::MessageType::WIN_RACE, "", true);
  VexaVideoCapture::ClearRecording();
  EXPECT_THAT(Heard(), IsEmpty());

  VexaVideoCapture::StopRecording(success);
  // Set before the message, so that the recorder already looks finished when the kit handles the
  // answer.
  isRecording = false, hasPreview = true;
  Say("STOPPED_RECORDING");
  SocialController::OnShareButton(SocialController::MessageType::WIN_RACE, "", true);
  // Both answers come before the clearing, because a kit that still waits for one would refuse to
  // discard.
  Say("DISPLAYED_PREVIEW");
  Say("HIDDEN_PREVIEW");
  VexaVideoCapture::ClearRecording();
  EXPECT_THAT(Heard(), ElementsAre("StopRecording", "done", "DisplayPreview", "DiscardRecording"));
}

}  // namespace
