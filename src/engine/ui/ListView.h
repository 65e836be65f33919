// ListView.h: a list of any length that only has the rows that are seen. Stands on the object of a scroll view.
//
//   class Ranking : public Component, public IListSource {
//     int RowCount(ListView*) override { return int(players.size()); }
//     float RowSize(ListView*, int) override { return 140; }
//     ListRow* MakeRow(ListView* list, int index) override {
//       auto* row = list->Take<PlayerRow>(rowTemplate);   // a used one of this kind, or a new one
//       row->Show(players[size_t(index)]);
//       return row;
//     }
//   };
//   list->SetSource(this);
//
// Rows fill the list across and lie in the tree in their order. A list follows another by
// `other->onScrolled.Add(list, &ListView::SetScrollPosition)`, best with its own scroll view switched off.
#pragma once
#include "engine/animation/Tween.h"

class ListView;
class ScrollView;

class ListRow : public Component {
  FIELDS(ListRow)
  int index = -1;
  // Asked of the rows that are seen when their data has changed.
  virtual void Refresh() {}
  // It is no longer seen, and waits to be used again.
  virtual void OnRecycled() {}

 private:
  friend class ListView;
  Handle made;  // the template that it was cloned from
};

class IListSource {
 public:
  virtual ~IListSource() = default;
  virtual int RowCount(ListView* list) = 0;
  virtual float RowSize(ListView* list, int index) = 0;  // along the list
  virtual ListRow* MakeRow(ListView* list, int index) = 0;
};

class ListView : public Component {
  FIELDS(ListView)
  bool horizontal = false;    // rows from left to right, else from the top
  float spacing = 0;
  float paddingBefore = 0, paddingAfter = 0;
  float lookAhead = 0;        // rows this far outside are kept ready
  float stretch = 0;          // by what part rows grow, at most, to fill a view that they would leave partly empty
  Event<ListRow*> onRowShown, onRowHidden;
  Event<float> onScrolled;    // ScrollPosition

  // The component must live as long as the list is used; none empties it.
  template <class T>
  void SetSource(T* to) {
    source = to;
    sourceOwner = to;
    Reload();
  }

  // Asks for everything anew. The place is a part of the whole, 0 the first row.
  void Reload(float place = 0);
  // The same, but the view stays as far from the start: rows that came or went before it move what is seen.
  void ReloadInPlace();
  // Rows have other sizes, or new ones follow the last: those that are seen stay, also under a finger.
  void MeasureAgain();
  // Calls Refresh of the rows that are seen.
  void RefreshVisible();

  // For MakeRow: a row of this kind, switched on.
  template <class T>
  T* Take(const Ref<Object>& row) {
    return static_cast<T*>(TakeRow(row.Get()));
  }
  template <class T>
  T* Take(const Ref<T>& row) {
    return static_cast<T*>(TakeRow(row->object));
  }
  // Makes rows in advance.
  void Prepare(Object* row, int count);

  int RowCount() const { return count; }
  ListRow* RowAt(int index) const;  // none when it is not seen
  int FirstVisible() const;         // -1 when the list is empty
  int LastVisible() const;
  int IndexAt(float position) const;  // of the row at this distance from the start
  float PositionOf(int index) const;
  float SizeOf(int index) const;

  // In units from the start. The largest is the content beyond the view.
  float ScrollPosition() const;
  void SetScrollPosition(float position);
  float ScrollSize() const;
  float ViewSize() const;

  // Brings a row to a place in the view: the part `rowPart` of the row meets the part `viewPart` of the view (0 start, 1
  // end). Takes no time unless it is given some. A finger stops it. `done` is called however it ends.
  void JumpTo(int index, float viewPart = 0, float rowPart = 0, float seconds = 0, eEase ease = eEase::OutCubic,
              Action<> done = {});
  bool Jumping() const { return jump.Running(); }
  ScrollView* Scroll() const;  // the view that it stands on

  void Awake() override;
  void LateUpdate() override;
  void OnRectChange() override;

 private:
  ListRow* TakeRow(Object* row);
  void Measure();
  void ShowRows();
  void Put(ListRow* row);
  void Hide(ListRow* row);
  void HideAll();

  mutable Ref<ScrollView> scroll;
  IListSource* source = nullptr;
  Ref<Component> sourceOwner;
  int count = 0;
  std::vector<float> starts;  // of each row, and the end of the last
  std::vector<Ref<ListRow>> shown, spare;
  Tween jump;
  float shownFrom = -1, shownTo = -1, toldPosition = 0;
};
