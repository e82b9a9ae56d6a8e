// The scripts of the crews' story, a step on each line. The chatter counts from 1.
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "engine/base/log.h"
#include "engine/kit/sprite.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_backdrop.h"
#include "screens/story/crews/crew_container.h"
#include "screens/story/states/crew_pans.h"
#include "screens/story/states/crew_states.h"
#include "screens/team/consumable_item_box.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"

using enum BaseCrewState::eSide;

// The step is taken by value and given back longer, so the strikes join its states and don't
// become steps of their own. With strikes = 2 it adds strikes 0 and 1; with 0 the step comes back
// as it was. The true marks them as older ones; SetupLeaderDefeatedStrike passes false for the new
// one.
static std::vector<CrewState> WithStrikes(std::vector<CrewState> step, int crew, int strikes) {
  for (int strike = 0; strike < strikes; ++strike) step.push_back(CrewStateLeaderStrike(crew, strike, true));
  return step;
}

// The crew must be loaded first: SetNumDefeated reaches into the crosses, which exist only after
// CrewContainer::Initialise, and at() throws without them. `members` is a count, so 2 marks
// members 0 and 1.
void CrewProgressionScreen::LoadCrewWithDefeats(int crew, int members) {
  LoadCrew(crew);
  Crew(crew)->SetNumDefeated(members);
}

// ---- The members

void CrewProgressionScreen::SetupIntroduction() {
  AudioManager::Instance()->FadeMusicToCrew();
  SetOffset(WidthOfEachCrew(), true);

  AddStep({CrewStateDelay(0.25f)});
  AddStep({CrewStateIntroductionPan()});
  AddStep({CrewStateIntroductionPanBack(), CrewStateHoldBossAndMember(0, 0, true)});
  AddStep({CrewStateDelay(1)});
  AddStep({CrewStateMemberTalk(0, 0, CrewChatter::GetCrewPreRace(1, 1)), CrewStateFadeOutIntroText(0, 1)});
  AddStep({CrewStateShowRaceButton(0)});
  OnSetup();
}

// The index of the member who waits is also the number of those beaten before him: for member 2,
// members 0 and 1 are crossed out from the start.
void CrewProgressionScreen::SetupRaceAgainstCrewMember(int crew, int member) {
  AudioManager::Instance()->FadeMusicToCrew();
  LoadCrewWithDefeats(crew, member);

  AddStep({CrewStatePanCrew(crew, false, true), CrewStateHoldBossAndMember(crew, member),
           CrewStateLogoFadeIn(crew)});
  AddStep({CrewStateMemberTalk(crew, member, CrewChatter::GetCrewPreRace(crew + 1, member + 1))});
  AddStep({CrewStateShowRaceButton(crew)});
  OnSetup();
}

// Loads the crew as it stood before this race, so the loser isn't crossed out yet. For member 2
// the load marks 0 and 1, and the step after the pan marks 2 before he speaks.
void CrewProgressionScreen::SetupCrewMemberDefeated(int crew, int member) {
  LoadCrewWithDefeats(crew, member);

  AddStep({CrewStatePanCrew(crew, false, true), CrewStateHoldBossAndMember(crew, member),
           CrewStateLogoFadeIn(crew)});
  AddStep({CrewStateMarkMemberAsDefeated(crew, member)});
  AddStep({CrewStateMemberTalk(crew, member, CrewChatter::GetCrewWonRace(crew + 1, member + 1))});
  AddStep({CrewStateShowNextButton(crew)});
  OnSetup();
}

// ---- The bosses

