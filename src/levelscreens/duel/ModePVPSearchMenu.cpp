// ModePVPSearchMenu.cpp: searches for an opponent, and shows both players before a match.
#include "levelscreens/duel/ModePVPSearchMenu.h"

#include "collection/guns/GunPicture.h"
#include "config/players/EventBotConfigs.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "engine/routines/MainThread.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/collection/GunConfig.h"
#include "startup/GameManager.h"

// Stages the search for an opponent who is in fact chosen at once, in Init. CRRun lets faces pass
// by, has the match loaded through onFound, waits for the level, and then reveals the opponent and
// counts down before the screen closes. For a known opponent CRCountQueue runs beside it. `state`
// links them: leaving Searching ends the queue countdown and makes cancelling impossible. `waits`
// holds the match still from the load until OnDisable.
FIELDS_OF(ModePVPSearchMenu, playerAvatarImage, opponentAvatarImage, playerNameText, playerScoreText, opponentNameText,
          opponentScoreText, opponentNames, cancelButton, txtQueueTime, queueTimeRandom, versus, playerGun, opponentGun,
          opponentShade, scenes)
METHODS_OF(ModePVPSearchMenu, OnClickCancelButton)

// Closes the home, or the level that the player comes from. Otherwise their popups could open behind this screen.
void ModePVPSearchMenu::Show(const PvpSearch& search) {
  BaseMenu::Show(identifier, {search}, {.isShowBlackUI = false});
  BaseMenu::PopAllLayer(eUILayer::Menu);
}

void ModePVPSearchMenu::Init(const MenuParams& initParams) {
  // A routine left from an earlier search would go on beside the new one, and call onFound a
  // second time.
  StopAllRoutines();
  search = initParams.Get<PvpSearch>(0);
  // ChooseOpponent reads this and `search`, so both are set before it. `state` has to be Searching
  // before CRCountQueue starts, or its loop would end at once.
  isOpponentKnown = search.opponent.has_value();
  state = eState::Searching;
  opponent = ChooseOpponent();
  // The result and the board of the match name the opponent, too.
  GameManager::I->pvpOpponentName = opponent.name;
  GameManager::I->pvpOpponentAvatar = opponent.avatar;
  cancelButton->SetActive(true);
  txtQueueTime->SetActive(isOpponentKnown);
  ShowPlayer();
  if (isOpponentKnown) StartRoutine(CRCountQueue());
  StartRoutine(CRRun());
}

// ---- Who plays

ModePVPSearchMenu::Player ModePVPSearchMenu::ChooseOpponent() const {
  if (isOpponentKnown) {
    const BotPlayerData& known = *search.opponent;
    return {known.Name, ProfileConfig::I->GetAvatar(known.AvatarId).avatar, known.Score};
  }
  Player random;
  random.avatar = Random::Game().Pick(ProfileConfig::I->Avatars()).avatar;
  random.name = opponentNames.empty() ? EventBotNameConfig::I->GetRandomName() : Random::Game().Pick(opponentNames);
  const bool isWorse = Random::Game().Range(0, 2) == 0;  // A little worse than the player, or a little better.
  // A best score of 1000 gives 800 or 1200, each half of the time. A best score of 0 gives 0,
  // which ShowScore hides.
  random.score = int(float(GameData::I->PvpHighScore()) * (isWorse ? 0.8f : 1.2f));
  return random;
}

// In a duel the score is the points so far, otherwise the player's best one.
void ModePVPSearchMenu::ShowScore(Label* text, int score) const {
  text->SetActive(score > 0);
  text->SetTerm(isOpponentKnown ? "DuelPoints_Name" : "BestScore", {{"Score", std::to_string(score)}});
}

void ModePVPSearchMenu::ShowPlayer() {
  playerAvatarImage->SetSprite(GameDataProfile::I->Avatar().avatar);
  playerNameText->SetText(GameDataProfile::I->SeenName());
  playerGun->Show(RollixController::I->GetGunIndex());
  ShowScore(playerScoreText, isOpponentKnown ? search.playerScore : GameData::I->PvpHighScore());
}

void ModePVPSearchMenu::ShowWorld(const std::string& world) {
  const Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + world + "_Title");
  // For a world without such a picture, the scenes keep the one they have.
  if (!view) return;
  for (const Ref<Image>& scene : scenes) scene->SetSprite(view);
}

void ModePVPSearchMenu::ShowOpponent() {
  // The opponent's gun and the world come from the loaded level, so CRRun calls this only after
  // its wait for the level.
  const RollixController& session = *RollixController::I;
  opponentAvatarImage->SetSprite(opponent.avatar);
  opponentNameText->SetText(opponent.name);
  ShowScore(opponentScoreText, opponent.score);
  opponentGun->ShowLike(session.OpponentGun.Get());
  playerGun->Play("Cheer");
  if (session.levelConfig) ShowWorld(session.levelConfig->customBg);
}

