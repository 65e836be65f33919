// DuckRaceMain.h: the two ways to the duck race: its button on the home, and a tag above the popups of levels.
#pragma once
#include "menus/eventbase/EventMain.h"
#include "menus/eventbase/HashTags.h"

class DuckRaceMain : public ScoreMain {
  FIELDS(DuckRaceMain)
  eDynamicEventType eventType() const override;
  int Score() const override;
  std::string Round() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsEventTopRacer : public HashTagsBase {
  FIELDS(HashTagsEventTopRacer)
  eDynamicEventType eventType() const override;
  bool SaysFinished() const override { return true; }
  void UpdateUI() override;
  void Open() override;
};
