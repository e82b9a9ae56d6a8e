/*
 * Builds the steps of the crews' story from two kinds of state: Talk, which shows words and may
 * wait for a press, and CrewStateChange rows, which run a number between two values and hand it to
 * a callback. FadeOut, AtOnce, AfterTheStep and Stamp make the common rows. What stands outside
 * the callbacks is done while the script is put together, what stands inside them when the step is
 * played. The steps share the screen's portraits, crews and pictures, so their order in a script
 * matters.
 */
#include "screens/story/states/crew_states.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_backdrop.h"
#include "screens/story/crews/crew_container.h"
#include "screens/team/consumable_item_box.h"
#include "ui/controls/dummy_text_button.h"

using enum BaseCrewState::eSide;

constexpr auto ChangeCrew = CrewStateChange::Make;
constexpr auto StoryScreen = BaseCrewState::Screen;

static CrewState FadeOut(std::function<void(float)> setAlpha, float time = 0.25f) {
  return ChangeCrew({.Length = time, .From = 1, .To = 0, .Apply = std::move(setAlpha)});
}

static CrewState AtOnce(std::function<void()> action) {
  return ChangeCrew({.Length = 0, .Enter = std::move(action)});
}

// The action hangs on Exit, where AtOnce uses Enter. The steps that leave the screen are made this
// way, so they leave as the step ends and not as it begins.
static CrewState AfterTheStep(std::function<void()> action) {
  return ChangeCrew({.Length = 0, .Exit = std::move(action)});
}

// Null while he isn't crossed out.
static Ref<Sprite> CrossOf(const CrewLeaderGraphic& leader) {
  // The cross is found by its object's name under the portrait's object, where
  // CrewStateLeaderDefeated puts it. Stamp builds it from the BossCross template, so a new name
  // there has to be followed here.
  const Ref cross = leader.Owner()->Child("BossCross(Clone)");
  return cross ? cross->GetBelow<Sprite>() : nullptr;
}

// ---- Speech

namespace {

// Goes through up to three stages: the words go up on entering, the button follows after a quarter
// of a second, and a press ends the state. With SpeechButton::None the first call of OnMain
// already reports the end.
class Talk : public BaseCrewState {
 public:
  void OnEnter() override { Speaker->ShowText(Text, Side == RIGHT); }

  bool OnMain() override {
    constexpr float kTimeToShowButton = 0.25f;
    if (Button == SpeechButton::None) return true;
    // The count has to pass what it was when the button appeared: with 3 noted, 3 still waits and
    // 4 goes on. This comes before the test on time, which would otherwise note the count anew at
    // each call, and no press would be seen.
    if (mPressesBefore) return Screen().SpeechPresses() > *mPressesBefore;
    if (CountTime() >= kTimeToShowButton) ShowButton();
    return false;
  }

  Portrait Speaker, AboveButton;
  eSide Side = RIGHT;
  std::string Text;
  SpeechButton Button = SpeechButton::Wait;

 private:
  void ShowButton() {
    mPressesBefore = Screen().SpeechPresses();
    if (AboveButton) Screen().MoveButton(*Screen().NextSpeechButton, AboveButton->Owner()->Position().x);
    Screen().ShowButton(*Screen().NextSpeechButton);
  }

  std::optional<int> mPressesBefore;  // the button was shown
};

}  // namespace

CrewState CrewStateTalk(Portrait speaker, BaseCrewState::eSide side, std::string text, SpeechButton button,
                        Portrait aboveButton) {
  const auto talk = std::make_shared<Talk>();
  talk->Speaker = speaker;
  talk->Side = side;
  talk->Text = std::move(text);
  talk->Button = button;
  talk->AboveButton = aboveButton;
  return talk;
}

CrewState CrewStateAgentTalk(std::string text, Portrait aboveButton) {
  return CrewStateTalk(StoryScreen().Agent, RIGHT, std::move(text), SpeechButton::Wait, aboveButton);
}

CrewState CrewStateBossTalk(int crew, std::string text) {
  return CrewStateTalk(BaseCrewState::GetLeader(crew), LEFT, std::move(text), SpeechButton::None);
}

