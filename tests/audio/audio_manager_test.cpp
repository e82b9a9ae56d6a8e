/*
 * Checks how music and effects follow the player's options, the calls of the game and the time.
 * Choose changes the options and tells the manager; the outcome is read from the recorded posts,
 * the sounds that play and the volume of a bus. Delays and fades are stepped through at 60 frames
 * a second.
 */
#include "audio/audio_manager.h"

#include <gmock/gmock.h>

#include "engine/object/time.h"
#include "engine/sound/sound_bus.h"
#include "support/test_player.h"

using testing::ElementsAre;

namespace {

class AudioManagerTest : public testing::Test {
 protected:
  void Choose(bool music, bool effects) {
    // The profile stores what is muted and not what is on, hence the negations.
    game.Player().OptionMusicMute = !music;
    game.Player().OptionSoundMute = !effects;
    audio->OnProfileChanged();
  }
  static bool MusicPlays() { return Sound::CountPlaying(AudioEvent::Music_MainMusic) > 0; }

  TestPlayer game;
  Ref<AudioManager> audio = AudioManager::Instance();
  SoundCapture sounds;
};

TEST_F(AudioManagerTest, MusicWaitsForTheTitleAndFollowsTheOption) {
  Choose(false, true);
  // Switching the music off and on again does not start it before AllowMusicToPlay.
  Choose(true, true);
  EXPECT_FALSE(MusicPlays());
  audio->AllowMusicToPlay();
  EXPECT_TRUE(MusicPlays());
  EXPECT_TRUE(sounds.Contains("SetSwitch Music/IntroSwitch GameIntro"));

  Choose(false, true);
  EXPECT_FALSE(MusicPlays());
  audio->FadeMusicToCrew();
  Choose(true, true);
  EXPECT_TRUE(MusicPlays());
  EXPECT_EQ(Sound::CountPlaying(AudioEvent::Music_CrewMusic), 0) << "two pieces at once";
}

TEST_F(AudioManagerTest, EffectsAreMutedHalfASecondLaterUnlessThatIsTakenBack) {
  Choose(true, false);
  game.Step(20);
  Choose(true, true);
  // 60 frames since the choice are well past the half second, so the muting was really called off.
  game.Step(40);
  EXPECT_FALSE(AudioManager::SFX().IsMuted());

  Choose(true, false);
  game.Step(25);
  EXPECT_FALSE(AudioManager::SFX().IsMuted());
  // Due after 12 frames, at about frame 37, when the effects have been muted since about frame 30.
  // It is not posted, nor are the play and the pause below; volume and stop still go through.
  audio->PlaySoundDelayed(0.2f, AudioEvent::HUD_Go);
  sounds.Clear();
  game.Step(20);
  audio->PlaySound(AudioEvent::HUD_Go, 0.5f, 2.0f);
  audio->PauseSound(AudioEvent::HUD_Go);
  audio->SetVolume(AudioEvent::HUD_Go, 0.25f);
  audio->StopSound(AudioEvent::HUD_Go);
  EXPECT_THAT(sounds.Posts(), ElementsAre("SetVolume HUD/Go 0.25", "Stop HUD/Go"));
}

TEST_F(AudioManagerTest, TheResultIsToldByMusicOrElseByEffects) {
  audio->StartWinLoseMusic(false);
  EXPECT_THAT(sounds.Posts(), ElementsAre("SetSwitch Music/IntroSwitch LoseRace", "Play Music/MainMusic"));
  Choose(false, true);
  sounds.Clear();
  audio->StartWinLoseMusic(true);
  audio->StartWinLoseMusic(false);
  EXPECT_THAT(sounds.Posts(),
              ElementsAre("Play HUD/WinRace", "Play Multiplayer/RaceWin", "Play HUD/LoseRace"));
}

TEST_F(AudioManagerTest, AFadeWaitsForItsDelayAndStopsTheMusicInSilence) {
  audio->StartMainMusic();
  // Down to 0 in one second, after half a second. Frame 28 lies before the start, frame 60 is
  // halfway at 0.5, and frame 92 is just past the end.
  audio->FadeMusic(0, 1, 0.5f);
  game.Step(28);
  EXPECT_EQ(AudioManager::Music().Volume(), 1);
  game.Step(32);
  EXPECT_NEAR(AudioManager::Music().Volume(), 0.5f, 0.02f);
  game.Step(32);
  EXPECT_FALSE(MusicPlays());
}

TEST_F(AudioManagerTest, MusicThatStartsAnewIsNotSilencedByAnOlderFade) {
  audio->FadeMusic(0, 1, 0);
  game.Step(10);
  audio->StartMainMusic();
  // 100 frames in all, so the one-second fade would be over by now.
  game.Step(90);
  EXPECT_TRUE(MusicPlays());
  EXPECT_EQ(AudioManager::Music().Volume(), 1);
}

TEST_F(AudioManagerTest, AFadeOfNoLengthArrivesAtOnceInAPause) {
  Time::SetScale(0);
  audio->FadeMusic(0.3f, 0, 0);
  game.Step(2);
  EXPECT_EQ(AudioManager::Music().Volume(), 0.3f);
}

TEST_F(AudioManagerTest, RacesLeftDuringTheirIntroDoNotQuietenTheEnginesForGood) {
  const SoundBus& engines = *Sound::Bus("Audio_SFXAudio_Engines");
  audio->AdjustEngineVolume(-0.5f);
  // A second race lowers the engines without the first having raised them. The volume stays at 0.5
  // instead of falling to 0, so a single raise restores 1.
  audio->AdjustEngineVolume(-0.5f);
  EXPECT_EQ(engines.Volume(), 0.5f);
  audio->AdjustEngineVolume(0.5f);
  EXPECT_EQ(engines.Volume(), 1);
}

}  // namespace
