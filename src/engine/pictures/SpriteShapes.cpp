#include "engine/pictures/SpriteShapes.h"

#include "engine/pictures/Sprite.h"

ENUM_NAMES(eFill)

void AddSprite(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint) {
  const Vec2 unit = {place.width / sprite.size.x, place.height / sprite.size.y};
  const Rect visible{place.x + sprite.margin.x * unit.x, place.y + sprite.margin.y * unit.y, sprite.rect.width * unit.x,
                     sprite.rect.height * unit.y};
  to.Quad(visible, sprite.SingleRect(), tint);
}

// ---- Borders that keep their size

namespace {
// A sprite with borders has three parts along each axis. These are their four ends, in the place and in the texture.
struct Cuts {
  float place[4], uv[4];
};

// One axis of a rectangle, of its part of the texture, and of the sprite's borders, which are in pixels.
struct Axis {
  float start, length;
  float uvStart, uvLength;
  float pixels, lowBorder, highBorder;
};

Cuts CutAxis(const Axis& axis, float unit) {
  float low = axis.lowBorder * unit, high = axis.highBorder * unit;
  if (low + high > axis.length) {
    const float shrink = axis.length / (low + high);
    low *= shrink;
    high *= shrink;
  }
  const float texel = axis.uvLength / axis.pixels;
  return {{axis.start, axis.start + low, axis.start + axis.length - high, axis.start + axis.length},
          {axis.uvStart, axis.uvStart + axis.lowBorder * texel, axis.uvStart + axis.uvLength - axis.highBorder * texel,
           axis.uvStart + axis.uvLength}};
}

struct NineParts {
  Cuts x, y;
};

NineParts CutIntoNine(const Sprite& sprite, const Rect& place, float unit) {
  const Rect uv = sprite.TextureRect();
  const Vec4& border = sprite.border;
  return {CutAxis({place.x, place.width, uv.x, uv.width, sprite.rect.width, border.x, border.z}, unit),
          CutAxis({place.y, place.height, uv.y, uv.height, sprite.rect.height, border.y, border.w}, unit)};
}
}  // namespace

void AddSliced(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit, eCenter center) {
  if (!sprite.HasBorder()) return AddSprite(to, sprite, place, tint);
  const auto [x, y] = CutIntoNine(sprite, place, unit);
  const uint32_t first = uint32_t(to.vertices.size());
  for (int row = 0; row < 4; row++)
    for (int column = 0; column < 4; column++) to.Add({x.place[column], y.place[row]}, {x.uv[column], y.uv[row]}, tint);
  for (uint32_t row = 0; row < 3; row++)
    for (uint32_t column = 0; column < 3; column++) {
      const bool isCenter = row == 1 && column == 1;
      if (isCenter && center == eCenter::Empty) continue;
      const uint32_t lowerLeft = first + row * 4 + column, upperLeft = lowerLeft + 4;
      to.Triangle(lowerLeft, lowerLeft + 1, upperLeft + 1);
      to.Triangle(lowerLeft, upperLeft + 1, upperLeft);
    }
}

// ---- Repeated pictures

// Covers `place` with copies of one part of a texture, each as large as `tile`. The last ones are cut off.
static void AddCopies(Mesh& to, const Rect& place, const Rect& uv, Vec2 tile, Tint tint) {
  constexpr float MOST_COPIES = 128;  // along each axis. For more, the picture is stretched.
  constexpr float ROUNDING = 0.001f;  // of a tile: a rest that is smaller is none
  if (place.width <= 0 || place.height <= 0 || tile.x <= 0 || tile.y <= 0) return;
  tile.x = std::max(tile.x, place.width / MOST_COPIES);
  tile.y = std::max(tile.y, place.height / MOST_COPIES);
  for (float y = 0; y < place.height - tile.y * ROUNDING; y += tile.y)
    for (float x = 0; x < place.width - tile.x * ROUNDING; x += tile.x) {
      const float width = std::min(tile.x, place.width - x), height = std::min(tile.y, place.height - y);
      const Rect shown{uv.x, uv.y, uv.width * width / tile.x, uv.height * height / tile.y};
      to.Quad({place.x + x, place.y + y, width, height}, shown, tint);
    }
}

