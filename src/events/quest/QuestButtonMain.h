// QuestButtonMain.h: the two ways to the quests: their button on the home, into which the gathered balls fly, and their tag
// above the popups of levels.
#pragma once
#include "menus/eventbase/EventMain.h"
#include "menus/eventbase/HashTags.h"

class Image;

class QuestButtonMain : public EventMain {
  FIELDS(QuestButtonMain)
  Ref<Image> icon, item;

  eDynamicEventType eventType() const override;
  int Gained() const override;
  void OnShown() override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void Awake() override;

 private:
  int lastScore = 0;  // The balls of the present quest, as the button has shown them last.
};

class HashTagsEventQuest : public HashTagsBase {
  FIELDS(HashTagsEventQuest)
  Ref<Image> icon;
  eDynamicEventType eventType() const override;
  void UpdateUI() override;
  void Open() override;
};