void CrewProgressionScreen::SetupRaceAgainstLeader(int crew, int bossRace) {
  AudioManager::Instance()->FadeMusicToCrew();
  LoadAgent();
  LoadCrewWithDefeats(crew, Crew(crew)->MemberCount());
  Crew(crew)->Leader->SetStrikeFramesActive();
  MoveButton(*NextSpeechButton, BaseCrewState::GetPosition(RIGHT, *Crew(crew)->Leader).x);
  Agent->Owner()->SetParent(Container);  // the crew pushes them off the screen
  StoryGraphic->Owner()->SetParent(Container);
  const std::string picture = crew == 0 && bossRace == 0 ? "AllBosses" : Format("Boss{0}", crew + 1);

  AddStep({CrewStatePanAgent(crew, picture), CrewStateLogoFadeIn(crew)});
  for (const char part : {'A', 'B'}) {
    AddStep({CrewStateAgentTalk(CrewChatter::GetAgentStory(crew + 1, bossRace + 1, part))});
    AddStep({CrewStateAgentTalkFadeOut()});
  }
  // bossRace counts from 0 and equals the strikes the boss already has: for bossRace 2, strikes 0
  // and 1 are put on in the same step that pans to him.
  AddStep(
      WithStrikes({CrewStatePanCrew(crew, false, false), CrewStateHoldBoss(crew, RIGHT)}, crew, bossRace));
  AddStep({CrewStateBossTalk(crew, CrewChatter::GetBossPreRace(crew + 1, bossRace + 1))});
  AddStep({CrewStateShowRaceButton(crew)});
  OnSetup();
}

// TellOfBossRaceWon sends bossRace 0 and 1 here. The older strikes come with the pan, the new one
// in a step of its own: for bossRace 1, strike 0 is there and strike 1 is added.
void CrewProgressionScreen::SetupLeaderDefeatedStrike(int crew, int bossRace) {
  LoadCrewWithDefeats(crew, Crew(crew)->MemberCount());
  Crew(crew)->Leader->SetStrikeFramesActive();

  AddStep(WithStrikes(
      {CrewStatePanCrew(crew, false, true), CrewStateHoldBoss(crew, RIGHT), CrewStateLogoFadeIn(crew)}, crew,
      bossRace));
  AddStep({CrewStateLeaderStrike(crew, bossRace, false)});
  AddStep({CrewStateBossTalk(crew, CrewChatter::GetBossWinRace(crew + 1, bossRace + 1))});
  AddStep({CrewStateDelay(0.25f)});
  AddStep({CrewStateShowNextButton(crew)});
  OnSetup();
}

void CrewProgressionScreen::SetupLeaderDefeated(int crew) {
  LoadCrewWithDefeats(crew, Crew(crew)->MemberCount());

  AddStep({CrewStatePanCrew(crew, true, true), CrewStateHoldBoss(crew, LEFT), CrewStateLogoFadeIn(crew)});
  // The banter loads crew + 1, so the last crew can't have it. If that crew arrives here all the
  // same, it is logged and the script goes on to the unlocked tier without a banter.
  if (crew < FinalCrew)
    AddBossBanter(crew);
  else
    LogError("you should be calling SetupFinalLeaderDefeated()");
  AddStep({CrewStateTierUnlocked()});
  OnSetup();
}

// The beaten boss and the next one take turns. In the first tier it is the next one who begins.
void CrewProgressionScreen::AddBossBanter(int crew) {
  LoadCrew(crew + 1);
  for (int member = 0; member < Crew(crew + 1)->MemberCount(); ++member)
    Crew(crew + 1)->SetActive(member, false);
  const Portrait beaten = Crew(crew)->Leader, next = Crew(crew + 1)->Leader;

  AddStep({CrewStateBossBanter(crew, crew + 1)});
  // Runs until the first message number that has no text, so the texts decide how long the banter
  // is, and a gap in their numbers would end it early.
  for (int message = 1; CrewChatter::DoesBossDefeatedMessageExist(crew + 1, message); ++message) {
    // Odd messages belong to the beaten boss, except in crew 0, where it is turned round. Crew 1,
    // message 1: true == true, the beaten one speaks. Crew 0, message 1: true == false, the next
    // one does.
    const bool isBeatenOnes = (message % 2 == 1) == (crew != 0);
    const Portrait speaker = isBeatenOnes ? beaten : next;
    AddStep(
        {CrewStateTalk(speaker, isBeatenOnes ? RIGHT : LEFT,
                       CrewChatter::GetBossDefeatedMessage(crew + 1, message), SpeechButton::Wait, next)});
    AddStep({CrewStateTalkFadeOut(speaker)});
  }
  // These join the last step instead of adding one, so the beaten boss gets his marks in the step
  // where the final speech fades. Without messages, that last step is the banter's own.
  mSteps.back().insert(mSteps.back().end(), {CrewStateLeaderDefeated(beaten), CrewStateLeaderGrayOut(beaten),
                                             CrewStateLeaderCrossGrayOut(beaten)});
  AddStep({CrewStateDelay(0.25f)});
}

