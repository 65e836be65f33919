// SelectAvatarPopup.h: the player chooses a picture. It also shows those that only subscribers may use.
#pragma once
#include "config/players/ProfileConfig.h"
#include "framework/menus/BaseUIMenu.h"

class AvatarItem;
class BaseButton;

class SelectAvatarPopup : public BaseUIMenu {
  FIELDS(SelectAvatarPopup)
  static constexpr const char* identifier = "Popup/SelectAvatarPopup";
  Ref<BaseButton> CloseButton;
  Ref<Object> GroupCommon, GroupEpic;
  Ref<AvatarItem> AvatarPrefab;  // a template

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;

 private:
  void UpdateUI();
  void OnChoose(const AvatarConfigItem& item);
  std::vector<Ref<AvatarItem>> avatars;
};
