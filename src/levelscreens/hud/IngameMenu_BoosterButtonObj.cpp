// IngameMenu_BoosterButtonObj.cpp: what a booster's button shows, and what a tap on it does.
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/start/SellBoosterPopup.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/TestPlay.h"

// Keeps a booster button in step with the player's stock, and turns a tap into a use, a wait or an
// offer to buy. Loading a level runs Init, which fetches the unlock level that IsLocked compares
// with. After that, changes of the stock and of the charge are drawn by UpdateBoosterAmount. A tap
// passes the checks in OnClick and then reaches UseBooster, either at once or through CRAwaitTurn
// if another booster has to finish first.
FIELDS_OF(IngameMenu_BoosterButtonObj, type, boosterButton, bgIcon, boosterIcon, spriteLockBooster, spriteUnlockBooster, lockIcon,
          unlockText, numberTextContainer, numberText, endlessIcon, buyBoosterObject, effectFillObject)

void IngameMenu_BoosterButtonObj::Awake() {
  boosterButton->onClick.Add(this, &IngameMenu_BoosterButtonObj::OnClick);
  effectFillObject->SetActive(false);
  const BoosterConfigItem* config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type);
  if (config) boosterIcon->SetSprite(config->UiIcon);
}

void IngameMenu_BoosterButtonObj::OnEnable() {
  // UseBombBooster switches the picture off for a moment. A button that was disabled during that
  // moment gets its picture back here.
  boosterIcon->SetEnabled(true);
  Listen(LevelEvents::OnLevelLoaded, &IngameMenu_BoosterButtonObj::Init);
  Listen(GameData::EventOnBoosterChanged, &IngameMenu_BoosterButtonObj::UpdateBoosterAmount);
  // If a designer has changed the layout, this button appears in the middle of a level.
  const bool isLevelRunning = Session() && !Session()->IsPlayingOpeningSequence();
  if (isLevelRunning) Init();
}

// The charge ends with the button's time on the screen. The flag is cleared directly and not
// through SetCharged, so the number and icons are redrawn only by the next update.
void IngameMenu_BoosterButtonObj::OnDisable() {
  isCharged = false;
  effectFillObject->SetActive(false);
}

void IngameMenu_BoosterButtonObj::Init() {
  turn.Stop();  // It may still wait for its turn in the last level.
  // The order matters: UpdateBoosterAmount needs the new levelTutorial for IsLocked, and it should
  // count the stock as it is after the gift.
  levelTutorial = PuzzleData::I->GetBoosterUnlockLevel(type);
  GameData::I->GiveUnlockGift(type);
  UpdateBoosterAmount();
}

// ---- Looks

bool IngameMenu_BoosterButtonObj::IsLocked() const {
  // With 8 as MaxLevelPlayed, the highest level is 9, so a booster of level 10 is locked while
  // level 9 runs. Running level 10 opens it, since 10 < 10 is false. It also stays open when the
  // player goes back to an earlier level.
  const int highestLevel = std::max(GameData::I->MaxLevelPlayed() + 1, Session()->LevelIndex);
  return highestLevel < levelTutorial;
}

bool IngameMenu_BoosterButtonObj::IsFree() const { return isCharged || TestPlay::On() || LevelBoosters::IsIntroducedHere(type); }

// This ignores the lock, so OnClick and UpdateBoosterAmount look at IsLocked themselves.
bool IngameMenu_BoosterButtonObj::HasOne() const { return IsFree() || GameData::I->GetBoosterAmount(type) > 0; }

// The button is in exactly one of three states: locked, free, or fed from the stock. Only the last
// one shows a number or the buy sign: with 3 left it shows "3", with 0 the buy sign. A charged
// booster is free too, but has the glow in place of endlessIcon.
void IngameMenu_BoosterButtonObj::UpdateBoosterAmount() {
  const bool isLocked = IsLocked();
  const bool isFree = !isLocked && IsFree();
  const bool isFromStock = !isLocked && !isFree;
  const int amount = GameData::I->GetBoosterAmount(type);
  boosterButton->SetInteractable(!isLocked);
  bgIcon->SetSprite(isLocked ? spriteLockBooster : spriteUnlockBooster);
  boosterIcon->SetActive(!isLocked);
  lockIcon->SetActive(isLocked);
  unlockText->SetText(std::to_string(levelTutorial));
  endlessIcon->SetActive(isFree && !isCharged);
  numberTextContainer->SetActive(isFromStock && amount > 0);
  numberText->SetText(std::to_string(amount));
  buyBoosterObject->SetActive(isFromStock && amount < 1);
}

void IngameMenu_BoosterButtonObj::SetCharged(bool on) {
  if (isCharged == on) return;
  // The flag has to change before the redraw, because IsFree reads it there.
  isCharged = on;
  effectFillObject->SetActive(on);
  UpdateBoosterAmount();
}

// ---- Use

void IngameMenu_BoosterButtonObj::OnClick() {
  const RollixController* session = Session();
  // A second tap on an aimed hammer cancels it. This comes before the checks below, so it doesn't
  // depend on whether the session is playing.
  const bool isPuttingHammerAway = type == BoosterType::Hammer && LevelBoosters::IsHammerAimed();
  if (isPuttingHammerAway) return LevelBoosters::I->CancelBooster();
  if (!session->IsPlaying() || session->IsEnd() || IsLocked()) return;
  if (!LevelBoosters::I->HasToWait(type)) return UseBooster();
  // Another booster is at work, and this one follows it. But the player may be shooting meanwhile, so no popup offers to
  // sell one.
  const bool isWaiting = BoosterAtWork::Is(type, eBoosterStep::Due);
  // The Due mark stops a second tap from starting another wait for the same booster.
  if (HasOne() && !isWaiting) turn = StartRoutine(CRAwaitTurn());
}

Routine IngameMenu_BoosterButtonObj::CRAwaitTurn() {
  // Marks this booster as due for as long as the routine waits, which OnClick looks up. The mark
  // is taken away before UseBooster runs.
  BoosterAtWork due(type, eBoosterStep::Due);
  co_await Until([this] {
    const RollixController* session = Session();
    return session->IsEnd() || (session->CanShoot() && !session->IsLockBoosterActive() && !LevelBoosters::I->HasToWait(type));
  });
  due = {};
  // The stock or the charge may have changed during the wait, and without this check UseBooster
  // would open the popup that sells one. The wait also ends with the level, so UseBooster still
  // asks Accepts first.
  if (HasOne()) UseBooster();
}

void IngameMenu_BoosterButtonObj::UseBooster() {
  if (!LevelBoosters::I->Accepts(type)) return;
  if (!HasOne()) {
    SellBoosterPopup::Show({.type = type});
    return;
  }
  LevelBoosters::I->UseBooster(type);
  if (type == BoosterType::ColorBomb) UseBombBooster();
}

// The bomb flies from the button to the gun, so the button has no picture meanwhile.
void IngameMenu_BoosterButtonObj::UseBombBooster() {
  constexpr float SECONDS_OF_FLIGHT = 1 / 3.0f;
  boosterIcon->SetEnabled(false);
  Tweens::DelayedCall(SECONDS_OF_FLIGHT, Do(this, [this] { boosterIcon->SetEnabled(true); }));
}
