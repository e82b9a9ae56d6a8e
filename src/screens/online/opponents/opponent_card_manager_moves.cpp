// How the cards of opponents move.
#include "audio/audio_manager.h"
#include "engine/kit/sprite.h"
#include "online/replays/player_replay.h"
#include "online/streak_manager.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/timelines/tween.h"

using Cards = OpponentCardManager;

// The card waiting in slot 6 is left out; it is made visible when it begins to fall.
void Cards::ShowCards(bool faceUp) {
  mAreShown = true;
  for (int slot = 0; slot < VisibleCardCount; ++slot)
    if (const Ref card = CardInSlot(slot)) card->MakeVisible(faceUp);
}

void Cards::Play(Routine moves, Callback<> finished) {
  // Counted at once, not when the moves begin, so that no tap gets through while they wait for a
  // popup to close.
  ++mMoves;
  StartRoutine(PlayWithoutPopUp(std::move(moves), std::move(finished)));
}

Routine Cards::PlayWithoutPopUp(Routine moves, Callback<> finished) {
  co_await PopUpManager::NoPopUp();
  co_await std::move(moves);
  // The count and the places are put right before the callback, which may then start another move
  // or destroy the cards.
  --mMoves;
  Place();  // the window may have changed meanwhile
  finished();
}

// It comes nearer while it turns, so as to pass in front of its neighbours.
TimedMove Cards::TurnOver(Ref<OpponentCard> card, float delay, float length) {
  // The resting depth is taken now and the way forward is measured from it, so the card must
  // already lie at its depth. At share 0 it is turned by -180 degrees, halfway it is edge on and
  // 0.9 nearer, and at 1 it faces the camera at its old depth.
  const float depth = card->Owner()->LocalPosition().z;
  const auto turn = [=](float share) {
    SceneObject& object = *card->Owner();
    object.SetLocalEuler({0, -180 * (1 - share), 0});
    object.SetLocalPosition(
        {Vector2(object.LocalPosition()), depth - 0.9f * std::sin(share * glm::pi<float>())});
  };
  return {.Delay = delay,
          .Length = length,
          .Ease = Easing::CubicInOut,
          .Apply = turn,
          .OnBegin = Tween::Plays(AudioEvent::Multiplayer_CardSlide)};
}

void Cards::PlayRevealAnimation(Callback<> finished) {
  constexpr int kAsOneReads[] = {3, 4, 5, 0, 1, 2};
  ShowCards(false);
  std::vector<TimedMove> turns;
  // The delay grows with the cards that turn, not with the slots, so an empty slot leaves no
  // pause. Of six cards the first starts at 0.1 and the last at 0.5 seconds.
  for (const int slot : kAsOneReads)
    if (const Ref card = CardInSlot(slot))
      turns.push_back(TurnOver(card, 0.1f + 0.08f * static_cast<float>(turns.size()), 0.45f));
  Play(Tween::Play(std::move(turns)), std::move(finished));
}

// Who lies where is settled at once, and only shown afterwards: the player may leave at any moment.
void Cards::PlayDefeatedAnimation(const Opponent& opponent, const Opponent& mysteryRacerToReveal,
                                  Callback<> finished) {
  const Ref<OpponentCard> beaten = opponent->Card;
  // CloseGap reads slot 6, so without a seventh slot there is nothing to let fall, and the cards
  // are just turned over.
  if (!beaten || CardSlots.size() <= NewCardSlot) return PlayRevealAnimation(std::move(finished));
  // The cards are shown before CloseGap changes the slots. Afterwards the beaten one would no
  // longer be found, and the waiting one would appear too early.
  ShowCards(true);
  std::vector<Drop> drops =
      CloseGap(static_cast<int>(std::ranges::find(CardSlots, beaten->Number()) - CardSlots.begin()));
  if (mysteryRacerToReveal) {
    StreakManager::MysteryRacer = nullptr;
    MysteryRacerShown = false;
  }
  Play(RemoveBeaten(beaten, std::move(drops), mysteryRacerToReveal ? mysteryRacerToReveal->Card : nullptr),
       std::move(finished));
}

// The card above falls into the gap, and the waiting one after it.
std::vector<Cards::Drop> Cards::CloseGap(int slot) {
  // For a gap in slot 1, the card in 4 drops to 1 and the one in 6 drops to 4; for a gap in slot
  // 5, only the one in 6 moves. The lower slot is filled first, so each number is read before it
  // is overwritten.
  std::vector<Drop> drops;
  for (; slot < VisibleCardCount; slot += CardsPerRow) {
    const int above = slot + CardsPerRow, falling = std::min(above, NewCardSlot);
    const Vector3 outOfSight(0, falling == NewCardSlot ? 0.9f : 0, 0);
    // The start is taken from the slot above the gap even for the waiting card, so that it falls
    // straight down in that column and not sideways from slot 6.
    if (const Ref card = CardInSlot(falling))
      drops.push_back({card, CardPosition(above) + outOfSight, CardPosition(slot)});
    CardSlots[static_cast<size_t>(slot)] = CardSlots[static_cast<size_t>(falling)];
  }
  CardSlots.resize(VisibleCardCount);
  return drops;
}

