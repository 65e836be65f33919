// Without a graphics card the driver translates each kind of drawing in the frame that first needs it: 20 to 60 ms of work. A kind is
// a program with its textures' formats, its masks and its fades. So each of the first frames, which the loading screen covers,
// draws the next of them on a few unseen pixels. The driver keeps on disk what it has translated: after another start it takes 2 ms.
// And a worker makes the tables that read downloaded pictures.
#include "engine/core/Engine.h"
#include "engine/core/Worker.h"
#include "engine/render/Batch.h"
#include "engine/render/Device.h"
#include "engine/render/Picture.h"
#include "engine/render/Programs.h"
#include "engine/render/Texture.h"

namespace {
enum eHow : int { Mixed = 0, Plain = 1, Masked = 2, Faded = 4, Marks = 8, Unmarks = 16, Fronts = 32 };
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
constexpr int SIDE = 12;

Res<Texture> SampleOf(char textureKind) {
  constexpr int POWER = 16;
  constexpr uint8_t NOTHING[POWER * SIDE * 4] = {};
  if (textureKind == 'l') return Texture::Distances(SIDE, SIDE);
  Res<Texture> sample = Texture::FromPixels(NOTHING, textureKind == 'w' ? POWER : SIDE, SIDE);
  if (textureKind != 'c') sample->SetWrap(eWrap::Repeat);
  return sample;
}

void Prepare(const Kind& kind) {
  std::vector<Res<Texture>> textures;
  for (char each : kind.textures) textures.push_back(SampleOf(each));
  Batch::Begin(Texture::Target(SIDE, SIDE), Affine(), nullptr);
  if (kind.how & Masked) Batch::BeginMask(), Batch::EndMask();
  if (kind.how & Marks) Batch::BeginMask();
  if (kind.how & Unmarks) Batch::BeginMask(true);
  if (kind.how & Fronts) Batch::BeginFront(0.5f);
  if (kind.how & Faded) Batch::PushClip({-1, -1, 2, 2}, 1);
  // So large that the batch gives it a program for plain pictures, unless it has a soft edge, as letters have.
  Mesh& triangle = Batch::Scratch();
  for (Vec2 corner : {Vec2(-1, -1), Vec2(15, -1), Vec2(-1, 15)}) triangle.Add(corner, {}, {});
  triangle.Triangle(0, 1, 2);
  triangle.vertices[0].softness = !(kind.how & Plain);
  for (const Res<Texture>& texture : textures) Batch::Draw(triangle, Affine(), texture.Get());
  Batch::End();
}

void PrepareNext() {
  static size_t next = 0;
  if (!Device::Window()) return;
  static bool isFirst = true;
  if (std::exchange(isFirst, false)) Worker::Run(&Picture::PrepareAstc);
  if (next < std::size(KINDS) && Programs::AreSlow()) Prepare(KINDS[next++]);
}
Engine::Step prepareNext(ePhase::Destroy, &PrepareNext);
}  // namespace
