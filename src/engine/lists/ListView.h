// ListView.h: a list of any length that has only those rows that are seen. It stands on the object of a scroll view.
//
//   class Ranking : public Component, public IListSource {
//     int RowCount(ListView*) override { return int(players.size()); }
//     float RowSize(ListView*, int) override { return 140; }
//     ListRow* MakeRow(ListView* list, int index) override {
//       auto* row = list->Take<PlayerRow>(rowTemplate);   // one that was used before, or a new one
//       row->Show(players[size_t(index)]);
//       return row;
//     }
//   };
//   list->SetSource(this);
//
// Rows are as wide as the list, and lie in the tree in their order. To let one list follow another, use
// `other->onScrolled.Add(list, &ListView::SetScrollPosition)`, best with its own scroll view switched off.
#pragma once
#include "engine/tweens/Tween.h"

class ListView;
class ScrollView;

class ListRow : public Component {
  FIELDS(ListRow)
  int index = -1;  // in the list; -1 while it is not seen
  // Called for rows that are seen when their data has changed: see ListView::RefreshVisible.
  virtual void Refresh() {}
  // The row is no longer seen, and waits to be used again.
  virtual void OnRecycled() {}

 private:
  friend class ListView;
  Handle rowTemplate;  // from which it was made
};

class IListSource {
 public:
  virtual ~IListSource() = default;
  virtual int RowCount(ListView* list) = 0;
  virtual float RowSize(ListView* list, int index) = 0;  // the height, or the width in a horizontal list
  // Called when a row comes into sight. None leaves its place empty.
  virtual ListRow* MakeRow(ListView* list, int index) = 0;
};

// Where a list scrolls to: this part of the row lies at that part of the view. 0 is the start and 1 the end of each. The list must have
// the row, unless it is empty.
struct RowSpot {
  int row = 0;
  float rowPart = 0;
  float viewPart = 0;
};

// Positions and sizes are in units along the list. Positions count from its start.
class ListView : public Component {
  FIELDS(ListView)
  bool horizontal = false;  // Rows go from the left to the right; else from the top down.
  float spacing = 0;
  float paddingBefore = 0, paddingAfter = 0;
  float lookAhead = 0;  // So far outside of the view, rows are there already.
  float stretch = 0;  // Where a short list would leave the view partly empty, its rows grow by this part at most.
  Event<ListRow*> onRowShown, onRowHidden;
  Event<float> onScrolled;  // with ScrollPosition

  // None empties the list. When the source is gone, the list is empty, too.
  template <class T>
  void SetSource(T* to) {
    source = to;
    sourceOwner = to;
    Reload();
  }

  // Asks the source for everything anew, and scrolls to a part of the whole: 0 is the start, 1 the end.
  void Reload(float place = 0);
  // Asks for everything anew, and stays as far from the start as it was.
  void ReloadInPlace();
  // Rows have other sizes, or new ones follow the last: those that are seen stay, so a finger may hold one meanwhile.
  void MeasureAgain();
  // Calls Refresh of the rows that are seen.
  void RefreshVisible();

  // For MakeRow: a row made from this template, and switched on.
  template <class T>
  T* Take(const Ref<Object>& rowTemplate) {
    return static_cast<T*>(TakeRow(rowTemplate.Get()));
  }
  template <class T>
  T* Take(const Ref<T>& rowTemplate) {
    return static_cast<T*>(TakeRow(rowTemplate->object));
  }
  // Makes rows in advance, so that scrolling needn't.
  void Prepare(Object* rowTemplate, int count);

  int RowCount() const { return count; }
  ListRow* RowAt(int index) const;  // none if it is not seen
  int FirstVisible() const;  // -1 if the list is empty
  int LastVisible() const;
  int IndexAt(float position) const;  // of the row there, or of the nearest one; -1 if the list is empty
  float PositionOf(int index) const;
  float SizeOf(int index) const;

  float ScrollPosition() const;
  void SetScrollPosition(float position);
  float ScrollSize() const;  // the largest position: what the view can't show at once
  float ViewSize() const;

  // Without `seconds` it is there at once. A finger stops it. `done` is called however it ends.
  void JumpTo(const RowSpot& spot, float seconds = 0, eEase ease = eEase::OutCubic, Action<> done = {});
  bool Jumping() const { return jump.Running(); }
  ScrollView* Scroll() const;  // the one on this object

  void Awake() override;
  void LateUpdate() override;
  void OnRectChange() override;

 private:
  float AlongList(Vec2 size) const { return horizontal ? size.x : size.y; }
  // None if it is gone.
  IListSource* Source() const { return sourceOwner ? source : nullptr; }
  void Measure();
  float GrowthToFillView();

  ListRow* TakeRow(Object* rowTemplate);
  ListRow* TakeUnusedRow(const Object* rowTemplate);
  void ShowRows();
  void HideRowsOutside(int first, int last);
  void ShowRow(int index);
  void Place(ListRow* row);
  void Recycle(ListRow* row);
  void HideAll();

  mutable Ref<ScrollView> scroll;
  IListSource* source = nullptr;  // Only Source reads it.
  Ref<Component> sourceOwner;  // the same component, which may be destroyed
  int count = 0;
  std::vector<float> starts;  // the position of each row, and the end of the last one
  std::vector<Ref<ListRow>> shown;  // in their order
  std::vector<Ref<ListRow>> unused;
  Tween jump;

  static constexpr float NOT_SHOWN = -1;
  float shownFrom = NOT_SHOWN, shownTo = NOT_SHOWN;  // the part of the list for which `shown` has the rows
  float toldPosition = 0;
};
