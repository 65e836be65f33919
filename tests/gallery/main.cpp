// gallery: every widget and effect, to try by hand and to look at.
//
//   gallery [--size 540x960] [--page Text]
//   gallery --shots FOLDER [--size 1080x1920] [--page Text]     pictures of all pages, or of one; needs no screen
#include <cstdio>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/layouts/Layouts.h"
#include "engine/lists/ScrollView.h"
#include "engine/pictures/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/text/GlyphPages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"

// These are names of objects in FRAME below.
FIELDS_OF(Gallery, stage, tabs, tabTemplate)

std::vector<const GalleryPage*>& GalleryPage::All() {
  // Pages enter themselves from constructors of static objects in several files, whose order
  // between files is not fixed. A static inside the function is made at the first call, so the
  // list exists for whichever page comes first.
  static std::vector<const GalleryPage*> all;
  return all;
}

// Keeps the address of the page in the list, so a page must stay where it is for as long as the
// list is used; the pages are static objects for that reason.
GalleryPage::GalleryPage(int order, const char* name, const char* layout, float settle)
    : order(order), name(name), layout(layout), settle(settle) {
  auto& all = All();
  // Looks for the first page with a greater order, which keeps the list sorted: 80 goes between 70
  // and 100. Pages of equal order stay in the order in which they came.
  auto after = std::find_if(all.begin(), all.end(), [order](const GalleryPage* page) { return page->order > order; });
  all.insert(after, this);
}

namespace {
// The stage is 140 lower than the screen and moved up by half of that, which leaves the bottom to
// the strip of tabs. tabTemplate is the first child of tabs and stays there, inactive; Show counts
// on that.
const char* const FRAME = R"(
<Gallery at="fill">
  <Object name="stage" at="fill" pos="0,70" size="0,-140"/>
  <Image at="fillBottom" size="0,140" color="#24123c">
    <ScrollView at="fill" size="-20,0" vertical="false" horizontal="true" with="Image,RectMask" color="#00000000" content="tabs">
      <HorizontalLayout name="tabs" at="0,0,0,1" pivot="0,0.5" with="SizeFitter" horizontal="PreferredSize" spacing="8" childAlignment="MiddleLeft">
        <Button name="tabTemplate" with="Image" sprite="UI/Plate" color="#ffffff" size="230,76" active="false">
          <Label name="label" at="fill" size="-30,0" fontSize="34" minFontSize="18" wrap="false" material="Materials/TextWhite"/>
        </Button>
      </HorizontalLayout>
    </ScrollView>
  </Image>
</Gallery>)";

Gallery* Open() {
  // Comes first, since Camera::Main() is used in the next line.
  Object::Create("Main Camera")->Add<Camera>()->backgroundColor = Color::Hex(0xf3d7a4);
  // Half the height, so the screen is 19.2 units of the world high.
  Camera::Main()->orthographicSize = 9.6f;
  Object* canvas = Object::Create("Canvas");
  auto* scaler = canvas->Add<CanvasScaler>();
  // Wide screens show more at the sides rather than less at the ends.
  Int2 frame = Device::FrameSize();
  // Compares the frame with 9:16 in whole numbers. 540x960 gives 8640 on both sides, so the width
  // decides (0); 1080x1440 gives 17280 against 12960, so the height does (1).
  scaler->match = frame.x * 16 > frame.y * 9 ? 1 : 0;
  canvas->Add<Canvas>();
  return Instantiate(Layouts::Parse(FRAME, "Gallery"), canvas)->Get<Gallery>();
}

// A name that no page has gives 0, the first page, and so does an empty one when --page is left
// out.
int PageOf(const std::string& name) {
  const auto& pages = GalleryPage::All();
  for (size_t i = 0; i < pages.size(); i++)
    if (Text::Same(pages[i]->name, name)) return int(i);
  return 0;
}