// ---- The search

Routine ModePVPSearchMenu::CRRun() {
  versus->Play("Search", true);
  CoreGameSoundExt::PlaySoundLoopOne("ISFindingOpponent");
  opponentNameText->SetTerm("PvpSearch_Name");
  opponentScoreText->SetActive(false);
  co_await CRPassFaces();

  // From here on there is no way back: the load begins, and the wait below depends on it.
  RunActionAfterSearch();
  co_await Until([this] { return !search.onFound || RollixController::I->isLevelLoaded(); });
  ShowOpponent();
  CoreGameSoundExt::Stop("ISFindingOpponent");
  CoreGameSoundExt::PlaySoundOne("ISFoundOpponent");
  versus->Play("Found", true);
  co_await CRCountDown();
  Pop();
}

// Faces and guns pass by more and more slowly, as on a wheel of fortune.
Routine ModePVPSearchMenu::CRPassFaces() {
  constexpr float USUAL_SECONDS = 2.5f, SLOWDOWN = 1.09f, SECONDS_OF_LAST_FACE = 0.1f;
  // The upper end is left out: {2, 5} gives 2, 3 or 4 seconds.
  const float seconds = isOpponentKnown ? float(Random::Game().Range(int(queueTimeRandom.x), int(queueTimeRandom.y)))
                                        : USUAL_SECONDS;
  float secondsOfFace = 0.07f;
  float passedSeconds = 0;
  // Stops early enough to leave more than 0.1 seconds for the last face. In a search of 2.5
  // seconds, 16 faces take about 2.31 seconds. A 17th would pass the limit of 2.4.
  while (passedSeconds + secondsOfFace < seconds - SECONDS_OF_LAST_FACE) {
    opponentAvatarImage->SetSprite(Random::Game().Pick(ProfileConfig::I->Avatars()).avatar);
    const GunInfor* gun = GunConfig::I->GetRandomUseGunInfor();
    if (gun) opponentShade->SetSprite(gun->iconGunSprite);
    co_await Seconds(secondsOfFace);
    passedSeconds += secondsOfFace;
    secondsOfFace *= SLOWDOWN;
  }
  // The last face stays for the rest, here about 0.19 seconds more, so the search takes as long as
  // was drawn, however the faces add up.
  co_await Seconds(seconds - passedSeconds);
}

void ModePVPSearchMenu::RunActionAfterSearch() {
  // Set before onFound is called, so a tap on the cancel button can no longer leave while the
  // match is loading.
  state = eState::Found;
  cancelButton->SetActive(false);
  txtQueueTime->SetActive(false);
  search.onFound();
  // Kept in a member, so that the stop outlasts this call.
  waits = LevelStop(eStop::Play);
}

// These times are those of the clip in assets/Clips/Versus.xml.
Routine ModePVPSearchMenu::CRCountDown() {
  // Together with three counts this makes 0.5 + 0.4 + 3 * 0.4 = 2.1 seconds. A change here has to
  // go along with one in the clip.
  constexpr float SECONDS_UNTIL_CLASH = 0.5f, SECONDS_UNTIL_COUNT = 0.4f, SECONDS_BETWEEN = 0.4f;
  constexpr int COUNTS = 3;
  co_await Seconds(SECONDS_UNTIL_CLASH);
  CoreGameSoundExt::PlaySoundOne("GetEnergy");
  co_await Seconds(SECONDS_UNTIL_COUNT);
  for (int i = 0; i < COUNTS; i++) {
    SoundExt::PlaySound(SoundController::I->CLOCK_01);
    co_await Seconds(SECONDS_BETWEEN);
  }
}

Routine ModePVPSearchMenu::CRCountQueue() {
  constexpr int LONGEST_SEARCH = 30;
  // The state ends this loop, not the number. A search of 3 seconds only gets from 30 to about 28.
  for (int remainingSeconds = LONGEST_SEARCH; state == eState::Searching; remainingSeconds--) {
    txtQueueTime->SetText(std::to_string(remainingSeconds));
    co_await Seconds(1);
  }
}

void ModePVPSearchMenu::OnDisable() {
  // Lets the match go. This is done here and not in CRRun, so the stop ends however the screen
  // closes.
  waits = {};
  // After a cancelled search the loop is still playing, since CRRun never came to its own Stop.
  // The sound object may be gone already when this runs.
  if (CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("ISFindingOpponent");
}

// Once the match is being loaded, it is too late. A second tap does nothing, either.
void ModePVPSearchMenu::OnClickCancelButton() {
  if (state != eState::Searching) return;
  state = eState::Cancelled;
  // Has to come before the way home. Otherwise CRRun could finish its faces meanwhile and load the
  // match.
  StopAllRoutines();
  GameManager::I->BackMenu(false, false, Do(this, [this] {
    Pop();
    MainThread::Post(search.onCancel);  // In the next frame the home is there.
  }));
}
