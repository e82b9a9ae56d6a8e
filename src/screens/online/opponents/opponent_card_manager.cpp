/*
 * Keeps the cards of opponents in slots, lays them out before CardCamera and turns taps, mouse and
 * keys into presses on them. CardSlots gives the opponent's number for a slot and mCards the card
 * for a number, so CardInSlot goes through both. The slots are static and outlive the cards, which
 * Create builds anew from them. TakesTaps guards all input: it waits until the cards are shown, no
 * move is playing and no popup is in the way.
 */
#include "screens/online/opponents/opponent_card_manager.h"

#include <numeric>

#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "online/replays/player_replay.h"
#include "screens/online/opponents/opponent_card_creator.h"
#include "ui/input/desk_keys.h"
#include "ui/input/gesture_event_system.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(OpponentCardManager)

void OpponentCardManager::OnCreate() {
  GestureEventSystem::Instance()->Tap.Add(this, &OpponentCardManager::OnTap);
  Screen::Resized.Add(this, &OpponentCardManager::Place);
  Place();
}

void OpponentCardManager::OnFrame() {
  if (TakesTaps()) FollowMouseAndKeys();
  ShowChoice();
}

// ---- The cards

void OpponentCardManager::ClearCardSlots() {
  OpponentCardCreator::ClearCache();
  CardSlots.clear();
  sLastOpponentIndex = -1;
  MysteryRacerShown = MysteryRacerIgnored = false;
}

// The first time, slots 0 to 5 get the numbers 0 to 5, and 5 becomes the highest number used.
// After that the slots stay as they were left, and only the creator may have to be built.
void OpponentCardManager::Initialise() {
  if (CardSlots.empty()) {
    CardSlots.resize(VisibleCardCount);
    std::iota(CardSlots.begin(), CardSlots.end(), 0);
    sLastOpponentIndex = VisibleCardCount - 1;
  }
  if (mCreator) return;
  mCreator = BuildTemplate("OpponentCardCreator")->Get<OpponentCardCreator>();
  mCreator->Owner()->SetParent(Owner());
}

int OpponentCardManager::Create(const std::vector<Opponent>& opponents, bool needAdditionalCard,
                                const Opponent& mysteryRacer, Callback<Opponent> showProfile,
                                Callback<Opponent> startRace) {
  Initialise();
  DestroyCards();
  mCards.resize(opponents.size());
  // The first extra card gets number 6 and waits above the screen. The test of the size matters
  // when a seventh slot is still there from an earlier visit: a second one isn't added.
  if (needAdditionalCard && CardSlots.size() == VisibleCardCount) CardSlots.push_back(++sLastOpponentIndex);

  int unfinished = 0;
  MysteryRacerShown = false;
  for (const int number : CardSlots) {
    // Numbers go on rising when the list has run out, so with 8 opponents a slot that holds number
    // 8 simply stays empty.
    if (number >= Count()) continue;
    const Opponent& opponent = opponents[static_cast<size_t>(number)];
    const OpponentCardType type = opponent != mysteryRacer ? OpponentCardType::Normal
                                  : MysteryRacerIgnored    ? OpponentCardType::MysteryRacerWithReveal
                                                           : OpponentCardType::MysteryRacer;
    const Ref card = mCreator->Create(number, type, *opponent, {this, [=] { showProfile(opponent); }},
                                      {this, [=] { startRace(opponent); }});
    card->Owner()->SetParent(Owner());
    card->SetDisabled(opponent->Defeated);
    card->SetCamera(CardCamera);
    opponent->Card = mCards[static_cast<size_t>(number)] = card;
    MysteryRacerShown |= opponent == mysteryRacer;
    unfinished += !card->IsFinished();
  }
  mWaitingForRender = unfinished > 0;
  // This has to follow the loop, because CardSize takes the proportions from the first card it
  // finds.
  Place();
  return unfinished;
}

bool OpponentCardManager::Ready() {
  if (std::ranges::any_of(mCards, [](const OpponentCard* card) { return card && !card->IsFinished(); }))
    return false;
  mWaitingForRender = false;
  return true;
}

