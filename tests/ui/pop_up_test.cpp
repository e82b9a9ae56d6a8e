/*
 * Drives the popup manager from request to answer. A popup is described by a record of texts,
 * actions and options, and the manager either refuses it, shows it at once or holds it until a
 * pending change of screen is done. The actions add words to one shared string, so a test reads
 * from it both what was called and in which order. Answers come through played taps and keys, or
 * by calling the dialogue directly; removal and building may take a few steps, which the tests
 * allow for.
 */
#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "support/test_game.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using Priority = PopUpPriority;

// The real interface and the real templates, over an empty screen.
class PopUps : public testing::Test {
 protected:
  // The manager and the touch manager come with this template, so it has to be built before a test
  // asks for either.
  PopUps() {
    BuildTemplate("UI");
    mGame.Step();
  }
  PopUpManager& Manager() { return *PopUpManager::Instance(); }
  // The action belongs to no object, so nothing that is destroyed can silence it. The blank after
  // the word keeps a series of answers readable.
  PopUpButtonAction Say(const std::string& word) {
    return {nullptr, [this, word] { mHeard += word + " "; }};
  }
  // A name such as "a " goes before each answer, so that two popups can be told apart: "a yes b no
  // ".
  PopUp Question(const std::string& name = "") {
    PopUp popUp;
    popUp.ConfirmText = "TEXT_BUTTON_YES";
    popUp.CancelText = "TEXT_BUTTON_NO";
    popUp.ConfirmAction = Say(name + "yes");
    popUp.CancelAction = Say(name + "no");
    popUp.KillAction = Say(name + "killed");
    return popUp;
  }
  static TouchManager* Touches() { return TouchManager::IfThere(); }
  // Half a second of waiting puts the tap well clear of the press before it. The two steps
  // afterwards let the answer take effect.
  void Tap(const std::string& button) {
    mGame.Step(30);  // one press in a third of a second
    mGame.Play("tap " + button);
    mGame.Step(2);
  }

  TestGame mGame;
  std::string mHeard;
};

}  // namespace

TEST_F(PopUps, OnlyWhatIsMoreUrgentTakesThePlaceOfAPopup) {
  EXPECT_TRUE(Manager().TryShowPopUp(Question("a "), Priority::Default));
  // Equal priority isn't enough to displace a popup, and the one refused hears nothing, not even
  // that it was killed.
  EXPECT_FALSE(Manager().TryShowPopUp(Question("b "), Priority::Default));
  EXPECT_EQ(mHeard, "");
  EXPECT_TRUE(Manager().TryShowPopUp(Question("c "), Priority::System));
  EXPECT_EQ(mHeard, "a killed ");
  EXPECT_FALSE(Manager().TryShowPopUp(Question("d "), Priority::Objective));
  Manager().KillPopUp();
  EXPECT_EQ(mHeard, "a killed c killed ");
  EXPECT_FALSE(Manager().isShowingPopUp());
  // The manager forgets a popup at once, but its dialogue may need a moment to leave the world.
  mGame.Step(2);
  EXPECT_EQ(World::FindFirst<PopUpDialogue>(true), nullptr);
}

TEST_F(PopUps, WhatIsRemovedMayBringSomethingMoreUrgent) {
  PopUp first = Question("a ");
  // This is added to the words of Question, so "a killed " is heard before the second popup comes
  // up.
  first.KillAction += {Touches(), [&] { Manager().TryShowPopUp(Question("b "), Priority::Objective); }};
  Manager().TryShowPopUp(first, Priority::Default);
  // Making room for c removes a, whose action brings b. That one is less urgent than c and has to
  // go as well, before c is shown.
  EXPECT_TRUE(Manager().TryShowPopUp(Question("c "), Priority::System));
  EXPECT_EQ(mHeard, "a killed b killed ");
  EXPECT_EQ(Manager().CurrentPriority(), Priority::System);
  mGame.Step(2);
  EXPECT_EQ(World::FindAll<PopUpDialogue>(true).size(), 1u);
}

TEST_F(PopUps, APopupWaitsForTheNextScreen) {
  VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
  // The push is only a request until the next frame. Meanwhile the popup counts as showing, though
  // no dialogue exists for it yet.
  EXPECT_TRUE(Manager().TryShowPopUp(Question("a ")));
  EXPECT_TRUE(Manager().isShowingPopUp());
  EXPECT_EQ(Manager().PopUpScreenInstance(), nullptr);
  // Whoever waits for an answer hears it when his popup never comes.
  EXPECT_TRUE(Manager().TryShowPopUp(Question("b "), Priority::System));
  EXPECT_EQ(mHeard, "a killed ");
  mGame.Step(2);
  EXPECT_NE(Manager().PopUpScreenInstance(), nullptr);

  Manager().KillPopUp();
  VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
  Manager().TryShowPopUp(Question("c "));
  // Killed while still waiting, c gets its kill action and must not turn up after the change of
  // screen.
  Manager().KillPopUp();
  mGame.Step(2);
  EXPECT_EQ(mHeard, "a killed b killed c killed ");
  EXPECT_FALSE(Manager().isShowingPopUp());
}

