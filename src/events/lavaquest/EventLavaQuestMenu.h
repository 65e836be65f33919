// EventLavaQuestMenu.h: a run of the lava quest: rocks over the lava, and eight of the hundred who cross it. Whenever the player has
// won, those who go on jump to his rock, the others miss it, the rocks behind them fall, and the lava rises.
//
// It shows the run from where he has seen it last. What follows from it is booked already: who leaves in the middle loses the view.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIMenu.h"

class AvatarItem;
class Button;
class ClipPlayer;
class Image;
class Label;
class ParticleSystem;
class TimeBoardItem;
struct EventLavaQuestUser;

// How they jump.
struct ConfigItemLavaQuest {
  FIELDS(ConfigItemLavaQuest)
  float duraitonMove = 0.55f, jumPower = 190;
  Vec2 randomDelay = {0.08f, 0.2f};  // between one and the next
  float fallTime = 0.6f;
};

// A rock, or the shore.
class EventLavaQuestMilestone : public BaseUIComp {
  FIELDS(EventLavaQuestMilestone)
  Ref<ClipPlayer> animation;
  std::vector<Ref<Object>> listPosTarget;  // a place for each, the one in front for the player

  Object* PlaceOf(size_t item) const { return listPosTarget[listPosTarget.size() - 1 - item]; }
  void ResetMilestone(bool isThere);
  void Land();  // somebody does
  void CheckRemoveMilestone();
};

class EventLavaQuestItem : public BaseUIComp {
  FIELDS(EventLavaQuestItem)
  Ref<AvatarItem> avatarItem;

  void UpdateUI(const EventLavaQuestUser& user);
  void SetItemAtPosition(Object* place);  // none: he has fallen before
  // In the air he belongs to `air`.
  Routine CRJump(Ref<Object> air, Ref<Object> place, ConfigItemLavaQuest config, float delay);
  // He touches the rim of the rock, and falls down to the lava.
  Routine CRFall(Ref<Object> air, Vec2 rim, float lavaHeight, ConfigItemLavaQuest config, float delay);
};

// Three pictures tell how it goes.
class EventLavaQuestTutorial : public BaseUIComp {
  FIELDS(EventLavaQuestTutorial)
  Ref<ClipPlayer> animation;
  std::vector<Ref<AvatarItem>> tutorialAvatarItems;  // the player's first
  Ref<Label> text;

  void Begin();
  void OnClickNextStepTutorialButton();

 private:
  void ShowStep();
  int tutorialStepIndex = 0;
};

class EventLavaQuestMenu : public BaseUIMenu {
  FIELDS(EventLavaQuestMenu)
  static constexpr const char* identifier = "EventSpaceQuestMenu";
  std::vector<Ref<EventLavaQuestItem>> listLavaItem;  // the player's first
  std::vector<Ref<EventLavaQuestMilestone>> listMilestoneLava;  // the shore, and seven rocks
  ConfigItemLavaQuest configItem;
  Ref<Object> air;  // before the rocks and behind the lava
  Ref<Object> lava, monster;
  std::vector<Ref<ParticleSystem>> splashes;  // for each item
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textTargetLevelChallenge, textPlayers, textAmount, textHint;
  Ref<Image> crowd;  // as wide as there are players
  Ref<Button> btnTapToContinue;
  Ref<Object> hintInfo;
  Ref<EventLavaQuestTutorial> areaTutorial;
  Ref<Object> opening;  // a curtain, after a level
  Ref<Image> dark;  // on the way home from there

  static void Open();
  // In place of the home, which follows, when a level has changed the run.
  static Task<bool> ShowAfterLevel();
  static void Leave();

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnInfo();
  void OnEnable() override;

 private:
  void OnUpdateLavaQuest();
  void OnEventChanged(eDynamicEventType type, bool isAvailable);
  void Place(int stage);
  void ShowPlayers(int players);
  float LavaHeight(int stage) const;  // in the scene
  Routine CRShow(int from, int to);
  Routine CRMove(int from, int to);
  Routine CRSink(Ref<EventLavaQuestItem> item, int index, Vec2 rim, float height, float delay);
};
