// ScrollEventWinStreakController.h: the giant tree of the win streak ladder, and the player's balloon beside it. Steps stand from the
// top down, as EventWinStreakManager counts them; the last row is the ground.
//
//   ladder->UpdateData();   // the balloon stands where he has seen it last, and moves to where it is now
//
// It keeps the steps that it shows: the record may become another one while the player looks on.
#pragma once
#include "engine/ui/ListView.h"
#include "liveops/EventItemInfo.h"
#include "menus/widgets/TrackList.h"

class ChestItem;
class EffectParallaxScrolling;
class Label;
class ScrollEventWinStreakController;

// A win between two steps, on the trunk.
class EventWinStreakNoteLevelItem : public Component {
  FIELDS(EventWinStreakNoteLevelItem)
  Ref<Label> textNoteLevel;
  Ref<Object> activeNodeObject;  // its lit look, over the dim one

  void Show(int wins, bool isActive);
};

// A step, and the trunk up to the next one.
class EventWinStreakItem : public ListRow {
  FIELDS(EventWinStreakItem)
  static constexpr float NODE = 120;  // its place above the row's lower edge
  Ref<Object> step, ground, crown;  // what only some rows have
  Ref<EventWinStreakNoteLevelItem> node;  // its own
  Ref<Object> posNoteLevel;  // holds those in between, and is as high as the row
  Ref<EventWinStreakNoteLevelItem> noteLevelPrefab;
  Ref<ChestItem> chestItem;
  Ref<MilestoneSide> reward;
  Ref<Label> textHint;  // how one gets there, when its chest is tapped

  void Show(const ScrollEventWinStreakController& ladder, int dataIndex);
  void OnClaim();

 private:
  void ShowReward(const ScrollEventWinStreakController& ladder, int dataIndex, bool isActive);
  std::vector<Ref<EventWinStreakNoteLevelItem>> lstNoteLevel;
  std::string content;
};

class ScrollEventWinStreakController : public Component, public IListSource {
  FIELDS(ScrollEventWinStreakController)
  static constexpr float DurationAnim = 1, DelayAnim = 0.45f;
  Ref<ListView> list;
  Ref<EventWinStreakItem> row;  // a template
  Ref<Object> avatarGroup;  // the balloon, among the rows
  std::vector<Ref<EffectParallaxScrolling>> lstParalallax;  // the sky; what is higher moves faster

  void UpdateData();
  // One is claimed.
  void UpdateSteps();

  const std::vector<ValueClaimInfo>& Steps() const { return steps; }
  int WinsAbove(int dataIndex) const;  // from its step, or from the ground, to the one above; 0 on top
  int WinsTo(int dataIndex) const;  // from the ground
  float Shown() const { return shown; }  // the wins that the balloon shows

  int RowCount(ListView* list) override;
  float RowSize(ListView* list, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void Refresh();
  void KeepBalloonAbove();
  // Where the balloon is after so many wins: a row, and the part of it from its upper edge.
  struct Spot {
    int row;
    float part;
  };
  Spot SpotOf(float score) const;
  void LookAt(float score);
  void SetShown(float score);
  Routine CRMove(float to);

  std::vector<ValueClaimInfo> steps;
  float shown = 0;  // wins, also between two of them
  Tween move;
};