TEST_F(PopUps, AnAnswerMayAskTheNextQuestion) {
  PopUp first = Question("a ");
  // Both popups have the same priority, so the second is accepted only if the first no longer
  // holds its place when its answer is heard.
  first.ConfirmAction += {Touches(), [&] { Manager().TryShowPopUp(Question("b ")); }};
  Manager().TryShowPopUp(first);
  Tap("ConfirmButton");
  Tap("CancelButton");
  EXPECT_EQ(mHeard, "a yes b no ");
  EXPECT_FALSE(Manager().isShowingPopUp());
}

TEST_F(PopUps, AnswersReachAPausedGameAndNobodyWhoIsGone) {
  auto* asker = (new SceneObject("Screen"))->Add<TouchManager>();
  PopUp popUp = Question();
  popUp.ConfirmAction += {asker, [this] { mHeard += "gone "; }};
  // The action bound to the asker goes with it; the one from Question has no owner and is still
  // heard.
  DestroyNow(asker->Owner());
  Time::SetScale(0);
  Manager().TryShowPopUp(popUp);
  mGame.Step(3);
  Tap("ConfirmButton");
  EXPECT_EQ(mHeard, "yes ");
  EXPECT_FALSE(Manager().isShowingPopUp());
}

TEST_F(PopUps, APopupGoesWithItsScene) {
  Manager().TryShowPopUp(Question("a "), Priority::SystemUrgent);
  World::Clear();
  EXPECT_EQ(mHeard, "a killed ");
  BuildTemplate("UI");
  // The popup of the old scene, urgent as it was, doesn't stand in the way of an ordinary one in
  // the new scene.
  EXPECT_FALSE(Manager().isShowingPopUp());
  EXPECT_TRUE(Manager().TryShowPopUp(Question("b ")));
  mGame.Step(2);
  EXPECT_EQ(World::FindAll<PopUpDialogue>(true).size(), 1u);
}

TEST_F(PopUps, AClosingPopupStaysForTheFramesThatItWants) {
  PopUp popUp = Question();
  popUp.DelayKillPopupByFrames = 1;
  bool wasThere = false;
  // The action looks for its own dialogue, which the delay of one frame has to keep there while it
  // runs.
  popUp.ConfirmAction = {Touches(), [&] { wasThere = Manager().PopUpScreenInstance() != nullptr; }};
  Manager().TryShowPopUp(popUp);
  Manager().PopUpScreenInstance()->OnConfirm();
  EXPECT_TRUE(wasThere);
  mGame.Step();
  EXPECT_FALSE(Manager().isShowingPopUp());
  // An answered popup isn't a killed one, so the kill action stays silent.
  EXPECT_EQ(mHeard, "");
}

TEST_F(PopUps, ARoutineHearsHowItEnded) {
  const auto ask = [this](Priority priority) {
    // The test and the routine share the answer, so it stays valid for whichever of them lets go
    // last.
    auto answer = std::make_shared<PopUpExitState>();
    Touches()->StartRoutine(Manager().TryShowPopUpRoutine(
        Question(), PopUpFeatures::Confirm | PopUpFeatures::Cancel, answer, priority));
    return answer;
  };
  // These are initialised from left to right: the first question is open by the time the second is
  // refused.
  const auto confirmed = ask(Priority::Default), refused = ask(Priority::Default);
  EXPECT_EQ(confirmed->Value, PopUpExit::None);
  EXPECT_EQ(refused->Value, PopUpExit::CouldNotShow);
  Manager().PopUpScreenInstance()->OnConfirm();
  EXPECT_EQ(confirmed->ToString(), "Confirm");

  VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
  // Neither has a dialogue yet because a screen is on its way, so the first is displaced while it
  // waits.
  const auto displaced = ask(Priority::Default), cancelled = ask(Priority::System);
  EXPECT_EQ(displaced->Value, PopUpExit::Killed);
  mGame.Step(2);
  Manager().PopUpScreenInstance()->OnCancel();
  EXPECT_EQ(cancelled->Value, PopUpExit::Cancel);
  // The outcome goes to the shared answer alone; the actions of the record aren't called.
  EXPECT_EQ(mHeard, "");
}

// A popup may have neither a no nor an action for it.
TEST_F(PopUps, TheBackKeySaysNoWhereverThereIsANo) {
  struct Case {
    const char* Heard;
    bool Confirm = true, Cancel = true, Close = false, AllowBack = true, SpendsGold = false;
  };
  // A no is taken first. Without one the key says yes, except where that would spend gold.
  // Forbidding the key silences it, but a close button still answers.
  for (const Case& each : {
           Case{.Heard = "no "},
           Case{.Heard = "no ", .Confirm = false},
           Case{.Heard = "yes ", .Cancel = false},
           Case{.Heard = "", .Cancel = false, .SpendsGold = true},
           Case{.Heard = "", .AllowBack = false},
           Case{.Heard = "closed ", .Close = true, .AllowBack = false},
       }) {
    PopUp popUp = Question();
    if (!each.Confirm) popUp.ConfirmText = "";
    if (!each.Cancel) popUp.CancelText = "";
    popUp.hasCloseButton = each.Close;
    popUp.CloseAction = Say("closed");
    popUp.AllowBackButton = each.AllowBack;
    popUp.SpendsGold = each.SpendsGold;
    popUp.KillAction = {};
    mHeard = "";
    Manager().TryShowPopUp(popUp);
    mGame.Play("key Escape");
    mGame.Step(2);
    EXPECT_EQ(mHeard, each.Heard);
    // The popup is left open exactly when the key brought no answer.
    EXPECT_EQ(Manager().isShowingPopUp(), mHeard.empty());
    // What the key left open would make the manager refuse the next case, which has the same
    // priority.
    Manager().KillPopUp();
  }
}