bool TakePictures(Gallery* gallery, const std::string& folder, const std::string& only) {
  const auto& pages = GalleryPage::All();
  for (size_t i = 0; i < pages.size(); i++) {
    if (!only.empty() && int(i) != PageOf(only)) continue;
    gallery->Show(int(i));
    // Time goes in fixed steps and does not depend on how fast the machine is. A settle of 0.9
    // makes about 54 frames.
    for (float time = 0; time < pages[i]->settle; time += 1 / 60.0f) Engine::Frame(1 / 60.0f);
    // The first drawing asks for the letters it needs, Finish completes them, and the second
    // drawing has them for the picture.
    Camera::DrawAll();
    GlyphPages::Finish();  // letters that are drawn on demand
    Camera::DrawAll();
    // The first picture that cannot be written ends the run, and main returns 1.
    if (!Device::CaptureTo(folder + "/" + pages[i]->name + ".png")) return false;
  }
  return true;
}
}  // namespace

void Gallery::Awake() {
  const auto& pages = GalleryPage::All();
  for (size_t i = 0; i < pages.size(); i++) {
    Object* tab = Instantiate(tabTemplate.Get(), tabs);
    tab->GetInChildren<Label>(true)->SetText(pages[i]->name);
    // The button calls a method by its name, with the argument as text: the third tab calls Show
    // with "2".
    tab->Get<Button>()->click = {"Show", std::to_string(i)};
    tab->SetActive(true);
  }
}
// Makes Show known by its name, which the clicks of the tabs use.
METHODS_OF(Gallery, Show)

void Gallery::Show(int page) {
  // A second tap on the chosen tab leaves its page as it is, instead of building it anew.
  if (page == shown) return;
  shown = page;
  // Child 0 is the hidden template, so the tab of page 0 is child 1, and so on.
  for (int i = 0; i < tabs->ChildCount(); i++)
    tabs->Child(i)->Get<Image>()->sprite = Atlas::Find(i == page + 1 ? "UI/RowBlue" : "UI/Plate");
  // Positions and sizes of the tabs are read just below and must be up to date by then.
  LayoutNow(tabs);
  // The chosen name comes to the middle.
  auto* strip = tabs->GetInParents<ScrollView>();
  float hidden = tabs->Size().x - strip->object->Size().x, middle = tabs->Child(page + 1)->AnchoredPosition().x;
  // hidden is the width that does not fit into the strip. With tabs 2000 wide, a strip of 1000 and
  // a tab at 900 it is (900 - 500) / 1000 = 0.4. Clamping stops the first and last tabs at the
  // ends; without a hidden part there is nothing to scroll and nothing to divide by.
  if (hidden > 0) strip->SetNormalizedPosition(Clamp01((middle - strip->object->Size().x / 2) / hidden), eAxis::Horizontal);
  while (stage->ChildCount() > 0) DestroyNow(stage->Child(0));
  // The index is not checked here: page must be one of the list. The old page is gone already,
  // since the loop above destroys its objects at once.
  const GalleryPage& shownPage = *GalleryPage::All()[size_t(page)];
  Instantiate(Layouts::Parse(shownPage.layout, shownPage.name), stage);
}

int main(int count, char** arguments) {
  std::string folder, page;
  Int2 size = {540, 960};
  for (int i = 1; i < count; i++) {
    // Each option takes the argument after it as its value. A missing value stays empty and leads
    // to the usage text, as do an unknown option, a size that cannot be read and a side below 1.
    // "540x960" is read as "540,960".
    std::string option = arguments[i], value = i + 1 < count ? arguments[++i] : "";
    if (option == "--shots" && !value.empty()) {
      folder = value;
    } else if (option == "--page" && !value.empty()) {
      page = value;
    } else if (option != "--size" || !FromText(Text::Replace(value, "x", ","), size) || size.x < 1 || size.y < 1) {
      std::fprintf(stderr, "gallery [--size WxH] [--page NAME] [--shots FOLDER]\n");
      return 1;
    }
  }
  // Without a folder the gallery opens a window and runs until it is closed.
  if (folder.empty()) {
    if (!Device::Open(size, "Rollix gallery")) return 1;
    Resources::WatchFiles(true);
    Open()->Show(PageOf(page));
    Engine::Run();
    return 0;
  }
  AudioDevice::UseNone();
  // Has to come before Open, which reads the frame size to scale the canvas.
  Device::SetFrameSize(size);
  if (!Files::MakeFolder(folder)) return 1;
  return TakePictures(Open(), folder, page) ? 0 : 1;
}