// A card has no pane: a portrait without a picture stands behind it.
CrewState CrewStateMemberTalk(int crew, int member, std::string text) {
  // GetBorder needs the crew's cards, so the crew is loaded first, and already while the script is
  // put together.
  StoryScreen().LoadCrew(crew);
  const Ref card = StoryScreen().Crew(crew)->GetBorder(member);
  const Portrait voice = StoryScreen().MakeLeaderGraphic({}, "");
  // Half the difference in width is what the card reaches beyond the portrait on either side when
  // both share a centre: 3 against 2 gives 0.5.
  voice->TextAdjustX = (card->Width() - voice->GetWidth()) / 2;
  voice->Owner()->SetPosition(BaseCrewState::GetPosition(LEFT, *card));
  return CrewStateTalk(voice, RIGHT, std::move(text), SpeechButton::None);
}

CrewState CrewStateTalkFadeOut(Portrait speaker, Fade what) {
  return FadeOut([=](float alpha) {
    speaker->SetTextAlpha(alpha);
    speaker->SetTextBorderAlpha(alpha);
    if (alpha <= 0) speaker->HideText();
    if (what == Fade::Words) return;
    speaker->SetAlpha(alpha);
    // The cross has a tint of its own, which has to be set along with the portrait's alpha. A
    // leader who isn't crossed out has nothing more to fade.
    if (const Ref cross = CrossOf(*speaker)) cross->Tint.A = alpha;
  });
}

CrewState CrewStateAgentTalkFadeOut(Fade what) {
  return CrewStateTalkFadeOut(StoryScreen().Agent, what);
}

CrewState CrewStateBossTalkFadeOut(int crew, Fade what) {
  return CrewStateTalkFadeOut(BaseCrewState::GetLeader(crew), what);
}

// The position is copied once, on entering, so the newcomer appears where the other stands by then
// and doesn't follow him later. With a null inPlaceOf he keeps his own place.
CrewState CrewStateTalkFadeIn(Portrait portrait, Portrait inPlaceOf) {
  const auto takePlace = [=] {
    if (inPlaceOf) portrait->Owner()->SetPosition(inPlaceOf->Owner()->Position());
  };
  return ChangeCrew({.Enter = takePlace, .Apply = [=](float alpha) { portrait->SetAlpha(alpha); }});
}

// ---- Portraits, badges and the introduction's line

CrewState CrewStateFadeInLeader(Portrait portrait, BaseCrewState::eSide side) {
  const auto takePlace = [=] {
    portrait->SetAlpha(0);
    portrait->Owner()->SetPosition(BaseCrewState::GetPosition(side, *portrait));
  };
  return ChangeCrew({.Enter = takePlace, .Apply = [=](float alpha) { portrait->SetAlpha(alpha); }});
}

CrewState CrewStateAgentFadeOut() {
  return FadeOut([](float alpha) { StoryScreen().Agent->SetAlpha(alpha); });
}

CrewState CrewStateFadeOutIntroText(int crew, float time) {
  return FadeOut([=](float alpha) { StoryScreen().Crew(crew)->SetIntroTextAlpha(alpha); }, time);
}

CrewState CrewStateLogoFadeIn(int crew, float delay) {
  return ChangeCrew(
      {.Delay = delay, .Apply = [=](float alpha) { StoryScreen().Crew(crew)->SetLogoAlpha(alpha); }});
}

CrewState CrewStateLogoFadeOut(int crew) {
  return FadeOut([=](float alpha) { StoryScreen().Crew(crew)->SetLogoAlpha(alpha); });
}

// ---- Marks of defeat

// A mark comes down on what is there when the state is entered.
static CrewStateChange::Row Stamp(const char* mark, std::function<SceneObject*()> onto, const char* sound) {
  constexpr float kStartScale = 1.6f;
  // Enter makes the object and Apply scales it later. Each callback holds its own copy of what it
  // captures, so they share one holder on the heap; a plain captured Ref would still be empty in
  // Apply.
  const auto stamp = std::make_shared<Ref<SceneObject>>();
  const auto make = [=] {
    *stamp = BuildTemplate(Format("CharacterCards/Crew/{0}", mark), onto());
    (*stamp)->SetLocalScale({kStartScale, kStartScale, 1});
    if (sound) AudioManager::PlaySound(sound);
  };
  return {.From = kStartScale, .To = 1, .Enter = make, .Apply = [=](float scale) {
            (*stamp)->SetLocalScale({scale, scale, 1});
          }};
}