void AddTiled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit) {
  const Rect uv = sprite.TextureRect();
  if (!sprite.HasBorder()) {
    const Vec2 tile = sprite.size * unit;
    if (!sprite.repeats) return AddCopies(to, place, uv, tile, tint);
    // The texture repeats by itself.
    return to.Quad(place, {uv.x, uv.y, uv.width * place.width / tile.x, uv.height * place.height / tile.y}, tint);
  }
  const auto [x, y] = CutIntoNine(sprite, place, unit);
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 3; column++) {
      const Rect part{x.place[column], y.place[row], x.place[column + 1] - x.place[column], y.place[row + 1] - y.place[row]};
      const Rect partUv{x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]};
      // Corners keep their size. Edges repeat along themselves, and the middle both ways.
      const Vec2 tile{column == 1 ? partUv.width / uv.width * sprite.rect.width * unit : part.width,
                      row == 1 ? partUv.height / uv.height * sprite.rect.height * unit : part.height};
      AddCopies(to, part, partUv, tile, tint);
    }
}

// ---- Pictures that are partly filled

namespace {
// A line through `point`. What lies on the side to which `inward` points is kept.
struct CutLine {
  Vec2 point, inward;
  float DistanceOf(const Vertex& vertex) const { return Dot(vertex.position - point, inward); }
};

// The vertex at `part` of the way from `a` to `b`.
Vertex Between(const Vertex& a, const Vertex& b, float part) {
  auto mix = [part](uint8_t from, uint8_t to) { return uint8_t(Lerp(from, to, part) + 0.5f); };
  Vertex vertex = a;
  vertex.position = Lerp(a.position, b.position, part);
  vertex.uv = Lerp(a.uv, b.uv, part);
  vertex.tint = {mix(a.tint.r, b.tint.r), mix(a.tint.g, b.tint.g), mix(a.tint.b, b.tint.b), mix(a.tint.a, b.tint.a)};
  return vertex;
}

// A triangle from which corners may have been cut off. Each cut adds one corner at most.
struct CutShape {
  Vertex corners[8];
  int count = 0;