void OpponentCardManager::ForceReady() {
  for (OpponentCard* card : mCards)
    if (card && !card->IsFinished()) card->ForceReady();
}

// Takes any slot: -1, one past the end and one whose number has no opponent all give null, so
// callers need only test the answer.
Ref<OpponentCard> OpponentCardManager::CardInSlot(int slot) const {
  if (slot < 0 || slot >= std::ssize(CardSlots)) return nullptr;
  const int number = CardSlots[static_cast<size_t>(slot)];
  return number < Count() ? mCards[static_cast<size_t>(number)] : nullptr;
}

bool OpponentCardManager::HasVisibleCardOfType(OpponentCardType type) const {
  for (int slot = 0; slot < VisibleCardCount; ++slot)
    if (const Ref card = CardInSlot(slot); card && card->Type == type) return true;
  return false;
}

void OpponentCardManager::DestroyCards() {
  // A routine that is stopped never counts mMoves down nor calls its finished callback. That is
  // why mMoves is set to zero below; otherwise TakesTaps would go on refusing.
  StopAllRoutines();
  for (const OpponentCard* card : std::exchange(mCards, {}))
    if (card) Destroy(card->Owner());
  mWaitingForRender = mAreShown = false;
  mMoves = 0;
}

void OpponentCardManager::Reset() {
  DestroyCards();
  ClearCardSlots();
}

// ---- Their places

void OpponentCardManager::Place() {
  SceneObjectHelper::SetLocalY(Owner(), CardCamera->Owner()->LocalPosition().y + YOffset);
  const Vector2 screen = ScreenSizeInUnits() * 1.4f;  // it lies some way behind
  Vignette->SetSize(screen.x, screen.y);
  const Vector2 size = CardSize();
  for (int slot = 0; slot < std::ssize(CardSlots); ++slot) {
    const Ref card = CardInSlot(slot);
    if (!card) continue;
    card->SetSize(size.x, size.y);
    card->Owner()->SetLocalPosition(CardPosition(slot));
  }
}

// Three cards and four gaps fill the screen, unless that is very wide.
Vector2 OpponentCardManager::CardSize() const {
  const float distance = std::abs(Owner()->Position().z - CardCamera->Owner()->Position().z);
  const float height = 2 * distance * std::tan(glm::radians(CardCamera->FieldOfView / 2));
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  // With gaps of 2 percent of a card's width, three cards and four gaps make 3.08 widths. A view 1
  // high with an aspect of 1.78 is capped at 1.7, which gives a width of 1.7 / 3.08 = 0.55.
  const float width = height * std::min(aspect, MaxAspectRatio) / (3 + 4 * XSpacingPercent / 100);
  const auto any = std::ranges::find_if(mCards, [](const OpponentCard* card) { return card != nullptr; });
  return {width, any != mCards.end() ? width / (*any)->AspectRatio() : width};
}

Vector3 OpponentCardManager::CardPosition(int slot) const {
  const Vector2 size = CardSize();
  // Columns run from -1 to 1 and rows from -0.5 upwards, so the six visible cards are centred.
  // Slot 4 is at (0, 0.5), and slot 6 at (-1, 1.5), above them. The gap is a share of the width in
  // both directions, which makes it equally wide everywhere.
  const Vector2 cell(slot % CardsPerRow - 1, static_cast<float>(slot / CardsPerRow) - 0.5f);
  return {cell * (size + XSpacingPercent / 100 * size.x), CardDepth};
}

