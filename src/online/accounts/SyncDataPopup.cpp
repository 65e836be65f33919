#include "online/accounts/SyncDataPopup.h"

#include <numeric>

#include "config/GlobalLooks.h"
#include "engine/core/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(ProfileColumn, title, TextLevel, TextStar, TextCoin, TextGun, TextCard, TextBomb, TextClock, TextHammer, TextTnt, Tag)
FIELDS_OF(SyncDataPopup, ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm, BoardSync, BoardConfirm, Cloud, Device,
          TextContent, TextContentConfirm)

void ProfileColumn::Show(const Belongings& belongings, bool isNewer) {
  TextLevel->SetTerm("SaveLevel_Name", {{"Level", std::to_string(belongings.level)}});
  TextStar->SetText(Text::Format("{0:N0}", belongings.stars));
  TextGun->SetText(std::to_string(belongings.guns));
  TextCard->SetText(std::to_string(belongings.cards));
  const std::vector<int>& held = belongings.resources;
  const Ref<Label> texts[] = {TextCoin, TextBomb, TextClock, TextHammer, TextTnt};
  for (size_t i = 0; i < std::size(texts); i++) texts[i]->SetText(i < held.size() ? Text::Format("{0:N0}", held[i]) : "-");
  Tag->SetActive(isNewer);
}

void ProfileColumn::SetLost(bool isLost) {
  constexpr float FAINT = 0.55f;
  for (Image* image : object->GetAllInChildren<Image>(true)) image->material = GlobalLooks::GetMaterialButtonGray(!isLost);
  object->Get<CanvasGroup>()->alpha = isLost ? FAINT : 1;
}

// Above 0: the first one has got further. What can't be compared counts as equal.
static int Compare(const Belongings& a, const Belongings& b) {
  if (a.level != b.level) return a.level - b.level;
  if (a.resources.size() < 5 || b.resources.size() < 5) return 0;
  if (a.resources[0] != b.resources[0]) return a.resources[0] - b.resources[0];
  auto boosters = [](const Belongings& each) { return std::accumulate(each.resources.begin() + 1, each.resources.end(), 0); };
  return boosters(a) - boosters(b);
}

Task<SyncDataPopup::eChoice> SyncDataPopup::Ask() {
  choice = eChoice::None;
  BaseMenu::PopAllLayer(eUILayer::Popup);
  co_await BaseMenu::ShowAndWait(identifier);
  co_return choice;
}

void SyncDataPopup::Awake() {
  ButtonQuit->AddListener(Action<>([] { Quit(); }), true);
  ButtonCloud->AddListener(Do(this, [this] { Choose(true); }));
  ButtonDevice->AddListener(Do(this, [this] { Choose(false); }));
  ButtonCancel->AddListener(Do(this, [this] { AskAgain(false); }));
  Action<> confirm = Do(this, [this] {
    choice = isChooseCloud ? eChoice::Cloud : eChoice::Device;
    BaseMenu::Hide(identifier);
  });
  ButtonConfirm->AddListener(confirm, true);
}

void SyncDataPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const Belongings cloud = OnlineManager::I->ChoiceOf(true), device = OnlineManager::I->ChoiceOf(false);
  Cloud->Show(cloud, Compare(cloud, device) > 0);
  Device->Show(device, Compare(device, cloud) > 0);
  isOtherAccount = OnlineManager::I->IsDeviceOfOtherAccount();
  Device->title->SetTerm(isOtherAccount ? "SyncDataOther_Name" : "Device_Name");
  TextContent->SetTerm(isOtherAccount ? "SyncDataOtherContent_Name" : "SyncDataContent_Name");
  AskAgain(false);
}

void SyncDataPopup::AskAgain(bool again) {
  BoardSync->SetActive(!again);
  BoardConfirm->SetActive(again);
  Cloud->SetLost(again && !isChooseCloud);
  Device->SetLost(again && isChooseCloud);
}

void SyncDataPopup::Choose(bool cloud) {
  isChooseCloud = cloud;
  const char* kept = isOtherAccount ? cloud ? "SyncDataOtherCloudContent_Name" : "SyncDataOtherDeviceContent_Name"
                     : cloud        ? "SyncDataCloudContent_Name"
                                    : "SyncDataDeviceContent_Name";
  TextContentConfirm->SetTerm(kept);
  // Below what will be kept.
  ButtonConfirm->object->SetPosition((cloud ? ButtonCloud : ButtonDevice)->object->Position());
  ButtonCancel->object->SetPosition((cloud ? ButtonDevice : ButtonCloud)->object->Position());
  AskAgain(true);
  StartRoutine(CRWaitForSecondLook());
}

// The second tap of a hurried player is no answer.
Routine SyncDataPopup::CRWaitForSecondLook() {
  Pointer::Mute(BoardConfirm, true);
  co_await RealSeconds(0.5);
  Pointer::Mute(BoardConfirm, false);
}

void SyncDataPopup::HandleSafeChoice() {
  if (BoardConfirm->ActiveSelf()) AskAgain(false);
  else Quit();
}

// Who has just signed in is who he was before. Who has played with his account leaves it as by "Sign out": else its name, team and
// chat would stay his. Who can't, stays who he is, and is asked again.
Task<> SyncDataPopup::Quit() {
  bool isOut = true;
  if (OnlineManager::I->ProfileHash().empty()) {
    AuthenManager::I->LogoutSocial();
  } else {
    ServerWait wait;
    isOut = co_await AuthenManager::I->CreateGuestByLogoutSocial();
  }
  BaseMenu::Hide(identifier);
  MessageMenu::Show(isOut ? eMessageText::Disconnected : eMessageText::ErrorAPI);
}
