#include "engine/render/Mesh.h"

#include "engine/render/Sprite.h"

ENUM_NAMES(eFill)
ENUM_NAMES(eLineTexture)

void Mesh::Quad(const Rect& place, const Rect& uv, Tint tint) {
  uint32_t first = Add(place.Min(), uv.Min(), tint);
  Add({place.Right(), place.y}, {uv.Right(), uv.y}, tint);
  Add(place.Max(), uv.Max(), tint);
  Add({place.x, place.Top()}, {uv.x, uv.Top()}, tint);
  Triangle(first, first + 1, first + 2);
  Triangle(first, first + 2, first + 3);
}

// ---- Sprites

void AddSprite(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint) {
  Vec2 unit = {place.width / sprite.size.x, place.height / sprite.size.y};
  Rect visible{place.x + sprite.margin.x * unit.x, place.y + sprite.margin.y * unit.y, sprite.rect.width * unit.x,
               sprite.rect.height * unit.y};
  to.Quad(visible, sprite.SingleRect(), tint);
}

namespace {
// Where the four cuts of a nine-slice picture lie, along one axis: in the place and in the texture.
struct Cuts {
  float place[4], uv[4];
};

Cuts CutsAlong(float start, float length, float uvStart, float uvLength, float pixels, float low, float high, float unit) {
  float lowSize = low * unit, highSize = high * unit;
  if (lowSize + highSize > length) {
    float shrink = length / (lowSize + highSize);
    lowSize *= shrink;
    highSize *= shrink;
  }
  float texel = uvLength / pixels;
  return {{start, start + lowSize, start + length - highSize, start + length},
          {uvStart, uvStart + low * texel, uvStart + uvLength - high * texel, uvStart + uvLength}};
}

void CutNine(const Sprite& sprite, const Rect& place, float unit, Cuts& x, Cuts& y) {
  Rect uv = sprite.TextureRect();
  x = CutsAlong(place.x, place.width, uv.x, uv.width, sprite.rect.width, sprite.border.x, sprite.border.z, unit);
  y = CutsAlong(place.y, place.height, uv.y, uv.height, sprite.rect.height, sprite.border.y, sprite.border.w, unit);
}

// Repeats one part of a picture over `place`; the last ones are cut.
void Repeat(Mesh& to, const Rect& place, const Rect& uv, Vec2 tile, Tint tint) {
  constexpr float MOST = 128;  // along each axis: beyond it, the picture is stretched
  if (place.width <= 0 || place.height <= 0 || tile.x <= 0 || tile.y <= 0) return;
  tile.x = std::max(tile.x, place.width / MOST);
  tile.y = std::max(tile.y, place.height / MOST);
  for (float y = 0; y < place.height - tile.y * 0.001f; y += tile.y)
    for (float x = 0; x < place.width - tile.x * 0.001f; x += tile.x) {
      float width = std::min(tile.x, place.width - x), height = std::min(tile.y, place.height - y);
      to.Quad({place.x + x, place.y + y, width, height}, {uv.x, uv.y, uv.width * width / tile.x, uv.height * height / tile.y},
              tint);
    }
}
}  // namespace

void AddSliced(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit, bool fillCenter) {
  if (!sprite.HasBorder()) return AddSprite(to, sprite, place, tint);
  Cuts x, y;
  CutNine(sprite, place, unit, x, y);
  uint32_t first = uint32_t(to.vertices.size());
  for (int row = 0; row < 4; row++)
    for (int column = 0; column < 4; column++) to.Add({x.place[column], y.place[row]}, {x.uv[column], y.uv[row]}, tint);
  for (uint32_t row = 0; row < 3; row++)
    for (uint32_t column = 0; column < 3; column++) {
      if (row == 1 && column == 1 && !fillCenter) continue;
      uint32_t corner = first + row * 4 + column;
      to.Triangle(corner, corner + 1, corner + 5);
      to.Triangle(corner, corner + 5, corner + 4);
    }
}

void AddTiled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit) {
  Rect uv = sprite.TextureRect();
  if (!sprite.HasBorder()) {
    Vec2 tile = sprite.size * unit;
    if (sprite.repeats) to.Quad(place, {uv.x, uv.y, uv.width * place.width / tile.x, uv.height * place.height / tile.y}, tint);
    else Repeat(to, place, uv, tile, tint);
    return;
  }
  Cuts x, y;
  CutNine(sprite, place, unit, x, y);
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 3; column++) {
      Rect part{x.place[column], y.place[row], x.place[column + 1] - x.place[column], y.place[row + 1] - y.place[row]};
      Rect partUv{x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]};
      // Corners keep their size; edges repeat along themselves, the middle both ways.
      Vec2 tile{column == 1 ? partUv.width / uv.width * sprite.rect.width * unit : part.width,
                row == 1 ? partUv.height / uv.height * sprite.rect.height * unit : part.height};
      Repeat(to, part, partUv, tile, tint);
    }
}

void AddFilled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, const Fill& fill) {
  size_t first = to.triangles.size();
  AddSprite(to, sprite, place, tint);
  CutFill(to, first, place, fill);
}

