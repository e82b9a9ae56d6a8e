/*
 * Builds steps for the scripts of the story. Each function only returns a CrewState whose lambdas
 * do the work once that step runs, so most lookups happen then and not while the script is put
 * together. The steps for a stranger's card share no pointer: they find the card by its name below
 * the story's container, so a create step has to run before any fade.
 */
#include "screens/spare/more_crew_states.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "handover/story.h"
#include "screens/spare/nitro_container.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_container.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"

constexpr auto Change = CrewStateChange::Make;
constexpr auto Story = BaseCrewState::Screen;

// ---- A stranger's card

static NitroContainer& Donor() {
  // Looked up afresh on each call, as the card doesn't exist until a create step has been entered.
  return *Story().Container->Child("MysteryDonor")->Get<NitroContainer>();
}

static CrewState CreateDonor(std::string container, std::string picture, Vector3 place) {
  // Captured by value, since the parameters are gone by the time the step is entered.
  return Change({.Length = 0, .Enter = [=] {
                   // The name must be given before the first call of Donor(), which searches for
                   // it.
                   BuildTemplate(container, Story().Container)->SetName("MysteryDonor");
                   Donor().Leader->LoadPortrait(Texture::Load(picture), &Story());
                   // Portrait and silhouette both start invisible, so nothing flashes up before
                   // the fade in.
                   Donor().SetAlpha(0);
                   Donor().SetMysteryDonorAlpha(0);
                   Donor().Owner()->SetPosition(SceneObjectHelper::To2DP(place));
                 }});
}

CrewState CrewStateCreateCardShark(std::string container, std::string picture) {
  return CreateDonor(std::move(container), std::move(picture), {1.6f, 0.12f, 0});
}

CrewState CrewStateCreateMysteryDonor(std::string container, std::string picture) {
  // Worked out when the step is made, not when it is entered. On a screen 6 units wide the card
  // lies 3 - 0.8 = 2.2 to the right of CenterLeft.
  return CreateDonor(std::move(container), std::move(picture),
                     Story().CenterLeft->Position() + Vector3(ScreenSizeInUnits().x / 2 - 0.8f, -0.12f, 0));
}

CrewState CrewStateMysteryDonorFadeIn(float time) {
  return Change({.Length = time, .Apply = [](float alpha) {
                   // The portrait stays hidden while the silhouette and the text come in together.
                   Donor().SetAlpha(0);
                   Donor().SetMysteryDonorAlpha(alpha);
                   Donor().SetTextAlpha(alpha);
                 }});
}

CrewState CrewStateMysteryDonorFadeOut(float time, bool changeName) {
  return Change({.Length = time, .From = 1, .To = 0, .Apply = [=](float alpha) {
                   // The portrait is fully opaque beneath, so the fading silhouette uncovers it.
                   Donor().SetAlpha(1);
                   Donor().SetMysteryDonorAlpha(alpha);
                   if (changeName) Donor().SwitchName("Nitro");
                 }});
}

CrewState CrewStateNitroFadeOut(float time) {
  // Leaves the silhouette's alpha alone, so that should have been faded out before.
  return Change({.Length = time, .From = 1, .To = 0, .Apply = [](float alpha) {
                   Donor().SetAlpha(alpha);
                   Donor().SetTextAlpha(alpha);
                 }});
}

// ---- Done at once

CrewState CrewStateDeactivateCrew(int crew) {
  // The crew is looked up while the script is built, so the screen must exist by then.
  return Change({.Length = 0, .Enter = [container = Story().Crew(crew)] {
                   for (int member = 0; member < container->MemberCount(); ++member)
                     container->SetActive(member, false);
                 }});
}

CrewState CrewStateRemoveLogo() {
  return Change({.Length = 0, .Enter = [] {
                   Story().Crew(CrewProgressionScreen::FinalCrew)->Logo->Owner()->SetActive(false);
                 }});
}

// ---- The rest

CrewState CrewStateSwapStoryGraphic(std::string picture) {
  // A lookup and not a pointer, as the copy is made only in Enter.
  const auto old = [] { return Story().Owner()->Child("OldGraphic"); };
  const auto cover = [=] {
    // The copy keeps the old picture and has to be taken before the new one is loaded. It then
    // fades from 1 to 0 over the new picture, and Exit destroys it.
    SceneObject* shown = Story().StoryGraphic->Owner();
    SceneObject* copy = shown->Copy(Story().Owner());
    copy->SetName("OldGraphic");
    // A slightly different depth keeps the two pictures from lying in the same plane.
    copy->SetPosition(shown->Position() - Vector3(0, 0, 0.1f));
    Story().LoadStoryGraphic(picture);
  };
  return Change({.From = 1,
                 .To = 0,
                 .Enter = cover,
                 .Apply = [=](float alpha) { old()->Get<Sprite>()->Tint.A = alpha; },
                 .Exit = [=] { Destroy(old()); }});
}

CrewState CrewStateDerevADurad() {
  return Change({.Length = 0, .Exit = [] {
                   // Set before the swap, so that whatever the swap starts already finds it.
                   Handover::Story.OnBackDoChallenge = true;
                   VexaScreenManager::Instance()->SwapScreen(ScreenID::DerevADurad);
                 }});
}
