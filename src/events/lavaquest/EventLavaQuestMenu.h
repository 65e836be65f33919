// EventLavaQuestMenu.h: shows a run of the lava quest: the shore, seven rocks in the lava, and eight of the hundred players.
// Whenever the player has won a level, some jump to the next rock together with the player, others miss it, the rocks behind
// them sink, and the lava rises.
//
// The menu begins with what the player has seen last. EventLavaQuestManager has noted everything already: if the player
// leaves in the middle, only the show is lost.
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

// How the players jump. Times are in seconds.
struct ConfigItemLavaQuest {
  FIELDS(ConfigItemLavaQuest)
  float duraitonMove = 0.55f, jumPower = 190;  // A jump's duration and height.
  Vec2 randomDelay = {0.08f, 0.2f};            // Shortest and longest time between two jumps.
  float fallTime = 0.6f;                       // From the rim of the rock down to the lava.
};

// EventLavaQuestMilestone: a rock, or the shore.
class EventLavaQuestMilestone : public BaseUIComp {
  FIELDS(EventLavaQuestMilestone)
  Ref<ClipPlayer> animation;
  std::vector<Ref<Object>> listPosTarget;  // Where the players stand. The last one is in front, and for the player.

  // `item` is the index in EventLavaQuestMenu::listLavaItem, 0 for the player.
  Object* PlaceOf(size_t item) const { return listPosTarget[listPosTarget.size() - 1 - item]; }
  void ResetMilestone(bool isThere);
  void Land();                  // Shakes under a player's landing.
  void CheckRemoveMilestone();  // Sinks, if it is still there.
};

// EventLavaQuestItem: one of the players on the rocks.
class EventLavaQuestItem : public BaseUIComp {
  FIELDS(EventLavaQuestItem)
  Ref<AvatarItem> avatarItem;

  void UpdateUI(const EventLavaQuestUser& user);
  // Stands at this place; nullptr hides a player who has fallen.
  void SetItemAtPosition(Object* place);
  // During a jump or a fall the item is a child of `air`. `delay` is the time before it begins.
  Routine CRJump(Ref<Object> air, Ref<Object> place, ConfigItemLavaQuest config, float delay);
  // Catches the rim of the rock, hangs there, and falls down to the lava. `rim` and `lavaHeight` are positions within `air`.
  Routine CRFall(Ref<Object> air, Vec2 rim, float lavaHeight, ConfigItemLavaQuest config, float delay);
};

// EventLavaQuestTutorial: explains the quest with three moving pictures.
class EventLavaQuestTutorial : public BaseUIComp {
  FIELDS(EventLavaQuestTutorial)
  Ref<ClipPlayer> animation;
  std::vector<Ref<AvatarItem>> tutorialAvatarItems;  // The first one is the player.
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
  std::vector<Ref<EventLavaQuestItem>> listLavaItem;            // The first one is the player.
  std::vector<Ref<EventLavaQuestMilestone>> listMilestoneLava;  // The shore, then the seven rocks.
  ConfigItemLavaQuest configItem;
  Ref<Object> air;  // Stands in front of the rocks and behind the lava.
  Ref<Object> lava, monster;
  std::vector<Ref<ParticleSystem>> splashes;  // One for each item.
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textTargetLevelChallenge, textPlayers, textAmount, textHint;
  Ref<Image> crowd;  // A row of figures, as long as there are players left.
  Ref<Button> btnTapToContinue;
  Ref<Object> hintInfo;
  Ref<EventLavaQuestTutorial> areaTutorial;
  Ref<Object> opening;  // A curtain that opens when the menu comes after a level.
  Ref<Image> dark;      // Covers the menu while it leads home from there.

  static void Open();
  // After a level that has changed the run the menu comes before the home. False if there is nothing to show.
  static Task<bool> ShowAfterLevel();
  // Closes the menu, and forgets a run that has ended with a fall.
  static void Leave();

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnInfo();
  void OnEnable() override;

 private:
  void OnUpdateLavaQuest();
  void OnEventChanged(eDynamicEventType type, bool isAvailable);
  void Place(int stage);          // Shows everything as it was when the player stood on this rock.
  void ShowPlayers(int players);  // How many of the hundred still stand.
  float LavaHeight(int stage) const;
  Routine CRShow(int from, int to);
  Routine CRMove(int from, int to);
  Routine CREverybodyJumps(int from, int to);
  // Where the item catches the rim of the rock `to`, as a position within `air`.
  Vec2 RimOf(int from, int to, int index) const;
  // `index` is that of the item.
  Routine CRSink(int index, Vec2 rim, float height, float delay);

  bool isAfterLevel = false;  // There is nothing behind this menu: it leads home.
  bool isOverHome = false;    // Neither: a tag above the popup of a level has opened it.
};
