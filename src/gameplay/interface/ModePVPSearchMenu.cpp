// ModePVPSearchMenu.cpp: searches for an opponent, and shows both players before a match.
#include "gameplay/interface/ModePVPSearchMenu.h"

#include "collection/GunPicture.h"
#include "collection/records/GunConfig.h"
#include "config/EventBotConfigs.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/MainThread.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/RollixController.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

FIELDS_OF(ModePVPSearchMenu, playerAvatarImage, opponentAvatarImage, playerNameText, playerScoreText, opponentNameText,
          opponentScoreText, opponentNames, cancelButton, txtQueueTime, queueTimeRandom, versus, playerGun, opponentGun,
          opponentShade, scenes)
METHODS_OF(ModePVPSearchMenu, OnClickCancelButton)

static void ShowScore(Label* text, int score, const char* term = "BestScore") {
  // A score of 0 hides the label. CRSearch later relies on this to know whether there is a score
  // to bring back.
  text->SetActive(score > 0);
  text->SetTerm(term, {{"Score", std::to_string(score)}});
}

// Closes the home, or the level that the player comes from. Otherwise their popups could open behind this screen.
void ModePVPSearchMenu::Show(const PvpSearch& search) {
  BaseMenu::Show(identifier, {search}, {.isShowBlackUI = false});
  BaseMenu::PopAllLayer(eUILayer::Menu);
}

// The order matters: isFound, queueTime and the labels are set before the routines start, because
// these read them. Routines of an earlier showing are stopped first, or they would end this search
// at their own time.
void ModePVPSearchMenu::Init(const MenuParams& initParams) {
  StopAllRoutines();
  search = initParams.Get<PvpSearch>(0);
  isFound = false;
  cancelButton->SetActive(true);
  constexpr float USUAL_SECONDS = 2.5f;
  const bool isDuel = search.opponent.has_value();
  // The whole-number range leaves out its upper end: {2, 5} gives a duel 2, 3 or 4 seconds.
  queueTime = isDuel ? float(Random::Game().Range(int(queueTimeRandom.x), int(queueTimeRandom.y))) : USUAL_SECONDS;
  txtQueueTime->SetActive(isDuel);
  UpdateUI();
  StartRoutine(CRCountQueue());
  StartRoutine(CRSearch());
  StartRoutine(RunActionAfterSearch());
  StartRoutine(RunPop());
}

// Settles who the opponent is before the faces begin to pass. Name and picture are kept in
// GameManager, from where ShowOpponent takes them once the search is over.
void ModePVPSearchMenu::UpdateUI() {
  GameManager& game = *GameManager::I;
  playerAvatarImage->SetSprite(GameDataProfile::I->Avatar().avatar);
  playerNameText->SetText(GameDataProfile::I->UserName());
  playerGun->Show(RollixController::I->GetGunIndex());
  if (search.opponent) {
    game.pvpOpponentAvatar = ProfileConfig::I->GetAvatar(search.opponent->AvatarId).avatar;
    game.pvpOpponentName = search.opponent->Name;
    ShowScore(playerScoreText, search.playerScore, "DuelPoints_Name");
    return ShowScore(opponentScoreText, search.opponent->Score, "DuelPoints_Name");
  }
  // A random opponent is a little better or a little worse than the player.
  const int playersBest = GameData::I->PvpHighScore();
  ShowScore(playerScoreText, playersBest);
  game.pvpOpponentAvatar = Random::Game().Pick(ProfileConfig::I->Avatars()).avatar;
  game.pvpOpponentName = opponentNames.empty() ? EventBotNameConfig::I->GetRandomName() : Random::Game().Pick(opponentNames);
  // The range yields 0 or 1, so a best score of 1000 gives the opponent 800 or 1200. A player
  // without a best score gets 0 for both, and both labels stay hidden.
  const bool isWorse = Random::Game().Range(0, 2) == 0;
  ShowScore(opponentScoreText, int(float(playersBest) * (isWorse ? 0.8f : 1.2f)));
}

void ModePVPSearchMenu::ShowWorld(const std::string& world) {
  const Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + world + "_Title");
  // A world without a title picture leaves the scenes as they are.
  if (!view) return;
  for (const Ref<Image>& scene : scenes) scene->SetSprite(view);
}

