// ChanceToGoOn.cpp: finds out whether the player can still save a level.
#include "levelscreens/result/ChanceToGoOn.h"

#include "framework/menus/BaseMenu.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/OutOfMovePopup.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "sales/GameAds.h"

static bool CanPlayerPay() {
  return GameData::I->IsEnoughCoin(OutOfMovePopup::COIN_COST) || GameAds::CanShowReward() || CoinShop::Exists();
}

// If the player needs both more shots and a chain that rolls back, or needs time, the level is lost.
bool ChanceToGoOn::Offer() {
  const RollixController& session = *RollixController::I;
  const bool isAtHole = session.LoseReason == eLoseReason::UpToTheHole;
  const bool isOutOfShots = session.LoseReason == eLoseReason::OutOfShoot && !session.IsHitHole();
  if (!isAtHole && !isOutOfShots) return false;
  bool& wasOffered = isAtHole ? hasShowRevivePopup : hasShowOutOfBallPopup;
  if (wasOffered || !CanPlayerPay() || session.GetAllBalls().empty()) return false;
  wasOffered = true;
  OutOfMovePopup::Show(isOutOfShots);
  return true;
}
