// LineShape.cpp: a line is made of cuts across it, from its left side to its right one. Two cuts that follow each other make a
// quad.
#include "engine/render/LineShape.h"

ENUM_NAMES(eLineTexture)

namespace {
class LineBuilder {
 public:
  LineBuilder(Mesh& mesh, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv)
      : mesh(mesh), points(points), style(style), uv(uv) {}

  void Build() {
    const float length = Length();
    if (length <= 0) return;
    picturesPerUnit = style.texture == eLineTexture::Tile ? 1 / std::max(1e-6f, style.tileLength) : 1 / length;

    const LinePoint* former = nullptr;
    for (size_t i = 0; i <= LastIndex(); i++) {
      const LinePoint& point = At(i);
      if (former) distance += (point.position - former->position).Length();
      const Vec2 in = former ? Way(*former, point) : WayIntoFirst();
      const Vec2 out = WayOutOf(i);
      const bool liesOnFormer = former && in == Vec2();  // Then there is no direction from one to the other.
      if (liesOnFormer) continue;
      if (in == Vec2()) AddEnd(point, out, eEnd::First);
      else if (out == Vec2()) AddEnd(point, in, eEnd::Last);
      else AddCorner(point, in, out);
      former = &point;
    }
  }

 private:
  enum class eEnd : uint8_t { First, Last };

  // ---- Points. A closed line ends with its first point.
  const LinePoint& At(size_t i) const { return points[i % points.size()]; }
  size_t LastIndex() const { return style.closed ? points.size() : points.size() - 1; }
  static Vec2 Way(const LinePoint& from, const LinePoint& to) { return (to.position - from.position).Normalized(); }
  static Vec2 LeftOf(Vec2 way) { return {-way.y, way.x}; }

  float Length() const {
    float length = 0;
    for (size_t i = 0; i < LastIndex(); i++) length += (At(i + 1).position - At(i).position).Length();
    return length;
  }

  // None if the line isn't closed.
  Vec2 WayIntoFirst() const { return style.closed ? Way(points.back(), points.front()) : Vec2(); }

  // To the next point that lies elsewhere. None at the end of a line that isn't closed.
  Vec2 WayOutOf(size_t i) const {
    for (size_t next = i + 1; next <= LastIndex(); next++) {
      const Vec2 way = Way(At(i), At(next));
      if (way != Vec2()) return way;
    }
    return style.closed ? Way(At(i), points[1]) : Vec2();
  }

  // ---- Cuts

  struct Cut {
    Vec2 left, right;  // its two ends
    float distance;  // from the start of the line
    float uvLeft = 1, uvRight = 0;  // which height of the picture is seen at the two ends
    float discX = 0.5f;  // without a picture: which column of Batch's disc is seen. Round ends go to its rim.
  };

  void AddCut(const LinePoint& point, const Cut& cut) {
    const Tint tint(point.color);
    // Round ends lie outside of a picture that is seen once.
    const float along = style.texture == eLineTexture::Stretch ? Clamp(cut.distance, 0.0f, 1 / picturesPerUnit) : cut.distance;
    const float x = uv.x + uv.width * (along * picturesPerUnit - style.offset);
    const uint32_t left = mesh.Add(cut.left, {x, uv.y + uv.height * cut.uvLeft}, tint);
    const uint32_t right = mesh.Add(cut.right, {x, uv.y + uv.height * cut.uvRight}, tint);
    if (style.pixel > 0) {
      FadeSide(mesh.vertices[left], point, cut);
      FadeSide(mesh.vertices[right], point, cut);
    }
    const bool hasFormerCut = cutCount > 0;
    if (hasFormerCut) {
      const uint32_t formerLeft = left - 2, formerRight = left - 1;
      mesh.Triangle(formerLeft, formerRight, right);
      mesh.Triangle(formerLeft, right, left);
    }
    cutCount++;
  }

  // Without a picture the line shows a disc of distances from Batch, whose rim fades over one pixel of the screen.
  void FadeSide(Vertex& vertex, const LinePoint& point, const Cut& cut) const {
    const float softness = Clamp01(style.pixel * 2 / std::max(point.width, style.pixel));
    vertex.uv.x = cut.discX;
    vertex.softness = uint8_t(std::max(1.0f, std::sqrt(softness) * 255));
    vertex.edge = uint8_t(softness / 2 * 255);
  }

  // Half a circle, or a straight end. `way` is the line's direction there.
  void AddEnd(const LinePoint& point, Vec2 way, eEnd end) {
    const float half = point.width / 2;
    const Vec2 side = LeftOf(way) * half;
    const int steps = style.roundness / 2;
    if (steps == 0) return AddCut(point, {point.position + side, point.position - side, distance});

    const bool isLast = end == eEnd::Last;
    const float outward = isLast ? 1 : -1;
    for (int i = 0; i <= steps; i++) {
      const float angle = 90.0f * float(isLast ? steps - i : i) / float(steps);
      const Vec2 round = Direction(angle);
      const float howFarOut = round.x, howWide = round.y;
      const Vec2 middle = point.position + way * half * outward * howFarOut;
      AddCut(point, {.left = middle + side * howWide,
                     .right = middle - side * howWide,
                     .distance = distance + outward * howFarOut * point.width / 2,
                     .uvLeft = 0.5f + howWide / 2,
                     .uvRight = 0.5f - howWide / 2,
                     .discX = 0.5f + 0.5f * outward * howFarOut});
    }
  }

  void AddCorner(const LinePoint& point, Vec2 in, Vec2 out) {
    constexpr float NEARLY_STRAIGHT = 0.94f;  // the cosine of 20 degrees
    constexpr float LEAST = 0.25f;  // At sharp turns the point where both sides meet would run away.
    const float half = point.width / 2, cosine = Dot(in, out);
    const Vec2 leftOfIn = LeftOf(in), leftOfOut = LeftOf(out);
    const Vec2 meeting = (leftOfIn + leftOfOut) * (1 / std::max(LEAST, 1 + cosine));
    const bool isSharp = cosine > NEARLY_STRAIGHT || style.roundness == 0;
    if (isSharp) return AddCut(point, {point.position + meeting * half, point.position - meeting * half, distance});

    // The inner side has one point, and the outer side goes round.
    const bool turnsLeft = Cross(in, out) > 0;
    const float turn = DeltaAngle(0, AngleOf(out) - AngleOf(in));
    const int steps = std::max(1, int(std::ceil(float(style.roundness) * std::abs(turn) / 180)));
    const bool isStartOfClosed = style.closed && cutCount == 0;  // The line comes back to this corner, and goes round it then.
    for (int i = isStartOfClosed ? steps : 0; i <= steps; i++) {
      const Vec2 side = Rotate(leftOfIn, turn * float(i) / float(steps));
      if (turnsLeft) AddCut(point, {point.position + meeting * half, point.position - side * half, distance});
      else AddCut(point, {point.position + side * half, point.position - meeting * half, distance});
    }
  }

  Mesh& mesh;
  const std::span<const LinePoint> points;
  const LineStyle& style;
  const Rect& uv;
  float picturesPerUnit = 1;
  float distance = 0;  // from the start of the line to the present point
  int cutCount = 0;
};
}  // namespace

void AddLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv) {
  if (points.size() < 2) return;
  LineBuilder(to, points, style, uv).Build();
}
