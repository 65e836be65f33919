/*
 * Checks how effects, taps, loops and music start, stop, mute and fade. Most tests build a bare
 * sound object, let time pass through Bed and then look at the sources that are playing; the two
 * match tests load the Main scene, provoke an event in the running session and collect the clips
 * that start. Order counts within a test, because sources are used again and because pitch, volume
 * and position depend on what was played just before.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/DeviceInfo.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "startup/GameManager.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

// Looks below the object of the current SoundController::I, so sources elsewhere are not found.
// The tests ask for "sound" to get effects and for "bgSound" to get music. The result keeps the
// order of GetAllInChildren, on which the tests rely when they take an entry by index or with
// back().
static std::vector<AudioSource*> Playing(const char* name) {
  std::vector<AudioSource*> playing;
  for (AudioSource* source : SoundController::I->object->GetAllInChildren<AudioSource>())
    if (source->object->name == name && source->IsPlaying()) playing.push_back(source);
  return playing;
}

TEST(SoundController, PlaysEffectsAtTheVolumeOfTheirSlot) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<SoundController>();
  // The volume of the slot scales the one asked for: 0.8 * 0.5 gives 0.4, and 0.8 * 1 gives 0.8.
  // Three calls without a pause need three sources, as PlaySound does not replace a sound that is
  // still running.
  sounds->popup_in.Volume = 0.8f;
  for (float volume : {0.5f, 0.5f, 1.0f}) sounds->PlaySound(eSoundInfoType::popup_in, volume);
  ASSERT_EQ(Playing("sound").size(), 3u);
  EXPECT_EQ(Playing("sound")[1]->volume, 0.4f);
  EXPECT_EQ(Playing("sound")[2]->volume, 0.8f);
  sounds->PlaySound(eSoundInfoType::bubble_pop1);  // has no slot
  // One call has to silence all three sources of this sound. The empty list also shows that the
  // sound without a slot started nothing.
  sounds->StopSoundOne(eSoundInfoType::popup_in);
  EXPECT_TRUE(Playing("sound").empty());
  Bed::Run(3);
  sounds->PlaySound(eSoundInfoType::open_chest);
  // Asked for twice, this sound still holds a single source: with open_chest that makes two
  // playing, not three.
  sounds->PlaySoundOne(eSoundInfoType::common_fill, 1, 0.5f);
  sounds->PlaySoundOne(eSoundInfoType::common_fill, 1, 0.5f);
  EXPECT_EQ(Playing("sound").size(), 2u);
  EXPECT_EQ(sounds->object->ChildCount(), 4);  // three for effects, used again, and one for music
}

TEST(SoundController, ATapSoundsOnce) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<SoundController>();
  // A button closes its popup, which leads to the next one.
  for (auto sound : {eSoundInfoType::common_button, eSoundInfoType::popup_out, eSoundInfoType::popup_in, eSoundInfoType::popup_out})
    sounds->PlayTapSound(sound);
  // The choice falls within a frame after the calls, so it has to pass before anything is checked.
  // Of the four sounds popup_in remains, which was neither the first nor the last, so the order of
  // the calls does not decide.
  Bed::Frames();
  ASSERT_EQ(Playing("sound").size(), 1u);
  EXPECT_EQ(Playing("sound")[0]->clip, sounds->popup_in.Clip);
}

// What it buys is heard as soon as that is saved. Where the disk takes long, the tap is heard alone.
TEST(SoundController, ATapThatHasToBeSavedSoundsOnce) {
  // After three frames of saving the tap gives way and common_getitem is heard alone. After eight
  // the button has already sounded, so two sources play and the button's comes first. The first
  // pair is spelled out because the type of the list is deduced from it.
  for (auto [frames, first] : {std::pair(3, eSoundInfoType::common_getitem), {8, eSoundInfoType::common_button}}) {
    Bed::Start();
    auto* sounds = Object::Create("Sounds")->Add<SoundController>();
    {
      // Lasts to the end of this block, so the frames inside pass while the saving is still under
      // way, and the sound of the item follows its end directly.
      Input::Hold saving;
      sounds->PlayTapSound(eSoundInfoType::common_button);
      Bed::Frames(frames);
    }
    sounds->PlaySound(eSoundInfoType::common_getitem);
    Bed::Frames(2);
    ASSERT_EQ(Playing("sound").size(), frames == 3 ? 1u : 2u);
    EXPECT_EQ(Playing("sound")[0]->clip, sounds->GetSoundInfo(first)->Clip);
  }
}

TEST(CoreGameSound, ACountRisesAndBeginsAnewAfterAPause) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<CoreGameSound>();
  // Waits before it plays, so the argument is the gap since the call before. Gaps of 0.1 let the
  // pitch rise, one of 2 brings back the first pitch.
  auto next = [&](double pause) {
    Bed::Run(pause);
    return sounds->PlayRising("CommonGetCoin")->pitch;
  };
  float first = next(0), second = next(0.1), third = next(0.1);
  EXPECT_LT(first, second);
  EXPECT_LT(second, third);
  EXPECT_EQ(next(2), first);
  // Follows a counted sound directly and still has pitch 1: the count belongs to PlayRising and
  // does not rub off on a plain call.
  EXPECT_EQ(sounds->PlaySound("CommonGetCoin")->pitch, 1);
}

TEST(CoreGameSound, HitsInARowClimb) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<CoreGameSound>();
  // Gives the pitch in half tones from the clip's own: a pitch of 1 is 0, one of 2 would be 12.
  // The wait lets the sound before it end, so that the first source found playing is the new one.
  // A result of -100 means silence.
  auto halfTones = [&](int hits, int combo = 0) {
    Bed::Run(2);
    sounds->PlayMatch(combo, hits);
    for (AudioSource* source : sounds->object->GetAllInChildren<AudioSource>())
      if (source->IsPlaying()) return std::lround(12 * std::log2(source->pitch));
    return -100L;
  };
  std::vector<long> row;
  // The calls build on each other, so their order is part of the test. Five and six hits give 2
  // and 7 again, as three and four did, and the single hit at the end falls back to -5.
  for (int hits : {1, 2, 3, 4, 5, 6, 1}) row.push_back(halfTones(hits));  // then a miss
  EXPECT_EQ(row, (std::vector<long>{-5, 0, 2, 7, 2, 7, -5}));
  EXPECT_EQ(halfTones(0), 0);  // a power that takes ball after ball climbs on
  EXPECT_EQ(halfTones(3, 1), 0);
  // The result is dropped on purpose: this call only provides the match that the next one, with
  // its combo, is measured against.
  halfTones(4);
  EXPECT_EQ(halfTones(4, 1), 5);  // no lower than the match before it
  // 12 * log2(0.891) is about -2, so the whole scale moves down two half tones and a single hit
  // goes from -5 to -7.
  sounds->matchPitch = 0.891f;
  EXPECT_EQ(halfTones(1), -7);
}

TEST(SoundController, SettingsActAtOnceAndSurviveARestart) {
  Bed::Start();
  // Stored before the controller exists. At the end it has survived the reload, yet IsNightMode()
  // says so only once hasShowNight is set as well.
  Preferences::SetInt("IsNightMode", 1);
  Object* first = Object::Create("Sounds");
  first->Add<SoundController>();
  SoundController::I->PlayMusic(eSoundInfoType::ingameBgJungle);
  ASSERT_EQ(Playing("bgSound").size(), 1u);
  EXPECT_EQ(Playing("bgSound")[0]->volume, 0.5f);
  SoundController::SetIsMusicOn(false);
  EXPECT_TRUE(Playing("bgSound").empty());
  // Switching music off stopped the piece that was playing, but a loop begun afterwards does run,
  // at volume 0. That is why Playing() lists it here.
  SoundController::I->PlayMusicLoop(3);
  EXPECT_EQ(Playing("bgSound").at(0)->volume, 0);  // goes on unheard
  SoundController::SetIsSoundOn(false);
  SoundController::I->PlaySound(eSoundInfoType::popup_in);
  EXPECT_TRUE(Playing("sound").empty());
  SoundController::SetIsSoundOn(true);
  // Three sources that the switch treats differently: the effect is stopped, the click goes on,
  // and the loop is muted but keeps running, so that it can be heard again later.
  AudioSource *effect = nullptr, *click = nullptr, *loop = CoreGameSound::I->PlaySoundLoopOne("PowerChimes");
  for (auto [sound, source] : {std::pair(eSoundInfoType::open_chest, &effect), {eSoundInfoType::common_button, &click}}) {
    SoundController::I->PlaySound(sound);
    *source = Playing("sound").back();
  }
  // The sound is switched off in the middle of a pause. ResumeAll must not undo that: the loop has
  // to stay muted until the setting itself changes.
  CoreGameSound::I->PauseAll();
  SoundController::SetIsSoundOn(false);
  EXPECT_FALSE(effect->IsPlaying());
  EXPECT_TRUE(click->IsPlaying()) << "that of the switch";
  CoreGameSound::I->ResumeAll();
  EXPECT_TRUE(loop->mute);
  SoundController::SetIsSoundOn(true);
  EXPECT_FALSE(loop->mute) << "it still runs";
  SoundController::SetIsSoundOn(false);
  SoundController::SetIsVibration(false);
  SoundController::I->RunVibration(eHaptic::Success);
  EXPECT_EQ(DeviceInfo::VibrationCount(), 0);

  // A restart in small: the old controller goes at once, the settings are written out and read
  // back, and a new controller has to find them. Flush comes before Reload, so that what is read
  // includes the changes made above.
  DestroyNow(first);
  Preferences::Flush();
  Preferences::Reload();
  Object::Create("Sounds")->Add<SoundController>();
  EXPECT_FALSE(SoundController::IsMusicOn());
  EXPECT_FALSE(SoundController::IsSoundOn());
  EXPECT_FALSE(SoundController::IsVibration());
  EXPECT_FALSE(SoundController::IsNightMode());
  GameManager::I->hasShowNight = true;
  EXPECT_TRUE(SoundController::IsNightMode());
}

// A player who loses, is revived and wins at once hears the fanfare, and no music over it.
TEST(SoundController, TheLastFadeHolds) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<SoundController>();
  sounds->PlayMusic(eSoundInfoType::song1);
  // This hush lasts 0.5, so at 0.7 the volume is already on its way up. The second hush, without a
  // length, begins during that rise and has to win over it. The source still counts as playing, at
  // volume 0.
  sounds->music->Hush(0.5f);
  Bed::Run(0.7);  // it rises again
  sounds->music->Hush();
  Bed::Run(2);
  EXPECT_EQ(Playing("bgSound").at(0)->volume, 0);
}

TEST(CoreGameSound, LoopsRestWithTheirLevel) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<CoreGameSound>();
  AudioSource* chimes = sounds->PlaySoundLoopOne("PowerChimes");
  // The loop rests before the pause begins, so the pause must not count it among the sources that
  // ResumeAll wakes.
  sounds->RestLoops();
  sounds->PauseAll();
  sounds->ResumeAll();  // a pause that ends later wakes nobody
  // A resting loop keeps its source. If a new sound took it, WakeLoops would have no chimes left
  // to wake.
  EXPECT_NE(sounds->PlaySound("Lose"), chimes);
  EXPECT_FALSE(chimes->IsPlaying());
  sounds->WakeLoops();
  EXPECT_TRUE(chimes->IsPlaying());
}

// The opponent's shots, what they do, and the call after a victory are heard. The opponent has no star bar that could chime for
// points.
TEST(CoreGameSound, TheOpponentIsHeardFromAfar) {
  Bed::Start({.scene = "Main"});
  // Static, so that the listener can use it without a capture and it outlives the test, which does
  // not take the listener off again.
  static std::map<std::string, float> heard;
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  AudioLog::OnStart.Add(
      [](const AudioClip& clip, const AudioLog::Start& start) { heard[std::filesystem::path(clip.name).stem()] = start.volume; });
  AutoPlayController::I->Stop();
  BaseGun* gun = Session()->OpponentGun;
  gun->Release(gun->object->Position() + Vec3(5, 0, 0), false);
  Bed::Run(1);
  // The opponent's turn comes first: a text left over from the player's own score would be found
  // in his turn, too.
  for (bool isBot : {true, false}) {
    Session()->AddScoreWithText(isBot, 10, {}, ScoreTextType::gapClear, ScoreTextType::number, 0);
    EXPECT_EQ(Bed::Find("GapClearText") != nullptr, !isBot);
  }
  // Puts the score at the last star threshold just before the end, so that the absence of
  // play_star3 has something to prove.
  Session()->Score = Session()->StarScore.back();
  Session()->SetWin(true);
  Bed::Run(0.5);
  // A sound that never started is entered as 0 by the brackets and so fails against 0.4. The last
  // check uses contains, which enters nothing.
  for (const char* sound : {"shootMiss", "ShootInWall", "OthersWin"}) EXPECT_EQ(heard[sound], 0.4f) << sound;
  EXPECT_FALSE(heard.contains("play_star3"));
}

// This holds for a second match in a row, too. An opponent who has won calls from afar; a hole gulps, and a clock that is up rings.
TEST(CoreGameSound, EachEndOfAMatchIsHeard) {
  Bed::Start({.scene = "Main"});
  // Sorted by name, so it does not matter which of two different sounds came first, while a sound
  // that starts twice makes two entries and fails the comparison.
  static std::multimap<std::string, float> heard;
  AudioLog::OnStart.Add([](const AudioClip& clip, const AudioLog::Start& start) {
    std::string name = std::filesystem::path(clip.name).stem();
    if (name == "OthersWin" || name == "OverTake2" || name == "ISRankingScrollEnd") heard.emplace(name, start.volume);
  });
  constexpr float NEAR = 1, AFAR = 0.4f;
  // With LONG the clock stays out of it and end() finishes the match. With SHORT the time runs out
  // during the wait below, and end() merely settles who has a ball.
  constexpr int LONG = 90, SHORT = 1;
  const struct {
    const char* how;
    int time;
    void (*end)();
    std::multimap<std::string, float> heard;
  } ENDS[] = {
      {"won", LONG, [] { Session()->SetWin(); }, {{"OthersWin", NEAR}}},
      {"lost", LONG, [] { Session()->SetWin(true); }, {{"OthersWin", AFAR}}},
      {"his hole",
       LONG,
       [] { Session()->EndMatch(Session()->BaseGun, eLoseReason::UpToTheHole); },
       {{"OthersWin", NEAR}, {"OverTake2", AFAR}}},
      {"the own hole",
       LONG,
       [] { Session()->EndMatch(Session()->OpponentGun, eLoseReason::UpToTheHole); },
       {{"OthersWin", AFAR}, {"OverTake2", NEAR}}},
      {"time, with a ball",
       SHORT,
       [] { Session()->targetCollectDict.begin()->second.current = 1; },
       {{"OthersWin", NEAR}, {"ISRankingScrollEnd", NEAR}}},
      {"time, without one",
       SHORT,
       [] { Session()->opponentTargetCollectDict.begin()->second.current = 1; },
       {{"OthersWin", AFAR}, {"ISRankingScrollEnd", NEAR}}},
      {"a draw", SHORT, [] {}, {{"ISRankingScrollEnd", NEAR}}},
  };
  for (const auto& end : ENDS) {
    LevelClock::I->pvpTime = end.time;
    AutoPlayer::StartMatch(3);
    AutoPlayer::WaitForPlay();
    AutoPlayController::I->Stop();
    // Cleared between the start of play and the end that is provoked, so that sounds from the
    // start or from the match before do not count.
    heard.clear();
    end.end();
    Bed::WaitFor("EventInstantShowdownOverPopup", 5);
    EXPECT_EQ(heard, end.heard) << end.how;
    Bed::Run(2.9);  // until the longest of the result's sounds fades
    EXPECT_GT(SoundController::I->currentBackgroundSource()->volume, 0) << end.how;
    Bed::Tap("EventInstantShowdownOverPopup/Continue");
    Bed::WaitFor("MainMenu");
  }
}

TEST(SoundController, APieceGoesOnWhereItWasLeft) {
  Bed::Start();
  auto* sounds = Object::Create("Sounds")->Add<SoundController>();
  sounds->PlayMusic(eSoundInfoType::song1);
  Bed::Run(5);
  // The loop takes the place of song1 at 5 seconds. When song1 is asked for again, one more second
  // makes 6; a fresh start would show 1, and a piece that had run on unheard would show 8.
  sounds->PlayMusicLoop(1);
  Bed::Run(2);
  sounds->PauseBackgroundMusic();
  sounds->ResumeBackgroundMusic();
  ASSERT_EQ(Playing("bgSound").size(), 1u);  // not the other one too
  sounds->PlayMusic(eSoundInfoType::song1);
  Bed::Run(1);
  EXPECT_NEAR(sounds->currentBackgroundSource()->Time(), 6, 0.1);
  // One second into a hush of 2 the music is silent; three seconds later it is back at its usual
  // 0.5.
  sounds->music->Hush(2);
  Bed::Run(1);
  EXPECT_EQ(sounds->currentBackgroundSource()->volume, 0);
  Bed::Run(3);
  EXPECT_EQ(sounds->currentBackgroundSource()->volume, 0.5f);
}
