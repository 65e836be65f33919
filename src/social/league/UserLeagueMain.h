// UserLeagueMain.h: the league's button on the home: the player's medal, his place in the race, and what counts in it flies in.
#pragma once
#include "menus/widgets/EventMain.h"

class Image;

class UserLeagueMain : public ScoreMain {
  FIELDS(UserLeagueMain)
  Ref<Image> icon, item;  // the league's medal; what flies in
  Ref<Label> TextRank;

  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  int Score() const override;
  std::string Round() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void OnEnable() override;

 private:
  void ShowRank();
};
