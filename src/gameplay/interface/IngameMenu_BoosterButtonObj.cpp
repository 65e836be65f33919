/*
 * Turns a tap into the use of a booster, a wait for its turn, or an offer to buy it, and keeps the
 * button's pictures in step with lock, stock and charge. OnClick chooses, and UseBooster has the
 * last word after a wait. A second component on the same object drives the bomb's bar from the
 * activation counter: it passes the charge on through SetCharged and, once the bar is full, calls
 * OnClick as a tap would.
 */
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/interface/SellBoosterPopup.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "player/TestPlay.h"

FIELDS_OF(IngameMenu_BoosterButtonObj, type, boosterButton, bgIcon, boosterIcon, spriteLockBooster, spriteUnlockBooster, lockIcon,
          unlockText, numberTextContainer, numberText, endlessIcon, buyBoosterObject, effectFillObject)
FIELDS_OF(BoosterBombProgressController, progress, fillAnimation)

void IngameMenu_BoosterButtonObj::Awake() {
  boosterButton->onClick.Add(this, &IngameMenu_BoosterButtonObj::OnClick);
  effectFillObject->SetActive(false);
  if (const BoosterConfigItem* config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type))
    boosterIcon->SetSprite(config->UiIcon);
}

void IngameMenu_BoosterButtonObj::OnEnable() {
  boosterIcon->SetEnabled(true);
  Listen(LevelEvents::OnLevelLoaded, &IngameMenu_BoosterButtonObj::Init);
  Listen(GameData::EventOnBoosterChanged, &IngameMenu_BoosterButtonObj::UpdateBoosterAmount);
  // A button enabled in the middle of a level has missed OnLevelLoaded. The session is tested
  // first because IsLocked reads its LevelIndex.
  if (Session() && !Session()->IsPlayingOpeningSequence()) Init();  // its layout was changed during the level
}
void IngameMenu_BoosterButtonObj::OnDisable() {
  isCharged = false;
  effectFillObject->SetActive(false);
}

void IngameMenu_BoosterButtonObj::Init() {
  turn.Stop();  // in the level before
  // This level and the gift come before UpdateBoosterAmount, which compares the one in IsLocked
  // and reads the stock after the other.
  levelTutorial = PuzzleData::I->GetBoosterUnlockLevel(type);
  GameData::I->GiveUnlockGift(type);
  UpdateBoosterAmount();
}

// ---- Looks

bool IngameMenu_BoosterButtonObj::IsLocked() const {
  // A level counts as reached by progress or by being played now. With levelTutorial 12 and
  // MaxLevelPlayed 10, level 5 gives max(11, 5) = 11, which is locked. With MaxLevelPlayed 11 it
  // gives 12, so the button is open even on level 5.
  return std::max(GameData::I->MaxLevelPlayed() + 1, Session()->LevelIndex) < levelTutorial;
}
bool IngameMenu_BoosterButtonObj::IsFree() const { return isCharged || TestPlay::On() || LevelBoosters::IsIntroducedHere(type); }

bool IngameMenu_BoosterButtonObj::HasOne() const { return IsFree() || GameData::I->GetBoosterAmount(type) > 0; }

void IngameMenu_BoosterButtonObj::UpdateBoosterAmount() {
  bool locked = IsLocked(), free = !locked && IsFree();
  int amount = GameData::I->GetBoosterAmount(type);
  boosterButton->SetInteractable(!locked);
  bgIcon->SetSprite(locked ? spriteLockBooster : spriteUnlockBooster);
  boosterIcon->SetActive(!locked);
  lockIcon->SetActive(locked);
  unlockText->SetText(std::to_string(levelTutorial));
  // An unlocked button shows at most one of these: the endless sign when free, the number when
  // there is stock, the offer when there is none. A charged one shows only its glow.
  endlessIcon->SetActive(free && !isCharged);
  numberTextContainer->SetActive(!locked && !free && amount > 0);
  numberText->SetText(std::to_string(amount));
  buyBoosterObject->SetActive(!locked && !free && amount < 1);
}

