/*
 * Keeps at most one popup, shown or waiting, and decides whether a new request is refused or
 * pushes out the current one. An accepted request is built at once from the template that its
 * flags choose, or held until OnFrame finds the screen change or advert over. Removal goes through
 * KillPopUpWorker, which runs the kill action unless a button has answered. That action may itself
 * ask for a popup, so the code looks at mPopUp again afterwards.
 */
#include "ui/popups/pop_up_manager.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/at_start.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "handover/frontend.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/popups/pop_up_dialogue.h"

COMPONENT(PopUpManager)

namespace {

Ref<PopUpManager> gPopUpManager;

struct Look {
  bool PopUp::* Flag;
  const char* Template;
};
// The first flag that is set decides, so the order matters: a popup that is both IsSocial and
// IsBig gets "Social".
constexpr Look kPlainLooks[] = {
    {&PopUp::IsSocial, "Social"},
    {&PopUp::IsBig, "Big"},
    {&PopUp::IsWide, "Wide"},
    {&PopUp::IsCard, "RewardCard"},
    {&PopUp::IsMultiplayerBillboard, "MultiplayerBillboard"},
    {&PopUp::IsLegal, "Legal"},
    {&PopUp::IsLegalMigration, "LegalMigration"},
    {&PopUp::IsProfileRestore, "Restore"},
};
constexpr Look kPictureLooks[] = {
    {&PopUp::IsCrewLeader, "CrewLeader"},
    {&PopUp::IsFeatureRaceScreenshot, "FeatureRaceScreenshot"},
};

// The template of these is named after the ID, whatever flags the popup has.
constexpr PopUpID kWithTheirOwn[] = {PopUpID::FeatureCar,   PopUpID::ManufacturerFeature,
                                     PopUpID::StarterPack,  PopUpID::MiniStore,
                                     PopUpID::SpecialOffer, PopUpID::BundleOffers};

std::string ChooseTemplate(const PopUp& popUp) {
  if (IsAmong(popUp.ID, kWithTheirOwn)) return EnumName(popUp.ID);
  if (popUp.IsWaitSpinner) return "WaitSpinner";
  // The picture decides which flags count: IsBig, for one, has no effect on a popup with a
  // Graphic.
  if (!popUp.Graphic) {
    for (const Look& look : kPlainLooks)
      if (popUp.*look.Flag) return look.Template;
    return "Small";
  }
  for (const Look& look : kPictureLooks)
    if (popUp.*look.Flag) return look.Template;
  return popUp.Buttons.empty() ? "Image" : "MultipleChoice";
}

bool MustWait() {
  return Ask::IsScreenChanging() || Ask::IsAdvertShowing();
}

// All but the pieces of windows, which have their own exact places.
void SnapToPixels(SceneObject* object) {
  SceneObjectHelper::MakeLocalPositionPixelPerfect(object);
  // The window itself has been snapped above; only what lies below it is left alone.
  if (object->Get<WindowPaneBatched>()) return;
  for (SceneObject* child : object->Children()) SnapToPixels(child);
}

}  // namespace

AT_START {
  Ask::HasPopUp.AnswerWith(&PopUpManager::HasPopUp);
  Ask::IsPartOfPopUp.AnswerWith(
      [](const Component& part) { return part.Owner()->GetAbove<PopUpDialogue>() != nullptr; });
}

Ref<PopUpManager> PopUpManager::Instance() {
  if (!gPopUpManager) {
    constexpr float kInFrontOfAll = -6;
    auto* object = new SceneObject("PopUps");
    object->SetLocalPosition(0, 0, kInFrontOfAll);
    // OnCreate sets gPopUpManager, which is what gets returned below.
    object->Add<PopUpManager>();
  }
  return gPopUpManager;
}

bool PopUpManager::HasPopUp() {
  return gPopUpManager && gPopUpManager->isShowingPopUp();
}

void PopUpManager::OnCreate() {
  gPopUpManager = this;
}

// Whoever waits for an answer hears that there won't be one.
void PopUpManager::OnDestroy() {
  if (mPopUp) KillPopUp();
}

// ---- Requests

bool PopUpManager::TryShowPopUp(const PopUp& popUp, ePriority priority) {
  if (Ask::IsMapStartingRace()) return false;
  const auto request = std::make_shared<PopUp>(popUp);  // it may be the current one
  while (mPopUp) {  // again when the action of the one that goes has asked for another
    // An equal priority is refused too: only a higher one takes the place.
    if (mPriority >= priority) return false;
    // Sent while the old popup is still the current one. The kill below then runs its kill action.
    Displaced(*mPopUp);
    KillPopUpWorker(false);
  }
  // A delayed closing may be left over from the popup before, and would end the new one.
  StopRoutine("WaitToKillPopup");
  mPopUp = request;
  mPriority = priority;
  mIsWaiting = MustWait();
  // Also true for one that only waits, so being accepted doesn't mean that it is on the screen
  // yet.
  if (mIsWaiting || Show()) return true;
  // Dropped without its kill action, since a refused request runs nothing.
  mPopUp = nullptr;
  return false;
}

