// EventInstantShowdownOverPopup.h: how a match has ended, and the way home.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class AvatarItem;
class Label;
class TitleBannerItem;

class EventInstantShowdownOverPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownOverPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownOverPopup";
  Ref<Label> titleText;
  Ref<Object> textYouWon, textYouLost;  // what stands for either
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;          // names
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;  // what each has collected

  // Was it won?
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also "Continue"

 private:
  bool isWin = false;
};
