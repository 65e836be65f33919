#include "online/accounts/AvatarItem.h"

#include "config/GlobalLooks.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/PlayerProfilePopup.h"
#include "online/accounts/SelectAvatarPopup.h"
#include "player/GameDataProfile.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"

ENUM_NAMES(AvatarItem::eAvatarType)
FIELDS_OF(AvatarItem, Type, ButtonAvatar, ImgAvatar, Optional(ImgFrameAvatar), updateImgFrameWhenUpdateItem, ButtonEdit, ImgCheck,
          ImgWatchAds)

static constexpr const char* SUBSCRIPTION = "Popup/SubScriptionPopup";

void AvatarItem::Awake() {
  ButtonAvatar->AddListener({this, &AvatarItem::OnClick}, Type != eAvatarType::Select);
  ButtonEdit->AddListener({this, &AvatarItem::OnClick}, true);
  if (Type == eAvatarType::Normal) ButtonAvatar->Get<Image>()->catchesTouches = false;  // what lies below can be tapped
  ButtonEdit->SetActive(Type == eAvatarType::Profile);
  ImgCheck->SetActive(false);
  ImgWatchAds->SetActive(false);
}

void AvatarItem::OnEnable() {
  if (Type != eAvatarType::MainMenu) return;
  Listen(GameDataProfile::OnAvatarChanged, &AvatarItem::UpdateUI);
  if (GameDataProfile::I) UpdateUI(GameDataProfile::I->Avatar());
}

// ---- Showing

void AvatarItem::UpdateUI(const AvatarConfigItem& configItem) {
  avatarConfigItem = configItem;
  ImgAvatar->sprite = configItem.avatar;
  if (updateImgFrameWhenUpdateItem) ShowFrame(false);
}

bool AvatarItem::UpdateUISelect(int id) {
  isLocked = !IsUsable(avatarConfigItem);
  ImgAvatar->SetColor(isLocked ? Color(0.5f, 0.5f, 0.5f, 1) : Color(1, 1, 1, 1));
  bool isSelected = id == avatarConfigItem.ID;
  ImgCheck->SetActive(isSelected);
  ImgWatchAds->SetActive(GameManager::IsChina && isLocked);
  ShowFrame(isSelected);
  return isSelected;
}

void AvatarItem::ShowFrame(bool isSelected) {
  const GlobalLooks& looks = *GlobalLooks::I;
  SetFrameImageSprite(isSelected                ? looks.AvatarOutFrameSelect
                      : avatarConfigItem.isEpic ? looks.AvatarOutFrameEpic
                                                : looks.AvatarOutFrameCommon);
}
void AvatarItem::SetFrameImageSprite(const Res<Sprite>& sprite) {
  if (ImgFrameAvatar) ImgFrameAvatar->sprite = sprite;
}
void AvatarItem::ShowAvatarImage(bool show) { ImgAvatar->SetActive(show); }

// As the player's record judges it, which drops what he may not use.
bool AvatarItem::IsUsable(const AvatarConfigItem& item) {
  if (item.condition.unlock == eProfileUnlockStatus::Free) return true;
  if (ProfileCondition::IsInTimeUse(item.ID, item.condition.timeUse, 0, ePrimitiveRewardType::Avatar)) return true;
  const GameDataProfile::ProfileUnlockInfo* held = GameDataProfile::I->GetAvatarInfo(item.ID);
  return held && ProfileCondition::IsInTimeUse(item.ID, held->status, held->lockTime, ePrimitiveRewardType::Avatar);
}

// ---- Tapping

void AvatarItem::OnClick() {
  if (Type == eAvatarType::MainMenu) {
    BaseMenu::Show(PlayerProfilePopup::identifier);
  } else if (Type == eAvatarType::Profile) {
    BaseMenu::Hide(PlayerProfilePopup::identifier, {.onComplete = Action<>([] { BaseMenu::Show(SelectAvatarPopup::identifier); })});
  } else if (Type == eAvatarType::Select && !isLocked) {
    OnChooseAvatar(avatarConfigItem);
  } else if (Type == eAvatarType::Select && GameManager::IsChina) {
    Action<bool> watched = Do(this, [this](bool complete) {
      if (!complete) return;
      GameDataProfile::I->WatchAdsUnlockAvatar(avatarConfigItem.ID);
      OnChooseAvatar(avatarConfigItem);
    });
    GameAds::ShowReward(watched, SelectAvatarPopup::identifier, "unlock_avatar", true);
  } else if (Type == eAvatarType::Select && !Layouts::Exists(std::string("UI/") + SUBSCRIPTION)) {
    MessageMenu::Show(eMessageText::ComingSoon);  // this edition sells no subscription
  } else if (Type == eAvatarType::Select) {
    Action<> back([] { BaseMenu::Show(SelectAvatarPopup::identifier); });
    BaseMenu::Hide(SelectAvatarPopup::identifier, {.onComplete = Do(this, [back] { BaseMenu::Show(SUBSCRIPTION, {back, back}); })});
  }
}
