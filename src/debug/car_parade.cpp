/*
 * Runs an endless show of one car's looks. The routine waits for the car, then goes through
 * paints, liveries and restoration stages, and takes the last livery off before it begins again.
 */
#include "debug/car_parade.h"

#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "visuals/car/car_visuals.h"

COMPONENT(CarParade)

namespace {

// Their templates. The game's databases aren't loaded where a car is shown by itself.
std::vector<std::string> LiveriesOf(std::string key) {
  // A boss's car shares the liveries of the ordinary one: "Ab1Boss" becomes "Ab1", and then
  // matches codes that begin with "ab1_livery_".
  if (key.ends_with("Boss")) key.resize(key.size() - 4);
  JsonList assets;
  assets.Read(Content::Read("data/CarAssets.json").value_or("[]"));
  std::vector<std::string> liveries;
  for (int i = 0; i < assets.Count(); ++i) {
    const std::string path = "Liveries/" + assets.GetJsonDict(i)->GetString("code");
    if (path.starts_with("Liveries/" + ToLower(key) + "_livery_") &&
        Content::Exists("templates/" + path + ".json"))
      liveries.push_back(path);
  }
  return liveries;
}

}  // namespace

Routine CarParade::Run() {
  // The car may turn up after this component has started.
  co_await Until([this] { return Owner()->GetBelow<CarVisuals>() != nullptr; });
  const Ref car = Owner()->GetBelow<CarVisuals>();
  constexpr int kRestored = CarVisualsData::NumRestorationStages - 1;
  while (true) {
    for (int paint = 0; paint < static_cast<int>(car->CarColors.size()); ++paint) {
      car->SetCurrentColorIndex(paint);
      car->ApplyLivery(nullptr, false);
      // The :: is needed, because a plain Seconds is the member here.
      co_await ::Seconds(Seconds);
    }
    car->SetCurrentColorIndex(0);
    for (const std::string& path : LiveriesOf(Key)) {
      DestroyNow(car->CurrentlyAppliedLivery);
      car->ApplyLivery(BuildTemplate(path), false);
      co_await ::Seconds(Seconds * 2);
    }
    // Ends on the highest stage, so the next round shows its paints on a restored car.
    for (int stage = 0; stage <= kRestored; ++stage) {
      car->SetTargetRestorationStages(stage, stage);
      co_await ::Seconds(Seconds);
    }
    DestroyNow(car->CurrentlyAppliedLivery);
  }
}
