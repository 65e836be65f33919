// EventInstantShowdownOverPopup.h: how a match has ended, and the way home.
#pragma once
#include "framework/ui/BaseMenu.h"

class Animator;
class AvatarItem;
class BentLabel;
class GunPicture;
class Image;
class Label;
class Sprite;
class TitleBannerItem;

class EventInstantShowdownOverPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownOverPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownOverPopup";
  Ref<BentLabel> titleText;
  Ref<Image> ribbonImage, world;
  Res<Sprite> wonRibbon, lostRibbon;
  float wonBow = 20;                    // of the title on the first
  Ref<Animator> animPopup;              // "Win", "Lose" and "Draw"
  Ref<GunPicture> playerGun, opponentGun;
  Ref<Object> textYouWon, textYouLost;  // what stands for either
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;          // names
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;  // what each has collected
  Ref<Object> stakes;                                       // of a duel: coins go from the loser to the winner
  Ref<Label> textStakePlayer, textStakeOpponent, textMessage;
  std::vector<Ref<Object>> coins;
  float heightWithStakes = 1390, heightWithout = 1172;

  static void Show(bool won) { BaseMenu::Show(identifier, {won}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also "Continue"

 private:
  void ShowGuns(bool isDraw);
  void CountUp(Label* text, int count);
  Routine CRStakes();
  void ShowMessage(int points, int lostStreak);
  Routine CRSounds();
  bool isWin = false, isDraw = false;
};
