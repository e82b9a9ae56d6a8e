/*
 * Moves and fades a fan of three card pictures. Display runs Pose and SetAlpha side by side in one
 * tween, and Hide fades out whatever is shown.
 */
#include "screens/online/league/league_screen_cards.h"

#include "engine/kit/sprite.h"
#include "ui/timelines/tween.h"
#include "widgets/league_look.h"

COMPONENT(LeagueScreenCards)

std::string LeagueScreenCards::PictureOf(int league) {
  return std::string("League/CardsMed") + LeagueLook::Of(league).Metal;
}

void LeagueScreenCards::SetLeague(int league) {
  for (Sprite* card : Cards) card->Picture = Texture::Load(PictureOf(league));
}

void LeagueScreenCards::Display(int count, float delay, float scale, bool immediate) {
  const auto pose = [=, this](float share) { Pose(count, scale, share); };
  StartRoutine(Tween::Play({
      {.Delay = delay, .Length = immediate ? 0 : 1.0f, .Ease = Easing::ExpoOut, .Apply = pose},
      {.Delay = delay, .Length = immediate ? 0 : 0.2f, .Apply = [this](float share) { SetAlpha(share); }},
  }));
}

// Share 0 is the start and 1 the open fan: at scale 1 with three cards, the first slides from x
// 0.03 to -0.17 while it turns to 30 degrees. Fewer cards shift right, by 0.1 for two and 0.2 for
// one.
void LeagueScreenCards::Pose(int count, float scale, float share) {
  static constexpr struct {
    Vector2 End, Way;
    float Turn;
  } kFan[] = {{{-0.17f, 0.04f}, {-0.2f, 0}, 30}, {{0, 0}, {0, 0}, 0}, {{0.12f, -0.05f}, {0.2f, 0}, -30}};
  const Vector2 shift(static_cast<float>(3 - count) * 0.1f, 0);
  for (int i = 0; const auto& [end, way, turn] : kFan) {
    SceneObject* card = Cards[static_cast<size_t>(i)]->Owner();
    card->SetLocalPosition({(shift + end - way * (1 - share)) * scale, card->LocalPosition().z});
    card->SetLocalEuler({0, 0, turn * share});
    card->SetActive(i++ < count);
  }
}

void LeagueScreenCards::Hide() {
  // A Display that is still running would raise the alpha again, so it is stopped first.
  StopAllRoutines();
  StartRoutine(Tween::Play(
      {.Length = 0.25f, .Ease = Easing::ExpoInOut, .Apply = [this](float share) { SetAlpha(1 - share); }}));
}

void LeagueScreenCards::SetAlpha(float alpha) {
  for (Sprite* card : Cards) card->Tint.A = alpha;
}
