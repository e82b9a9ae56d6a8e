/*
 * Serves the season screens with the steps they share. The helpers keep no state between calls:
 * they work on what is handed to them, and only the fresh start reaches further, into the profile
 * and the bar that shows respect. Pictures and layouts come later than the call, by a callback or
 * an awaited routine.
 */
#include "screens/seasons/season_parts.h"

#include "assets/asset_database_client.h"
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/draw/renderer.h"
#include "engine/object/time.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/rp_stats.h"
#include "widgets/pictures/car_image_request.h"

void SeasonParts::RequestCarPicture(const std::string& carDBKey, int size, bool loved,
                                    Callback<Asset<Texture>> whenTaken) {
  CarImageRequest request = CarImageRequest::OfModel(carDBKey, loved, {CarSnapshotType::VSScreenLeft, size});
  const std::string livery = carDBKey + "_Livery_Season";
  // The asset directory decides: a key "X" gets the livery "X_Livery_Season" only if that has an
  // entry, and otherwise the request stays as it was built.
  if (AssetDatabaseClient::Instance().Directory().GetAssetDirectoryEntry(livery))
    request.Car.AppliedLiveryName = livery;
  request.Car.NumberPlate.Text = "VEXA";
  request.Send(std::move(whenTaken));
}

// The reference to layout is used after the waits, so the caller must keep the object alive until
// the routine has ended.
Routine SeasonParts::LoadLayout(int eventID, std::optional<SeasonConfiguration>& layout) {
  constexpr double kLongestWait = 5;
  co_await NextFrame();
  const SeasonEventMetadata* event = SeasonEventDatabase::Instance().GetEvent(eventID);
  if (!event) co_return;
  const auto loader = std::make_shared<SeasonDatabase>(event->SeasonInfoScreenAssetID);
  const double giveUpAt = Time::Now() + kLongestWait;
  // The clock ends the wait too, so an asset that doesn't come holds the screen up for about five
  // seconds and not for good.
  co_await Until([&] { return loader->IsInitialised() || Time::Now() > giveUpAt; });
  layout = loader->Configuration;
}

void SeasonParts::StartAfresh() {
  Player().SetPlayerRP(0);
  Player().Online().SeasonLastPlayedEventID = SeasonServerDatabase::GetMostRecentActiveSeasonEventID();
  Player().Online().SeasonLastPlayedLeaderboardID =
      SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  CommonUI::Instance()->GetRPStats()->SetRP(0);
}

void SeasonParts::SetHue(Renderer& renderer, int degrees) {
  renderer.OwnMaterial()->SetFloat("fHue", static_cast<float>(degrees));
}

void SeasonParts::TurnShine(Renderer& laurel) {
  constexpr double kDegreesASecond = 90;
  // The remainder is taken in double, before the cast: 5 seconds make 450 degrees and so 90. A
  // long running time cast first would lose the small steps between frames.
  laurel.OwnMaterial()->SetFloat("_Rotation",
                                 static_cast<float>(std::fmod(Time::Now() * kDegreesASecond, 360)));
}

void SeasonParts::FitToScreen(SceneObject& stage, float width) {
  // For a width of 6.4, a view 3.2 wide gives 0.5, while one 8 wide stays at 1.
  stage.SetLocalScale(std::min(1.0f, GUICamera::ScreenWorldWidth() / width));
}

TimedMove SeasonParts::PopIn(Ref<DummyTextButton> button, float delay) {
  return {.Delay = delay,
          .Length = 0.3f,
          .Ease = Tween::BackOut,
          .Apply = Tween::Scale(button->Owner(), 0, 1),
          .OnBegin = [=] {
            button->SetCurrentState(BaseRuntimeControl::State::Active);
            AudioManager::Instance()->PlaySoundDelayed(0.1f, AudioEvent::Reward_MedalTally);
          }};
}
