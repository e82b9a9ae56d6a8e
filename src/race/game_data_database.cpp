/*
 * Turns the signed career text into a new record and passes its parts on to the drivers, the name
 * lists and the car rules. Only after that does the database count as ready and have the race
 * events put together. Text that is missing or can't be read leaves it not ready and is reported
 * as corrupted data.
 */
#include "race/game_data_database.h"

#include "assets/asset_texts.h"
#include "assets/corrupted_data.h"
#include "cars/car_database.h"
#include "cars/car_rules.h"
#include "engine/app/app.h"
#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "platform/signed_text.h"
#include "race/ai_player_database.h"
#include "race/random_driver_generator.h"

GameDataDatabase& GameDataDatabase::Instance() {
  static GameDataDatabase database;
  return database;
}

void GameDataDatabase::OnAssetDatabaseLoaded() {
  mReady = false;
  AssetTexts::Request(VexaAssetTypes::career_metadata, "careermodejson",
                      [this](const std::optional<std::string>& text) {
                        if (!text || !LoadAsset(*text))
                          return CorruptedData::Found("CareerModeJSON", CorruptedData::GameEnds);
                        // Must come before ProcessLoadedEvents, which returns at once while
                        // Ready() is false.
                        mReady = true;
                        RaceEventDatabase::Instance().ProcessLoadedEvents();
                      });
}

bool GameDataDatabase::LoadAsset(const std::string& text) {
  const std::optional<std::string> body = SignedText::Read(text);
  if (!body) return false;
  try {
    JsonDict dict;
    if (!dict.Read(*body)) return false;
    // Appends instead of overwriting: a std::list never moves its elements, so pointers to events
    // of earlier loads stay valid.
    ReadRecord(dict, mLoads.emplace_back());
  } catch (const JsonError& error) {
    LogError("The career data can't be read: {0}", error.what());
    return false;
  }
  try {
    ShareOut();
  } catch (const std::runtime_error& error) {  // the table of indices is a file of its own
    App::Fail(Format("The game can't start: {0}. Please install it anew.", error.what()));
  }
  return true;
}

void GameDataDatabase::ShareOut() {
  // This is the record that LoadAsset has just appended, so sharing out has to follow the reading.
  const ::GameData& data = GameData();
  const auto names = [](const std::vector<NamedEntry>& entries) {
    std::vector<std::string> texts;
    for (const NamedEntry& entry : entries) texts.push_back(entry.Name);
    return texts;
  };
  // Passed by value from a const record, so the drivers are copied and the record keeps its own.
  AIPlayerDatabase::Instance().LoadAIPlayers(data.AIDrivers);
  AIPlayerDatabase::Instance().SetNumberPlatePoolData(names(data.AINumberPlates));
  RandomDriverGenerator::FirstNames = names(data.FirstNames);
  RandomDriverGenerator::SecondNames = names(data.SecondNames);
  RandomDriverGenerator::NumberPlates = names(data.AINumberPlates);
  CarDatabase::CarsToExcludeFromRegulationRace = names(data.CarsToExcludeFromRegulationRace);
  CarRules::Current() = {data.CarPPData, data.CarGearLightData};
  // Comes last so that listeners find the lists and car rules in place. Ready() is still false
  // here, and the events of this load haven't been processed yet.
  Loaded(data);
}
