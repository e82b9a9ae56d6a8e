// Shows one popup at a time, over whatever screen there is.
//
// There is no queue: a request waits only for a change of screen to be over, takes the place of a less urgent
// one, or is refused. Popups never change screens, and stay when others do; they go with their scene.
//
//   auto answer = std::make_shared<PopUpExitState>();
//   co_await popUps->TryShowPopUpRoutine(popUp, PopUpFeatures::Confirm | PopUpFeatures::Cancel, answer);
//   if (answer->Value == PopUpExit::Confirm) ...
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"
#include "ui/popups/pop_up.h"

class PopUpDialogue;

ENUM(PopUpFeatures, None, Cancel = 1, Confirm = 2, SocialAction = 4, Close = 8)
constexpr PopUpFeatures operator|(PopUpFeatures a, PopUpFeatures b) {
  return static_cast<PopUpFeatures>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool HasFeature(PopUpFeatures all, PopUpFeatures one) {
  return (static_cast<int>(all) & static_cast<int>(one)) == static_cast<int>(one);
}

ENUM(PopUpExit, CouldNotShow, Killed, Confirm, Cancel, Social, Close, None)
struct PopUpExitState {
  PopUpExit Value = PopUpExit::None;
  std::string ToString() const { return EnumName(Value); }
};

class PopUpManager : public Component {
 public:
  using ePriority = PopUpPriority;

  static Ref<PopUpManager> Instance();  // that of the scene, made when it is first asked for
  static bool HasPopUp();               // as isShowingPopUp, and doesn't make one

  static inline Event<bool> ScreenCovered;  // by one that appears; and false when it goes
  static inline Event<> PopUpClosed;
  static inline Event<const PopUp&> Displaced;  // by something more urgent, before it closes

  // False when it was refused: nothing of it will ever run then.
  bool TryShowPopUp(const PopUp& popUp) { return TryShowPopUp(popUp, popUp.Priority); }
  bool TryShowPopUp(const PopUp& popUp, ePriority priority);
  // Shows it and waits for the answer. The features say which buttons count, and take the place of their
  // actions: name every button that the popup has.
  Routine TryShowPopUpRoutine(PopUp popUp, PopUpFeatures features,
                              std::shared_ptr<PopUpExitState> exitState) {
    return TryShowPopUpRoutine(popUp, features, std::move(exitState), popUp.Priority);
  }
  Routine TryShowPopUpRoutine(PopUp popUp, PopUpFeatures features, std::shared_ptr<PopUpExitState> exitState,
                              ePriority priority);

  bool KillPopUp();              // removes it, whatever it is
  void DefaultButtonResponse();  // it was answered

  bool isShowingPopUp() const { return mIsShowing || mIsWaiting; }  // shown, or waiting to be
  static Until NoPopUp() {
    return {[] { return !Instance()->isShowingPopUp(); }};
  }  // to co_await
  bool WaitingToShowPopup() const { return mIsWaiting; }
  const PopUp* GetCurrentPopUp() const { return mPopUp.get(); }  // shown or waiting; null without one
  ePriority CurrentPriority() const { return mPriority; }
  PopUpDialogue* PopUpScreenInstance() const { return mDialogue; }  // null while nothing is shown
  bool CurrentPopUpMatchesID(PopUpID id) const;                     // only of the one that is shown

  // What shows a popup, filled; null when there is nothing for its look.
  static PopUpDialogue* Build(const std::shared_ptr<const PopUp>& popUp, SceneObject* parent);

  // ---- Portraits, for GetAdvisorTexture
  static constexpr const char* graphics_raceOfficialTemplate = "advisors_raceOfficial";
  static constexpr const char* graphics_raceOfficialPleased = "advisors_raceOfficialPleased";
  static constexpr const char* graphics_raceOfficialWorried = "advisors_raceOfficialWorried";
  static constexpr const char* graphics_mechanicTemplate = "advisors_mechanic";
  static constexpr const char* graphics_agentTemplate = "advisors_agent";
  static constexpr const char* graphics_agentWorried = "advisors_agentWorried";
  static constexpr const char* graphics_postmanTemplate = "advisors_postman";
  static constexpr const char* graphics_stargazerTemplate = "advisors_stargazer";
  static constexpr const char* graphics_stargazerSilhouetteTemplate = "advisors_stargazerSilhouette";
  static constexpr const char* graphics_bloggerTemplate = "advisors_blogger";
  static std::string graphics_crewLeaderTier(int tier);   // 1 to 5
  static std::string graphics_crewRevengeTier(int tier);  // the same leader, beaten and back

  static Asset<Texture> GetAdvisorTexture(std::string_view filename);  // none when there is no such picture

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  bool Show();
  void KillPopUpWorker(bool wasAnswered);
  Routine WaitToKillPopup();

  std::shared_ptr<const PopUp> mPopUp;   // shown or waiting
  std::shared_ptr<const PopUp> mKilled;  // whose kill action is running
  ePriority mPriority = ePriority::Default;
  Ref<PopUpDialogue> mDialogue;
  bool mIsShowing = false, mIsWaiting = false;
};
