// UserLeagueMain.h: the league's button at home. It shows the medal of the player's league and the place in the race. After a
// level the points that the player has won fly to it.
#pragma once
#include "menus/eventbase/EventMain.h"

class Image;

class UserLeagueMain : public ScoreMain {
  FIELDS(UserLeagueMain)
  Ref<Image> icon, item;  // the medal of the league; what counts in the race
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
