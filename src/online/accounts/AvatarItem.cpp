// AvatarItem.cpp: shows a picture, and does what a tap on it stands for.
#include "online/accounts/AvatarItem.h"

#include "config/GlobalLooks.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/PlayerProfilePopup.h"
#include "online/accounts/SelectAvatarPopup.h"
#include "player/GameDataProfile.h"
#include "sales/GameAds.h"
#include "startup/GameManager.h"

ENUM_NAMES(AvatarItem::eAvatarType)
FIELDS_OF(AvatarItem, Type, ButtonAvatar, ImgAvatar, Optional(ImgFrameAvatar), updateImgFrameWhenUpdateItem, ButtonEdit, ImgCheck,
          ImgWatchAds)

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";

// Both buttons lead to OnClick, so in the profile a tap on the picture and one on the edit button
// do the same. The marks stay hidden until UpdateUISelect decides on them.
void AvatarItem::Awake() {
  ButtonAvatar->AddListener({this, &AvatarItem::OnClick}, Type != eAvatarType::Select);
  ButtonEdit->AddListener({this, &AvatarItem::OnClick}, true);
  if (Type == eAvatarType::Normal) ButtonAvatar->Get<Image>()->catchesTouches = false;  // The row below can be tapped.
  ButtonEdit->SetActive(Type == eAvatarType::Profile);
  ImgCheck->SetActive(false);
  ImgWatchAds->SetActive(false);
}

void AvatarItem::OnEnable() {
  if (Type != eAvatarType::MainMenu) return;
  Listen(GameDataProfile::OnAvatarChanged, &AvatarItem::UpdateUI);
  // The event tells only of later changes, so the present picture is fetched here.
  if (GameDataProfile::I) UpdateUI(GameDataProfile::I->Avatar());
}

// ---- Showing

void AvatarItem::UpdateUI(const AvatarConfigItem& configItem) {
  // UpdateUISelect, ShowFrame and OnClickSelect read this copy, so UpdateUI has to run before
  // them.
  avatarConfigItem = configItem;
  ImgAvatar->sprite = configItem.avatar;
  if (updateImgFrameWhenUpdateItem) ShowFrame(false);
}

void AvatarItem::UpdateUISelect(int id) {
  // OnClickSelect goes by this stored answer and doesn't ask again. After a picture is won or runs
  // out, UpdateUISelect must run once more.
  isLocked = !IsUsable(avatarConfigItem);
  ImgAvatar->SetColor(isLocked ? Color(0.5f, 0.5f, 0.5f, 1) : Color(1, 1, 1, 1));
  const bool isSelected = id == avatarConfigItem.ID;
  ImgCheck->SetActive(isSelected);
  ImgWatchAds->SetActive(GameManager::IsChina && isLocked);
  ShowFrame(isSelected);
}

// Being selected outranks being epic: an epic picture shows the selection frame while it is
// chosen, and its epic frame again afterwards.
void AvatarItem::ShowFrame(bool isSelected) {
  const GlobalLooks& looks = *GlobalLooks::I;
  if (isSelected) SetFrameImageSprite(looks.AvatarOutFrameSelect);
  else if (avatarConfigItem.isEpic) SetFrameImageSprite(looks.AvatarOutFrameEpic);
  else SetFrameImageSprite(looks.AvatarOutFrameCommon);
}

// The frame is optional in the layout, hence the check for null.
void AvatarItem::SetFrameImageSprite(const Res<Sprite>& sprite) {
  if (ImgFrameAvatar) ImgFrameAvatar->sprite = sprite;
}
void AvatarItem::ShowAvatarImage(bool show) { ImgAvatar->SetActive(show); }

// The same rules by which GameDataProfile takes a picture away from a player who may not use it any more.
bool AvatarItem::IsUsable(const AvatarConfigItem& item) {
  // Three ways lead to a usable picture: it is free, its own condition is in its time of use, or
  // the player holds it and that hold still lasts. A picture that the player doesn't hold stays
  // locked if the first two fail.
  if (item.condition.unlock == eProfileUnlockStatus::Free) return true;
  if (ProfileCondition::IsInTimeUse(item.ID, item.condition.timeUse, 0, ePrimitiveRewardType::Avatar)) return true;
  const ProfileUnlockInfo* held = GameDataProfile::I->GetAvatarInfo(item.ID);
  return held && ProfileCondition::IsInTimeUse(item.ID, held->status, held->lockTime, ePrimitiveRewardType::Avatar);
}

// ---- Tapping

void AvatarItem::OnClick() {
  switch (Type) {
    case eAvatarType::Normal: return;
    case eAvatarType::MainMenu: BaseMenu::Show(PlayerProfilePopup::identifier); return;
    case eAvatarType::Profile: {
      Action<> showPictures([] { BaseMenu::Show(SelectAvatarPopup::identifier); });
      // The choice opens only once the profile has finished hiding.
      BaseMenu::Hide(PlayerProfilePopup::identifier, {.onComplete = showPictures});
      return;
    }
    case eAvatarType::Select: OnClickSelect(); return;
  }
}

void AvatarItem::OnClickSelect() {
  if (!isLocked) return OnChooseAvatar(avatarConfigItem);

  // In one edition a video opens a locked picture, in the others the subscription does.
  if (GameManager::IsChina) {
    Action<bool> onVideoEnd = Do(this, [this](bool isComplete) {
      // A video that was broken off unlocks nothing, and the choice stays as it was.
      if (!isComplete) return;
      // The unlocking goes first, so that listeners of OnChooseAvatar run after it.
      GameDataProfile::I->WatchAdsUnlockAvatar(avatarConfigItem.ID);
      OnChooseAvatar(avatarConfigItem);
    });
    GameAds::ShowReward(onVideoEnd, SelectAvatarPopup::identifier, "unlock_avatar", true);
    return;
  }
  // The layout itself decides: without UI/Popup/SubScriptionPopup the player gets a message, and
  // the choice of pictures stays open.
  const bool isSubscriptionSold = Layouts::Exists(std::string("UI/") + SUBSCRIPTION);
  if (!isSubscriptionSold) return MessageMenu::Show(eMessageText::ComingSoon);
  // Handed to the subscription popup twice, as both of its callbacks, so that either brings the
  // player back to the choice of pictures.
  Action<> back([] { BaseMenu::Show(SelectAvatarPopup::identifier); });
  BaseMenu::Hide(SelectAvatarPopup::identifier, {.onComplete = Do(this, [back] { BaseMenu::Show(SUBSCRIPTION, {back, back}); })});
}
