// SelectAvatarPopup.cpp: lists the pictures, and takes the chosen one to the profile.
#include "online/accounts/SelectAvatarPopup.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/MenuAgain.h"
#include "framework/ui/BaseButton.h"
#include "online/accounts/AvatarItem.h"
#include "online/accounts/PlayerProfilePopup.h"
#include "player/GameDataProfile.h"
#include "services/store/SubScriptionManager.h"

// Builds the list of pictures once, in Awake, and afterwards only updates it: UpdateUI runs in
// Init and again when the subscription changes. Both ways out hide this popup first and open the
// profile popup when that is complete. The choice isn't saved here, but handed on.
FIELDS_OF(SelectAvatarPopup, CloseButton, GroupCommon, GroupEpic, AvatarPrefab)

void SelectAvatarPopup::Awake() {
  CloseButton->AddListener({this, &SelectAvatarPopup::HandleSafeChoice}, true);
  for (const AvatarConfigItem& item : ProfileConfig::I->Avatars()) {
    AvatarItem* avatar = Instantiate(AvatarPrefab, item.isEpic ? GroupEpic : GroupCommon);
    avatar->UpdateUI(item);
    avatar->SetActive(true);
    avatars.push_back(avatar);
  }
}

void SelectAvatarPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  UpdateUI();
}
void SelectAvatarPopup::OnEnable() {
  Listen(SubScriptionManager::EventOnUpdateUISubScription, &SelectAvatarPopup::UpdateUI);
  Listen(AvatarItem::OnChooseAvatar, &SelectAvatarPopup::OnChoose);
}

// Pictures of a season are shown only in that season, or if the player has won them.
void SelectAvatarPopup::UpdateUI() {
  const int current = GameDataProfile::I->AvatarId();
  for (const Ref<AvatarItem>& avatar : avatars) {
    // The items are asked just for their ids, so the season's condition comes from the config
    // again.
    const AvatarConfigItem& item = ProfileConfig::I->GetAvatar(avatar->GetAvatarId());
    avatar->UpdateUISelect(current);
    const bool isInSeason = ProfileCondition::IsAvailableToShow(item.ID, item.condition.available, ePrimitiveRewardType::Avatar);
    // Only a picture that is both locked and out of season is hidden. One that is locked but in
    // season stays in the list.
    avatar->SetActive(!avatar->IsLocked() || isInSeason);
  }
}

void SelectAvatarPopup::OnChoose(const AvatarConfigItem& item) {
  // The lambda holds a copy of the item, since it runs after this call has returned, when the
  // reference may be gone.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [item] { PlayerProfilePopup::Show(item); })});
}
void SelectAvatarPopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [] { BaseMenu::Show(PlayerProfilePopup::identifier, {Again()}); })});
}
