// WarmUp.cpp: prepares drawing while the loading screen covers the game.
//
// Without a graphics chip the driver translates each kind of drawing in the frame that first needs it, which takes 20 to 60
// ms. A kind is a program with the formats of its textures, its masks and its fades. So each of the first frames draws one
// more kind on a few pixels that nobody sees. The driver keeps on disk what it has translated: after another start a kind
// takes 2 ms.
#include "engine/core/Engine.h"
#include "engine/pictures/Astc.h"
#include "engine/render/Batch.h"
#include "engine/routines/Worker.h"
#include "engine/screen/Device.h"
#include "engine/text/DistanceTexture.h"

namespace {
enum eHow : int {
  Mixed = 0,  // by a program that can do everything
  Plain = 1,  // by the simple program
  Masked = 2,  // inside a mask
  Faded = 4,  // near the edge of a clip
  Marks = 8,  // into a mask that shows its inside
  Unmarks = 16,  // into a mask that shows its outside
  Fronts = 32,  // from the front to the back
};
struct Kind {
  std::string_view textures;  // c: a picture, p: an endless one, w: one whose width is a power of two, l: letters
  int how = Mixed;
};
constexpr Kind KINDS[] = {
    {"cc"},
    {"lc"},
    {"cl"},
    {"c"},
    {"l"},
    {"w"},
    {"wc"},
    {"cw"},
    {"p"},
    {"pp"},
    {"ll"},
    {"lp"},
    {"pl"},
    {"c", Plain},
    {"p", Plain},
    {"w", Plain},
    {"l", Plain},
    {"c", Plain | Masked},
    {"p", Plain | Masked},
    {"w", Plain | Masked},
    {"cc", Masked},
    {"c", Plain | Unmarks},
    {"c", Plain | Marks},
    {"c", Unmarks},
    {"c", Fronts},
    {"c", Plain | Faded},
    {"p", Plain | Faded},
    {"c", Faded},
    {"l", Faded},
    {"cc", Faded},
    {"lc", Faded},
    {"cl", Faded},
};
constexpr int SIDE = 12;  // of the textures and the target, in pixels

Res<Texture> SampleOf(char textureKind) {
  constexpr int POWER_OF_TWO = 16;
  static constexpr uint8_t TRANSPARENT[POWER_OF_TWO * SIDE * 4] = {};
  if (textureKind == 'l') return Res<Texture>(std::make_shared<DistanceTexture>(SIDE, SIDE));
  Res<Texture> sample = Texture::FromPixels(TRANSPARENT, textureKind == 'w' ? POWER_OF_TWO : SIDE, SIDE);
  if (textureKind != 'c') sample->SetWrap(eWrap::Repeat);
  return sample;
}

void DrawUnseen(const Kind& kind) {
  std::vector<Res<Texture>> textures;
  for (char each : kind.textures) textures.push_back(SampleOf(each));
  Batch::Begin(Texture::Target(SIDE, SIDE), Affine(), nullptr);
  if (kind.how & Masked) {
    Batch::BeginMask();
    Batch::EndMask();
  }
  if (kind.how & Marks) Batch::BeginMask(Batch::eMask::ShowsInside);
  if (kind.how & Unmarks) Batch::BeginMask(Batch::eMask::ShowsOutside);
  if (kind.how & Fronts) Batch::BeginFront();
  std::optional<Batch::Clip> clip;
  if (kind.how & Faded) clip.emplace(Rect{-1, -1, 2, 2}, Batch::SoftEdges{.below = 1});
  // It is so large that the batch takes the simple program, unless it has a soft edge, as letters have.
  Mesh& triangle = Batch::Scratch();
  for (Vec2 corner : {Vec2(-1, -1), Vec2(15, -1), Vec2(-1, 15)}) triangle.Add(corner, {}, {});
  triangle.Triangle(0, 1, 2);
  const bool hasSoftEdge = !(kind.how & Plain);
  triangle.vertices[0].softness = hasSoftEdge ? 1 : 0;
  for (const Res<Texture>& texture : textures) Batch::Draw(triangle, Affine(), texture.Get());
  Batch::End();
}

void PrepareInFirstFrames() {
  static size_t next = 0;
  static bool isFirstFrame = true;
  if (!Device::IsWindowSeen()) return;
  if (isFirstFrame) Worker::Run(&Astc::Prepare);  // for the pictures that are downloaded
  isFirstFrame = false;
  if (next == std::size(KINDS) || !Device::IsDrawnByProcessor()) return;
  DrawUnseen(KINDS[next]);
  next++;
}
Engine::Step prepareInFirstFrames(ePhase::Destroy, &PrepareInFirstFrames);
}  // namespace
