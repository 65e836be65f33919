// AvatarItem.h: a player's picture in its frame; see UI/Parts/Avatar.
//
//   row->avatar->UpdateUI(ProfileConfig::I->GetAvatar(player.avatarId));
#pragma once
#include "config/ProfileConfig.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;

class AvatarItem : public BaseUIComp {
  FIELDS(AvatarItem)
  // What a tap does: nothing; opens the profile; from there leads to the other pictures; chooses this one.
  NESTED_ENUM(eAvatarType, Normal, MainMenu, Profile, Select)

  eAvatarType Type = eAvatarType::Normal;
  Ref<BaseButton> ButtonAvatar, ButtonEdit;
  Ref<Image> ImgAvatar, ImgFrameAvatar;
  Ref<Object> ImgCheck, ImgWatchAds;
  bool updateImgFrameWhenUpdateItem = true;

  // Raised when one of Type Select, which is not locked, has been tapped.
  static inline constinit Event<const AvatarConfigItem&> OnChooseAvatar;

  void UpdateUI(const AvatarConfigItem& configItem);
  // For lists in which one is chosen. True when it is this one.
  bool UpdateUISelect(int id);
  int GetAvatarId() const { return avatarConfigItem.ID; }
  bool IsLocked() const { return isLocked; }
  void SetFrameImageSprite(const Res<Sprite>& sprite);
  void ShowAvatarImage(bool show);

  void Awake() override;
  void OnEnable() override;

 private:
  void OnClick();
  void ShowFrame(bool isSelected);
  static bool IsUsable(const AvatarConfigItem& item);

  AvatarConfigItem avatarConfigItem;
  bool isLocked = false;
};