// ---- Fills

namespace {
Vertex Between(const Vertex& a, const Vertex& b, float t) {
  Vertex v = a;
  v.position = Lerp(a.position, b.position, t);
  v.uv = Lerp(a.uv, b.uv, t);
  auto mix = [t](uint8_t from, uint8_t to) { return uint8_t(Lerp(from, to, t) + 0.5f); };
  v.tint.r = mix(a.tint.r, b.tint.r);
  v.tint.g = mix(a.tint.g, b.tint.g);
  v.tint.b = mix(a.tint.b, b.tint.b);
  v.tint.a = mix(a.tint.a, b.tint.a);
  return v;
}

// Keeps the side of the line through `point` to which `inward` points.
struct Side {
  Vec2 point, inward;
};

// Adds what lies inside all sides, of triangles first to end of the mesh itself.
void CutTriangles(Mesh& mesh, size_t first, size_t end, std::initializer_list<Side> sides) {
  for (size_t t = first; t < end; t += 3) {
    Vertex shape[8], next[8];
    int count = 3;
    for (int i = 0; i < 3; i++) shape[i] = mesh.vertices[mesh.triangles[t + i]];
    for (const Side& side : sides) {
      int kept = 0;
      for (int i = 0; i < count; i++) {
        const Vertex &a = shape[i], &b = shape[(i + 1) % count];
        float da = Dot(a.position - side.point, side.inward), db = Dot(b.position - side.point, side.inward);
        if (da >= 0) next[kept++] = a;
        if ((da >= 0) != (db >= 0)) next[kept++] = Between(a, b, da / (da - db));
      }
      count = kept;
      std::copy(next, next + kept, shape);
      if (count < 3) break;
    }
    if (count < 3) continue;
    uint32_t corner = uint32_t(mesh.vertices.size());
    mesh.vertices.insert(mesh.vertices.end(), shape, shape + count);
    for (int i = 2; i < count; i++) mesh.Triangle(corner, corner + uint32_t(i) - 1, corner + uint32_t(i));
  }
}
}  // namespace

