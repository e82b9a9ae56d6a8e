// Through it the whole game posts its sounds. It also starts and fades the music, and mutes music and effects as
// the player has chosen.
//
//   AudioManager::PlaySound(AudioEvent::Frontend_Forward);
//
// Its values stand in content/templates/Sounds/Audio.json.
#pragma once

#include <optional>

#include "audio/audio_event.h"
#include "audio/audio_fader.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "engine/sound/sound.h"

// Names of engine sounds, between underscores.
ENUM(eAudioEngineOverride, No_override, _6LT_V8_, _Dirty_V8_, _Old_V82_, _Straight6_)
// What the main music begins with.
ENUM(MusicIntro, GameIntro, WinRace, LoseRace)

class AudioManager : public Component {
 public:
  static Ref<AudioManager>
  Instance();  // never null: built when it is first asked for, and kept across scenes

  // ---- Sounds, on an object or everywhere. Play, pause and unpause do nothing while effects are muted.
  static bool PostEvent(std::string_view event, SoundAction action, const Argument& parameter = {},
                        SceneObject* on = nullptr);
  static void PlaySound(std::string_view event, SceneObject* on = nullptr);
  static void PlaySound(std::string_view event, float volume, SceneObject* on = nullptr);
  static void PlaySound(std::string_view event, float volume, float pitch, SceneObject* on = nullptr);
  void PlaySoundDelayed(float delay, std::string event, SceneObject* on = nullptr);
  static void StopSound(std::string_view event, SceneObject* on = nullptr);
  static void PauseSound(std::string_view event, SceneObject* on = nullptr);
  static void UnpauseSound(std::string_view event, SceneObject* on = nullptr);
  static void SetVolume(std::string_view event, float volume, SceneObject* on = nullptr);
  static void SetPitch(std::string_view event, float pitch, SceneObject* on = nullptr);
  static void SetParameter(std::string_view event, std::string_view parameter, float value,
                           SceneObject* on = nullptr);

  // ---- Buses
  static SoundBus& Music();
  static SoundBus& SFX();
  static SoundBus* GetComponentByName(std::string_view name);  // null when there is none
  static void SetVolume(float volume);                         // of all effects
  static void FadeInComponent(std::string_view name, float seconds, float curve);
  static void FadeOutComponent(std::string_view name, float seconds, float curve);
  // Counts from full volume and never goes above it, so a step down that isn't taken back doesn't add up.
  static void AdjustEngineVolume(float amount);

  // ---- Muting
  void OnProfileChanged();  // applies the player's options
  void MuteAll();
  void UnmuteAll() { OnProfileChanged(); }
  void SetMusicMuted(bool mute);
  void SetUserMusicMuted();

  // ---- Music
  void AllowMusicToPlay();  // the title has gone
  void StartMainMusic();    // unless music is muted
  void StartMainMusic(MusicIntro intro);
  void StartWinLoseMusic(bool won);
  void FadeMusic(float target, float time, float delay);  // one that ends at 0 stops the music
  void FadeMusicForSFX(float target, float time, float delay);
  void FadeMusicToCrew();

  // ---- The cars
  Ref<SceneObject> DefaultEngine;  // the engine control of a car that names an unknown one
  float HumanEngineVolume = 1, AIEngineVolume = 0.8f;
  bool HumanEngineMute = false, AIEngineMute = false;
  eAudioEngineOverride HumanEngineOverride = eAudioEngineOverride::No_override;
  eAudioEngineOverride AIEngineOverride = eAudioEngineOverride::No_override;
  float MaxTransmissionVolume = 0.15f;
  Curve TensionLoopDistanceCurve;  // over the second half of a race, as 0 to 5000
  Curve TensionLoopVolumeCurve;    // as 0 to 1

  // ---- How the music makes room: volumes, and seconds
  float RaceStartMusicFadeDuration = 0;
  float RaceResultsMusicFadeLevel = 1, RaceResultsMusicFadeDuration = 0, RaceResultsMusicFadeDelay = 0;
  float LevelUpMusicFadeLevel = 1, LevelUpMusicFadeDuration = 0, LevelUpMusicFadeDelay = 0;
  float TierUnlockedMusicFadeLevel = 1, TierUnlockedMusicFadeDuration = 0, TierUnlockedMusicFadeDelay = 0;
  float DerevADuradMusicFadeLevel = 1, DerevADuradMusicFadeDuration = 0,
        DerevADuradMusicFadeDelay = 0;  // prize cards
  float LogoAnimationSoundDelay = 0;    // into the title's animation

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnAppPause(bool paused) override;

  Routine PlayAfter(float delay, std::string event, Ref<SceneObject> on);
  Routine MuteEffectsSoon();

  std::optional<AudioFader> mMusicFader;
  bool mPreventMusicStarting = true;

  FIELDS(Component, DefaultEngine, HumanEngineVolume, AIEngineVolume, HumanEngineMute, AIEngineMute,
         HumanEngineOverride, AIEngineOverride, MaxTransmissionVolume, TensionLoopDistanceCurve,
         TensionLoopVolumeCurve, RaceStartMusicFadeDuration, RaceResultsMusicFadeLevel,
         RaceResultsMusicFadeDuration, RaceResultsMusicFadeDelay, LevelUpMusicFadeLevel,
         LevelUpMusicFadeDuration, LevelUpMusicFadeDelay, TierUnlockedMusicFadeLevel,
         TierUnlockedMusicFadeDuration, TierUnlockedMusicFadeDelay, DerevADuradMusicFadeLevel,
         DerevADuradMusicFadeDuration, DerevADuradMusicFadeDelay, LogoAnimationSoundDelay)
};
