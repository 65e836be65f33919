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

namespace {
constexpr float MATCH_QUEUE_TIME = 2.5f, BOTH_SEEN = 2.1f;

void ShowScore(Label* text, int score, const char* term = "BestScore") {
  text->SetActive(score > 0);
  text->SetTerm(term, {{"Score", std::to_string(score)}});
}
}  // namespace

// The home, or the level whose result has led here, goes at once: what greets or asks there would do so unseen.
void ModePVPSearchMenu::Show(const PvpSearch& search) {
  BaseMenu::Show(identifier, {search}, {.isShowBlackUI = false});
  BaseMenu::PopAllLayer(eUILayer::Menu);
}

void ModePVPSearchMenu::Init(const MenuParams& initParams) {
  StopAllRoutines();
  search = initParams.Get<PvpSearch>(0);
  isFound = false;
  cancelButton->SetActive(true);
  bool isDuel = search.opponent.has_value();
  queueTime = isDuel ? float(Random::Game().Range(int(queueTimeRandom.x), int(queueTimeRandom.y))) : MATCH_QUEUE_TIME;
  txtQueueTime->SetActive(isDuel);
  UpdateUI();
  StartRoutine(CRCountQueue());
  StartRoutine(CRSearch());
  StartRoutine(RunActionAfterSearch());
  StartRoutine(RunPop());
}

void ModePVPSearchMenu::UpdateUI() {
  GameManager& game = *GameManager::I;
  int best = GameData::I->PvpHighScore();
  playerAvatarImage->SetSprite(GameDataProfile::I->Avatar().avatar);
  playerNameText->SetText(GameDataProfile::I->UserName());
  playerGun->Show(RollixController::I->GetGunIndex());
  if (search.opponent) {
    game.pvpOpponentAvatar = ProfileConfig::I->GetAvatar(search.opponent->AvatarId).avatar;
    game.pvpOpponentName = search.opponent->Name;
    ShowScore(playerScoreText, search.playerScore, "DuelPoints_Name");
    return ShowScore(opponentScoreText, search.opponent->Score, "DuelPoints_Name");
  }
  ShowScore(playerScoreText, best);
  game.pvpOpponentAvatar = Random::Game().Pick(ProfileConfig::I->Avatars()).avatar;
  game.pvpOpponentName = opponentNames.empty() ? EventBotNameConfig::I->GetRandomName() : Random::Game().Pick(opponentNames);
  ShowScore(opponentScoreText, int(float(best) * (Random::Game().Range(0, 2) == 0 ? 0.8f : 1.2f)));
}

void ModePVPSearchMenu::ShowWorld(const std::string& world) {
  if (Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + world + "_Title"))
    for (const Ref<Image>& scene : scenes) scene->SetSprite(view);
}

void ModePVPSearchMenu::ShowOpponent() {
  const RollixController& session = *RollixController::I;
  opponentAvatarImage->SetSprite(GameManager::I->pvpOpponentAvatar);
  opponentNameText->SetText(GameManager::I->pvpOpponentName);
  opponentGun->ShowLike(session.OpponentGun.Get());
  playerGun->Play("Cheer");
  if (session.levelConfig) ShowWorld(session.levelConfig->customBg);
}

Routine ModePVPSearchMenu::CRCountDown() {
  constexpr float CLASH = 0.5f, FIRST = 0.4f, STEP = 0.4f;  // as in Clips/Versus
  co_await Seconds(CLASH);
  CoreGameSoundExt::PlaySoundOne("GetEnergy");
  co_await Seconds(FIRST);
  for (int left = 3; left > 0; left--, co_await Seconds(STEP)) SoundExt::PlaySound(SoundController::I->CLOCK_01);
}

Routine ModePVPSearchMenu::CRCountQueue() {
  constexpr int LONGEST = 30;
  for (int left = LONGEST; !isFound; left--) {
    txtQueueTime->SetText(std::to_string(left));
    co_await Seconds(1);
  }
}

Routine ModePVPSearchMenu::CRSearch() {
  versus->Play("Search", true);
  CoreGameSoundExt::PlaySoundLoopOne("ISFindingOpponent");
  opponentNameText->SetTerm("PvpSearch_Name");
  bool hasScore = opponentScoreText->object->ActiveSelf();
  opponentScoreText->SetActive(false);
  // Ever slower, like a wheel.
  for (float step = 0.07f, passed = 0; passed + step < queueTime - 0.1f; passed += step, step *= 1.09f) {
    opponentAvatarImage->SetSprite(Random::Game().Pick(ProfileConfig::I->Avatars()).avatar);
    if (const GunInfor* gun = GunConfig::I->GetRandomUseGunInfor()) opponentShade->SetSprite(gun->iconGunSprite);
    co_await Seconds(step);
  }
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
  isFound = true;
  cancelButton->SetActive(false);
  txtQueueTime->SetActive(false);
  search.onFound();
  waits = LevelStop(eStop::Play);
}

Routine ModePVPSearchMenu::RunPop() {
  co_await Seconds(queueTime + BOTH_SEEN);
  Pop();
}

void ModePVPSearchMenu::OnDisable() {
  waits = {};
  if (CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("ISFindingOpponent");
}

// Who has been found is not left alone.
void ModePVPSearchMenu::OnClickCancelButton() {
  if (isFound) return;
  StopAllRoutines();
  GameManager::I->BackMenu(false, false, Do(this, [this] {
    Pop();
    MainThread::Post(search.onCancel);  // after the home has come
  }));
}
