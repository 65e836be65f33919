// EventInstantShowdownOverPopup.h: shows how a match has ended: won, lost or drawn, what each side has collected, and for a
// duel of EventInstantShowdownManager how the coins change hands. Then it leads home.
#pragma once
#include "framework/menus/BaseMenu.h"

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
  float wonBow = 20;        // How far the title is bent on the ribbon for a win.
  Ref<Animator> animPopup;  // Has the states "Win", "Lose" and "Draw".
  Ref<GunPicture> playerGun, opponentGun;
  Ref<Object> textYouWon, textYouLost;
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;          // The names.
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;  // How many things each side has collected.
  Ref<Object> stakes;                                       // The coins of a duel.
  Ref<Label> textStakePlayer, textStakeOpponent, textMessage;
  std::vector<Ref<Object>> coins;                       // They fly from the loser to the winner.
  float heightWithStakes = 1390, heightWithout = 1172;  // Of the popup, with and without the coins.

  static void Show(bool won) { BaseMenu::Show(identifier, {won}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // The button "Continue" calls it, too.

 private:
  enum class eOutcome : int { Won, Draw, Lost };
  struct OutcomeLooks {
    const char *title, *animation;
  };
  static OutcomeLooks Looks(eOutcome outcome);
  void ShowGuns();
  void CountUp(Label* text, int count);
  Routine CRStakes();
  void LetCoinsFly();
  void ShowMessage(int points, int lostStreak);
  Routine CRSounds();
  eOutcome outcome = eOutcome::Lost;
};
