// SyncDataPopup.cpp: shows two progresses, and lets the player choose one.
#include "online/accounts/SyncDataPopup.h"

#include <numeric>

#include "config/GlobalLooks.h"
#include "engine/core/Text.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "sales/PackGoods.h"

// Ask shows the popup and returns the player's answer after it has closed. Init fills one column
// for the cloud's progress and one for the device's, each with what the player would own after
// choosing it. A tap on a side only notes it in `chosen` and turns to the confirmation; Confirm
// makes it the answer. Quitting signs the player out and leaves the answer at None.
FIELDS_OF(ProfileColumn, title, TextLevel, TextStar, TextCoin, TextGun, TextCard, TextBomb, TextClock, TextHammer, TextTnt, Tag)
FIELDS_OF(SyncDataPopup, ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm, BoardSync, BoardConfirm, Cloud, Device,
          TextContent, TextContentConfirm)

void ProfileColumn::Show(const Belongings::Amounts& owned, bool isFurther) {
  TextLevel->SetTerm("SaveLevel_Name", {{"Level", std::to_string(owned.level)}});
  TextStar->SetText(Text::Format("{0:N0}", owned.stars));
  TextGun->SetText(std::to_string(owned.guns));
  TextCard->SetText(std::to_string(owned.cards));
  const std::vector<int>& held = owned.resources;  // Copies of older games may lack some, which show a dash.
  const Ref<Label> texts[] = {TextCoin, TextBomb, TextClock, TextHammer, TextTnt};
  // The order of `texts` has to match that of the resources: coins first, then the four boosters.
  // With three values held, hammer and TNT show the dash.
  for (size_t i = 0; i < std::size(texts); i++) texts[i]->SetText(i < held.size() ? Text::Format("{0:N0}", held[i]) : "-");
  Tag->SetActive(isFurther);
}

// Sets both looks for either value, so SetLost(false) fully undoes SetLost(true) when the player
// goes back.
void ProfileColumn::SetLost(bool isLost) {
  constexpr float FAINT = 0.55f;
  for (Image* image : object->GetAllInChildren<Image>(true)) image->material = GlobalLooks::GetMaterialButtonGray(!isLost);
  object->Get<CanvasGroup>()->alpha = isLost ? FAINT : 1;
}

// Has the player got further with this progress than with the other one? The level decides, then coins, then boosters.
static bool IsFurther(const Belongings::Amounts& progress, const Belongings::Amounts& other) {
  constexpr size_t COIN_AND_BOOSTERS = 5;
  // Level 20 without a coin is further than level 19 with 9,000.
  if (progress.level != other.level) return progress.level > other.level;
  const bool areComparable = progress.resources.size() >= COIN_AND_BOOSTERS && other.resources.size() >= COIN_AND_BOOSTERS;
  // With too short a list neither side counts as further, so at equal levels no column gets the
  // tag.
  if (!areComparable) return false;
  const int coins = progress.resources[0], otherCoins = other.resources[0];
  if (coins != otherCoins) return coins > otherCoins;
  auto boosters = [](const Belongings::Amounts& each) {
    // Starts at 1 to leave out the coins, which are equal here. Boosters 3, 0, 1 and 2 make 6,
    // which beats 5; equal sums give false both ways round.
    return std::accumulate(each.resources.begin() + 1, each.resources.end(), 0);
  };
  return boosters(progress) > boosters(other);
}

Task<eChoice> SyncDataPopup::Ask() {
  // Clears the answer of an earlier popup, since it would be returned again if the player quits
  // this time.
  answer = eChoice::None;
  BaseMenu::PopAllLayer(eUILayer::Popup);
  co_await BaseMenu::ShowAndWait(identifier);
  co_return answer;
}

// Works out the amounts after a choice, not just those stored. If the chosen side has 500 coins,
// and the other a payment for 1,000 that it lacks, the result has 1,500.
Belongings::Amounts SyncDataPopup::ChoiceOf(eChoice choice) {
  const bool isCloud = choice == eChoice::Cloud;
  const ProfileFullInfo &device = OnlineManager::I->ProfileGame(), &cloud = AccountCopy::I->CloudData();
  const ProfileFullInfo &chosen = isCloud ? cloud : device, &other = isCloud ? device : cloud;
  Belongings::Amounts owned = (isCloud ? Belongings::InCopy(cloud) : Belongings::OnDevice()).InNumbers();
  // Payments of the other progress come along.
  for (const PaidGoods& paid : chosen.Missing(other, AuthenManager::I->GetSocialId())) owned.Add(PackGoods::RewardsOf(paid));
  return owned;
}

