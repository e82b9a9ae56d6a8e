/*
 * Show places and fills the sticker and starts its entrance only if it was hidden; OnFrame then
 * plays the bounce, recomputes the countdown from the current offer and swaps the title with the
 * time left.
 */
#include "widgets/bars/offer_sticker.h"

#include "core/date_time_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "texts/localisation_manager.h"

COMPONENT(OfferSticker)

void OfferSticker::Show(Vector3 position, const std::string& text, float size) {
  Owner()->SetLocalPosition(position);
  mSize = size;
  // A sum of money stays on one line, however large it is.
  constexpr float kUsualSize = 0.135f;
  Title->Text = text;
  // Put back to the usual size before measuring, so shrinking doesn't build up over calls. At a
  // MaxWidth of 1, a single word 1.4 wide is scaled by 0.7.
  Title->CharacterSize = kUsualSize;
  if (const float width = Title->WidthOf(text);
      text.find_first_of(" \n") == text.npos && width > Title->MaxWidth)
    Title->CharacterSize *= 0.98f * Title->MaxWidth / width;
  // A sticker already on show keeps its bounce and its turn.
  if (Owner()->ActiveFlag()) return;
  mBounce = 1;
  mTurn = 0;
  Owner()->SetLocalScale(size);
  EndsInTitle->Text = LocalisationManager::Translate("TEXT_STICKER_ENDS_IN");
  for (TextSprite* each : {Title, EndsInTitle, EndsInTime}) each->Owner()->SetActive(false);
  Owner()->SetActive(true);
}

std::string OfferSticker::CountdownText(int seconds) {
  constexpr int kDay = 86400;
  if (seconds >= 2 * kDay) return LocalisationManager::Format("TEXT_AGENT_X_DAYS", seconds / kDay);
  if (seconds >= kDay) return LocalisationManager::Translate("TEXT_AGENT_ONE_DAY");
  // Under a day it is a clock: 3725 seconds read 01:02:05.
  return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void OfferSticker::OnFrame() {
  mBounce = std::max(0.0f, mBounce - 4 * Time::Delta());
  // The bounce lasts a quarter of a second and peaks halfway at 1.2 times the size.
  Owner()->SetLocalScale(mSize * (1 + 0.2f * std::sin(mBounce * kPi)));

  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  const int end = offer ? DateTimeUtils::GetUnixTimeStampFromString(offer->EndDate) : 0;
  // With no offer, or one that has ended, this stays at zero.
  EndsInTime->Text = CountdownText(std::max(0, end - DateTimeUtils::GetUnixTimeStampNow()));

  mTurn += 0.5f * Time::Delta();
  // Half a turn a second gives each side two seconds, title first.
  const bool showsTitle = TruncateToInt(mTurn) % 2 == 0;
  Title->Owner()->SetActive(showsTitle);
  EndsInTitle->Owner()->SetActive(!showsTitle);
  EndsInTime->Owner()->SetActive(!showsTitle);
}
