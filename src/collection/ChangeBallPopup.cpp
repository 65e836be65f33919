// ChangeBallPopup.cpp: finds new looks of the balls, and offers each of them once.
#include "collection/ChangeBallPopup.h"

#include "collection/AreaMenuCollection.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Graphic.h"
#include "framework/core/PlayerPreference.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "level/config/BallConfig.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"

FIELDS_OF(ConfigChangeBall, BallGroupID, BallSprite, Background)
FIELDS_OF(ChangeBallPopup, listConfig, btnUseOld, btnUseNew, imgGroupCurrent, imgGroupAvailable, background)

static const PlayerPreference OFFERED("change_ball_seen_*");
// Each ball group has a key of its own, so that offering one look doesn't mark the others.
static std::string KeyOf(int id) { return OFFERED + std::to_string(id); }
// A key that was never written reads as 0, which means not offered.
bool ChangeBallPopup::GetShowTutorialChangeBall(int id) { return Preferences::GetInt(KeyOf(id), 0) == 1; }
void ChangeBallPopup::SetShowTutorialChangeBall(int id) { Preferences::SetInt(KeyOf(id), 1); }

// An id that isn't listed gets the first entry, so the layout must list at least one look.
const ConfigChangeBall& ChangeBallPopup::GetGroupSprite(int id) const {
  auto found = std::ranges::find(listConfig, id, &ConfigChangeBall::BallGroupID);
  return found == listConfig.end() ? listConfig.at(0) : *found;
}

void ChangeBallPopup::Awake() {
  btnUseOld->AddListener(Do(this, [this] { HandleSafeChoice(); }));
  btnUseNew->AddListener(Do(this, [this] { MoveToCollection(); }));
}

// Expects the callback as parameter 0 and the ball group id as parameter 1, in the order in which
// CRShowAtHome packs them. Without an id, group 0 is shown.
void ChangeBallPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  int ballGroupId = initParams.Get(1, 0);
  const ConfigChangeBall& now = GetGroupSprite(GameData::I->BallGroupIndex());
  const ConfigChangeBall& next = GetGroupSprite(ballGroupId);
  imgGroupCurrent->SetSprite(now.BallSprite);
  imgGroupAvailable->SetSprite(next.BallSprite);
  background->SetColor(next.Background);
  // The look counts as offered as soon as it is shown, whichever button follows. NewLook then
  // skips it, and the cards in the collection keep it unlocked from now on.
  SetShowTutorialChangeBall(ballGroupId);
}

void ChangeBallPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void ChangeBallPopup::MoveToCollection() {
  // The step after hiding works with a copy of the callback and is tied to MainMenu, so it needs
  // nothing of this popup once that is hidden. The page of balls is requested before the
  // collection opens.
  Action<> after = callback;
  BaseMenu::Hide(identifier, {.isForceHideBlackUI = true, .onComplete = Do(MainMenu::I.Get(), [after] {
    AreaMenuCollection::SetForceChangeStatus(CollectionStatus::Balls);
    MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
    after();
  })});
}

// The first look that the player has unlocked, but neither uses nor was offered. Null if there is none.
static const BallGroupInfor* NewLook() {
  const GameData& player = *GameData::I;
  // Starts at 1, so the first look in the list is never offered.
  for (int i = 1; i < BallConfig::I->ListInfoCount(); i++) {
    const BallGroupInfor* look = BallConfig::I->GetConfigByListIndex(i);
    // A look with levelUnlock 20 is open once level 19 has been played: 20 <= 19 + 1.
    const bool isOpen = look->useInNormalMode && look->levelUnlock <= player.MaxLevelPlayed() + 1;
    const bool isKnown = look->ballGroupId == player.BallGroupIndex() ||
                         ChangeBallPopup::GetShowTutorialChangeBall(look->ballGroupId);
    if (isOpen && !isKnown) return look;
  }
  return nullptr;
}

// Priority 0 means that there is nothing to show: the remote config has switched the popup off, or
// no look is new.
int ChangeBallPopup::PriorityAtHome() { return GameRemoteConfig::I->IsShowChangeBallPopup() && NewLook() ? HomeTurn::LESSON : 0; }

// Each time the player comes home, one new look is offered.
Routine ChangeBallPopup::CRShowAtHome() {
  // Searches again instead of relying on PriorityAtHome, because the id is read from the result,
  // which can be null.
  const BallGroupInfor* look = NewLook();
  if (!look) co_return;
  const Action<> noCallback;
  MenuParams parameters = {noCallback, look->ballGroupId};
  co_await Home::CRWaitToShowPopup(identifier, parameters);
}

void ChangeBallPopup::HandInStep() { Home::SetStep(eHomeStep::ChangeBall, {.run = &CRShowAtHome, .priority = &PriorityAtHome}); }