  void Cut(const CutLine& line) {
    CutShape rest;
    for (int i = 0; i < count; i++) {
      const Vertex &corner = corners[i], &next = corners[(i + 1) % count];
      const float distance = line.DistanceOf(corner), nextDistance = line.DistanceOf(next);
      const bool isKept = distance >= 0, isNextKept = nextDistance >= 0;
      if (isKept) rest.corners[rest.count++] = corner;
      if (isKept != isNextKept) rest.corners[rest.count++] = Between(corner, next, distance / (distance - nextDistance));
    }
    *this = rest;
  }
};

// Adds what lies inside of all lines, of the mesh's triangles from `first` to `end`. Those stay as they are.
void AddInside(Mesh& mesh, size_t first, size_t end, std::initializer_list<CutLine> lines) {
  for (size_t triangle = first; triangle < end; triangle += 3) {
    CutShape shape;
    for (size_t i = 0; i < 3; i++) shape.corners[shape.count++] = mesh.vertices[mesh.triangles[triangle + i]];
    for (const CutLine& line : lines)
      if (shape.count >= 3) shape.Cut(line);
    if (shape.count < 3) continue;
    const uint32_t corner = uint32_t(mesh.vertices.size());
    mesh.vertices.insert(mesh.vertices.end(), shape.corners, shape.corners + shape.count);
    for (uint32_t i = 2; i < uint32_t(shape.count); i++) mesh.Triangle(corner, corner + i - 1, corner + i);
  }
}

void AddStraightFill(Mesh& mesh, size_t first, size_t end, const Rect& place, const Fill& fill) {
  const bool isFromEnd = fill.origin == 1;
  const float amount = isFromEnd ? 1 - fill.amount : fill.amount;
  const Vec2 point{place.x + place.width * amount, place.y + place.height * amount};
  const Vec2 toStart = fill.method == eFill::Horizontal ? Vec2(-1, 0) : Vec2(0, -1);
  AddInside(mesh, first, end, {{point, isFromEnd ? -toStart : toStart}});
}

// The hand of a clock that fills a rectangle. Its angles are those of a square, so that corners lie at 45 degrees whatever
// the shape.
struct Hand {
  Vec2 center;  // from 0 to 1 of the rectangle
  Vec2 halfSize;  // of the square whose middle is the center, in the rectangle's measures
  float start;  // the angle at which a clockwise fill begins
  float fullTurn;  // what a fill of 1 turns through, in degrees
};

Hand HandOf(const Rect& place, const Fill& fill) {
  constexpr Vec2 CORNERS[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, SIDES[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
  const int origin = fill.origin & 3;
  const float startAtOrigin = -90.0f * float(origin);
  if (fill.method == eFill::Radial90) return {CORNERS[origin], {place.width, place.height}, startAtOrigin + 90, 90};
  if (fill.method == eFill::Radial180) {
    const bool isAtLeftOrRight = origin % 2 == 1;
    const Vec2 half = isAtLeftOrRight ? Vec2(place.width, place.height / 2) : Vec2(place.width / 2, place.height);
    return {SIDES[origin], half, startAtOrigin + 180, 180};
  }
  return {{0.5f, 0.5f}, {place.width / 2, place.height / 2}, startAtOrigin - 90, 360};
}

void AddRadialFill(Mesh& mesh, size_t first, size_t end, const Rect& place, const Fill& fill) {
  const Hand hand = HandOf(place, fill);
  const Vec2 middle{place.x + place.width * hand.center.x, place.y + place.height * hand.center.y};
  const float turn = hand.fullTurn * fill.amount;
  const float start = fill.clockwise ? hand.start : hand.start - hand.fullTurn * (1 - fill.amount);

  // The line along the hand at this angle. A clockwise turn comes to the side that is kept, or leaves it.
  enum eHandSide { Enters = 1, Leaves = -1 };
  auto along = [&](float angle, eHandSide side) {
    const Vec2 ray = Direction(angle) * hand.halfSize;
    return CutLine{middle, Vec2(ray.y, -ray.x) * float(side)};
  };
  // Two lines cut out a sector of up to half a turn, so a larger one is made of two.
  constexpr float HALF_TURN = 180, NEARLY_HALF_TURN = 179.999f;
  for (float done = 0; done < turn; done += HALF_TURN) {
    const float part = std::min(HALF_TURN, turn - done), from = start - done;
    if (part >= NEARLY_HALF_TURN) AddInside(mesh, first, end, {along(from, Enters)});
    else AddInside(mesh, first, end, {along(from, Enters), along(from - part, Leaves)});
  }
}
}  // namespace

void CutFill(Mesh& mesh, size_t firstIndex, const Rect& place, const Fill& wanted) {
  Fill fill = wanted;
  fill.amount = Clamp01(fill.amount);
  if (fill.amount >= 1) return;
  if (fill.amount <= 0) return mesh.triangles.resize(firstIndex);

  const size_t end = mesh.triangles.size();
  const bool isStraight = fill.method == eFill::Horizontal || fill.method == eFill::Vertical;
  if (isStraight) AddStraightFill(mesh, firstIndex, end, place, fill);
  else AddRadialFill(mesh, firstIndex, end, place, fill);
  mesh.triangles.erase(mesh.triangles.begin() + ptrdiff_t(firstIndex), mesh.triangles.begin() + ptrdiff_t(end));
}