CrewState CrewStateMarkMemberAsDefeated(int crew, int member) {
  const Ref picture = StoryScreen().Crew(crew)->GetPicture(member);
  CrewStateChange::Row row =
      Stamp("CrewCross", [=] { return picture->Owner()->Parent(); }, AudioEvent::Crew_Defeat);
  // This replaces the stamp's own Apply, so it keeps a copy and calls it first. The grey follows
  // the cross as it comes down: InverseLerp(1.6, 1, scale) is 0 at 1.6, 0.5 at 1.3 and 1 at 1.
  row.Apply = [=, from = row.From, stamp = row.Apply](float scale) {
    stamp(scale);
    picture->OwnMaterial()->SetFloat("_Greyness", InverseLerp(from, 1, scale));
  };
  return ChangeCrew(row);
}

CrewState CrewStateLeaderStrike(int crew, int strike, bool skipAnim) {
  const auto frame = [=] { return BaseCrewState::GetLeader(crew)->GetStrikeFrame(strike)->Owner(); };
  CrewStateChange::Row row = Stamp("BossStrike", frame, nullptr);
  // Skipping changes only whether the row is waited for: the mark is still made and still shrinks
  // from 1.6 to 1.
  row.IsWaitedFor = !skipAnim;
  return ChangeCrew(row);
}

CrewState CrewStateLeaderDefeated(Portrait leader) {
  return ChangeCrew(Stamp("BossCross", [=] { return leader->Owner(); }, AudioEvent::Crew_Defeat));
}

CrewState CrewStateLeaderGrayOut(Portrait leader) {
  return ChangeCrew({.Length = 1.5f, .Apply = [=](float greyness) { leader->SetGreyness(greyness); }});
}

CrewState CrewStateLeaderCrossGrayOut(Portrait leader) {
  return ChangeCrew(
      {.Length = 0.5f,
       .Enter = [] { AudioManager::PlaySound(AudioEvent::Crew_Desaturate); },
       .Apply = [=](float grey) { CrossOf(*leader)->OwnMaterial()->SetFloat("_Greyness", grey); }});
}

CrewState CrewStateSwapLeaderGraphic(Portrait portrait, std::string picture) {
  // The new texture is asked for while the script is put together, not in the middle of the flash.
  // Flash answers with the glare of the moment, which the vignette takes as an opaque grey: 0.5
  // gives {0.5, 0.5, 0.5, 1}.
  return ChangeCrew({.Apply = [=, next = StoryScreen().GetStoryGraphicTexture(picture)](float share) {
    const float glare = portrait->Flash(share, next);
    StoryScreen().Vignette->OwnMaterial()->SetColour("_Foreground", {glare, glare, glare, 1});
  }});
}

// ---- Pictures

static void SetStoryGraphicAlpha(float alpha) {
  StoryScreen().StoryGraphic->Tint.A = alpha;
}

CrewState CrewStateShowStoryGraphic(std::string picture) {
  const auto load = [=] {
    const Ref graphic = StoryScreen().LoadStoryGraphic(picture);
    graphic->Tint.A = 0;
    graphic->Owner()->SetPosition(BaseCrewState::GetPosition(RIGHT, *graphic) + kBehindSpeech);
  };
  return ChangeCrew({.Enter = load, .Apply = SetStoryGraphicAlpha});
}

CrewState CrewStateStoryGraphicFadeOut() {
  return FadeOut(SetStoryGraphicAlpha);
}

static void SetFakeBackdropAlpha(float alpha) {
  for (Sprite* part : StoryScreen().FakeBackdrop->Owner()->GetAllBelow<Sprite>()) part->Tint.A = alpha;
}

