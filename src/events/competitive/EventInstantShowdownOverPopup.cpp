/*
 * Fills the result of a match once, from the session, the player's own profile and the opponent
 * that GameManager holds. The caller says only whether it was won; a draw is worked out here.
 * Closing goes through BackToMain after the popup is hidden.
 */
#include "events/competitive/EventInstantShowdownOverPopup.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/AvatarItem.h"
#include "startup/GameManager.h"
#include "startup/records/GameDataProfile.h"

FIELDS_OF(EventInstantShowdownOverPopup, titleText, textYouWon, textYouLost, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer,
          textAvatarOpponent, textQuestCountPlayer, textQuestCountOpponent)

void EventInstantShowdownOverPopup::Init(const MenuParams& initParams) {
  isWin = initParams.Get<bool>(0, isWin);
  const RollixController& session = *RollixController::I;
  // A win told by the caller outweighs equal results.
  bool isDraw = !isWin && session.IsPvPResultEqual;
  titleText->SetTerm(isWin ? "PvpWon_Name" : isDraw ? "PvpDraw_Name" : "PvpLost_Name");
  textYouWon->SetActive(isWin);
  textYouLost->SetActive(!isWin);
  auto count = [](const Map<BallStyle, TargetInfo>& targets) {
    int all = 0;
    // Surplus doesn't count: 7 of 5 and 2 of 4 make 5 + 2 = 7.
    for (const auto& [style, target] : targets) all += std::min(target.current, target.amount);
    return std::to_string(all);
  };
  textQuestCountPlayer->SetText(count(session.targetCollectDict));
  textQuestCountOpponent->SetText(count(session.opponentTargetCollectDict));
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  textAvatarPlayer->SetText(GameDataProfile::I->UserName());
  // Without a picture the item keeps the one it has.
  if (GameManager::I->pvpOpponentAvatar) avatarItemOpponent->ImgAvatar->SetSprite(GameManager::I->pvpOpponentAvatar);
  textAvatarOpponent->SetText(GameManager::I->pvpOpponentName);
  CoreGameSoundExt::PlaySound(isWin ? "YouWin" : "Lose2");
}

void EventInstantShowdownOverPopup::HandleSafeChoice() {
  // A second tap while the popup closes must not start the way home again.
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMain(); }});
}
