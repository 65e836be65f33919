// EventLavaQuestMain.h: the two ways to the lava quest: its button on the home, and a tag above the popups of levels.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/eventbase/HashTags.h"

class EventLavaQuestMain : public ButtonMainBase {
  FIELDS(EventLavaQuestMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsEventLavaQuest : public HashTagsBase {
  FIELDS(HashTagsEventLavaQuest)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void Open() override;
  void UpdateUI() override;
  void OnEnable() override;
};
