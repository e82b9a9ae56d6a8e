#include "profile/player_profile.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "handover/identity.h"
#include "net/player_profile_file.h"
#include "net/server_synchronised_time.h"
#include "net/user_manager.h"
#include "platform/application_version.h"
#include "platform/base_platform.h"
#include "profile/player_profile_mapper.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/prize_pools.h"
#include "texts/localisation_manager.h"
#include "texts/name_validater.h"

// ---- The file

void PlayerProfile::CreateDefault() {
  Take(PlayerProfileData());
}

bool PlayerProfile::Load() {
  using Copy = PlayerProfileFile::Copy;
  mDamagedFile.clear();
  for (const Copy copy : {Copy::Newest, Copy::Former}) {
    const std::optional<std::string> json = PlayerProfileFile::ReadFile(mName, copy);
    if (json && TakeStored(*json)) {
      if (copy == Copy::Newest)
        mStored = PlayerProfileMapper::Fingerprint(*this);
      else if (!mDamagedFile.empty())
        PlayerProfileFile::RestoreFormer(mName);
      return true;
    }
    // Where his disk is missing, the backup is what shows that there is a career on it, however damaged it is.
    if (!PlayerProfileFile::LinkToMissing(mName).empty()) continue;
    const std::string damaged = PlayerProfileFile::KeepDamaged(mName, copy);
    if (mDamagedFile.empty()) mDamagedFile = damaged;
  }
  return false;
}
bool PlayerProfile::LoadServerCopy() {
  const std::optional<std::string> json = PlayerProfileFile::ReadServerCopy(mName);
  return json && TakeStored(*json);
}

// One that belongs to somebody else is as good as none.
bool PlayerProfile::TakeStored(const std::string& json) {
  std::optional<PlayerProfileData> stored = PlayerProfileMapper::FromJson(json);
  if (!stored || !stored->NewProfile || stored->Username != mName) return false;
  Take(std::move(*stored));
  return true;
}

void PlayerProfile::Take(PlayerProfileData data) {
  ProfileData() = std::move(data);
  mCurrentUpgradeSetup = nullptr;
}

bool PlayerProfile::HasChanged() const {
  return mStored != PlayerProfileMapper::Fingerprint(*this);
}

void PlayerProfile::Save() {
  InactivityCounts(*this);
  Username = mName;
  LastSaveDate = VexaDateTime::Now();
  WaitClockState = WaitClock::Read();
  ProductVersionLastSaved = ApplicationVersion::Current();
  // As it is now, whatever happens to it while it is written. The table of its fields is made here: that
  // draws random numbers, which belong to the game's thread.
  RecordFields<PlayerProfileData>();
  const auto record = std::make_shared<PlayerProfileData>(*this);
  for (CarGaragePtr& car : record->CarsOwned) {
    car = std::make_shared<CarGarageInstance>(*car);
    car->NumberPlate.Destroy();  // pictures, too, belong to that thread
  }
  for (DerevaduradPrizePtr& card : record->Pools().CardsOnTable)
    card = std::make_shared<DerevaduradPrize>(*card);
  PlayerProfileFile::WriteFile(mName, [record] { return PlayerProfileMapper::ToJson(*record); });
  mStored = PlayerProfileMapper::Fingerprint(*this);
}

// What a wrong clock has stored ends no later than if it began now.
void PlayerProfile::ResumeWaits() {
  WaitClock::GoOnFrom(WaitClockState);
  // Only the day of the year is stored, and it comes again. Below 0 it is none, but tells that he has driven some.
  if (WaitClockState.Time.IsSet() && WaitClock::Now() - WaitClockState.Time > TimeSpan::FromDays(2)) {
    DailyBattleLastEventDayOfYear = -std::abs(DailyBattleLastEventDayOfYear);
    DailyBattlesInARow = 0;
  }
  WaitClock::Limit(PlayerProfileData::LastFuelAutoReplenishedTime, TimeSpan());
  for (::Arrival& arrival : ArrivalQueue)
    WaitClock::Limit(arrival.dueTime, TimeSpan::FromSeconds(static_cast<double>(arrival.deliveryTimeSecs)));
  std::ranges::stable_sort(ArrivalQueue, {}, &::Arrival::dueTime);
  for (ConsumableInfo& hire : Consumables)
    WaitClock::Limit(hire.Expires, TimeSpan::FromMinutes(hire.CmlMinutesPurchased));
}

void PlayerProfile::Rename(std::string name) {
  mName = std::move(name);
  Save();
}

bool PlayerProfile::ProfileHasUpdatedOverVersion(const std::string& criticalVersion) const {
  return ApplicationVersion::Compare(ProductVersionLastSaved, criticalVersion) < 0 &&
         ApplicationVersion::Compare(ApplicationVersion::Current(), criticalVersion) >= 0;
}

// ---- Names

UserNameType PlayerProfile::PreferredUserName() const {
  if (!Ask::FacebookName().empty()) return UserNameType::Facebook;
  return Ask::PlatformAlias().empty() ? UserNameType::Vexa : UserNameType::Gamecenter;
}
std::string PlayerProfile::DisplayName() const {
  switch (PreferredUserName()) {
    case UserNameType::Facebook:
      return Ask::FacebookName();
    case UserNameType::Gamecenter:
      return Ask::PlatformAlias();
    case UserNameType::Vexa:
      break;
  }
  return NameValidater::ReplaceUnsupportedCharacters(mName);
}
std::string PlayerProfile::GetPlayerRaceName() const {
  return PreferredUserName() == UserNameType::Vexa ? LocalisationManager::Translate("TEXT_REWARDS_YOU")
                                                   : DisplayName();
}

// ---- Small things that more than one field decides

bool PlayerProfile::MechanicIsUnlocked() const {
  constexpr int kMechanicObjective = 10521;
  return Seen().HasHadMechanicSlowMotionIntroduction || IsAmong(kMechanicObjective, ObjectivesCompleted);
}
bool PlayerProfile::HasPaidForSomething() const {
  if (HasUpgradedFuelTank || UnlimitedFuelMinutesPurchased > 0) return true;
  const Account* account = UserManager::CurrentAccount();
  return account && account->UserBoughtConsumables();
}
void PlayerProfile::ResetLastPlayedMultiplayerTimer() {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  if (server.ServerTimeValid()) Online().LastPlayedMultiplayer = server.GetDateTime();
}
