/*
 * Draws the player's licence as a picture to share, away from the screen. OnCreate fetches a photo
 * of his car, which may arrive later. Render then fills in the card and has its own camera draw it
 * into a borrowed target. A photo that hasn't come by then is missing from the picture, but the
 * rest is still drawn.
 */
#include "screens/profile/profile_share.h"

#include "career/race_event_query.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/replays/player_info.h"
#include "profile/player_profile.h"
#include "screens/profile/stat_box.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/stack/scene_load_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(ProfileShare)

// The studio leaves a car that it has loaded out of sight. So it gets a slot that nobody looks at, and after a race,
// where both are in use, the picture of the results will do.
void ProfileShare::OnCreate() {
  using Slot = CarSnapshotManager::Slot;
  constexpr CarSnapshotConfig kPicture{CarSnapshotType::VSScreenLeft, 600};
  const CarGaragePtr car = Player().GetCurrentCar();
  if (!car) return;
  CarSnapshotManager& studio = CarSnapshotManager::Instance();
  if (const Asset<Texture> cached = studio.LoadSnapshotFromCache(*car, kPicture))
    CarSnapshotGenerated(cached);
  else if (SceneLoadManager::IsIn(SceneLoadManager::Scene::Race))
    CarSnapshotGenerated(studio.LoadSnapshotFromCache(*car));
  else
    studio.GenerateSnapshot(*car, kPicture, Slot::CarSelectCar, Slot::CarSelectLivery,
                            {this, &ProfileShare::CarSnapshotGenerated});
}

// Also called with nothing when the cache has no picture, and the car's place then stays as it
// was.
void ProfileShare::CarSnapshotGenerated(Asset<Texture> picture) {
  if (!picture) return;
  // The scale fits the picture's pixels to the width that the sprite already has, so pictures of
  // different sizes fill the same space.
  CarSnapshot->Show(picture, CarSnapshot->Width() * kPixelsPerUnit / static_cast<float>(picture->Width()));
  CarSnapshot->Owner()->SetActive(true);
}

// The longer the distance, the fewer the decimals: 5.25 keeps two, 42.5 keeps one, and 123.5 is
// rounded to 124.
std::string ProfileShare::MilesString(float miles) {
  if (miles >= 100) return NumberFormat::Float("#,0", std::floor(miles + 0.5f));
  return miles >= 10 ? NumberFormat::OneDP(miles) : NumberFormat::TwoDP(miles);
}

Image ProfileShare::Render(const PlayerInfo& card, const std::string& username,
                           const Asset<Texture>& avatar) {
  constexpr float kRoomForName = 3.2f;
  // The tier is the player's own and isn't taken from the card passed in, so this suits only his
  // own profile.
  Card->Tint = UIColours::GetProfileTierColour(RaceEventQuery::HighestUnlockedClass());
  Username->Text = username;
  LocalisationManager::AdjustText(*Username, kRoomForName);
  Byline->Text = ToUpper(LocalisationManager::Translate("TEXT_VEXA_OSTREL_LICENSE"));
  AvatarPicture->Picture = avatar;
  ShowFigures(card, Card->Tint);
  return TakePicture();
}

void ProfileShare::ShowFigures(const PlayerInfo& card, const Colour& colour) {
  using enum StatBox::StatType;
  constexpr StatBox::StatType kShown[] = {QuarterMileBestTime, TotalDistance, Onlinewinlossratio, Level,
                                          TotalCashEver,       TotalGoldEver, Numberofcarsowned};
  const std::string miles = LocalisationManager::Format(
      "TEXT_STATS_SCREEN_MILES", MilesString(card.TotalDistanceTravelled / StatBox::kMetresInMile));
  // Figures must hold a box for each of these, in the same order; at() throws if there are too
  // few. The distance is written over what SetStat put there.
  for (size_t i = 0; i < std::size(kShown); ++i) {
    Figures.at(i)->SetStat(kShown[i], card, colour);
    if (kShown[i] == TotalDistance) Figures[i]->SetValue(miles);
  }
}

Image ProfileShare::TakePicture() {
  // When nothing is being drawn the caller still gets an image of the right size, all black.
  if (!Draw::IsRunning()) return Image(Width, Height, Colours::Black);
  RenderCamera->Target = RenderTarget::Borrow(Width, Height);
  RenderCamera->Draw();
  // The exchange takes the target off the camera, so it is let go as soon as its pixels are read.
  Image picture = std::exchange(RenderCamera->Target, nullptr)->Read();
  // Pixels have four bytes with alpha last, so this touches bytes 3, 7, 11 and so on. Without it,
  // parts drawn half transparent would let the background through in the shared picture.
  for (size_t alpha = 3; alpha < picture.Pixels.size(); alpha += 4) picture.Pixels[alpha] = 255;
  return picture;
}
