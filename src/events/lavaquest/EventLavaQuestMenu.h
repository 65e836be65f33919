// EventLavaQuestMenu.h: shows a run of the lava quest: the shore, seven rocks in the lava, and eight of the hundred players.
// Whenever the player has won a level, some jump to the next rock together with the player, others miss it, the rocks behind
// them sink, and the lava rises.
//
// The menu begins with what the player has seen last. EventLavaQuestManager has noted everything already: if the player
// leaves in the middle, only the show is lost.
#pragma once
#include "config/LiveOpsEnums.h"
#include "events/lavaquest/LavaQuestRocks.h"
#include "framework/menus/BaseUIMenu.h"

class Button;
class EventLavaQuestTutorial;
class Image;
class Label;
class ParticleSystem;
class TimeBoardItem;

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
