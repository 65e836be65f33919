// The interface: a screen on which nothing happens, and a list that is scrolled.
#include <benchmark/benchmark.h>

#include "Ratio.h"
#include "engine/core/Engine.h"
#include "engine/layouts/Layouts.h"
#include "engine/lists/ListView.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

// Measures what the interface costs in time and in memory requests, on a screen of 300 widgets.
// OpenScreen builds that screen anew for each benchmark, which then runs quiet frames, draws
// without the driver, or scrolls a long list on top. This counter is fed by the replaced operator
// new below. A benchmark reads it before and after its frames and reports the difference, so
// whatever was requested while building stays out.
static size_t allocations = 0;
// Replaces the operator for the whole program, so requests from the engine and the standard
// library count too, not just those of this code. Types with extra alignment go through other
// forms and are not counted.
void* operator new(size_t size) {
  allocations++;
  if (void* made = std::malloc(size)) return made;
  throw std::bad_alloc();
}
// Memory comes from malloc above, so both forms of delete must hand it to free.
void operator delete(void* made) noexcept { std::free(made); }
void operator delete(void* made, size_t) noexcept { std::free(made); }

class BenchList : public Component, public IListSource {
  FIELDS(BenchList)
  Ref<ListView> list;
  Ref<ListRow> row;
  int RowCount(ListView*) override { return 3338; }
  // All rows are equally high, so the rows alone take 3338 * 140 = 467,320 units.
  float RowSize(ListView*, int) override { return 140; }
  ListRow* MakeRow(ListView* of, int index) override {
    // Rows come from the list, with the inactive row of the layout as their model. The text is set
    // on every call, whatever the row showed before.
    auto* made = of->Take<ListRow>(row);
    made->GetInChildren<Label>()->SetText("Player " + std::to_string(index));
    return made;
  }
};
FIELDS_OF(BenchList, list, row)

class BenchWaiter : public Component {
  FIELDS(BenchWaiter)
  void Start() override { StartRoutine(CRWait()); }
  Routine CRWait() {
    // The condition never holds, so the routine is still waiting in every measured frame.
    co_await Until([] { return false; });
  }
};
FIELDS_OF(BenchWaiter)

namespace {
constexpr float FRAME = 1 / 60.0f;

// 300 widgets: 50 rows of a button with five parts, arranged by nested groups that fit their content.
void OpenScreen() {
  // The library may call a benchmark several times to find its number of iterations. Closing
  // everything first keeps the screens from piling up.
  Scene::CloseAll();
  Device::SetFrameSize({108, 192});  // small, so that filling pixels does not hide what the interface costs
  Object::Create("Camera")->Add<Camera>();
  Object* canvas = Object::Create("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<BenchWaiter>();  // somebody always waits for something
  std::string xml = "<VerticalLayout with='SizeFitter' vertical='PreferredSize' size='1000,100'>";
  for (int i = 0; i < 50; i++)
    xml +=
        "<Button with='Image,HorizontalLayout' size='900,36' color='#335577'><Image size='30,30'/><Label text='Player' size='300,36'/>"
        "<Label text='<b>12,000</b>' size='200,36'/><Image size='30,30'/><Image size='30,30'/></Button>";
  Instantiate(Layouts::Parse(xml + "</VerticalLayout>", "UI/Bench"), canvas);
  // Some frames pass before anything is measured, so that first-time work is not taken for the
  // cost of a quiet screen.
  for (int i = 0; i < 5; i++) Engine::Frame(FRAME);
}

void QuietScreenOf300(benchmark::State& state) {
  OpenScreen();
  size_t before = allocations;
  for (auto _ : state) Engine::Frame(FRAME);
  state.counters["allocations"] = double(allocations - before) / double(state.iterations());
}
BENCHMARK(QuietScreenOf300)->Unit(benchmark::kMicrosecond);

// Our own part of drawing. "bareLoops": how many times as long as only placing its corners.
void DrawScreenOf300(benchmark::State& state) {
  OpenScreen();
  Camera::DrawAll();
  Batch::ResetCounted();
  // The first drawing only warms up. The counts are reset after it, so steps and vertices belong
  // to exactly one drawing.
  Camera::DrawAll();
  state.counters["steps"] = Batch::Counted().steps;
  std::vector<Vec2> corners(size_t(Batch::Counted().vertices)), placed(corners.size());
  Batch::LeaveOutDriver(true);
  size_t before = allocations;
  // Allocations are counted here and not in the timed loop, where the growing lists of Ratio would
  // be counted as well.
  for (int i = 0; i < 10; i++) Camera::DrawAll();
  state.counters["allocations"] = double(allocations - before) / 10;
  Ratio drawing;
  Affine place{0.9f, 0.1f, -0.1f, 0.9f, 5, 7};
  for (auto _ : state)
    state.SetIterationTime(drawing.Work([] { Camera::DrawAll(); }, [&] {
      // As many corners as one drawing has vertices, so the ratio does not depend on how much is
      // on the screen.
      for (size_t i = 0; i < corners.size(); i++) placed[i] = place.Apply(corners[i]);
      benchmark::DoNotOptimize(placed.data());
      benchmark::ClobberMemory();
    }));
  Batch::LeaveOutDriver(false);
  state.counters["bareLoops"] = drawing.Value();
}
BENCHMARK(DrawScreenOf300)->Unit(benchmark::kMicrosecond)->UseManualTime();

// Every frame a little further, as under a finger.
void ScrollListOf3338(benchmark::State& state) {
  OpenScreen();
  Object* home = Instantiate(
      Layouts::Parse(
          "<BenchList size='1000,1600'><ListRow name='row' active='false' with='Image'><Image size='90,90'/><Label size='400,60'/><Label text='12' size='90,60'/></ListRow>"
          "<ListView name='list' with='ScrollView' ScrollView.content='content' at='fill'><Object name='content'/></ListView></BenchList>",
          "UI/Bench"),
      Canvas::TopFirst()[0]->object);
  ListView* list = home->Get<BenchList>()->list;
  list->SetSource(home->Get<BenchList>());
  float place = 0;
  for (auto _ : state) {
    // 40 units a frame bring a new row of 140 about every 3.5 frames. At the end fmod wraps the
    // place to the start, which needs a scroll size other than zero.
    list->SetScrollPosition(place = std::fmod(place + 40, list->ScrollSize()));
    Engine::Frame(FRAME);
  }
}
BENCHMARK(ScrollListOf3338)->Unit(benchmark::kMicrosecond);
}  // namespace
