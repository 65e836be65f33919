// ChestChasePopups.cpp: tells of the hunts of the chest chase, and opens the chests.
#include "events/chestchase/ChestChasePopups.h"

#include "engine/pictures/Sprite.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"

FIELDS_OF(ChestChaseInfoPopup, timeBoardItem, des1Text, progressText, progressFillImage, progressBoardGO, findChestGO, findKeyGO,
          playButton, emblem, scenes, heightWithProgress, heightWithout)
FIELDS_OF(ChestChaseRewardPopup, chestBodyTf, key, openChest, panel)
METHODS_OF(ChestChaseInfoPopup, OnPlayButtonClick)

using EPopup = ChestChaseManager::EPopup;

// ---- The hunt

void ChestChaseInfoPopup::Show(EPopup type) { BaseMenu::Show(identifier, {type}); }

// Without a type among the parameters the popup tells of a chest hunt.
void ChestChaseInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  Tell(initParams.Get(0, EPopup::FIND_THE_CHEST));
}

// `scene` is an index into `scenes`, so the order of the pictures there has to match the numbers
// in LooksOf. With fewer than three pictures, at() throws for a lost hunt.
struct HuntLooks {
  size_t scene;
  const char* term;
};
// Each type but the key hunt and the lost hunt, so also NONE and REWARD, falls through to the
// looks of the chest hunt.
static HuntLooks LooksOf(EPopup type) {
  if (type == EPopup::FIND_THE_KEY) return {1, "ChestChaseDes1_Find_The_Key_Name"};
  if (type == EPopup::OVERTIME) return {2, "ChestChaseDes1_Overtime_Name"};
  return {0, "ChestChaseDes1_Find_The_Chest_Name"};
}

// Runs from Init and again from OnStateChanged while the popup is open, so it has to set each part
// for either case and can't rely on how the last call left it.
void ChestChaseInfoPopup::Tell(EPopup type) {
  ChestChaseManager& chase = *ChestChaseManager::I;
  // Only the same news is cleared. If the player opens the present chest hunt by the button while
  // OVERTIME still waits, that news stays for the home.
  if (chase.NeedShowPopup() == type) chase.SetNeedShowPopup(EPopup::NONE);  // The home needn't show this any more.
  popupType = type;
  const bool isLost = type == EPopup::OVERTIME, isKey = type == EPopup::FIND_THE_KEY;
  emblem->SetSprite(scenes.at(LooksOf(type).scene));
  des1Text->SetTerm(LooksOf(type).term);
  playButton->GetInChildren<Label>()->SetTerm(isLost ? "GotIt_Name" : "Play_Name");
  object->SetHeight(isLost ? heightWithout : heightWithProgress);
  findChestGO->SetActive(!isKey);
  findKeyGO->SetActive(isKey);
  progressBoardGO->SetActive(!isLost);
  timeBoardItem->SetActive(!isLost);
  // A lost hunt has no figures to show: the manager may already hold the next hunt, whose time and
  // levels would be mistaken for those of the lost one.
  if (!isLost) ShowHunt();
}

void ChestChaseInfoPopup::ShowHunt() {
  const ChestChaseManager& chase = *ChestChaseManager::I;
  timeBoardItem->SetTimeOfStopwatch(chase.EndOfHunt());
  const ChestChaseManager::Progress levels = chase.GetProgressLevel();
  progressText->SetText(std::to_string(levels.current) + "/" + std::to_string(levels.needed));
  // The casts keep the fraction: 2 of 5 levels fill 0.4 of the bar. max() keeps a hunt that needs
  // 0 levels from dividing by zero.
  progressFillImage->fillAmount = float(levels.current) / float(std::max(levels.needed, 1));
}

void ChestChaseInfoPopup::OnEnable() {
  EventPopup::OnEnable();
  Listen(ChestChaseManager::OnCurEventStateChanged, &ChestChaseInfoPopup::OnStateChanged);
}

// The hunt's time may run out while the player looks on.
void ChestChaseInfoPopup::OnStateChanged() {
  // Other changes of state leave the popup as it is. This relies on the manager setting the news
  // before it raises the event. Tell then clears the news, so the home doesn't tell of the same
  // loss again.
  if (ChestChaseManager::I->NeedShowPopup() == EPopup::OVERTIME) Tell(EPopup::OVERTIME);
}

void ChestChaseInfoPopup::OnNextWindow() {
  // Replaced before the base class runs, so that what it finds in openedWith is a chest hunt and
  // no longer, say, a loss from the window before.
  openedWith = {EPopup::FIND_THE_CHEST};
  EventPopup::OnNextWindow();
}

void ChestChaseInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void ChestChaseInfoPopup::OnPlayButtonClick() {
  if (popupType == EPopup::OVERTIME) return HandleSafeChoice();
  // The level starts from onComplete, after the popup has been hidden, and not while it still
  // closes.
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- Ways to the popups

void ChestChaseInfoPopup::Open() {
  // ShowOwed claims as well as shows, so a found chest comes first and the hunt isn't shown in the
  // same call.
  if (ChestChaseRewardPopup::ShowOwed()) return;
  const ChestChaseManager& chase = *ChestChaseManager::I;
  if (!chase.IsActive()) return;
  // The kind comes from the state of the hunt and not from the news, so a waiting OVERTIME isn't
  // shown this way.
  const bool isKeyHunt = chase.CurEventState() == ChestChaseManager::EEventState::FIND_THE_KEY;
  Show(isKeyHunt ? EPopup::FIND_THE_KEY : EPopup::FIND_THE_CHEST);
}

// Returns 0 if there is nothing to show. Found chests are looked at before the news: two of them
// give URGENT + 2, news of a key or a loss gives URGENT, and news of a running chest just 1.
int ChestChaseInfoPopup::PriorityAtHome() {
  const ChestChaseManager& chase = *ChestChaseManager::I;
  if (!chase.HasDataDLC()) return 0;
  const int foundChests = chase.GetClaimableRewardCount();
  if (foundChests > 0) return HomeStep::URGENT + foundChests;
  const EPopup news = chase.NeedShowPopup();
  // A loss is told even when the event is no longer available. The other news would invite to a
  // hunt that can't be played then.
  const bool canShowNews = news != EPopup::NONE && (chase.IsAvailable() || news == EPopup::OVERTIME);
  if (!canShowNews) return 0;
  return news == EPopup::FIND_THE_CHEST ? 1 : HomeStep::URGENT;
}

// A chest that was found opens first. The present hunt is shown when the player comes home the next time.
Routine ChestChaseInfoPopup::CRShowAtHome() {
  if (ChestChaseRewardPopup::ShowOwed()) {
    Home::SetShown(BaseMenu::GetMenu(ChestChaseRewardPopup::identifier));
    co_return;
  }
  const EPopup news = ChestChaseManager::I->NeedShowPopup();
  if (news == EPopup::NONE) co_return;  // A chest was found, but the table of rewards is missing.
  // The popup's Init hands this type to Tell, which clears the news. Until that has happened,
  // PriorityAtHome goes on reporting it.
  MenuParams params = {news};
  co_await Home::CRWaitToShowPopup(identifier, params);
}

// ---- A chest opens

bool ChestChaseRewardPopup::ShowOwed() {
  // The rewards are given before the popup appears, so nothing is lost if the show is cut short.
  // This makes the call an order and not just a question: calling it again finds only chests
  // opened since.
  GivenRewards given = ChestChaseManager::I->ClaimStages();
  if (given.IsEmpty()) return false;
  BurstPopup::Show(identifier, {.given = given});
  return true;
}

void ChestChaseRewardPopup::Init(const MenuParams& initParams) {
  // If this stayed true from an earlier chest, a tap during the run would go straight to the base
  // class and not open the chest.
  isOpen = false;
  BurstPopup::Init(initParams);
}

// Holds back the base class's Open, which is called from ShowContent once the chest has been
// opened. Here only the closed chest is shown.
void ChestChaseRewardPopup::Open() {
  openChest->SetActive(false);
  panel->SetActive(false);
  key->SetActive(false);
  chestBodyTf->SetActive(true);
  StartRoutine(CROpen());
}

// Takes 0.9 s for the run, 0.45 s for the fall of the key and 0.225 s for its turn, about 1.6 s in
// all. Real time keeps it going when the game's time is slowed or halted.
Routine ChestChaseRewardPopup::CROpen() {
  constexpr float RUN = 0.9f, TURN = 0.45f;  // Seconds.
  constexpr float START = -900, HOP_HEIGHT = 90, KEY_HEIGHT = 700;
  constexpr int HOPS = 4;
  // The squash at the end leaves another scale behind, so each run sets its starting values anew.
  chestBodyTf->SetLocalScale(1);
  chestBodyTf->SetAnchoredPosition({START, 0});
  CoreGameSoundExt::PlaySound("ChestJump");
  co_await Tweens::JumpAnchored(chestBodyTf, {0, 0}, HOP_HEIGHT, HOPS, RUN).SetEase(eEase::Linear).SetRealTime();
  key->SetActive(true);
  key->SetAnchoredPosition({0, KEY_HEIGHT});
  key->SetLocalAngle(0);
  co_await Tweens::MoveAnchored(key, {0, 0}, TURN).SetEase(eEase::InQuad).SetRealTime();
  CoreGameSoundExt::PlaySound("ChestJump_End");
  // The turn and the squash aren't awaited, so they run together. The wait below lasts as long as
  // either of them.
  Tweens::Rotate(key, -90, TURN / 2).SetRealTime();
  Tweens::Scale(chestBodyTf, {1.15f, 0.85f, 1}, TURN / 2).SetEase(eEase::OutQuad).SetRealTime();
  co_await RealSeconds(double(TURN / 2));
  ShowContent();
}

// Both ways end here: the finished show and a tap that cuts it short. isOpen is set first, so that
// the next tap goes to the base class.
void ChestChaseRewardPopup::ShowContent() {
  isOpen = true;
  key->SetActive(false);
  chestBodyTf->SetActive(false);
  panel->SetActive(true);
  openChest->SetActive(true);
  openChest->SetLocalScale(0.8f);
  Tweens::Scale(openChest, 1, 0.35f).SetEase(eEase::OutBack).SetRealTime();
  BurstPopup::Open();
}

void ChestChaseRewardPopup::PlayOpenSound() { CoreGameSoundExt::PlaySound("ChestOpen"); }

// A tap on the closed chest opens it at once.
void ChestChaseRewardPopup::HandleSafeChoice() {
  if (isOpen) return BurstPopup::HandleSafeChoice();
  // The routine has to be stopped before the content is shown, or it would go on and call
  // ShowContent a second time. Its tweens are ended separately, as they move the parts by
  // themselves.
  StopAllRoutines();
  for (const Ref<Object>& part : {chestBodyTf, key}) Tweens::Kill(part.Get());
  ShowContent();
}
