#include "online/accounts/SyncDataPopup.h"

#include <numeric>

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(ProfileColumn, picture, title, TextLevel, TextCoin, TextBomb, TextClock, TextHammer, TextTnt, Optional(Tag))
FIELDS_OF(SyncDataPopup, ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm, BoardSync, BoardConfirm, Cloud, Device,
          Chosen, TextContentConfirm)

void ProfileColumn::Show(const ProfileFullInfo& profile, bool isNewer) {
  TextLevel->SetText(Text::Format("Lv.{0}", profile.levelMax));
  const Ref<Label> texts[] = {TextCoin, TextBomb, TextClock, TextHammer, TextTnt};
  for (size_t i = 0; i < std::size(texts); i++)
    texts[i]->SetText(i < profile.resInt.size() ? Text::Format("{0:N0}", profile.resInt[i]) : "-");
  if (Tag) Tag->SetActive(isNewer);
}

// Above 0: the first one has got further. What can't be compared counts as equal.
static int Compare(const ProfileFullInfo& a, const ProfileFullInfo& b) {
  if (a.levelMax != b.levelMax) return a.levelMax - b.levelMax;
  if (a.resInt.size() < 5 || b.resInt.size() < 5) return 0;
  if (a.resInt[0] != b.resInt[0]) return a.resInt[0] - b.resInt[0];
  auto boosters = [](const ProfileFullInfo& each) { return std::accumulate(each.resInt.begin() + 1, each.resInt.begin() + 5, 0); };
  return boosters(a) - boosters(b);
}

void SyncDataPopup::Awake() {
  ButtonQuit->AddListener({this, &SyncDataPopup::Quit}, true);
  ButtonCloud->AddListener(Do(this, [this] { Choose(true); }));
  ButtonDevice->AddListener(Do(this, [this] { Choose(false); }));
  ButtonCancel->AddListener(Do(this, [this] { ShowBoards(true); }));
  Action<> confirm = Do(this, [this] {
    bool cloud = isChooseCloud;
    BaseMenu::Hide(identifier, {.onComplete = Do(AuthenManager::I.Get(), [cloud] { AuthenManager::I->SyncData(cloud, true); })});
  });
  ButtonConfirm->AddListener(confirm, true);
}

void SyncDataPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const ProfileFullInfo cloud = OnlineManager::I->CloudData(), device = OnlineManager::I->DeviceData();
  Cloud->Show(cloud, Compare(cloud, device) > 0);
  Device->Show(device, Compare(device, cloud) > 0);
  ShowBoards(true);
}

void SyncDataPopup::ShowBoards(bool sync) {
  BoardSync->SetActive(sync);
  BoardConfirm->SetActive(!sync);
}

void SyncDataPopup::Choose(bool cloud) {
  isChooseCloud = cloud;
  Chosen->Show(cloud ? OnlineManager::I->CloudData() : OnlineManager::I->DeviceData(), false);
  Chosen->picture->sprite = (cloud ? Cloud : Device)->picture->sprite;
  Chosen->title->SetTerm(cloud ? "Cloud_Name" : "Device_Name");
  TextContentConfirm->SetTerm(cloud ? "SyncDataCloudContent_Name" : "SyncDataDeviceContent_Name");
  ShowBoards(false);
}

void SyncDataPopup::HandleSafeChoice() {
  if (BoardConfirm->ActiveSelf()) ShowBoards(true);
  else Quit();
}

void SyncDataPopup::Quit() {
  AuthenManager::I->LogoutSocial();
  BaseMenu::Hide(identifier);
  MessageMenu::Show(eMessageText::Disconnected);
}
