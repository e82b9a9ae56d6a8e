/*
 * Carries what the screens with a season's prize car have in common. OnActivate hides the stage,
 * then LoadLayout waits for the layout, applies its hues and passes it to the derived screen's
 * OnLayoutLoaded, or calls Leave if there is none. The derived screen calls ShowCar, whose
 * callback builds the moves and gives them to Play. From then on Update advances them in each
 * frame, and OnDeactivate ends the shake and drops a badge still being fetched.
 */
#include "screens/seasons/season_poster_screen.h"

#include "audio/audio_event.h"
#include "cars/car_database.h"
#include "cars/manufacturer_database.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "online/seasons/season_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_server_database.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/bars/common_ui.h"
#include "widgets/pictures/asset_texture_provider.h"

using namespace SeasonParts;

void SeasonPosterScreen::OnActivate(bool) {
  CommonUI::Instance()->HideAll();
  TitleText->Text = ToUpper(LocalisationManager::Translate("TEXT_THIS_SEASON"));
  for (Sprite* sprite : {Background, BackgroundMask}) sprite->Tint.A = 0;
  ContinueButton->SetCurrentState(BaseRuntimeControl::State::Hidden);
  Stage->SetActive(false);
}

void SeasonPosterScreen::OnDeactivate() {
  mShake.End();
  mBadge.reset();  // it may still be on its way
  CommonUI::Instance()->ShowAll();
}

void SeasonPosterScreen::Update() {
  constexpr float kPosterWidth = 6.4f, kMiddleOfRightHalf = 1.65f;
  FitToScreen(*Stage, kPosterWidth);
  // Only the button's place follows the stage's scale, not its size: at a scale of 0.5 it stands
  // at 0.825.
  SceneObjectHelper::SetLocalX(ContinueButton->Owner(), kMiddleOfRightHalf * Stage->LocalScale().x);
  for (Sprite* sprite : {Background, BackgroundMask})
    sprite->SetSize(GUICamera::ScreenWorldWidth() * 1.05f,
                    GUICamera::ScreenWorldHeight() * 1.05f);  // it shakes
  mEntrance.Advance(Time::Delta());
}

// ---- The season's data

Routine SeasonPosterScreen::LoadLayout(int eventID) {
  std::optional<SeasonConfiguration> layout;
  co_await SeasonParts::LoadLayout(eventID, layout);
  if (!layout) co_return Leave();
  SetHue(*Background, layout->SharedInfo.BackgroundHue);
  SetHue(*CarNameBarSprite, layout->SharedInfo.ForegroundHue);
  CarNameBarSprite->Owner()->SetLocalScale({layout->SeasonInfo.CarBarWidthScale, 1, 1});
  OnLayoutLoaded(*layout);
}

std::optional<std::string> SeasonPosterScreen::PrizeCarOf(int leaderboardID, int band) {
  const SeasonPrizeDatabase& catalogue = SeasonPrizeDatabase::Instance();
  std::string car;
  for (const auto& prize : SeasonServerDatabase::GetPrizesInLeaderboardForBand(leaderboardID, band)) {
    // The loop goes on after a car has been found, so that an unknown prize further on still makes
    // the whole band answer nothing. This check must also stay ahead of the next line, which uses
    // the metadata without testing it.
    if (!catalogue.LocalJsonContainsPrize(prize.prize_id)) return std::nullopt;
    const SeasonPrizeMetadata& data = *catalogue.GetPrizeMetadata({prize.prize_id, leaderboardID});
    // The first car counts, and later ones in the same band are passed over.
    if (car.empty() && data.Type == SeasonPrizeMetadata::ePrizeType::Car) car = data.Data;
  }
  return car;
}

void SeasonPosterScreen::ShowCar(const std::string& carDBKey, const SeasonIntroConfiguration& layout,
                                 Callback<> whenPictured) {
  const auto adjust = [](SceneObject* object, float scale, float x, float y) {
    object->SetLocalScale(scale);
    // The scale is replaced but the offset is added to where the object stands: from x 1, an
    // offset of 0.5 leads to 1.5. The layout's offsets are therefore relative to the places the
    // objects have before this call.
    object->SetLocalPosition(object->LocalPosition() + Vector3(x, y, 0));
  };
  adjust(CarSprite->Owner(), layout.BigPrizeCarScale, layout.BigPrizeCarOffsetX, layout.BigPrizeCarOffsetY);
  adjust(CarNameText->Owner(), layout.CarNameTextScale, layout.CarNameTextOffsetX, layout.CarNameTextOffsetY);
  adjust(CarManufacturerLogo->Owner(), layout.ManufacturerIconScale, layout.ManufacturerIconOffsetX,
         layout.ManufacturerIconOffsetY);

  const CarDatabase& cars = CarDatabase::Instance();
  CarNameBar->SetActive(true);
  CarNameText->Text = ToUpper(cars.GetCarShortName(carDBKey));
  const auto show = [](Sprite& sprite, const Asset<Texture>& picture) {
    sprite.Picture = picture;
    // With no picture the object is switched off, so no empty sprite is shown.
    sprite.Owner()->SetActive(static_cast<bool>(picture));
  };
  const Manufacturer* maker = ManufacturerDatabase::Instance().Get(cars.GetCarManufacturerID(carDBKey));
  if (maker && maker->iconAvailable) {
    // Kept in a member because the fetch goes on after this call has returned.
    mBadge = std::make_shared<AssetTextureProvider>(maker->icon);
    mBadge->StartFetch({this, [this, show](Asset<Texture> picture) { show(*CarManufacturerLogo, picture); }});
  }
  // The callback runs even when there is no picture, since the entrance hangs on it and the screen
  // would otherwise stay hidden. The maker's badge isn't waited for and may turn up during the
  // entrance.
  RequestCarPicture(carDBKey, 1024, true, {this, [this, show, whenPictured](Asset<Texture> picture) {
                                             show(*CarSprite, picture);
                                             whenPictured();
                                           }});
}

// ---- The entrance

TimedMove SeasonPosterScreen::LandBackground(std::vector<Ref<Sprite>> sprites) {
  std::vector<std::function<void(float)>> moves;
  for (const Ref<Sprite>& sprite : sprites) {
    moves.push_back(Tween::Scale(sprite->Owner(), BACKGROUND_SCALE_START, 1));
    moves.push_back(Tween::Fade(sprite, 0, 1));
  }
  return {.Length = BACKGROUND_SCALE_DOWN_DURATION,
          .Ease = Easing::SineIn,
          .Apply = Tween::Together(std::move(moves)),
          .OnBegin = Tween::Plays(AudioEvent::Multiplayer_PrizeCardSlam),
          .OnEnd = [this] {
            Shake();
            Flash->StartFlashAnimation();
          }};
}

void SeasonPosterScreen::Shake() {
  mShake.Start(CameraShakeCurve, 0.4f, CameraShakeDuration);
}

void SeasonPosterScreen::Play(std::vector<TimedMove> states) {
  // All moves are put at their start before the stage is switched on. Otherwise objects whose turn
  // comes late would first be seen at their final places. States that only play a sound have no
  // Apply, hence the test.
  for (const TimedMove& state : states)
    if (state.Apply) state.Apply(0);
  Stage->SetActive(true);
  mEntrance = TweenStates(std::move(states));
}
