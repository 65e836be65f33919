// PvpUIController.cpp: shows who plays a match, and how far both are.
#include "levelscreens/duel/PvpUIController.h"

#include "config/players/EventBotConfigs.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/TargetViewer_Collect.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

// Fills the bar over a match when its level is loaded, and moves the progress and the crowns
// whenever something is collected. Whether the bar is active also serves as the sign that a match
// is on: OnLevelLoaded sets it from the level's mode, and ShowProgress does nothing without it.
FIELDS_OF(PvpUIController, playerAvatarItem, opponentAvatarItem, playerNameText, opponentNameText, targetViewerCollect,
          opponentTargetViewerCollect, playerProgress, opponentProgress, playerCrown, opponentCrown, objPvpPlayer)

void PvpUIController::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &PvpUIController::OnLevelLoaded);
  Listen(LevelEvents::OnCollect, &PvpUIController::ShowProgress);
  // Hidden until OnLevelLoaded knows the mode of the level.
  objPvpPlayer->SetActive(false);
}

void PvpUIController::OnLevelLoaded() {
  objPvpPlayer->SetActive(Session()->levelMode == LevelMode::Pvp);
  if (!objPvpPlayer->ActiveSelf()) return;
  playerAvatarItem->UpdateUI(GameDataProfile::I->Avatar());
  playerNameText->SetText(GameDataProfile::I->SeenName());
  const Res<Sprite> opponentAvatar = GameManager::I->pvpOpponentAvatar;
  // Without a chosen avatar the item keeps its picture.
  if (opponentAvatar) opponentAvatarItem->ImgAvatar->SetSprite(opponentAvatar);
  // ModePVPSearchMenu sets the opponent's name. A designer who tries a match comes here without it.
  std::string& opponentName = GameManager::I->pvpOpponentName;
  // This is a reference, so the drawn name is stored in GameManager and stays the same for
  // whatever reads it later.
  if (opponentName.empty()) opponentName = EventBotNameConfig::I->GetRandomName();
  opponentNameText->SetText(opponentName);
  for (const Ref<TargetViewer_Collect>& targets : {targetViewerCollect, opponentTargetViewerCollect})
    targets->SetData(Session()->levelConfig->levelTargetInfos);
  // Brings bars and crowns to the new level's state before anything is collected.
  ShowProgress();
}

static constexpr float SECONDS_OF_CHANGE = 0.35f;

static void ShowCrown(Object* crown, bool isShown) {
  constexpr float SWING = 3;
  // Only a change is animated. Otherwise the crown would spring up anew with each collected
  // target.
  if (crown->ActiveSelf() == isShown) return;
  crown->SetActive(isShown);
  if (!isShown) return;
  Tweens::Kill(crown);
  crown->SetLocalScale(0);
  Tweens::Scale(crown, 1, SECONDS_OF_CHANGE).SetEase(eEase::OutBack, SWING);
}

void PvpUIController::ShowProgress() {
  if (!objPvpPlayer->ActiveSelf()) return;
  const float players = Session()->targetCollectDict.Part();
  const float opponents = Session()->opponentTargetCollectDict.Part();
  Tweens::Field<&Image::fillAmount>(playerProgress.Get(), players, SECONDS_OF_CHANGE);
  Tweens::Field<&Image::fillAmount>(opponentProgress.Get(), opponents, SECONDS_OF_CHANGE);
  // Both comparisons are strict: 0.5 against 0.4 crowns the player, and at 0.4 each nobody wears a
  // crown.
  ShowCrown(playerCrown, players > opponents);
  ShowCrown(opponentCrown, opponents > players);
}