void PopUpManager::OnFrame() {
  if (!mIsWaiting || MustWait()) return;
  mIsWaiting = false;
  // The popup may have been killed while it waited. One that can't be built was already accepted,
  // so whoever asked has to hear of its end through the kill action.
  if (mPopUp && !Show()) KillPopUp();
}

Routine PopUpManager::TryShowPopUpRoutine(PopUp popUp, PopUpFeatures features,
                                          std::shared_ptr<PopUpExitState> exitState, ePriority priority) {
  exitState->Value = PopUpExit::None;
  const auto answer = [this, exitState](PopUpExit exit) {
    // Each action shares ownership of the exit state, so it can still write there when the caller
    // has let go of it.
    return PopUpButtonAction(this, [exitState, exit] { exitState->Value = exit; });
  };
  if (HasFeature(features, PopUpFeatures::Cancel)) popUp.CancelAction = answer(PopUpExit::Cancel);
  if (HasFeature(features, PopUpFeatures::Confirm)) popUp.ConfirmAction = answer(PopUpExit::Confirm);
  if (HasFeature(features, PopUpFeatures::SocialAction)) popUp.SocialAction = answer(PopUpExit::Social);
  if (HasFeature(features, PopUpFeatures::Close)) {
    popUp.hasCloseButton = true;
    popUp.CloseAction = answer(PopUpExit::Close);
  }
  // Set whatever the features are, so that being displaced or removed also ends the wait below.
  popUp.KillAction = answer(PopUpExit::Killed);
  if (!TryShowPopUp(popUp, priority)) {
    exitState->Value = PopUpExit::CouldNotShow;
    co_return;
  }
  co_await Until{[exitState] { return exitState->Value != PopUpExit::None; }};
}

// ---- On the screen

PopUpDialogue* PopUpManager::Build(const std::shared_ptr<const PopUp>& popUp, SceneObject* parent) {
  const Ref<SceneObject> object = BuildTemplate("PopUpTemplates/" + ChooseTemplate(*popUp), parent);
  const Ref dialogue = object ? object->Get<PopUpDialogue>() : nullptr;
  if (!dialogue) {
    LogError("Nothing shows {0}", popUp->ToString());
    Destroy(object);
    return nullptr;
  }
  // Before the dialogue, whose setup asks PopUpMultipleChoice for the buttons it offers.
  for (PopUpPart* part : object->GetAll<PopUpPart>()) part->Setup(*popUp);
  dialogue->Setup(popUp);
  // After both setups, as they move parts about.
  SnapToPixels(object);
  return dialogue;
}

bool PopUpManager::Show() {
  mDialogue = Build(mPopUp, Owner());
  if (!mDialogue) return false;
  ScreenCovered(true);
  return mIsShowing = true;
}

bool PopUpManager::KillPopUp() {
  KillPopUpWorker(false);
  return true;
}

void PopUpManager::KillPopUpWorker(bool wasAnswered) {
  ScreenCovered(false);
  if (mDialogue) mDialogue->Hide();
  // Still the current one for its action, which may replace it by something more urgent.
  const std::shared_ptr<const PopUp> popUp = mPopUp;
  // The kill action may call KillPopUp itself. That inner call finds the popup in mKilled, skips
  // the action and does the clearing.
  if (popUp && !wasAnswered && popUp != mKilled) {
    mKilled = popUp;
    popUp->KillAction();
    mKilled = nullptr;
    // The action has removed this popup or put another in its place. The inner call has cleaned up
    // already, and going on would destroy the newcomer.
    if (mPopUp != popUp) return;
  }
  if (mDialogue) Destroy(mDialogue->Owner());
  mDialogue = nullptr;
  mPopUp = nullptr;
  mIsShowing = false;
  // Sent after all is cleared, so a listener can show the next popup right away.
  PopUpClosed();
}

void PopUpManager::DefaultButtonResponse() {
  if (!mPopUp) return;
  // A delay of 0 closes it now; 2 leaves it standing until the second end of a frame.
  if (mPopUp->DelayKillPopupByFrames < 1)
    KillPopUpWorker(true);
  else
    StartRoutine(WaitToKillPopup(), "WaitToKillPopup");
}

Routine PopUpManager::WaitToKillPopup() {
  for (int frames = mPopUp->DelayKillPopupByFrames; frames > 0; --frames) co_await EndOfFrame{};
  KillPopUpWorker(true);
}

bool PopUpManager::CurrentPopUpMatchesID(PopUpID id) const {
  return mDialogue && mDialogue->GetPopUpID() == id;
}

// ---- Portraits

std::string PopUpManager::graphics_crewLeaderTier(int tier) {
  return "crew_class_" + std::to_string(tier) + "_card";
}
std::string PopUpManager::graphics_crewRevengeTier(int tier) {
  return "crew_revenge_" + std::to_string(tier) + "_card";
}
Asset<Texture> PopUpManager::GetAdvisorTexture(std::string_view filename) {
  return Texture::Load("CharacterCards/" + std::string(filename));
}