// Takes the opponent's gun and the world from the session, so it has to run after the match has
// loaded. CRSearch waits for that.
void ModePVPSearchMenu::ShowOpponent() {
  const RollixController& session = *RollixController::I;
  opponentAvatarImage->SetSprite(GameManager::I->pvpOpponentAvatar);
  opponentNameText->SetText(GameManager::I->pvpOpponentName);
  opponentGun->ShowLike(session.OpponentGun.Get());
  playerGun->Play("Cheer");
  if (session.levelConfig) ShowWorld(session.levelConfig->customBg);
}

// These times are those of the clip in assets/Clips/Versus.xml.
Routine ModePVPSearchMenu::CRCountDown() {
  // The clock ticks at 0.9, 1.3 and 1.7 seconds, and the routine ends at 2.1, the same time that
  // RunPop grants both players.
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
  // Counts down from 30 whatever queueTime is, and stops when RunActionAfterSearch sets isFound.
  // In a search of 3 seconds the player sees about 30, 29 and 28.
  for (int remainingSeconds = LONGEST_SEARCH; !isFound; remainingSeconds--) {
    txtQueueTime->SetText(std::to_string(remainingSeconds));
    co_await Seconds(1);
  }
}

Routine ModePVPSearchMenu::CRSearch() {
  versus->Play("Search", true);
  CoreGameSoundExt::PlaySoundLoopOne("ISFindingOpponent");
  opponentNameText->SetTerm("PvpSearch_Name");
  // Remembers what UpdateUI decided, since the score is hidden during the search and must not
  // appear afterwards if it was 0.
  const bool hasScore = opponentScoreText->object->ActiveSelf();
  opponentScoreText->SetActive(false);
  // The faces pass by more and more slowly, as on a wheel of fortune.
  constexpr float SLOWDOWN = 1.09f, SECONDS_OF_LAST_FACE = 0.1f;
  float secondsOfFace = 0.07f;
  float passedSeconds = 0;
  // A face is shown only if its whole time fits before the last tenth of a second. With a
  // queueTime of 2.5 that makes 16 faces, from 0.07 to about 0.26 seconds each and 2.31 in all.
  // The sum counts the waits asked for, not the time that really passed.
  while (passedSeconds + secondsOfFace < queueTime - SECONDS_OF_LAST_FACE) {
    opponentAvatarImage->SetSprite(Random::Game().Pick(ProfileConfig::I->Avatars()).avatar);
    const GunInfor* gun = GunConfig::I->GetRandomUseGunInfor();
    // Without a gun the last shade stays.
    if (gun) opponentShade->SetSprite(gun->iconGunSprite);
    co_await Seconds(secondsOfFace);
    passedSeconds += secondsOfFace;
    secondsOfFace *= SLOWDOWN;
  }
  // RunActionAfterSearch sets isFound and calls onFound without a pause between them, so the level
  // is asked about only after the match was requested. A search without onFound has no level to
  // wait for.
  co_await Until([this] { return isFound && (!search.onFound || RollixController::I->isLevelLoaded()); });
  ShowOpponent();
  opponentScoreText->SetActive(hasScore);
  CoreGameSoundExt::Stop("ISFindingOpponent");
  CoreGameSoundExt::PlaySoundOne("ISFoundOpponent");
  versus->Play("Found", true);
  StartRoutine(CRCountDown());
}

Routine ModePVPSearchMenu::RunActionAfterSearch() {
  co_await Seconds(queueTime);
  // Set before onFound runs, so that from here on a cancel is refused and the countdown ends.
  isFound = true;
  cancelButton->SetActive(false);
  txtQueueTime->SetActive(false);
  search.onFound();
  // Holds the loaded match still while both players are shown. OnDisable lets it go.
  waits = LevelStop(eStop::Play);
}

// Runs on its own clock from the start of the search, beside CRSearch, and closes the screen even
// if that is still waiting for the level.
Routine ModePVPSearchMenu::RunPop() {
  constexpr float SECONDS_FOR_BOTH = 2.1f;  // Both players are shown for so long.
  co_await Seconds(queueTime + SECONDS_FOR_BOTH);
  Pop();
}

// Every way of closing ends here, so the match is released and the looping sound stopped even when
// the search was broken off. The sound's owner may already be gone at that time, hence the check.
void ModePVPSearchMenu::OnDisable() {
  waits = {};
  if (CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("ISFindingOpponent");
}

void ModePVPSearchMenu::OnClickCancelButton() {
  if (isFound) return;  // The match is being loaded.
  // Otherwise the search could run out while the home is loading, and start the match after all.
  StopAllRoutines();
  GameManager::I->BackMenu(false, false, Do(this, [this] {
    Pop();
    MainThread::Post(search.onCancel);  // In the next frame the home is there.
  }));
}