// ---- The ending

void CrewProgressionScreen::SetupFinalLeaderDefeated() {
  End = StoryEnd::FinalChallenge;
  SetOffset(WidthOfEachCrew(), true);
  LoadAgent();
  // The mugshot is shared: AddArrest shows it, and the last step of AddTwist destroys it. The
  // three parts only queue steps, so the order of the calls is the order of the ending.
  const Portrait mugshot = CustomLeaderGraphic("BaledinMugshot1", "");
  Log::AnEvent(Events::TierCompleted);

  AddArrest(mugshot);
  AddFarewells();
  AddTwist(mugshot);
  OnSetup();
}

void CrewProgressionScreen::AddArrest(CrewLeaderGraphic* mugshot) {
  const auto line = CrewChatter::GetEndgameText;
  AddStep({CrewStateAllInvisible()});
  AddStep({CrewStatePanAgent(FinalCrew, Portrait(mugshot)), CrewStateLogoFadeIn(FinalCrew)});
  AddStep({CrewStateAgentTalk(line(1), mugshot)});
  AddStep({CrewStateAgentTalkFadeOut()});
  AddStep({CrewStateAgentTalk(line(2), mugshot), CrewStateSwapLeaderGraphic(mugshot, "BaledinMugshot2")});
  AddStep({CrewStateAgentTalkFadeOut()});
  AddStep({CrewStateAgentTalk(line(3), mugshot), CrewStateLeaderDefeated(mugshot),
           CrewStateLeaderGrayOut(mugshot), CrewStateLeaderCrossGrayOut(mugshot)});
  AddStep({CrewStateAgentTalkFadeOut()});
  AddStep({CrewStateStoryGraphicFadeOut(), CrewStateLogoFadeOut(FinalCrew),
           CrewStateFakeBackdrop(GetStoryGraphicTexture("StripPainting"), false),
           CrewStateTalkFadeOut(mugshot, Fade::Everything)});
  AddStep({CrewStateAgentTalk(line(4))});
  AddStep({CrewStateAgentTalkFadeOut()});
  AddStep({CrewStateShowStoryGraphic("MarcoOverStrip"), CrewStateAgentTalk(line(5))});
  AddStep({CrewStateAgentTalkFadeOut(), CrewStateStoryGraphicFadeOut()});
  for (const int index : {6, 7, 8}) {
    AddStep({CrewStateAgentTalk(line(index))});
    AddStep({CrewStateAgentTalkFadeOut()});
  }
}

void CrewProgressionScreen::AddFarewells() {
  // Takes the texts kept under the final crew, which AddBossBanter doesn't read because it is
  // called only for the crews before that one. Crew 0 says message 1, crew 1 message 2, and so on.
  const auto line = [](int message) { return CrewChatter::GetBossDefeatedMessage(FinalCrew + 1, message); };
  AddStep({CrewStateAgentFadeOut(), CrewStateSetOffset(WidthOfEachCrew(), true),
           CrewStateSetDepth(FakeBackdrop, 0.6f)});
  for (int crew = 0; crew < FinalCrew; ++crew) {
    AddStep({CrewStateLeaderCenter(crew), CrewStateLogoFadeIn(crew)});
    AddStep({CrewStateTalk(Crew(crew)->Leader, RIGHT, line(crew + 1))});
    AddStep({CrewStateBossTalkFadeOut(crew, Fade::Everything), CrewStateLogoFadeOut(crew)});
  }
  AddStep({CrewStateLeaderCenter(FinalCrew, true, true)});
  AddStep({CrewStateAgentTalk(line(6))});
  AddStep({CrewStateAgentTalkFadeOut(Fade::Everything), CrewStateFakeBackdrop()});
}

