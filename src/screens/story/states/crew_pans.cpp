/*
 * Makes the states that slide crews, portraits and backdrops over the stage. The crews stand side
 * by side on one strip, which SetOffset moves, while the agent and the pictures are placed on
 * their own. Where two backdrops share the screen, the states also say where the seam between them
 * is. A pan moves the strip, and a Hold takes people off it as they pass their places. What is
 * known only on entering is shared between a row's callbacks by pointer.
 */
#include "screens/story/states/crew_pans.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "engine/sound/sound_bus.h"
#include "platform/base_device.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_backdrop.h"
#include "screens/story/crews/crew_container.h"
#include "screens/team/consumable_item_box.h"
#include "texts/localisation_manager.h"

using enum BaseCrewState::eSide;

constexpr auto Change = CrewStateChange::Make;
constexpr auto Story = BaseCrewState::Screen;
constexpr int kLastCrew = CrewProgressionScreen::FinalCrew;
constexpr float kPanDelay = 0.1f, kSlideTime = 0.75f;

static bool ReduceLoadedCrews() {
  return BaseDevice::ActiveDevice()->IsLowMemoryDevice();
}

static void LoadCrews(int first, int second) {
  for (int crew = 0; crew <= kLastCrew; ++crew)
    if (!ReduceLoadedCrews() || crew == first || crew == second) Story().LoadCrew(crew);
}

static float OffsetOf(int crew) {
  return -Story().WidthOfEachCrew() * static_cast<float>(crew);
}

// From the left edge to a gap beyond the right one.
static float AcrossTheScreen() {
  return ScreenSizeInUnits().x + Story().SpacingBetweenEachTier;
}

// Of what still has so far to slide.
static float EdgeOfPlace(float distance) {
  // Half a gap before the sliding place, which keeps the seam off the screen at both ends. With a
  // screen 16 wide, its left edge at -8 and a gap of 2, a slide from 18 to 0 takes the seam from 9
  // to -9.
  return Story().CenterLeft->Position().x + distance - Story().SpacingBetweenEachTier / 2;
}

// ---- The introduction

namespace {

// Shows the crews in turn: 4 seconds along a crew, then half a second across to the next. mTimer
// runs through both parts and starts again at each crew; mIsAtCrew lets arriving and leaving
// happen once.
class IntroductionPan : public BaseCrewState {
 public:
  void OnEnter() override {
    Screen().SetOffset(Screen().WidthOfEachCrew(), true);
    LoadCrews(0, 1);
    PrepareText(0);
    AudioManager::PlaySound(AudioEvent::Crew_IntroFast);
  }

  bool OnMain() override {
    mTimer += Time::Delta();
    if (mTimer < kCrewTime) {
      PanAlongCrew(mTimer / kCrewTime);
      return false;
    }
    // False on the way to the first crew, as there is none to leave, and again once a crew has
    // been left, so later calls do not repeat it.
    if (std::exchange(mIsAtCrew, false)) LeaveCrew();
    if (mCrew == kLastCrew) return true;
    PanToNextCrew(Clamp01((mTimer - kCrewTime) / kGapTime));
    return false;
  }

 private:
  static constexpr float kCrewTime = 4, kGapTime = 0.5f;

  // The line after the last crew's is the first one's again.
  static void PrepareText(int line) {
    const Ref crew = Screen().Crew(line % (kLastCrew + 1));
    crew->SetIntroText(LocalisationManager::Translate(Format("TEXT_ULTIMATE_GOAL_{0}", line)));
    crew->SetIntroTextAlpha(0);
  }

  // What PanAlongCrew covers of a crew's width; the rest, AcrossTheScreen, is left for
  // PanToNextCrew.
  static float Overhang() { return Screen().WidthOfEachCrew() - AcrossTheScreen(); }

  void PanAlongCrew(float share) {
    if (!std::exchange(mIsAtCrew, true) && AudioManager::Music().IsMuted()) {
      AudioManager::PlaySound(AudioEvent::Crew_IntroSlow);
      mIsPlayingSlowSound = true;
    }
    if (mTimer >= kCrewTime - kGapTime && std::exchange(mIsPlayingSlowSound, false))
      AudioManager::StopSound(AudioEvent::Crew_IntroSlow);

    // Up in the first tenth and down in the last: a share of 0.05 gives 0.5, and from 0.1 to 0.9
    // it is 1.
    const float fade = Clamp01(std::min(share, 1 - share) * 10);
    const Ref crew = Screen().Crew(mCrew);
    crew->SetIntroScale(1 + 0.2f * share);
    crew->SetIntroTextAlpha(fade);
    crew->SetLogoAlpha(mCrew == kLastCrew && share >= 0.5f ? 1 : fade);
    Screen().SetOffset(OffsetOf(mCrew) - share * Overhang(), true);
  }