void IngameMenu_BoosterButtonObj::SetCharged(bool on) {
  if (std::exchange(isCharged, on) == on) return;
  effectFillObject->SetActive(on);
  UpdateBoosterAmount();
}

// ---- Use

void IngameMenu_BoosterButtonObj::OnClick() {
  RollixController* session = Session();
  if (type == BoosterType::Hammer && LevelBoosters::IsHammerAimed()) return LevelBoosters::I->CancelBooster();
  // The lock is tested here too, since CRLoad calls OnClick directly, past SetInteractable.
  if (!session->IsPlaying() || session->IsEnd() || IsLocked()) return;
  if (!LevelBoosters::I->HasToWait(type)) UseBooster();
  else if (HasOne() && !BoosterAtWork::Is(type, eBoosterStep::Due)) turn = StartRoutine(CRAwaitTurn());
}

// Who taps while another one is at work has his as soon as that is done. Nothing is sold to somebody who shoots on meanwhile.
Routine IngameMenu_BoosterButtonObj::CRAwaitTurn() {
  BoosterAtWork due(type, eBoosterStep::Due);
  co_await Until([this] {
    const RollixController* session = Session();
    return session->IsEnd() || (session->CanShoot() && !session->IsLockBoosterActive() && !LevelBoosters::I->HasToWait(type));
  });
  due = {};
  if (HasOne()) UseBooster();
}

void IngameMenu_BoosterButtonObj::UseBooster() {
  // Asked before the stock, so that nothing is offered for sale while the booster would be
  // refused.
  if (!LevelBoosters::I->Accepts(type)) return;
  if (!HasOne()) {
    SellBoosterPopup::Show({.type = type});
    return;
  }
  LevelBoosters::I->UseBooster(type);
  if (type == BoosterType::ColorBomb) UseBombBooster();
}

// Its picture is on the way to the gun.
void IngameMenu_BoosterButtonObj::UseBombBooster() {
  constexpr float AWAY = 1 / 3.0f;
  // SetEnabled is separate from the SetActive in UpdateBoosterAmount, so a refresh during this
  // third of a second does not bring the picture back early.
  boosterIcon->SetEnabled(false);
  Tweens::DelayedCall(AWAY, Do(this, [this] { boosterIcon->SetEnabled(true); }));
}

// ---- BoosterBombProgressController

void BoosterBombProgressController::OnEnable() {
  booster = Get<IngameMenu_BoosterButtonObj>();
  Listen(LevelEvents::OnBombActivationCounterChanged, &BoosterBombProgressController::OnBombActivationCounterChanged);
  Listen(LevelEvents::OnLevelLoaded, &BoosterBombProgressController::OnLevelLoaded);
  isFilled = false;
  OnLevelLoaded();
}

void BoosterBombProgressController::OnDisable() { Tweens::Kill(progress.Get()); }

void BoosterBombProgressController::OnLevelLoaded() { OnBombActivationCounterChanged(0); }

void BoosterBombProgressController::OnBombActivationCounterChanged(float part) {
  Tweens::Kill(progress.Get());
  bool full = part >= 1;
  if (isFilled != full) fillAnimation->Play(full ? "BoosterBomb_Active" : "BoosterBomb_Default");
  isFilled = full;
  booster->SetCharged(full);
  if (part <= 0) {
    progress->fillAmount = 0;
    return;
  }
  Tweens::Fill(progress, part, 0.2f).OnComplete(Do(this, [this] {
    // A counter that goes from 1 to 1.2 would otherwise leave two waits, and each could load a
    // bomb.
    load.Stop();
    if (isFilled) load = StartRoutine(CRLoad());
  }));
}

// It takes no mallet or dynamite out of anybody's hands. One that the last shot has filled comes after the revival.
Routine BoosterBombProgressController::CRLoad() {
  co_await Until([] { return LevelBoosters::I->Accepts(BoosterType::ColorBomb) && !LevelBoosters::IsAiming(); });
  // The counter may have fallen during the wait. Without its charge, OnClick could take from the
  // stock or offer a sale.
  if (isFilled) booster->OnClick();
}
