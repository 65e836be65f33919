// The interface: a screen on which nothing happens, and a list that is scrolled.
#include <benchmark/benchmark.h>

#include "engine/core/Engine.h"
#include "engine/data/Layouts.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace {
constexpr float FRAME = 1 / 60.0f;

// 300 widgets: 50 rows of a button with five parts, arranged by nested groups that fit their content.
void OpenScreen() {
  Scene::CloseAll();
  Device::SetFrameSize({108, 192});  // small, so that filling pixels does not hide what the interface costs
  Object::Create("Camera")->Add<Camera>();
  Object* canvas = Object::Create("Canvas");
  canvas->Add<Canvas>();
  std::string xml = "<VerticalLayout with='SizeFitter' vertical='PreferredSize' size='1000,100'>";
  for (int i = 0; i < 50; i++)
    xml += "<Button with='Image,HorizontalLayout' size='900,36' color='#335577'><Image size='30,30'/><Label text='Player' size='300,36'/>"
           "<Label text='<b>12,000</b>' size='200,36'/><Image size='30,30'/><Image size='30,30'/></Button>";
  Instantiate(Layouts::Parse(xml + "</VerticalLayout>", "UI/Bench"), canvas);
  for (int i = 0; i < 5; i++) Engine::Frame(FRAME);
}

void QuietScreenOf300(benchmark::State& state) {
  OpenScreen();
  for (auto _ : state) Engine::Frame(FRAME);
}
BENCHMARK(QuietScreenOf300)->Unit(benchmark::kMicrosecond);

void DrawScreenOf300(benchmark::State& state) {
  OpenScreen();
  Camera::DrawAll();
  for (auto _ : state) Camera::DrawAll();
  Batch::ResetCounted();
  Camera::DrawAll();
  state.counters["steps"] = Batch::Counted().steps;
}
BENCHMARK(DrawScreenOf300)->Unit(benchmark::kMicrosecond);
}  // namespace
