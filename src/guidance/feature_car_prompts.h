// Tells the player of feature cars: introductions, reminders, and pictures of their races.
#pragma once

class FeatureCarConfig;

class FeatureCarPrompts {
 public:
  static bool CanShowFeatureCarCutscene();  // not too soon after the last one
  static void ResetRacesUntilNextCutscene();
  // Lead to the dealer, who introduces the car. False when nothing was shown.
  static bool ShowFeatureCarPopupAndCutscene();
  static bool ShowFutureFeatureCarPopupAndCutscene(FeatureCarConfig* feature);
  static FeatureCarConfig* GetFutureManufacturerFeatureCarForIntro();  // the maker's next one
  static void UpdateLocalNotifs();                                     // reminders of beginnings and ends
  // A picture of the race would be worth sharing, and the player hasn't refused too often.
  static bool ShouldCaptureFeatureCarRaceScreenshot();

 private:
  static void OnStartFeatureCarTutorial();
  static void OnStartManufacturerFeatureCarTutorial();
  static void OnStartFutureFeatureCarIntro();
};
