/*
 * Checks where row, column and grid layouts put their children and how large fitters make their
 * objects. Each test builds a small tree, lets a frame or LayoutNow arrange it, and compares sizes
 * or the corners that Corner works out. Expected numbers follow from padding, spacing and the
 * children's sizes, so changing one of those means working out the rest again.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/ui/GridLayout.h"
#include "support/Errors.h"

static Object* AddBox(Object* parent, Vec2 size) {
  Object* box = Object::CreateRect("Box", parent);
  box->SetSize(size);
  return box;
}
// Left and top edges, measured from the parent's upper left corner.
static Vec2 Corner(const Object* box) {
  // Both rects are measured from their own object's pivot with y growing upwards, so the pivots
  // cancel out and y is turned round to count down from the top.
  Rect inner = box->LocalRect(), outer = box->Parent()->LocalRect();
  Vec3 at = box->LocalPosition();
  return {at.x + inner.x - outer.x, outer.Top() - at.y - inner.Top()};
}

TEST(Layout, SharesRoomAndKeepsHandsOffWhatHasNotChanged) {
  Object* row = Object::CreateRect("Row", nullptr);
  row->SetSize({500, 100});
  auto* layout = row->Add<HorizontalLayout>();
  layout->padding = {10, 0, 10, 0};
  layout->spacing = 20;
  layout->childAlignment = eAlign::MiddleCenter;
  Object* first = AddBox(row, {100, 50});
  Object* second = AddBox(row, {60, 40});
  Engine::Frame(0.1f);
  // The children and the gap take 100 + 20 + 60 = 180 of the 480 inside the padding. Half of the
  // remaining 300, plus 10 of padding, is 160.
  EXPECT_EQ(Corner(first), Vec2(160, 25));
  EXPECT_EQ(Corner(second), Vec2(280, 30));

  first->SetAnchoredPosition({0, 0});  // moved by hand: it stays until something changes
  Engine::Frame(0.1f);
  EXPECT_EQ(first->AnchoredPosition(), Vec2(0, 0));
  second->SetActive(false);
  Engine::Frame(0.1f);
  // A hidden child takes neither room nor spacing: (480 - 100) / 2 + 10 = 200.
  EXPECT_EQ(Corner(first), Vec2(200, 25));

  second->SetActive(true);
  layout->controlWidth = true;
  first->Add<LayoutElement>()->preferredWidth = 100;
  auto* wide = second->Add<LayoutElement>();
  wide->minWidth = 50;
  wide->flexibleWidth = 1;
  LayoutNow(row);
  EXPECT_EQ(first->Size().x, 100);
  // The first gets its preferred 100, and the flexible one takes the remaining 360, far above its
  // minimum.
  EXPECT_EQ(second->Size().x, 500 - 20 - 20 - 100);
}

TEST(Layout, NewWidgetsStandInTheMiddleWhateverThePivot) {
  Object* parent = Object::CreateRect("Parent", nullptr);
  parent->SetSize({200, 100});
  parent->SetPivot({0, 1});
  Object* child = AddBox(parent, {50, 50});
  EXPECT_EQ(Corner(child), Vec2(75, 25));
}

TEST(Layout, ColumnFitsItsRows) {
  Object* column = Object::CreateRect("Column", nullptr);
  column->Add<VerticalLayout>()->spacing = 10;
  column->Add<SizeFitter>()->vertical = eFit::PreferredSize;
  // A width of 250 holds exactly three cells, 3 * 80 + 2 * 5. Seven cells then need three rows,
  // and the column's height depends on that result.
  Object* grid = AddBox(column, {250, 10});
  auto* cells = grid->Add<GridLayout>();
  cells->cellSize = {80, 40};
  cells->spacing = {5, 5};
  grid->Add<SizeFitter>()->vertical = eFit::PreferredSize;
  for (int i = 0; i < 7; i++) AddBox(grid, {1, 1});
  AddBox(column, {100, 30});
  Engine::Frame(0.1f);  // one is enough: nobody sees it jump
  EXPECT_EQ(grid->Size().y, 3 * 45 - 5);
  // Child 4 is the second cell of the second row, one cell and one gap from either edge.
  EXPECT_EQ(Corner(grid->Child(4)), Vec2(85, 45));
  EXPECT_EQ(column->Size().y, 130 + 10 + 30);
}

struct Unmeasurable : Component, ILayoutSize {
  FIELDS(Unmeasurable)
  float PreferredSize(eAxis) const override { throw std::runtime_error("no picture yet"); }
};
FIELDS_OF(Unmeasurable)

TEST(Layout, OneBadWidgetHarmsNoOther) {
  ExpectError("no picture yet");
  Object *row = Object::CreateRect("Row", nullptr), *later = Object::CreateRect("Later", nullptr);
  for (Object* line : {row, later}) {
    line->SetSize({300, 100});
    line->Add<HorizontalLayout>()->controlWidth = true;
  }
  AddBox(row, {50, 50})->Add<Unmeasurable>();
  // One neighbour shares the row with the widget that throws, the other stands in a row of its
  // own, and both must still get their 80.
  Object *beside = AddBox(row, {50, 50}), *box = AddBox(later, {50, 50});
  for (Object* each : {beside, box}) each->Add<LayoutElement>()->preferredWidth = 80;
  Engine::Frame(0.1f);
  EXPECT_EQ(beside->Size().x, 80);
  EXPECT_EQ(box->Size().x, 80);
  DestroyNow(row);
  DestroyNow(later);
}