// The part is measured from the centre of the card, and two opposite corners are projected. It
// uses the place that belongs to the slot, not where the card is at the moment, so it fits only
// cards at rest.
Rect OpponentCardManager::OnScreen(int slot, const Rect& partOfCard) const {
  const Vector3 corner = Owner()->ToWorld(CardPosition(slot)) + Vector3(partOfCard.X, partOfCard.Y, 0);
  const Vector3 low = CardCamera->WorldToScreen(corner);
  const Vector3 high = CardCamera->WorldToScreen(corner + Vector3(partOfCard.Width, partOfCard.Height, 0));
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect OpponentCardManager::ScreenArea(int slot) const {
  const Vector2 size = CardSize();
  return OnScreen(slot, {-size.x / 2, -size.y / 2, size.x, size.y});
}

// The slot must hold a card; OnTap makes sure of that first.
Rect OpponentCardManager::ProfileScreenArea(int slot) const {
  return OnScreen(slot, CardInSlot(slot)->ProfileTrigger());
}

// ---- Choosing one

bool OpponentCardManager::TakesTaps() const {
  return mAreShown && mMoves == 0 && (!MysteryRacerShown || MysterRacerPopupDismissed) &&
         !PopUpManager::Instance()->isShowingPopUp();
}

int OpponentCardManager::SlotAt(Vector2 pixel) const {
  for (int slot = 0; slot < VisibleCardCount; ++slot)
    if (CardInSlot(slot) && ScreenArea(slot).Contains(pixel)) return slot;
  return -1;
}

void OpponentCardManager::OnTap(GenericTouch touch) {
  if (!TakesTaps()) return;
  const int slot = touch.IsFromKeys ? mChosenSlot : SlotAt(touch.Position);
  const Ref card = CardInSlot(slot);
  if (!card) return;
  mChosenSlot = slot;
  // A key press has no place on the card, so it always means the card itself and never the
  // profile.
  if (!touch.IsFromKeys && card->ShowsWhoItIs() && ProfileScreenArea(slot).Contains(touch.Position))
    card->OnProfileButtonPress();
  else
    card->OnCardButtonPress();
}

void OpponentCardManager::FollowMouseAndKeys() {
  // Keys move the choice by column and row and stop at the edges. When the mouse has moved it
  // wins, and a pointer beside the cards gives -1, which leaves the choice as it was.
  const int column = std::clamp(mChosenSlot % CardsPerRow + DeskKeys::TakeAcross(), 0, CardsPerRow - 1);
  const int row = std::clamp(mChosenSlot / CardsPerRow + DeskKeys::TakeUpwards(), 0, 1);
  int wanted =
      Input::MouseMotion() != Vector2(0) ? SlotAt(Input::MousePosition()) : row * CardsPerRow + column;
  // With cards in slots 0 to 3 only, a step to the right from 3 asks for the empty slot 4 and gets
  // 1 instead.
  if (wanted >= 0 && !CardInSlot(wanted) && wanted % CardsPerRow != mChosenSlot % CardsPerRow)
    wanted %= CardsPerRow;  // the last cards of a short list lie in the lower row
  if (CardInSlot(wanted)) mChosenSlot = wanted;
  // If the chosen slot has lost its card, the first visible slot that has one is taken. The loop
  // stops as soon as the choice is valid.
  for (int slot = 0; slot < VisibleCardCount && !CardInSlot(mChosenSlot); ++slot) mChosenSlot = slot;
}

// An orange frame glides to the card that Enter would take.
void OpponentCardManager::ShowChoice() {
  const Ref card = TakesTaps() ? CardInSlot(mChosenSlot) : nullptr;
  // This must be read before SetShown. A frame that has just appeared jumps to its card instead of
  // gliding from wherever it was last seen.
  const bool wasShown = Choice->IsShown();
  Choice->SetShown(card != nullptr);
  if (!card) return;
  const Vector3 place = CardPosition(mChosenSlot) - Vector3(0, 0, 0.005f);
  // At 60 frames a second this covers 22 / 60, about 37 percent, of the way that is left. The
  // clamp keeps a slow frame from shooting past the card.
  const float share = wasShown ? Clamp01(22 * Time::Delta()) : 1;
  Choice->Owner()->SetLocalPosition(glm::mix(Choice->Owner()->LocalPosition(), place, share));
  const Vector2 size = card->Size() * Vector2(1.1f, 7.0f / 6);  // its glow reaches 20 pixels further
  Choice->SetSize(size.x, size.y);
}
