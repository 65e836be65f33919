// LineShape.cpp: a line is made of cuts across it, from its left side to its right one. Two cuts that follow each other make
// a quad.
#include "engine/render/LineShape.h"

#include <optional>

#include "engine/render/SoftDisc.h"

ENUM_NAMES(eLineTexture)

namespace {
Vec2 Way(const LinePoint& from, const LinePoint& to) { return (to.position - from.position).Normalized(); }
Vec2 LeftOf(Vec2 way) { return {-way.y, way.x}; }

// The same line without points that lie on the one before, since there is no direction from one to the other. The list is
// valid until the next call.
std::span<const LinePoint> WithoutRepeated(std::span<const LinePoint> points, const LineStyle& style) {
  static std::vector<LinePoint> apart;  // keeps its memory
  apart.clear();
  for (const LinePoint& point : points)
    if (apart.empty() || Way(apart.back(), point) != Vec2()) apart.push_back(point);
  while (style.closed && apart.size() > 1 && Way(apart.back(), apart.front()) == Vec2()) apart.pop_back();
  return apart;
}

class LineBuilder {
 public:
  // With `pixel`, the size of one, the line has plain colors.
  LineBuilder(Mesh& mesh, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv, std::optional<float> pixel)
      : mesh(mesh), points(WithoutRepeated(points, style)), style(style), uv(uv), pixel(pixel) {}

  void Build() {
    if (points.size() < 2) return;
    picturesPerUnit = 1 / (style.texture == eLineTexture::Tile ? std::max(1e-6f, style.tileLength) : Length());
    for (size_t i = 0; i <= LastIndex(); i++) {
      const LinePoint& point = At(i);
      if (i > 0) distance += (point.position - Former(i).position).Length();
      const bool isFirst = i == 0 && !style.closed, isLast = i == LastIndex() && !style.closed;
      if (isFirst) AddEnd(point, Way(point, At(i + 1)), eEnd::First);
      else if (isLast) AddEnd(point, Way(Former(i), point), eEnd::Last);
      else AddCorner(point, Way(Former(i), point), Way(point, At(i + 1)));
    }
  }

 private:
  enum class eEnd : uint8_t { First, Last };

  // ---- Points. A closed line ends with its first point.
  const LinePoint& At(size_t i) const { return points[i % points.size()]; }
  const LinePoint& Former(size_t i) const { return At(i + points.size() - 1); }
  size_t LastIndex() const { return style.closed ? points.size() : points.size() - 1; }
  float Length() const {
    float length = 0;
    for (size_t i = 0; i < LastIndex(); i++) length += (At(i + 1).position - At(i).position).Length();
    return length;
  }

  // ---- Cuts

  struct Cut {
    Vec2 left, right;  // its two ends
    float distance;  // from the start of the line
    float heightLeft = 1, heightRight = 0;  // which height of the picture is seen at the two ends
    float discX = 0.5f;  // without a picture: which column of SoftDisc is seen. Round ends go to its rim.
  };

  void AddCut(const LinePoint& point, const Cut& cut) {
    const uint32_t left = AddSide(cut.left, cut.heightLeft, point, cut);
    const uint32_t right = AddSide(cut.right, cut.heightRight, point, cut);
    const bool hasFormerCut = cutCount > 0;
    if (hasFormerCut) {
      const uint32_t formerLeft = left - 2, formerRight = left - 1;
      mesh.Triangle(formerLeft, formerRight, right);
      mesh.Triangle(formerLeft, right, left);
    }
    cutCount++;
  }

  uint32_t AddSide(Vec2 position, float height, const LinePoint& point, const Cut& cut) {
    const Tint tint(point.color);
    if (pixel) {
      const uint32_t side = mesh.Add(position, {cut.discX, height}, tint);
      SoftDisc::SharpenRim(mesh.vertices[side], Clamp01(*pixel * 2 / std::max(point.width, *pixel)));
      return side;
    }
    // Round ends lie outside of a picture that is seen once.
    const float along = style.texture == eLineTexture::Stretch ? Clamp(cut.distance, 0.0f, 1 / picturesPerUnit) : cut.distance;
    const float x = uv.x + uv.width * (along * picturesPerUnit - style.offset);
    return mesh.Add(position, {x, uv.y + uv.height * height}, tint);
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
                     .heightLeft = 0.5f + howWide / 2,
                     .heightRight = 0.5f - howWide / 2,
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
  const Rect uv;
  const std::optional<float> pixel;
  float picturesPerUnit = 1;
  float distance = 0;  // from the start of the line to the present point
  int cutCount = 0;
};
}  // namespace

void AddPictureLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv) {
  LineBuilder(to, points, style, uv, std::nullopt).Build();
}

void AddPlainLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, float pixel) {
  LineBuilder(to, points, style, {}, pixel).Build();
}
