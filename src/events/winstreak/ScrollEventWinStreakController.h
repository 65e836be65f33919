// ScrollEventWinStreakController.h: draws the win streak ladder as a giant tree, with the player's balloon beside it. The
// rows stand from the top down, with the indexes of EventWinStreakManager; the last row is the ground.
//
//   ladder->UpdateData();   // The balloon stands where the player has seen it last, and moves to its present place.
//
// The class keeps its own copy of the steps: those of the record may change while the player looks on.
#pragma once
#include "engine/lists/ListView.h"
#include "liveops/tables/EventItemInfo.h"
#include "menus/eventbase/TrackList.h"

class ChestItem;
class EffectParallaxScrolling;
class Label;
class ScrollEventWinStreakController;

// EventWinStreakNoteLevelItem: a sign on the trunk, for each win between two steps.
class EventWinStreakNoteLevelItem : public Component {
  FIELDS(EventWinStreakNoteLevelItem)
  Ref<Label> textNoteLevel;
  Ref<Object> activeNodeObject;  // Its bright look, which covers the dim one.

  void Show(int wins, bool isActive);
};

// EventWinStreakItem: a step with its reward, and the trunk up to the next step.
class EventWinStreakItem : public ListRow {
  FIELDS(EventWinStreakItem)
  static constexpr float NODE = 120;      // The step's height above the lower edge of the row.
  Ref<Object> step, ground, crown;        // Shown only in some rows.
  Ref<EventWinStreakNoteLevelItem> node;  // The sign on the step itself.
  Ref<Object> posNoteLevel;               // Holds the signs above it.
  Ref<EventWinStreakNoteLevelItem> noteLevelPrefab;
  Ref<ChestItem> chestItem;
  Ref<MilestoneSide> reward;
  Ref<Label> textHint;  // Tells how many wins the step needs, after a tap on its chest.

  void Show(const ScrollEventWinStreakController& ladder, int dataIndex);
  void OnClaim();

 private:
  void ShowSigns(int winsToStep, int winsAbove, float balloon);
  void ShowReward(const ScrollEventWinStreakController& ladder, int dataIndex, bool isActive);
  void ShowChest(int dataIndex, int steps, bool isClaimed, bool isReady);
  std::vector<Ref<EventWinStreakNoteLevelItem>> lstNoteLevel;
  std::string content;
  bool isClaimed = false;
};

class ScrollEventWinStreakController : public Component, public IListSource {
  FIELDS(ScrollEventWinStreakController)
  static constexpr float DurationAnim = 1, DelayAnim = 0.45f;  // Seconds, of the balloon's flight.
  Ref<ListView> list;
  Ref<EventWinStreakItem> row;                              // The template.
  Ref<Object> avatarGroup;                                  // The balloon.
  std::vector<Ref<EffectParallaxScrolling>> lstParalallax;  // Layers of the sky.

  void UpdateData();
  // Call this when a step was claimed.
  void UpdateSteps();

  const std::vector<ValueClaimInfo>& Steps() const { return steps; }
  int WinsAbove(int dataIndex) const;    // Wins from this row to the one above; 0 at the top.
  int WinsTo(int dataIndex) const;       // Wins from the ground to this row.
  float Shown() const { return shown; }  // The wins that the balloon has passed, also a part of the next one.

  int RowCount(ListView* list) override;
  float RowSize(ListView* list, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void Refresh();
  void KeepBalloonInFront();
  // The balloon's place after so many wins: a row, and a part of its height, counted from its upper edge.
  struct Spot {
    int row;
    float part;
  };
  Spot SpotOf(float score) const;
  void LookAt(float score);
  void MoveBalloon(float score);
  void SetShown(float wins);
  Routine CRMove(float to);

  std::vector<ValueClaimInfo> steps;
  float shown = 0;
  float balloon = 0;  // Where the balloon is. At the end of its flight it first flies a little too far.
  Tween move;
};