void CrewProgressionScreen::AddTwist(CrewLeaderGraphic* mugshot) {
  const auto line = CrewChatter::GetEndTwistText;
  const Portrait prisoner = CustomLeaderGraphic("BaledinJumpsuit", CrewChatter::GetLeaderName(5));
  const Portrait visitor = CustomLeaderGraphic("DarkMarcoSilhouette", "");
  const Portrait revealed = CustomLeaderGraphic("DarkMarco", CrewChatter::GetLeaderName(1));
  visitor->StandLike(*revealed);  // the hooded picture fades out where he is broadest
  prisoner->Owner()->SetPosition(CenterLeft->Position() - Vector3(2, 0, 0));
  visitor->Owner()->SetPosition(CenterRight->Position() + Vector3(2, 0, 0));

  AddStep({CrewStateBanter(prisoner, visitor), CrewStateFakeBackdrop(BrickBackdropTexture, true)});
  for (int index = 1; index <= 5; ++index) {
    const bool isPrisoners = index % 2 == 1;
    AddStep({CrewStateTalk(isPrisoners ? prisoner : visitor, isPrisoners ? RIGHT : LEFT, line(index))});
    AddStep({CrewStateTalkFadeOut(isPrisoners ? prisoner : visitor)});
  }
  AddStep({CrewStateTalkFadeOut(visitor, Fade::Everything), CrewStateTalkFadeIn(revealed, visitor)});
  AddStep({CrewStateTalk(revealed, LEFT, line(6))});
  AddStep(
      {CrewStateTalkFadeOut(prisoner, Fade::Everything), CrewStateTalkFadeOut(revealed, Fade::Everything)});
  // The four graphics are destroyed only here, since the steps before this one were given them and
  // still need them when they run.
  AddStep({CrewStateDismissScreen(), CrewStateDestroy(mugshot), CrewStateDestroy(prisoner),
           CrewStateDestroy(visitor), CrewStateDestroy(revealed)});
}

// ---- The race team

static Ref<ConsumableItemBox> MakeCard(eCarConsumables type, SceneObject* parent) {
  // The cards are made while the script is being put together, before their own steps come up, so
  // they start unseen; otherwise the four would show at once.
  const Ref card = BuildTemplate("Multiplayer/ConsumableItemBox", parent)->Get<ConsumableItemBox>();
  card->SetPassive();
  card->SetConsumableType(type);
  card->SetFrontToFullSize();
  card->SetAlpha(0);
  card->Owner()->SetLocalEuler({0, 0, -7});
  return card;
}

void CrewProgressionScreen::SetupRaceTeamIntroduction() {
  using enum eCarConsumables;
  // This has to come first: it replaces the list of pictures and forgets the shown layers, so that
  // SetState loads picture 0 of the new list. SetScroll then applies the new height.
  Backdrop->UseHireTeamTextures();
  Backdrop->SetState({0, false});
  Backdrop->SetScroll(0);
  const Portrait host = CustomLeaderGraphic("Verazaz", LocalisationManager::Translate("TEXT_NAME_VERAZAZ"));
  const auto talk = [host](int line) {
    return CrewStateTalk(host, RIGHT,
                         LocalisationManager::Translate(Format("TEXT_RACE_TEAM_INTRO_{0}", line)));
  };
  // The last step is gathered while the script is built: the cards are added as they are made, and
  // so live until the screen is dismissed.
  std::vector ending{CrewStateDismissScreen(), CrewStateDestroy(host)};

  AddStep({CrewStateFadeInLeader(host, LEFT)});
  AddStep({talk(0)});
  AddStep({CrewStateTalkFadeOut(host)});
  for (int place = 0; const eCarConsumables type : {EngineTune, Nitrous, Tyre, PRAgent}) {
    const Ref card = MakeCard(type, Owner());
    AddStep({CrewStatePanConsumable(place, place + 1, card)});
    AddStep({talk(++place)});
    AddStep({CrewStateTalkFadeOut(host), CrewStateConsumableFadeOut(card)});
    ending.push_back(CrewStateDestroy(card));
  }
  AddStep({CrewStatePanConsumable(4, 0, nullptr)});
  AddStep({talk(5)});
  AddStep({CrewStateTalkFadeOut(host)});
  AddStep({talk(6)});
  AddStep(ending);
  OnSetup();
}
