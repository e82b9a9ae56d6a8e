/*
 * Turns the game's calls into posts on named events and settings on named buses, through one
 * component that is built on first use. The helpers that play, pause and unpause look at the mute
 * flag of the effects bus before they post. Music depends on three things together: its own bus's
 * mute flag, mPreventMusicStarting, which holds it back until AllowMusicToPlay, and one optional
 * fade that OnFrame moves on. The player's options are applied when the component is created and
 * whenever OnProfileChanged is called, and change nothing while no profile is active.
 */
#include "audio/audio_manager.h"

#include "engine/base/at_start.h"
#include "engine/object/template.h"
#include "engine/sound/sound_bus.h"
#include "handover/debug.h"
#include "handover/frontend.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_info.h"

COMPONENT(AudioManager)

namespace {

constexpr const char* kMuter = "SFXMuter";
constexpr float kMuteDelay = 0.5f;  // seconds: the click of the switch that mutes is still heard

Ref<AudioManager> gAudioManager;

// Content without sounds has no buses, and the game runs all the same.
SoundBus& BusNamed(std::string_view name) {
  // One bus serves all names that aren't found, so callers get a reference and need no check for
  // null.
  static SoundBus unheard("", nullptr);
  SoundBus* bus = Sound::Bus(name);
  return bus ? *bus : unheard;
}

// Null both before there is a profile manager and while it has no active profile.
const PlayerProfile* ActiveProfile() {
  const Ref profiles = PlayerProfileManager::IfThere();
  return profiles ? profiles->ActiveProfile() : nullptr;
}

}  // namespace

AT_START {
  Sound::MayLookForSpeakers = [] { return Ask::IsInFrontend() || Ask::IsShowingLoading(); };
}

Ref<AudioManager> AudioManager::Instance() {
  if (!gAudioManager) {
    const Asset<Template> values = Assets::Load<Template>("Sounds/Audio");
    // Without a template the component runs on the defaults in its header. Either way
    // gAudioManager is set by OnCreate and not here, so the return below relies on that having
    // run.
    SceneObject* audio = values ? values->Build() : (new SceneObject())->Add<AudioManager>()->Owner();
    audio->SetName("Audio");
    audio->KeepAcrossScenes();
  }
  return gAudioManager;
}

void AudioManager::OnCreate() {
  if (gAudioManager) throw std::logic_error("Multiple instantiations of AudioManager");
  gAudioManager = this;
  // Must come before OnProfileChanged, which leaves the mute alone when there is no profile.
  Music().SetMuted(true);  // until we know what the player wants
  OnProfileChanged();
}

void AudioManager::OnFrame() {
  if (!mMusicFader || !mMusicFader->Update(Music())) return;
  mMusicFader.reset();
  // A fade to 0.3 leaves the music playing; only one that ends at 0 stops it.
  if (Music().Volume() != 0) return;
  StopSound(AudioEvent::Music_MainMusic);
  StopSound(AudioEvent::Music_CrewMusic);
}

void AudioManager::OnAppPause(bool paused) {
  // Another app's audio may have started or stopped in the meantime, so the choice is made anew.
  if (!paused) SetUserMusicMuted();
}

// ---- Sounds

bool AudioManager::PostEvent(std::string_view event, SoundAction action, const Argument& parameter,
                             SceneObject* on) {
  // There is no mute check here, which is why music is posted directly: PlaySound would drop it
  // while effects are muted.
  if (action == SoundAction::Play) Handover::SoundPlayed(event);
  return Sound::Post(event, action, parameter, on);
}

void AudioManager::PlaySound(std::string_view event, SceneObject* on) {
  if (!SFX().IsMuted()) PostEvent(event, SoundAction::Play, {}, on);
}

void AudioManager::PlaySound(std::string_view event, float volume, SceneObject* on) {
  // SetVolume doesn't look at the mute, so without this return it would be posted for a sound that
  // never started.
  if (SFX().IsMuted()) return;
  PlaySound(event, on);
  SetVolume(event, volume, on);
}

void AudioManager::PlaySound(std::string_view event, float volume, float pitch, SceneObject* on) {
  if (SFX().IsMuted()) return;
  PlaySound(event, volume, on);
  SetPitch(event, pitch, on);
}

void AudioManager::PlaySoundDelayed(float delay, std::string event, SceneObject* on) {
  Sound::Prepare(event);
  StartRoutine(PlayAfter(delay, std::move(event), on));
}

// Holds its own string and a Ref, because a view or a plain pointer might not outlast the wait.
Routine AudioManager::PlayAfter(float delay, std::string event, Ref<SceneObject> on) {
  co_await Seconds(delay);
  // The mute is looked at now, not when the delay began.
  PlaySound(event, on);
}

void AudioManager::StopSound(std::string_view event, SceneObject* on) {
  // Works while muted too, so a sound that began earlier can still be ended.
  PostEvent(event, SoundAction::Stop, {}, on);
}

void AudioManager::PauseSound(std::string_view event, SceneObject* on) {
  if (!SFX().IsMuted()) PostEvent(event, SoundAction::Pause, {}, on);
}

void AudioManager::UnpauseSound(std::string_view event, SceneObject* on) {
  if (!SFX().IsMuted()) PostEvent(event, SoundAction::Unpause, {}, on);
}

void AudioManager::SetVolume(std::string_view event, float volume, SceneObject* on) {
  PostEvent(event, SoundAction::SetVolume, volume, on);
}