  void LeaveCrew() {
    Screen().Crew(mCrew)->SetLogoAlpha(mCrew == kLastCrew ? 1 : 0);
    Screen().Crew(mCrew)->HideIntroText();
    if (mCrew == kLastCrew)
      PrepareText(kLastCrew + 1);
    else
      AudioManager::PlaySound(AudioEvent::Crew_IntroFast);
  }

  void PanToNextCrew(float share) {
    // Begins where PanAlongCrew stopped and ends at the next crew's offset. At the start, with
    // mCrew at -1, the sum goes from AcrossTheScreen to 0, so crew 0 comes in from the right.
    Screen().SetOffset(OffsetOf(mCrew) - Overhang() - Screen().CurveS.At(share) * AcrossTheScreen(), true);
    if (share < 1) return;
    ++mCrew;
    mTimer = 0;
    if (ReduceLoadedCrews()) {
      Screen().UnloadCrew(mCrew - 1);
      Screen().LoadCrew(mCrew + 1);
    }
    PrepareText(mCrew);
  }

  int mCrew = -1;
  float mTimer = kCrewTime;  // it begins with the way to the first crew
  bool mIsAtCrew = false, mIsPlayingSlowSound = false;
};

}  // namespace

CrewState CrewStateIntroductionPan() {
  return std::make_shared<IntroductionPan>();
}

static void ForceBackdrops(bool force) {
  for (int crew = 0; crew <= kLastCrew; ++crew) Story().Crew(crew)->ForceBackdrop = force;
}

CrewState CrewStateIntroductionPanBack() {
  // The callbacks are made and copied before the state is entered, but the offset is known only
  // then; the shared float carries it from begin to rewind.
  const auto from = std::make_shared<float>();
  const auto begin = [=] {
    *from = Story().Offset();
    LoadCrews(kLastCrew, 0);
    // With little memory, LoadCrews asks for just the last crew and the first, yet the strip also
    // passes the places of those between.
    ForceBackdrops(ReduceLoadedCrews());
    Story().Crew(0)->SetIntroText(LocalisationManager::Translate("TEXT_ULTIMATE_GOAL_5"));
    Story().Crew(0)->SetIntroScale(1);
    AudioManager::PlaySound(AudioEvent::Crew_IntroRewind);
  };
  const auto rewind = [=](float share) {
    const float offset = Lerp(Story().WidthOfEachCrew(), *from, Story().CurveS.At(1 - share));
    Story().SetOffset(offset, offset <= 0);
    const Ref crew = Story().Crew(share < 0.5f ? kLastCrew : 0);
    // The last crew's text and logo go in the first tenth, a quarter of a second. Those of crew 0
    // come in the last fifth: a share of 0.9 gives 0.5.
    const float alpha = 1 - Clamp01(share < 0.5f ? share * 10 : (1 - share) * 5);
    crew->SetLogoAlpha(alpha);
    crew->SetIntroTextAlpha(alpha);
  };
  const auto end = [] {
    ForceBackdrops(false);
    Story().Backdrop->SetState({0, false});  // however far the last frame has jumped
    if (ReduceLoadedCrews()) Story().UnloadCrew(kLastCrew);
  };
  return Change({.Length = 2.5f, .Enter = begin, .Apply = rewind, .Exit = end});
}

// ---- Coming in from the right

CrewState CrewStatePanCrew(int crew, bool loadNextCrew, bool fadeInBackdrop) {
  const float home = OffsetOf(crew), from = home + AcrossTheScreen();
  const auto begin = [=] {
    for (int other = 0; other <= kLastCrew; ++other) {
      const bool isNeeded = other == crew || (loadNextCrew && other == crew + 1);
      isNeeded ? Story().LoadCrew(other) : Story().UnloadCrew(other);
    }
    Story().SetOffset(from, fadeInBackdrop);
    Story().Backdrop->SetScroll(from, !fadeInBackdrop);
    AudioManager::PlaySound(AudioEvent::Crew_BattleIntro);
  };
  const auto pan = [=](float offset) {
    // Until the crew reaches its own offset, a backdrop that fades in is not set directly here;
    // afterwards it stays on this crew and scrolls.
    const bool isWipingIn = fadeInBackdrop && offset > home;
    Story().SetOffset(offset, isWipingIn);
    if (isWipingIn) return;
    Story().Backdrop->SetState({crew, false});
    Story().Backdrop->SetScroll(offset);
  };
  // A gap short of the next crew's offset. With a screen 16 wide, a gap of 2 and crews 20 wide,
  // crew 1 goes from -2 past its own -20 to -38; crew 2 belongs at -40.
  const float to = from - ScreenSizeInUnits().x - Story().WidthOfEachCrew();
  return Change({.Delay = kPanDelay, .Length = 1.4f, .From = from, .To = to, .Enter = begin, .Apply = pan});
}

