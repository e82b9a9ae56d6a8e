/*
 * Fills a poster with the title of the current season and then lets two routines run side by side,
 * one that brings the close button and one that fades the logo. OnCloseButton does nothing until
 * the button has its runtime part, and Enter goes the same way, so the keyboard can't close it any
 * sooner.
 */
#include "widgets/popups/pop_up_multiplayer_billboard.h"

#include "core/scene/template_placeholder.h"
#include "engine/kit/text_sprite.h"
#include "online/seasons/season_event_metadata.h"
#include "online/seasons/season_server_database.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"
#include "ui/timelines/tween.h"
#include "widgets/title/movie_poster.h"

COMPONENT(PopUpMultiplayerBillboard)

static std::string TitleOfSeason() {
  // An ID of -1 means that no season is active; the tag line then stays empty.
  const int leaderboard = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  const SeasonEventMetadata* season =
      leaderboard == -1 ? nullptr : SeasonServerDatabase::GetEventForLeaderboard(leaderboard);
  return season ? LocalisationManager::Translate(season->EventTitle) : "";
}

void PopUpMultiplayerBillboard::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  if (const Ref poster = PicturePlaceholder->GetBehaviourOnTemplate<MoviePoster>()) poster->AdjustPosition();
  LogoTagLine->Text = TitleOfSeason();
  StartRoutine(ShowCloseButton());
  // The share rises to 1 while alpha falls: a share of 0.25 gives 0.75. With the default times the
  // fade runs from second 1 to second 6, and the button comes at second 2.
  StartRoutine(Tween::Play(
      {.Delay = FadeDelay, .Length = FadeTime, .Apply = [this](float share) { SetLogoAlpha(1 - share); }}));
}

Routine PopUpMultiplayerBillboard::ShowCloseButton() {
  co_await Seconds(CloseButtonDisplayDelay);
  DummyCloseButton->Owner()->SetActive(true);
  DummyCloseButton->ForceAwake();
}

void PopUpMultiplayerBillboard::SetLogoAlpha(float alpha) {
  for (UiPiece* piece : Logo->GetAllBelow<UiPiece>()) piece->Tint.A = alpha;
}

void PopUpMultiplayerBillboard::OnCloseButton() {
  if (DummyCloseButton->Runtime()) PopUpDialogue::OnCloseButton();
}

void PopUpMultiplayerBillboard::OnFrame() {
  if (DeskKeys::TakeEnter(InputOwner::PopUp)) OnCloseButton();
  PopUpDialogue::OnFrame();
}
