// ChangeBallPopup.cpp: finds new looks of the balls, and offers each of them once.
#include "collection/ChangeBallPopup.h"

#include "collection/AreaMenuCollection.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "level/config/BallConfig.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"

FIELDS_OF(ConfigChangeBall, BallGroupID, BallSprite, Background)
FIELDS_OF(ChangeBallPopup, listConfig, btnUseOld, btnUseNew, imgGroupCurrent, imgGroupAvailable, background)

static std::string KeyOf(int id) { return "change_ball_seen_" + std::to_string(id); }
bool ChangeBallPopup::GetShowTutorialChangeBall(int id) { return Preferences::GetInt(KeyOf(id), 0) == 1; }
void ChangeBallPopup::SetShowTutorialChangeBall(int id) { Preferences::SetInt(KeyOf(id), 1); }

const ConfigChangeBall& ChangeBallPopup::GetGroupSprite(int id) const {
  auto found = std::ranges::find(listConfig, id, &ConfigChangeBall::BallGroupID);
  return found == listConfig.end() ? listConfig.at(0) : *found;
}
bool ChangeBallPopup::Contains(int id) const {
  return std::ranges::find(listConfig, id, &ConfigChangeBall::BallGroupID) != listConfig.end();
}

void ChangeBallPopup::Awake() {
  btnUseOld->AddListener(Do(this, [this] { HandleSafeChoice(); }));
  btnUseNew->AddListener(Do(this, [this] { MoveToCollection(); }));
}

void ChangeBallPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  int ballGroupId = initParams.Get(1, 0);
  const ConfigChangeBall& now = GetGroupSprite(GameData::I->BallGroupIndex());
  const ConfigChangeBall& next = GetGroupSprite(ballGroupId);
  imgGroupCurrent->SetSprite(now.BallSprite);
  imgGroupAvailable->SetSprite(next.BallSprite);
  background->SetColor(next.Background);
  SetShowTutorialChangeBall(ballGroupId);
}

void ChangeBallPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void ChangeBallPopup::MoveToCollection() {
  Action<> after = callback;
  BaseMenu::Hide(identifier, {.isForceHideBlackUI = true, .onComplete = Do(MainMenu::I.Get(), [after] {
    AreaMenuCollection::SetForceChangeStatus(CollectionStatus::Balls);
    MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
    after();
  })});
}

// Whether the look opens with the player's next level, and hasn't been offered yet.
static bool IsNewBallGroup(const BallGroupInfor* group) {
  const int nextLevel = GameData::I->MaxLevelPlayed() + 1;
  return group && group->levelUnlock == nextLevel && !ChangeBallPopup::GetShowTutorialChangeBall(group->ballGroupId);
}

int ChangeBallPopup::PriorityAtHome() {
  if (!GameRemoteConfig::I->IsShowChangeBallPopup()) return 0;
  for (int i = 1; i < BallConfig::I->ListInfoCount(); i++)
    if (IsNewBallGroup(BallConfig::I->GetConfigByListIndex(i))) return HomeTurn::NOW;
  return 0;
}

// Offers all new looks, one after another.
Routine ChangeBallPopup::CRShowAtHome() {
  for (int i = 1; i < BallConfig::I->ListInfoCount(); i++) {
    const BallGroupInfor* group = BallConfig::I->GetConfigByListIndex(i);
    if (!IsNewBallGroup(group)) continue;
    if (!BaseMenu::GetMenu(identifier)) co_await CanvasManager::TryCacheUIAsync(identifier);
    auto* popup = dynamic_cast<ChangeBallPopup*>(BaseMenu::GetMenu(identifier));
    if (!popup || !popup->Contains(group->ballGroupId)) continue;
    const Action<> noCallback;
    MenuParams parameters = {noCallback, group->ballGroupId};
    co_await Home::CRWaitToShowPopup(identifier, parameters);
  }
}

void ChangeBallPopup::HandInStep() { Home::SetStep(eHomeStep::ChangeBall, {.run = &CRShowAtHome, .priority = &PriorityAtHome}); }