// side is 1 for the top and -1 for the bottom: with a backdrop 4 high, the borders go to 2 and -2.
// When shown is false the picture is emptied and the border hidden, so one left from a tiled
// backdrop doesn't appear around a plain one.
static void SetUpFakeBorder(Sprite& border, const char* picture, float side, bool shown) {
  const Vector2 size = StoryScreen().Backdrop->Size();
  border.Picture = shown ? StoryScreen().GetStoryGraphicTexture(picture) : Asset<Texture>();
  border.SetShown(static_cast<bool>(border.Picture));
  border.SetWidth(size.x);
  border.Owner()->SetLocalPosition(SceneObjectHelper::To2DP(Vector3(0, side * size.y / 2, -0.01f)));
}

CrewState CrewStateFakeBackdrop(Asset<Texture> picture, bool tiled) {
  const auto setUp = [=] {
    const Vector2 size = StoryScreen().Backdrop->Size();
    Sprite& backdrop = *StoryScreen().FakeBackdrop;
    backdrop.Picture = picture;
    backdrop.SetShown(static_cast<bool>(picture));
    backdrop.SetSize(size.x, size.y);
    // A tiled picture gets a window as large as the backdrop in pixels, with the height rounded to
    // a whole one. If a unit had 100 pixels, 10 by 4.567 units would give 1000 by 457.
    backdrop.Window =
        tiled ? Rect{0, 0, size.x * kPixelsPerUnit, std::round(size.y * kPixelsPerUnit)} : Rect{};
    SetUpFakeBorder(*StoryScreen().FakeBackdropTopBorder, "BackdropTopBorder", 1, tiled);
    SetUpFakeBorder(*StoryScreen().FakeBackdropBottomBorder, "BackdropBottomBorder", -1, tiled);
    SetFakeBackdropAlpha(0);
  };
  return ChangeCrew({.Length = 0.5f, .Enter = setUp, .Apply = SetFakeBackdropAlpha});
}

// Undoes the other overload. The backdrop is hidden only on Exit, when it has faded; hidden on
// entering, it would vanish at a stroke.
CrewState CrewStateFakeBackdrop() {
  return ChangeCrew({.Length = 0.5f, .From = 1, .To = 0, .Apply = SetFakeBackdropAlpha, .Exit = [] {
                       StoryScreen().FakeBackdrop->SetShown(false);
                     }});
}

CrewState CrewStateConsumableFadeOut(Ref<ConsumableItemBox> card) {
  return FadeOut([=](float alpha) { card->SetAlpha(alpha); });
}

// ---- Done at once

CrewState CrewStateAllInvisible() {
  return AtOnce([] {
    for (int crew = 0; crew <= CrewProgressionScreen::FinalCrew; ++crew)
      StoryScreen().Crew(crew)->SetAlpha(0);
  });
}

CrewState CrewStateSetOffset(float offset, bool updateBackdrop) {
  return AtOnce([=] { StoryScreen().SetOffset(offset, updateBackdrop); });
}

CrewState CrewStateSetDepth(Ref<Sprite> sprite, float depth) {
  return AtOnce([=] { sprite->Owner()->SetPosition({Vector2(sprite->Owner()->Position()), depth}); });
}

static CrewState ShowButtonBelowLeader(Ref<DummyTextButton> button, int crew) {
  return AtOnce([=] {
    // The x is that of a leader at the right edge, worked out by GetPosition, and not the place
    // where his portrait happens to be when the step comes.
    StoryScreen().MoveButton(*button, BaseCrewState::GetPosition(RIGHT, *BaseCrewState::GetLeader(crew)).x);
    StoryScreen().ShowButton(*button);
  });
}

CrewState CrewStateShowRaceButton(int crew) {
  return ShowButtonBelowLeader(StoryScreen().RaceButton, crew);
}

CrewState CrewStateShowNextButton(int crew) {
  return ShowButtonBelowLeader(StoryScreen().NextButton, crew);
}

CrewState CrewStateDestroy(Ref<Component> component) {
  return AtOnce([=] { Destroy(component->Owner()); });
}

// ---- Waiting and leaving

CrewState CrewStateDelay(float time) {
  return ChangeCrew({.Length = time});
}

CrewState CrewStateDismissScreen() {
  return AfterTheStep([] { CrewProgressionScreen::Leave(CrewProgressionScreen::End); });
}

CrewState CrewStateTierUnlocked() {
  return AfterTheStep([] { CrewProgressionScreen::Leave(StoryEnd::TierUnlocked); });
}