// `placeCompany` puts what comes with him so far right of where it will stand.
static CrewState PanAgent(int crew, std::function<void()> loadCompany,
                          std::function<void(Vector3)> placeCompany) {
  const float across = AcrossTheScreen();
  const auto place = [=](float distance) {
    const Ref agent = Story().Agent;
    agent->Owner()->SetPosition(BaseCrewState::GetPosition(LEFT, *agent) + Vector3(distance, 0, 0));
    placeCompany(kBehindSpeech + Vector3(distance, 0, 0));
  };
  const auto begin = [=] {
    Story().SetOffset(OffsetOf(crew) + across, true);
    Story().LoadCrew(crew);
    Story().Agent->SetAlpha(1);
    loadCompany();
    // After loadCompany, as the place depends on the width of what is shown. It cannot wait for
    // slide, which is first called after kPanDelay: until then they would stand at their old
    // places.
    place(across);
    AudioManager::PlaySound(AudioEvent::Crew_BattleIntro);
  };
  const auto slide = [=](float distance) {
    place(distance);
    Story().Backdrop->SetState(crew - 1, EdgeOfPlace(distance));
    Story().Backdrop->SetScroll(distance + OffsetOf(crew) - across);
  };
  return Change(
      {.Delay = kPanDelay, .Length = kSlideTime, .From = across, .To = 0, .Enter = begin, .Apply = slide});
}

CrewState CrewStatePanAgent(int crew, std::string picture) {
  const Ref graphic = Story().StoryGraphic;
  return PanAgent(
      crew, [=] { Story().LoadStoryGraphic(picture); },
      [=](Vector3 away) {
        graphic->Owner()->SetPosition(BaseCrewState::GetPosition(RIGHT, *graphic) + away);
      });
}

CrewState CrewStatePanAgent(int crew, Portrait other) {
  return PanAgent(
      crew, [=] { other->SetAlpha(1); },
      [=](Vector3 away) {
        other->Owner()->SetPosition(BaseCrewState::GetPosition(RIGHT, *other, 0.1f) + away);
      });
}

CrewState CrewStatePanConsumable(int fromBackdrop, int toBackdrop, Ref<ConsumableItemBox> card) {
  constexpr float kRaised = 0.2f;
  const float across = AcrossTheScreen();
  const auto place = [=](float distance) {
    if (!card) return;
    card->SetAlpha(1);
    card->Owner()->SetPosition(BaseCrewState::GetPosition(RIGHT, card->CharacterWidth() / 2) + kBehindSpeech +
                               Vector3(distance, kRaised, 0));
  };
  const auto slide = [=](float distance) {
    place(distance);
    Story().Backdrop->SetState({fromBackdrop, false}, {toBackdrop, false}, EdgeOfPlace(distance));
    // One AcrossTheScreen further, whatever toBackdrop is: from backdrop 2 it goes from -2 to -3
    // times that width.
    Story().Backdrop->SetScroll(distance - across * static_cast<float>(fromBackdrop + 1));
  };
  return Change({.Delay = kPanDelay,
                 .Length = kSlideTime,
                 .From = across,
                 .To = 0,
                 .Enter = [=] { place(across); },
                 .Apply = slide});
}

// ---- Taking places

namespace {

// Known only when its state is entered.
struct Way {
  Vector3 From{0}, To{0};

  // Its x there.
  float Place(const CrewLeaderGraphic& portrait, float share) const {
    portrait.Owner()->SetPosition(Lerp(From, To, share));
    return portrait.Owner()->Position().x;
  }
};

}  // namespace

