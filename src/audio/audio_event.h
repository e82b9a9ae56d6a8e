// The names of the sound events that code posts. What each one sounds like stands in content/sounds.
#pragma once

#include <string>
#include <string_view>

namespace AudioEvent {

// Joins the group and the name into a string of its own: "V8" gives "Engines/V8", and an empty
// name gives just "Engines/". The result is a temporary, so it lives through a call such as
// PlaySound(Engine(name)), but a string_view kept from it would dangle afterwards.
inline std::string Engine(std::string_view name) {
  return "Engines/" + std::string(name);
}

// Each constant is its event's name with the first underscore in place of the slash, so
// Airfield_Wind is "Airfield/Wind". The compiler catches a misspelt identifier but not a misspelt
// string, so change both together, along with the content that goes by the name. The literals last
// as long as the program, so unlike the result of Engine they may be kept as views.
constexpr const char* Airfield_Wind = "Airfield/Wind";
constexpr const char* Ambience_Casino = "Ambience/Casino";
constexpr const char* Ambience_Fair = "Ambience/Fair";
constexpr const char* Ambience_Train = "Ambience/Train";

// AudioManager holds two curves for the tension loop, one for distance and one for volume. A loop
// is stopped or adjusted by name, so use the constant it was played with.
constexpr const char* Atmosphere_TensionLoop = "Atmosphere/TensionLoop";
constexpr const char* Atmosphere_TensionRelease = "Atmosphere/TensionRelease";

constexpr const char* CarEffects_EndRaceEngineZoom = "CarEffects/EndRaceEngineZoom";
constexpr const char* CarEffects_GearChange = "CarEffects/GearChange";
constexpr const char* CarEffects_Nitrous = "CarEffects/Nitrous";
constexpr const char* CarEffects_Sparks = "CarEffects/Sparks";
// AudioManager's MaxTransmissionVolume, 0.15 unless its template says otherwise, belongs to the
// transmission's sound.
constexpr const char* CarEffects_Transmission = "CarEffects/Transmission";
constexpr const char* CarEffects_Tyres = "CarEffects/Tyres";

constexpr const char* Consumables_Nos = "Consumables/Nos";
constexpr const char* Consumables_PR = "Consumables/PR";
// Spelt with an i here and with a y in CarEffects_Tyres. They are two different events, and
// bringing the spelling into line in code alone would change the name that is posted.
constexpr const char* Consumables_Tires = "Consumables/Tires";
constexpr const char* Consumables_Tuner = "Consumables/Tuner";

constexpr const char* Crew_BattleIntro = "Crew/BattleIntro";
constexpr const char* Crew_Defeat = "Crew/Defeat";
constexpr const char* Crew_Desaturate = "Crew/Desaturate";
constexpr const char* Crew_IntroFast = "Crew/IntroFast";
constexpr const char* Crew_IntroRewind = "Crew/IntroRewind";
constexpr const char* Crew_IntroSlow = "Crew/IntroSlow";
constexpr const char* Crew_TextSlide = "Crew/TextSlide";

constexpr const char* Frontend_Achievement = "Frontend/Achievement";
constexpr const char* Frontend_Back = "Frontend/Back";
constexpr const char* Frontend_CarArrived = "Frontend/CarArrived";
constexpr const char* Frontend_EventPinGlow = "Frontend/EventPinGlow";
constexpr const char* Frontend_FlashBulb = "Frontend/FlashBulb";
// PlaySound drops an event while effects are muted, and it isn't made up for when they come back.
// That suits short sounds like this one; code that needs a sound to start regardless has to post
// it with PostEvent.
constexpr const char* Frontend_Forward = "Frontend/Forward";
constexpr const char* Frontend_FuelRefill = "Frontend/FuelRefill";
constexpr const char* Frontend_FuelSpend = "Frontend/FuelSpend";
constexpr const char* Frontend_GarageToMap = "Frontend/GarageToMap";
constexpr const char* Frontend_GarageToggle = "Frontend/GarageToggle";
// AudioManager's LogoAnimationSoundDelay says how far into the title's animation this sound comes.
constexpr const char* Frontend_LogoAnimation = "Frontend/LogoAnimation";
constexpr const char* Frontend_MapScroll = "Frontend/MapScroll";
constexpr const char* Frontend_PosterRotate = "Frontend/PosterRotate";
constexpr const char* Frontend_Purchase = "Frontend/Purchase";
constexpr const char* Frontend_UISlide = "Frontend/UISlide";
constexpr const char* Frontend_UpgradeAdd = "Frontend/UpgradeAdd";
constexpr const char* Frontend_UpgradeRemove = "Frontend/UpgradeRemove";
constexpr const char* Frontend_UseMechanic = "Frontend/UseMechanic";

constexpr const char* Garage_PaintChange = "Garage/PaintChange";
constexpr const char* Garage_Welder = "Garage/Welder";

constexpr const char* HUD_Countdown = "HUD/Countdown";
constexpr const char* HUD_Go = "HUD/Go";
// StartWinLoseMusic plays this for a lost race that isn't online, and only while music is muted.
// Otherwise the main music starts with its LoseRace intro instead.
constexpr const char* HUD_LoseRace = "HUD/LoseRace";
constexpr const char* HUD_ResultTextDissolve = "HUD/ResultTextDissolve";
constexpr const char* HUD_ShiftBad = "HUD/ShiftBad";
constexpr const char* HUD_ShiftGood = "HUD/ShiftGood";
constexpr const char* HUD_ShiftPerfect = "HUD/ShiftPerfect";
// Played together with Multiplayer_RaceWin when a race is won while music is muted, whether it was
// online or not.
constexpr const char* HUD_WinRace = "HUD/WinRace";

constexpr const char* Misc_GamePause = "Misc/GamePause";
// AudioManager has a fade level, duration and delay for levelling up, and another set for
// unlocking a tier, so that the music can make room.
constexpr const char* Misc_LevelUp = "Misc/LevelUp";
constexpr const char* Misc_TierUnlock = "Misc/TierUnlock";

constexpr const char* Multiplayer_CarCompleted = "Multiplayer/CarCompleted";
constexpr const char* Multiplayer_CarPieceDrop = "Multiplayer/CarPieceDrop";
// Three events of their own: stopping Multiplayer_CardSlide, or setting its volume, is posted
// under that name and not under Multiplayer_CardSlidePlace.
constexpr const char* Multiplayer_CardPlace = "Multiplayer/CardPlace";
constexpr const char* Multiplayer_CardSlide = "Multiplayer/CardSlide";
constexpr const char* Multiplayer_CardSlidePlace = "Multiplayer/CardSlidePlace";
constexpr const char* Multiplayer_CashGleam = "Multiplayer/CashGleam";
constexpr const char* Multiplayer_LeagueSwoosh = "Multiplayer/LeagueSwoosh";
constexpr const char* Multiplayer_PrizeCardReveal = "Multiplayer/PrizeCardReveal";
constexpr const char* Multiplayer_PrizeCardSlam = "Multiplayer/PrizeCardSlam";
constexpr const char* Multiplayer_PrizeCardWon = "Multiplayer/PrizeCardWon";
// The online counterpart of HUD_LoseRace: a loss plays one or the other, while a win plays both of
// its sounds.
constexpr const char* Multiplayer_RaceLose = "Multiplayer/RaceLose";
constexpr const char* Multiplayer_RaceWin = "Multiplayer/RaceWin";
constexpr const char* Multiplayer_RespectScreen = "Multiplayer/RespectScreen";
constexpr const char* Multiplayer_ResultsBonusBlock = "Multiplayer/ResultsBonusBlock";
constexpr const char* Multiplayer_ResultsLostSlam = "Multiplayer/ResultsLostSlam";
constexpr const char* Multiplayer_ResultsStatsBlock = "Multiplayer/ResultsStatsBlock";
constexpr const char* Multiplayer_ResultsWinLosePane = "Multiplayer/ResultsWinLosePane";
constexpr const char* Multiplayer_ResultsWonSlam = "Multiplayer/ResultsWonSlam";
constexpr const char* Multiplayer_RpCount = "Multiplayer/RpCount";
constexpr const char* Multiplayer_RpGleam = "Multiplayer/RpGleam";
constexpr const char* Multiplayer_SportsPack = "Multiplayer/SportsPack";
constexpr const char* Multiplayer_StreakLoss = "Multiplayer/StreakLoss";
constexpr const char* Multiplayer_SwooshGleam = "Multiplayer/SwooshGleam";
constexpr const char* Multiplayer_Transition = "Multiplayer/Transition";
constexpr const char* Multiplayer_WonLeague = "Multiplayer/WonLeague";

// Never meant to sound beside Music_MainMusic: starting either through AudioManager stops the
// other, and a fade that ends at 0 stops both.
constexpr const char* Music_CrewMusic = "Music/CrewMusic";
// Posted with SoundAction::SetSwitch and not with Play. Its argument is the name of a MusicIntro
// value, such as "WinRace", so renaming a value there changes what is posted here.
constexpr const char* Music_IntroSwitch = "Music/IntroSwitch";
constexpr const char* Music_MainMusic = "Music/MainMusic";

constexpr const char* Reward_BestTime = "Reward/BestTime";
constexpr const char* Reward_MedalHit = "Reward/MedalHit";
constexpr const char* Reward_MedalNoTally = "Reward/MedalNoTally";
constexpr const char* Reward_MedalSlide = "Reward/MedalSlide";
constexpr const char* Reward_MedalTally = "Reward/MedalTally";
constexpr const char* Reward_ResultPane = "Reward/ResultPane";
constexpr const char* Reward_Totals = "Reward/Totals";
// Not the same event as Multiplayer_ResultsWinLosePane, though the names end alike.
constexpr const char* Reward_WinLosePane = "Reward/WinLosePane";
constexpr const char* Reward_XPGain = "Reward/XPGain";

constexpr const char* Showroom_SwooshIn = "Showroom/SwooshIn";
constexpr const char* Showroom_SwooshOut = "Showroom/SwooshOut";

// The digit is part of the name, not an index: a constant can't be chosen by number at run time,
// so a caller that varies the sound has to choose among the six itself.
constexpr const char* Swoosh_1 = "Swoosh/1";
constexpr const char* Swoosh_2 = "Swoosh/2";
constexpr const char* Swoosh_3 = "Swoosh/3";
constexpr const char* Swoosh_4 = "Swoosh/4";
constexpr const char* Swoosh_5 = "Swoosh/5";
constexpr const char* Swoosh_6 = "Swoosh/6";

constexpr const char* Versus_ButtonSlide = "Versus/ButtonSlide";
constexpr const char* Versus_CurtainSlam = "Versus/CurtainSlam";
constexpr const char* Versus_GoRace = "Versus/GoRace";
constexpr const char* Versus_VsSlam = "Versus/VsSlam";

}  // namespace AudioEvent
