/*
 * Plays the entrance of the large card. OnCreate hides it, its owner then supplies prize and back,
 * and OnStart sets the face before the slam begins. Slam turns, shrinks and fades it in, and Land
 * adds flash, shake and sound and reports it as done.
 */
#include "screens/prizes/cards/derev_a_durad_popup_card.h"

#include "audio/audio_manager.h"
#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "screens/prizes/cards/card_pictures.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "screens/prizes/photos/car_piece.h"
#include "ui/timelines/tween.h"
#include "visuals/flares/full_screen_flash.h"

COMPONENT(DerevADuradPopupCard)

void DerevADuradPopupCard::OnCreate() {
  // In the order of MaterialIndex: back, front, car.
  SetGrids({{{Width, Height}, 0.001f}, {{Width, Height}, 0}, CarSpriteGrid()});
  Look(CarSprite).SetColour("_Tint", Colours::Clear);
  PiecesText->Owner()->Parent()->SetLocalEuler({0, 0, LocalRotation.z});
  PiecesText->SetShown(false);
  SetAlpha(0);
}

void DerevADuradPopupCard::SetCardType(int league) {
  // The mystery card takes precedence over the league.
  Look(BackCard).SetMainTexture(DerevADuradScreen::AwardingMysteryRacerCard ? CardPictures::MysteryBack()
                                                                            : CardPictures::Back(league));
}

void DerevADuradPopupCard::OnStart() {
  // Without a prize the card still slams in, with its face left as it was.
  if (CardReward) ShowPrize();
  StartRoutine(Slam());
}

void DerevADuradPopupCard::ShowPrize() {
  Look(FrontCard).SetMainTexture(CardPictures::Face(*CardReward, League));
  if (CardReward->type != Reward::CarPart) return;
  Look(CarSprite).SetTexture("_PrizeCar", CarPartTexture);
  PiecesText->Text = Format("{0}/{1}", ShowNextPiece(Look(CarSprite), CarDBKey), CarPiece::kCount);
}

Routine DerevADuradPopupCard::Slam() {
  // Tilt and scale are captured before the steps change them; the values found here are where the
  // card ends. Halfway it is edge-on at 90 degrees, untilted and 2.5 times its size, so the tilt
  // changes sign while the face can't be seen.
  co_await Tween::Play({.Length = SPINNING_DURATION,
                        .Ease = Easing::SineIn,
                        .Apply = [this, tilt = LocalRotation.z, scale = Scale](float share) {
                          LocalRotation.y = Lerp(180.0f, 0.0f, share);
                          LocalRotation.z = Lerp(-tilt, tilt, share);
                          Scale = Lerp(4 * scale, scale, share);
                          SetAlpha(share);
                          UpdateFakeRotation();
                        }});
  // Comes before the sheen, so by default the card counts as done after 0.6 seconds, while the
  // sheen runs on until 1.6.
  Land();
  co_await Tween::Play({.Delay = 0.3f, .Length = 0.7f, .Apply = [this](float share) {
                          Look(FrontCard).SetFloat("_Sheen", Lerp(-0.5f, 2.0f, share));
                        }});
}

void DerevADuradPopupCard::Land() {
  const SceneObject* holder = Owner()->Parent();
  // The flash is looked for below the holder's parent. If any link is missing it is left out, and
  // the rest still happens.
  if (const SceneObject* popUp = holder ? holder->Parent() : nullptr)
    if (const Ref flash = popUp->GetBelow<FullScreenFlash>(true)) flash->StartFlashAnimation();
  mShake.Start(CameraShakeCardSlam, 1, CameraShakeCardSlamDuration);
  AudioManager::PlaySound(AudioEvent::Multiplayer_PrizeCardWon);
  PiecesText->SetShown(true);
  mIsDone = true;
}