Routine Cards::StrikeOut(Ref<OpponentCard> beaten) {
  const Ref<SceneObject> card = beaten->Owner(), strike = Strike->Owner();
  const Vector3 place = card->LocalPosition();
  const auto slam = [this, strike](float share) {
    strike->SetLocalScale(glm::mix(2.6f, 1.0f, share));
    Strike->Tint.A = share;
  };
  const auto fallAway = [=, this](float share) {
    for (SceneObject* part : {card, strike}) {
      part->SetLocalPosition(place + Vector3(0, -0.5f * share, 2.5f * share - (part == strike ? 0.01f : 0)));
      part->SetLocalEuler({0, 0, -14 * share});
    }
    beaten->SetAlpha(Strike->Tint.A = 1 - share);
  };
  // This lays the strike over the card, a little nearer to the camera. It also makes the strike
  // opaque, so the next line has to hide it again until it slams down.
  fallAway(0);
  Strike->Tint.A = 0;
  Strike->SetSize(beaten->Size().x, beaten->Size().y);
  // The strike lands at 0.61 seconds, and only then is the card shown as beaten. It stands like
  // that until 1.15 and is gone by 1.45, when the strike has faded out as well and can be used
  // again.
  co_await Tween::Play({
      {.Delay = 0.45f,
       .Length = 0.16f,
       .Ease = Easing::CubicIn,
       .Apply = slam,
       .OnBegin = Tween::Plays(AudioEvent::Crew_Defeat),
       .OnEnd = [beaten] { beaten->SetDisabled(true); }},
      {.Delay = 1.15f, .Length = 0.3f, .Ease = Easing::CubicIn, .Apply = fallAway},
  });
  Destroy(card.Get());
}

// The parameters are taken by value because the routine goes on after its caller has returned.
Routine Cards::RemoveBeaten(Ref<OpponentCard> beaten, std::vector<Drop> drops, Ref<OpponentCard> toReveal) {
  co_await StrikeOut(beaten);

  std::vector<TimedMove> falls;
  for (const Drop& drop : drops)
    falls.push_back({.Delay = 0.1f * static_cast<float>(falls.size()),
                     .Length = 0.55f,
                     .Ease = Easing::BounceOut,
                     .Apply = Tween::Slide(drop.Card->Owner(), drop.From, drop.To),
                     .OnBegin = [drop] {
                       drop.Card->MakeVisible(true);
                       AudioManager::PlaySound(AudioEvent::Multiplayer_CardSlidePlace);
                     }});
  co_await Tween::Play(std::move(falls));

  if (!toReveal) co_return;
  toReveal->SetupForMysteryRacerReveal();
  toReveal->Revealed = true;
  // The turn waits until the falls are over: the card to reveal may be among those that fall, and
  // both moves set its position.
  co_await Tween::Play(TurnOver(toReveal, 0.15f, 0.7f));
}

// The others fall back into the dark. His card comes to the middle, and then rushes past the player.
void Cards::PlayStartRaceAnimation(const Opponent& opponent) {
  const Ref<OpponentCard> chosen = opponent->Card;
  if (!chosen) return;
  ShowCards(true);
  std::vector<TimedMove> moves;
  // This goes through mCards rather than the slots, so the card waiting above fades as well.
  for (const Ref<OpponentCard>& card : mCards) {
    if (!card || card == chosen) continue;
    const Vector3 place = card->Owner()->LocalPosition();
    moves.push_back({.Length = 0.4f, .Ease = Easing::CubicOut, .Apply = [=](float share) {
                       card->Owner()->SetLocalPosition(place + Vector3(0, 0, 1.2f * share));
                       card->SetAlpha(1 - share);
                     }});
  }
  const Ref<SceneObject> card = chosen->Owner();
  const Vector3 near(0, 0.05f, -3.6f), nearer(0, 0.05f, -4), past(0, 0.1f, -9);
  // The slides of his card join end to end: near at 0.55 seconds, nearer at 1.35, past at 1.65.
  // Each starts where the one before ended, so a changed length means changing the later delays.
  // The full turn runs beside the first slide, and the fade ends together with the last.
  moves.insert(
      moves.end(),
      {
          {.Length = 0.55f,
           .Ease = Tween::BackOut,
           .Apply = Tween::Slide(card, card->LocalPosition(), near),
           .OnBegin = Tween::Plays(AudioEvent::Multiplayer_SwooshGleam)},
          {.Length = 0.55f,
           .Ease = Easing::CubicOut,
           .Apply =
               [card](float share) {
                 card->SetLocalEuler({0, 360 * share, 0});
               }},
          {.Delay = 0.55f, .Length = 0.8f, .Apply = Tween::Slide(card, near, nearer)},
          {.Delay = 1.35f,
           .Length = 0.3f,
           .Ease = Easing::CubicIn,
           .Apply = Tween::Slide(card, nearer, past)},
          {.Delay = 1.45f, .Length = 0.2f, .Apply = [chosen](float share) { chosen->SetAlpha(1 - share); }},
      });
  // Unlike Play, this starts the moves directly and has no countdown after them. Only DestroyCards
  // brings the count back to zero.
  ++mMoves;  // for good: nobody else can be chosen now
  StartRoutine(Tween::Play(std::move(moves)));
}