void AudioManager::SetPitch(std::string_view event, float pitch, SceneObject* on) {
  PostEvent(event, SoundAction::SetPitch, pitch, on);
}

void AudioManager::SetParameter(std::string_view event, std::string_view parameter, float value,
                                SceneObject* on) {
  Sound::SetParameter(event, parameter, value, on);
}

// ---- Buses

SoundBus& AudioManager::Music() {
  return BusNamed("Audio_MusicAudio");
}

SoundBus& AudioManager::SFX() {
  return BusNamed("Audio_SFXAudio");
}

SoundBus* AudioManager::GetComponentByName(std::string_view name) {
  return Sound::Bus(name);
}

void AudioManager::SetVolume(float volume) {
  SFX().SetVolume(volume);
}

void AudioManager::FadeInComponent(std::string_view name, float seconds, float curve) {
  BusNamed(name).FadeIn(seconds, curve);
}

void AudioManager::FadeOutComponent(std::string_view name, float seconds, float curve) {
  BusNamed(name).FadeOut(seconds, curve);
}

void AudioManager::AdjustEngineVolume(float amount) {
  // -0.3 gives 0.7, while 0.5 stays at 1 and -2 at 0.
  BusNamed("Audio_SFXAudio_Engines").SetVolume(Clamp01(1 + amount));
}

// ---- Muting

void AudioManager::OnProfileChanged() {
  const PlayerProfile* profile = ActiveProfile();
  if (!profile) return;
  SetUserMusicMuted();
  // Only the change from heard to muted waits; unmuting takes effect at once.
  if (profile->OptionSoundMute && !SFX().IsMuted()) {
    StartRoutine(MuteEffectsSoon(), kMuter);
    return;
  }
  // Drops a mute that is still waiting. Otherwise a player who switches sound off and on again
  // within half a second would end up muted.
  StopRoutine(kMuter);
  SFX().SetMuted(profile->OptionSoundMute);
}

Routine AudioManager::MuteEffectsSoon() {
  co_await Seconds(kMuteDelay);
  SFX().SetMuted(true);
}

void AudioManager::MuteAll() {
  SetMusicMuted(true);
  SFX().SetMuted(true);
}

void AudioManager::SetMusicMuted(bool mute) {
  // Being called again with the same value must not restart the music.
  if (Music().IsMuted() == mute) return;
  // The bus is still muted while the music starts, so the overload with an intro is used; the one
  // without would return at once. Before AllowMusicToPlay, unmuting only changes the bus.
  if (mute)
    StopSound(AudioEvent::Music_MainMusic);
  else if (!mPreventMusicStarting)
    StartMainMusic(MusicIntro::GameIntro);
  Music().SetMuted(mute);
}

void AudioManager::SetUserMusicMuted() {
  // Other audio on the device mutes the music whatever the player has chosen.
  if (const PlayerProfile* profile = ActiveProfile())
    SetMusicMuted(BasePlatform::ActivePlatform().IsOtherAudioPlaying() || profile->OptionMusicMute);
}

// ---- Music

void AudioManager::AllowMusicToPlay() {
  // Only the first call can start the music. If it is muted then, the flag is cleared all the
  // same, and a later unmute starts it.
  if (std::exchange(mPreventMusicStarting, false)) StartMainMusic();
}

void AudioManager::StartMainMusic() {
  if (!Music().IsMuted()) StartMainMusic(MusicIntro::GameIntro);
}

// Neither a fade that was meant for the music before, nor the crew's music, goes on beside it.
void AudioManager::StartMainMusic(MusicIntro intro) {
  mMusicFader.reset();
  if (Sound::CountPlaying(AudioEvent::Music_CrewMusic) > 0) StopSound(AudioEvent::Music_CrewMusic);
  // An earlier fade may have left the bus low.
  Music().SetVolume(1);
  // The switch comes before Play, so it is already set when the main music begins.
  PostEvent(AudioEvent::Music_IntroSwitch, SoundAction::SetSwitch, EnumName(intro));
  PostEvent(AudioEvent::Music_MainMusic, SoundAction::Play);
}

void AudioManager::StartWinLoseMusic(bool won) {
  // With music muted, the result is told by effects instead, which PlaySound drops if they are
  // muted as well.
  if (!Music().IsMuted()) return StartMainMusic(won ? MusicIntro::WinRace : MusicIntro::LoseRace);
  if (won) {
    PlaySound(AudioEvent::HUD_WinRace);
    PlaySound(AudioEvent::Multiplayer_RaceWin);
  } else {
    PlaySound(RaceEventInfo::Instance().IsOnlineEvent() ? AudioEvent::Multiplayer_RaceLose
                                                        : AudioEvent::HUD_LoseRace);
  }
}

void AudioManager::FadeMusic(float target, float time, float delay) {
  // A fade to the present volume is needed only when another is running, which it replaces: at 0.4
  // on the way to 0, a target of 0.4 holds the music there.
  if (mMusicFader || target != Music().Volume()) mMusicFader.emplace(target, time, delay);
}

void AudioManager::FadeMusicForSFX(float target, float time, float delay) {
  if (!SFX().IsMuted()) FadeMusic(target, time, delay);
}

void AudioManager::FadeMusicToCrew() {
  // Both posts happen at once, without an AudioFader, and neither looks at a mute flag.
  PostEvent(AudioEvent::Music_CrewMusic, SoundAction::Play);
  StopSound(AudioEvent::Music_MainMusic);
}
