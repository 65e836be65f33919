// BallList.cpp: adapts the three kinds of lists.
#include "tools/ballrows/BallList.h"

#include "level/balls/BallStyle.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/ballrows/ListClipboard.h"

namespace {
// ---- What differs between the kinds

FixedBallInfo ToBall(const FixedBallInfo& entry) { return entry; }
// These entries have no color beside their style. Repeating the style as clearStyle lets the
// palette's IconOf find a plain color as an exact match.
FixedBallInfo ToBall(const BallInfo& entry) { return {.style = entry.style, .clearStyle = entry.style}; }
FixedBallInfo ToBall(const TowerBallInfo& entry) { return {.style = entry.style, .clearStyle = entry.style}; }

// An entry of a chain takes over the whole ball. The other two kinds take just the style, so
// painting a cover on them changes nothing.
void PaintEntry(FixedBallInfo& entry, const FixedBallInfo& ball) { entry = ball; }
void PaintEntry(BallInfo& entry, const FixedBallInfo& ball) { entry.style = ball.style; }
void PaintEntry(TowerBallInfo& entry, const FixedBallInfo& ball) { entry.style = ball.style; }

void FillEntry(FixedBallInfo& entry, const EBallConfig* chosen) {
  entry.style = chosen ? chosen->type : BallStyle::Orange;
  entry.clearStyle = chosen ? chosen->clearType : BallStyle::Orange;
}
void FillEntry(BallInfo& entry, const EBallConfig* chosen) {
  entry.style = chosen ? chosen->type : BallStyle::Orange;
  // A path's color also has a count: 1 for a ball chosen in the palette, 0 for the orange default.
  entry.count = chosen ? 1 : 0;
}
void FillEntry(TowerBallInfo& entry, const EBallConfig* chosen) { entry.style = chosen ? chosen->type : BallStyle::Orange; }

// ---- What is the same

template <class T>
class BallListOf : public BallList {
 public:
  // Refers to the level's own vector, so changes reach the level at once. This object must not
  // outlive that vector.
  explicit BallListOf(std::vector<T>& list) : list(list) {}

  int Count() const override { return int(list.size()); }
  FixedBallInfo Get(int position) const override { return Has(position) ? ToBall(list[IndexOf(position)]) : FixedBallInfo(); }
  void Set(int position, const FixedBallInfo& ball) override {
    if (Has(position)) PaintEntry(list[IndexOf(position)], ball);
  }
  void Insert(int position, const EBallConfig* chosen) override {
    T entry;
    FillEntry(entry, chosen);
    // Counts from the end, as position 0 is the last entry. With 5 balls, position 0 appends, 2
    // inserts before index 3, and 5 or more inserts at the front. The position must not be
    // negative.
    list.insert(list.end() - std::min(position, Count()), std::move(entry));
  }
  void Remove(int position) override {
    if (Has(position)) list.erase(list.begin() + std::ptrdiff_t(IndexOf(position)));
  }
  void Clear() override { list.clear(); }

  void Copy() const override { ListClipboard::Copy(list); }
  bool CanPaste() const override { return ListClipboard::Read<T>().has_value(); }
  void Paste() override {
    // Replaces the whole list. If the clipboard has no list of this kind, the old one stays.
    if (auto pasted = ListClipboard::Read<T>()) list = std::move(*pasted);
  }

 private:
  bool Has(int position) const { return position >= 0 && position < Count(); }
  // With 5 entries, position 0 is index 4 and position 4 is index 0. Ask Has first: position 5
  // would wrap around to a huge index.
  size_t IndexOf(int position) const { return list.size() - 1 - size_t(position); }
  std::vector<T>& list;
};

template <class T>
std::unique_ptr<BallList> ListIf(const ValuePlace& place) {
  // The cast below is only valid for exactly this type, so the type is compared before it.
  if (!place || place.type != &TypeOf<std::vector<T>>()) return nullptr;
  return std::make_unique<BallListOf<T>>(*static_cast<std::vector<T>*>(place.value));
}
}  // namespace

std::unique_ptr<BallList> BallList::At(const ValuePlace& place) {
  // A place has one type, so at most one of the three fits. For other types the last call returns
  // nullptr.
  if (auto chain = ListIf<FixedBallInfo>(place)) return chain;
  if (auto colors = ListIf<BallInfo>(place)) return colors;
  return ListIf<TowerBallInfo>(place);
}