void SyncDataPopup::Awake() {
  ButtonQuit->AddListener(Action<>([] { Quit(); }), true);
  ButtonCloud->AddListener(Do(this, [this] { Choose(eChoice::Cloud); }));
  ButtonDevice->AddListener(Do(this, [this] { Choose(eChoice::Device); }));
  ButtonCancel->AddListener({this, &SyncDataPopup::ShowChoice});
  ButtonConfirm->AddListener({this, &SyncDataPopup::Confirm}, true);
}

void SyncDataPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  // Both sides must be known before either column is shown, as the tag comes from comparing them.
  const Belongings::Amounts cloud = ChoiceOf(eChoice::Cloud), device = ChoiceOf(eChoice::Device);
  isOtherAccount = AccountCopy::I->IsDeviceOfOtherAccount();
  Cloud->Show(cloud, IsFurther(cloud, device));
  // Nobody shall be tempted to take over another player's progress.
  Device->Show(device, !isOtherAccount && IsFurther(device, cloud));
  Device->title->SetTerm(isOtherAccount ? "SyncDataOther_Name" : "Device_Name");
  TextContent->SetTerm(isOtherAccount ? "SyncDataOtherContent_Name" : "SyncDataContent_Name");
  ShowChoice();
}

// Also the way back from the confirmation, so it has to undo all that ShowConfirmation switches,
// including the faint column.
void SyncDataPopup::ShowChoice() {
  BoardSync->SetActive(true);
  BoardConfirm->SetActive(false);
  Cloud->SetLost(false);
  Device->SetLost(false);
}

void SyncDataPopup::ShowConfirmation() {
  const bool isCloud = chosen == eChoice::Cloud;
  BoardSync->SetActive(false);
  BoardConfirm->SetActive(true);
  Cloud->SetLost(!isCloud);
  Device->SetLost(isCloud);
  if (isOtherAccount) TextContentConfirm->SetTerm(isCloud ? "SyncDataOtherCloudContent_Name" : "SyncDataOtherDeviceContent_Name");
  else TextContentConfirm->SetTerm(isCloud ? "SyncDataCloudContent_Name" : "SyncDataDeviceContent_Name");
  // The button that confirms stands below the progress that will be kept.
  const Ref<BaseButton>& ofKept = isCloud ? ButtonCloud : ButtonDevice;
  const Ref<BaseButton>& ofLost = isCloud ? ButtonDevice : ButtonCloud;
  // The two buttons of the choice serve as fixed marks and aren't moved themselves, so this works
  // however often the player goes back and chooses again.
  ButtonConfirm->object->SetPosition(ofKept->object->Position());
  ButtonCancel->object->SetPosition(ofLost->object->Position());
}

void SyncDataPopup::Choose(eChoice choice) {
  // Must be set first, because ShowConfirmation reads it.
  chosen = choice;
  ShowConfirmation();
  StartRoutine(CRMuteConfirmation());
}

// The confirmation appears under the player's finger, so the second tap of a hurried player must not count.
Routine SyncDataPopup::CRMuteConfirmation() {
  constexpr double MUTED = 0.5;  // seconds
  Pointer::Mute(BoardConfirm, true);
  co_await RealSeconds(MUTED);
  Pointer::Mute(BoardConfirm, false);
}

void SyncDataPopup::Confirm() {
  // Set before hiding, since Ask reads it once the popup has closed.
  answer = chosen;
  BaseMenu::Hide(identifier);
}

void SyncDataPopup::HandleSafeChoice() {
  // Goes back one step at a time: from the confirmation to the choice, and from there to signing
  // out.
  if (BoardConfirm->ActiveSelf()) ShowChoice();
  else Quit();
}

Task<> SyncDataPopup::Quit() {
  // An empty hash is taken as the sign that the player has only just signed in.
  const bool hasJustSignedIn = OnlineManager::I->ProfileHash().empty();
  bool isOut = true;
  if (hasJustSignedIn) {  // The player is still the guest of before, with name and picture.
    AuthenManager::I->PostSignOut();
    AuthenManager::I->LogoutSocial();
  } else {
    // Stays by default, so the player can't leave this wait. Its scope ends before the message
    // appears, and the sign goes with it.
    ServerWait wait;
    isOut = co_await AuthenManager::I->SignOut();
  }
  // The popup closes even if signing out has failed; only the message differs.
  BaseMenu::Hide(identifier);
  MessageMenu::Show(isOut ? eMessageText::Disconnected : eMessageText::ErrorAPI);
}