void CutFill(Mesh& mesh, size_t first, const Rect& place, const Fill& fill) {
  float amount = Clamp01(fill.amount);
  if (amount >= 1) return;
  if (amount <= 0) {
    mesh.triangles.resize(first);
    return;
  }
  size_t end = mesh.triangles.size();
  if (fill.method == eFill::Horizontal || fill.method == eFill::Vertical) {
    bool across = fill.method == eFill::Horizontal, fromEnd = fill.origin == 1;
    float at = fromEnd ? 1 - amount : amount;
    Vec2 point{place.x + place.width * at, place.y + place.height * at};
    Vec2 inward = across ? Vec2(-1, 0) : Vec2(0, -1);
    CutTriangles(mesh, first, end, {{point, fromEnd ? -inward : inward}});
  } else {
    // Angles are those of a square, so that corners lie at 45 degrees whatever the shape of the place. `start` is where a
    // clockwise fill begins, `reach` what a fill of 1 turns through.
    constexpr Vec2 CORNERS[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, SIDES[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
    int origin = fill.origin & 3;
    Vec2 center{0.5f, 0.5f}, half{place.width / 2, place.height / 2};
    float start = -90 - 90.0f * float(origin), reach = 360;
    if (fill.method == eFill::Radial90) {
      center = CORNERS[origin];
      half = {place.width, place.height};
      start = 90 - 90.0f * float(origin);
      reach = 90;
    } else if (fill.method == eFill::Radial180) {
      center = SIDES[origin];
      (origin % 2 ? half.x : half.y) *= 2;
      start = 180 - 90.0f * float(origin);
      reach = 180;
    }
    Vec2 middle{place.x + place.width * center.x, place.y + place.height * center.y};
    if (!fill.clockwise) start -= reach * (1 - amount);
    float turn = reach * amount;
    // The side of the ray at this angle that a clockwise turn enters.
    auto side = [&](float angle, float sign) {
      Vec2 ray = Direction(angle) * half;
      return Side{middle, Vec2(ray.y, -ray.x) * sign};
    };
    // Two half planes cut out a sector of up to half a turn.
    for (float done = 0; done < turn; done += 180) {
      float part = std::min(180.0f, turn - done), from = start - done;
      if (part >= 179.999f) CutTriangles(mesh, first, end, {side(from, 1)});
      else CutTriangles(mesh, first, end, {side(from, 1), side(from - part, -1)});
    }
  }
  mesh.triangles.erase(mesh.triangles.begin() + std::ptrdiff_t(first), mesh.triangles.begin() + std::ptrdiff_t(end));
}

// ---- Lines

namespace {
class LineBuilder {
 public:
  LineBuilder(Mesh& mesh, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv)
      : mesh(mesh), points(points), style(style), uv(uv) {}

  void Build() {
    float length = 0;
    size_t segments = points.size() - (style.closed ? 0 : 1);
    for (size_t i = 0; i < segments; i++) length += (At(i + 1).position - At(i).position).Length();
    if (length <= 0) return;
    along = style.texture == eLineTexture::Tile ? 1 / std::max(1e-6f, style.tileLength) : 1 / length;

    // Points that lie on one another have no direction and are left out.
    const LinePoint* before = nullptr;
    size_t last = style.closed ? points.size() : points.size() - 1;
    for (size_t i = 0; i <= last; i++) {
      const LinePoint& point = At(i);
      if (before) distance += (point.position - before->position).Length();
      Vec2 in = before ? (point.position - before->position).Normalized() : Vec2(), out;
      for (size_t next = i + 1; next <= last && out == Vec2(); next++) out = (At(next).position - point.position).Normalized();
      if (style.closed && !before) in = (point.position - points.back().position).Normalized();
      if (style.closed && out == Vec2()) out = (points[1].position - point.position).Normalized();
      if (before && in == Vec2()) continue;
      if (in == Vec2()) End(point, out, false);
      else if (out == Vec2()) End(point, in, true);
      else Corner(point, in, out);
      before = &point;
    }
  }

 private:
  const LinePoint& At(size_t i) const { return points[i % points.size()]; }
  static Vec2 Left(Vec2 v) { return {-v.y, v.x}; }

  // One cut through the line. `across` says which part of the picture's height lies at left and right.
  void Cut(Vec2 left, Vec2 right, float u, float uvLeft, float uvRight, const LinePoint& point) {
    Tint tint(point.color);
    if (style.texture == eLineTexture::Stretch) u = Clamp(u, 0.0f, 1 / along);  // round ends lie outside the picture
    float x = uv.x + uv.width * (u * along - style.offset);
    uint32_t a = mesh.Add(left, {x, uv.y + uv.height * uvLeft}, tint);
    uint32_t b = mesh.Add(right, {x, uv.y + uv.height * uvRight}, tint);
    if (style.pixel > 0) {
      // No picture: the sides fade over one pixel, by the distance that the batch's own disc has.
      float softness = Clamp01(style.pixel * 2 / std::max(point.width, style.pixel));
      for (uint32_t i : {a, b}) {
        mesh.vertices[i].uv.x = cap;
        mesh.vertices[i].softness = uint8_t(std::max(1.0f, std::sqrt(softness) * 255));
        mesh.vertices[i].edge = uint8_t(softness / 2 * 255);
      }
    }
    if (cuts++ > 0) {
      mesh.Triangle(a - 2, a - 1, b);
      mesh.Triangle(a - 2, b, a);
    }
  }

  void End(const LinePoint& point, Vec2 way, bool last) {
    Vec2 side = Left(way) * (point.width / 2), ahead = way * (point.width / 2) * (last ? 1 : -1);
    int steps = style.roundness / 2;
    if (steps == 0) return Cut(point.position + side, point.position - side, distance, 1, 0, point);
    for (int i = 0; i <= steps; i++) {
      float turn = 90.0f * float(last ? steps - i : i) / float(steps);
      Vec2 round = Direction(turn);  // x: how far ahead, y: how wide
      float u = distance + (last ? 1 : -1) * round.x * point.width / 2;
      cap = 0.5f + (last ? 0.5f : -0.5f) * round.x;
      Vec2 middle = point.position + ahead * round.x;
      Cut(middle + side * round.y, middle - side * round.y, u, 0.5f + round.y / 2, 0.5f - round.y / 2, point);
    }
    cap = 0.5f;
  }

  void Corner(const LinePoint& point, Vec2 in, Vec2 out) {
    float half = point.width / 2, cosine = Dot(in, out);
    Vec2 inSide = Left(in), outSide = Left(out);
    // The point where both sides meet; limited, since it runs away at sharp turns.
    Vec2 meet = (inSide + outSide) * (1 / std::max(0.25f, 1 + cosine));
    if (cosine > 0.94f || style.roundness == 0)
      return Cut(point.position + meet * half, point.position - meet * half, distance, 1, 0, point);
    bool left = Cross(in, out) > 0;
    float turn = AngleOf(out) - AngleOf(in);
    turn = DeltaAngle(0, turn);
    int steps = std::max(1, int(std::ceil(float(style.roundness) * std::abs(turn) / 180)));
    // A closed line begins after its first corner, and ends with it.
    for (int i = style.closed && cuts == 0 ? steps : 0; i <= steps; i++) {
      Vec2 side = Rotate(inSide, turn * float(i) / float(steps));
      if (left) Cut(point.position + meet * half, point.position - side * half, distance, 1, 0, point);
      else Cut(point.position + side * half, point.position - meet * half, distance, 1, 0, point);
    }
  }

  Mesh& mesh;
  std::span<const LinePoint> points;
  const LineStyle& style;
  const Rect& uv;
  float along = 1, distance = 0, cap = 0.5f;
  int cuts = 0;
};
}  // namespace

void AddLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv) {
  if (points.size() < 2) return;
  LineBuilder(to, points, style, uv).Build();
}
