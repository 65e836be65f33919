// AvatarItem.h: a player's picture in its frame. Its layout is UI/Parts/Avatar.
//
//   row->avatar->UpdateUI(ProfileConfig::I->GetAvatar(player.avatarId));
#pragma once
#include "config/players/ProfileConfig.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;

class AvatarItem : public BaseUIComp {
  FIELDS(AvatarItem)
  // Where the picture stands, and what a tap on it does:
  //   Normal    in lists: nothing
  //   MainMenu  at home: opens the profile
  //   Profile   in the profile: opens the choice of pictures
  //   Select    in that choice: takes this picture
  NESTED_ENUM(eAvatarType, Normal, MainMenu, Profile, Select)

  eAvatarType Type = eAvatarType::Normal;
  Ref<BaseButton> ButtonAvatar, ButtonEdit;
  Ref<Image> ImgAvatar, ImgFrameAvatar;
  Ref<Object> ImgCheck, ImgWatchAds;
  bool updateImgFrameWhenUpdateItem = true;  // UpdateUI also shows the frame that belongs to the picture.

  // The player has tapped a picture of the type Select that may be used.
  static inline constinit Event<const AvatarConfigItem&> OnChooseAvatar;

  void UpdateUI(const AvatarConfigItem& configItem);
  // In the choice of pictures: shows whether this one may be used, and whether it is the chosen one (`id`).
  void UpdateUISelect(int id);
  int GetAvatarId() const { return avatarConfigItem.ID; }
  bool IsLocked() const { return isLocked; }
  void SetFrameImageSprite(const Res<Sprite>& sprite);
  void ShowAvatarImage(bool show);

  void Awake() override;
  void OnEnable() override;

 private:
  void OnClick();
  void OnClickSelect();
  void ShowFrame(bool isSelected);
  static bool IsUsable(const AvatarConfigItem& item);

  AvatarConfigItem avatarConfigItem;
  bool isLocked = false;
};