// He stops half his width left of the middle, which leaves room for his words.
CrewState CrewStateLeaderCenter(int crew, bool useAgentInstead, bool unloadCrew) {
  const Portrait portrait = useAgentInstead ? Story().Agent : BaseCrewState::GetLeader(crew);
  const auto way = std::make_shared<Way>();
  const auto begin = [=] {
    if (!useAgentInstead) Story().LoadCrew(crew);
    if (useAgentInstead && unloadCrew) Story().UnloadCrew(crew);
    Story().Crew(crew)->SetAlpha(0);
    portrait->SetAlpha(1);
    way->To = portrait->Owner()->Position();
    // Before the conversion, with the left edge at -8, a screen 16 wide and a portrait 4 wide: -8
    // + 6 = -2, so his right side is at 0, the middle.
    way->To.x = SceneObjectHelper::To2DP(Story().CenterLeft->Position().x +
                                         (ScreenSizeInUnits().x - portrait->GetWidth()) / 2);
    way->From = way->To + Vector3(AcrossTheScreen(), 0, 0);
    Story().Backdrop->SetScroll(way->Place(*portrait, 0), true);
  };
  const auto glide = [=](float share) {
    const float x = way->Place(*portrait, Story().CurveS.At(share));
    Story().Backdrop->SetState(crew - 1, EdgeOfPlace(x - way->To.x));
    Story().Backdrop->SetScroll(x);
  };
  return Change({.Length = kSlideTime, .Enter = begin, .Apply = glide});
}

// With a crew on the left, its place and the next one's meet between the two.
static CrewState Banter(Portrait left, Portrait right, std::optional<int> leftCrew) {
  const auto leftWay = std::make_shared<Way>(), rightWay = std::make_shared<Way>();
  const auto begin = [=] {
    *leftWay = {left->Owner()->Position(), BaseCrewState::GetPosition(LEFT, *left)};
    *rightWay = {right->Owner()->Position(), BaseCrewState::GetPosition(RIGHT, *right)};
    left->SetAlpha(1);
    right->SetAlpha(1);
    if (leftCrew) Story().Backdrop->SetScroll(rightWay->From.x, true);
  };
  const auto move = [=](float share) {
    const float leftX = leftWay->Place(*left, share), rightX = rightWay->Place(*right, share);
    if (!leftCrew) return;
    // Halfway between the two: at -4 and 6 the seam is at 1.
    Story().Backdrop->SetState(*leftCrew, (leftX + rightX) / 2);
    Story().Backdrop->SetScroll(rightX);
  };
  return Change({.Length = 0.5f, .Enter = begin, .Apply = move});
}

CrewState CrewStateBanter(Portrait left, Portrait right) {
  return Banter(left, right, std::nullopt);
}

CrewState CrewStateBossBanter(int leftCrew, int rightCrew) {
  return Banter(BaseCrewState::GetLeader(leftCrew), BaseCrewState::GetLeader(rightCrew), leftCrew);
}

// ---- Catching

namespace {

// Takes people and cards off the moving strip at their places, so that they stay while it goes on.
// It moves nothing towards them itself: some other state has to bring them past.
class Hold : public BaseCrewState {
 public:
  struct Target {
    Ref<SceneObject> Object;
    std::function<Vector3()> Destination;  // the window may change until he is there
  };
  Hold(std::vector<Target> targets, bool backwards) : mLoose(std::move(targets)), mBackwards(backwards) {}

  bool OnMain() override {
    std::erase_if(mLoose, [this](const Target& target) { return Catch(target); });
    return mLoose.empty();
  }

 private:
  bool Catch(const Target& target) const {
    const Vector3 destination = target.Destination();
    const float beyond = target.Object->Position().x - destination.x;
    // Normally things come from the right and are caught once they are past the place: for a place
    // at 3, 3.4 is still loose, while 2.9 is caught and set back to 3. A long frame may therefore
    // overshoot. Backwards, the sides are swapped.
    if (mBackwards ? beyond <= 0 : beyond >= 0) return false;
    // The parent first, so that the position is set under the one that it will keep.
    target.Object->SetParent(Screen().Owner());
    target.Object->SetPosition(destination);
    return true;
  }

  std::vector<Target> mLoose;
  bool mBackwards;
};

Hold::Target LeaderAt(int crew, BaseCrewState::eSide side) {
  // Loaded before its leader is asked for, and already while the script is being made.
  Story().LoadCrew(crew);
  const Portrait leader = BaseCrewState::GetLeader(crew);
  return {leader->Owner(), [=] { return BaseCrewState::GetPosition(side, *leader); }};
}

}  // namespace

CrewState CrewStateHoldBoss(int crew, BaseCrewState::eSide side) {
  return std::make_shared<Hold>(std::vector{LeaderAt(crew, side)}, false);
}

CrewState CrewStateHoldBossAndMember(int crew, int member, bool backwards) {
  // LeaderAt comes first because it loads the crew that the card is taken from.
  const Hold::Target leader = LeaderAt(crew, RIGHT);
  const Ref card = Story().Crew(crew)->GetBorder(member);
  const Hold::Target opponent{card->Owner(), [=] { return BaseCrewState::GetPosition(LEFT, *card); }};
  return std::make_shared<Hold>(std::vector{opponent, leader}, backwards);
}