// As the game ships them, with no other action than to note the yes.
TEST_F(PopUps, EveryOneWithANoIsClosedByTheBackKey) {
  int questions = 0;
  for (const std::string& file : ListFiles(Content::Folder() + "/popups")) {
    const JsonDictPtr records = Content::ReadObject("popups/" + file);
    for (const auto& [name, record] : records->Keys()) {
      SCOPED_TRACE(name);
      // Records are named by their file without its ending, then their own name: "Shop/" and the
      // name for one in Shop.json.
      PopUp popUp = PopUp::Named(file.substr(0, file.find('.')) + "/" + name);
      if (popUp.CancelText.empty() || !popUp.AllowBackButton || !popUp.profiles.empty()) continue;
      popUp.ConfirmAction = Say("yes");
      popUp.CloseAction = Say("closed");
      ASSERT_TRUE(Manager().TryShowPopUp(popUp)) << name;
      mGame.Play("key Escape");
      mGame.Step(2);
      EXPECT_FALSE(Manager().isShowingPopUp()) << name;
      // Words pile up over all the popups, so a single yes fails this check for those that follow,
      // too.
      EXPECT_EQ(mHeard.find("yes"), mHeard.npos) << name;
      Manager().KillPopUp();
      ++questions;
    }
  }
  // Guards against a loop that found or kept next to nothing and so proved nothing.
  EXPECT_GT(questions, 30);
}

TEST_F(PopUps, EnterSpendsGoldOnlyOnceThatButtonWasChosen) {
  // The choice starts on the no. A first Return only reveals that, a second one takes it;
  // RightArrow leads to the yes and LeftArrow back again.
  const std::pair<std::vector<const char*>, const char*> cases[] = {
      {{"Return"}, ""},  // it shows where it stands
      {{"Return", "Return"}, "no "},
      {{"RightArrow", "Return"}, "yes "},
      {{"Return", "RightArrow", "Return"}, "yes "},
      {{"RightArrow", "LeftArrow", "Return"}, "no "},
  };
  for (const bool isChoice : {false, true})
    for (const auto& [keys, heard] : cases) {
      PopUp popUp = Question();
      popUp.KillAction = {};
      popUp.SpendsGold = true;
      if (isChoice) {
        // In this form the two buttons come from the list, so the usual texts are emptied and
        // SaysNo marks which one refuses.
        popUp.ConfirmText = popUp.CancelText = "";
        popUp.Graphic = Texture::Load("CharacterCards/advisors_postman");
        popUp.Buttons = {{.Label = "PAY", .Action = Say("yes")},
                         {.Label = "WAIT", .Action = Say("no"), .SaysNo = true}};
      }
      mHeard = "";
      Manager().TryShowPopUp(popUp);
      mGame.Step(30);
      for (const char* key : keys) {
        mGame.Play(Format("key {0}", key));
        // The pause keeps one key from being swallowed as too close to the one before.
        mGame.Step(30);
      }
      EXPECT_EQ(mHeard, heard) << keys.size() << " keys, " << isChoice;
      Manager().KillPopUp();
    }
}

TEST_F(PopUps, OneButtonAloneStandsInTheMiddle) {
  PopUp popUp = Question();
  popUp.CancelText = "";
  Manager().TryShowPopUp(popUp);
  const Ref confirm = World::Find("ConfirmButton")->Get<DummyTextButton>();
  EXPECT_EQ(confirm->Owner()->LocalPosition().x, 0);
  EXPECT_NEAR(confirm->Width, 1.74f, 1e-5);
  // The built button has to follow the width of its placeholder.
  EXPECT_NEAR(confirm->Runtime()->Size().x, 1.74f, 1e-5);
  EXPECT_EQ(World::Find("CancelButton")->Get<DummyTextButton>()->Runtime()->CurrentState(),
            BaseRuntimeControl::State::Hidden);
}

TEST_F(PopUps, APopupWithoutATemplateIsRefused) {
  LogCapture log;
  PopUp popUp = Question();
  popUp.ID = PopUpID::Invalid;
  popUp.IsCard = true;
  // Drops the template in case it is loaded already. With the folder changed as well, it can't be
  // read again.
  Assets::Forget("PopUpTemplates/RewardCard");
  Content::SetFolder("nowhere");
  EXPECT_FALSE(Manager().TryShowPopUp(popUp));
  EXPECT_FALSE(Manager().isShowingPopUp());
}
