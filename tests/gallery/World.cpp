/*
 * Builds a small level in world space behind the interface and keeps it moving. OnEnable hangs
 * what it makes below one root, home, so that OnDisable can remove it by destroying that root.
 * Update rolls the balls along the curve of Way, which also shapes the line under them, and swings
 * the comet between a point of the world and the widget flyer. A second camera draws a part of the
 * level into a texture, which the widget screen shows. The widgets come from the layout; home,
 * balls and comet are filled in OnEnable.
 */
#include "engine/core/Clock.h"
#include "engine/pictures/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "gallery/Gallery.h"

// Things of the level behind the interface: both share one space, 100 units of the canvas to one of the world.
class WorldPage : public Component {
  FIELDS(WorldPage)
  Ref<RawImage> screen;
  // A widget, whose position Update reads as a point of the world.
  Ref<Object> flyer;
  Ref<Object> home;
  // The index of a ball sets its distance from the others in Update.
  std::vector<Ref<SpriteRenderer>> balls;
  Ref<Object> comet;

  template <class T>
  T* Make(Vec2 place, const char* sprite = nullptr, Object* parent = nullptr) {
    // Without a parent the object goes below home, so home must exist before the first call.
    Object* made = Object::Create("Thing", parent ? parent : home.Get());
    made->SetLocalPosition(place);
    T* renderer = made->Add<T>();
    // Decided when the template is compiled: for a renderer without a sprite member, such as a
    // line, the assignment is left out, where a plain if would not compile.
    if constexpr (requires { renderer->sprite; })
      if (sprite) renderer->sprite = Atlas::Find(sprite);
    return renderer;
  }

  void OnEnable() override {
    home = Object::Create("Level");
    // With the root where the main camera is, the local places below count from the middle of the
    // screen.
    home->SetPosition(Camera::Main()->object->Position());
    // A chain of balls on its line.
    auto* line = Make<LineRenderer>({0, 6.2f});
    // 61 points, as both ends, 0 and 1, belong to the line.
    for (int i = 0; i <= 60; i++) line->points.push_back(Way(float(i) / 60));
    line->startWidth = line->endWidth = 1.1f;
    line->color = Color::Hex(0xc99a62);
    const char* const colors[] = {"Red", "Yellow", "Blue", "Green", "Purple", "Orange", "White"};
    for (int i = 0; i < 12; i++) {
      // Seven colours for twelve balls: balls 7 to 11 are Red to Purple again. The joined string
      // lives until the whole statement ends, long enough for the pointer that Make gets.
      auto* ball = Make<SpriteRenderer>({}, ("Balls/" + std::string(colors[i % 7]) + "_00").c_str());
      // Puts the balls above their line, which keeps its default order.
      ball->sortingOrder = 1;
      balls.push_back(ball);
    }
    // Lines: colours along the way, a growing width, sharp corners, closed.
    auto* rainbow = Make<LineRenderer>({-4.6f, 3.4f});
    rainbow->points = {{0, 0}, {1, 1}, {2, 0}, {3, 1}};
    rainbow->colors = {Color::Hex(0xec2338), Color::Hex(0xffd91f), Color::Hex(0x3ec832), Color::Hex(0x1f8cf8)};
    rainbow->startWidth = 0.05f;
    rainbow->endWidth = 0.4f;
    auto* closed = Make<LineRenderer>({-0.6f, 3.4f});
    closed->points = {{0, 0}, {0.5f, 1}, {1, 0}};
    // Joins the last point to the first: three points give a triangle.
    closed->closed = true;
    closed->roundness = 0;
    closed->startWidth = closed->endWidth = 0.14f;
    closed->color = Color::Hex(0x5c2a16);
    // Text among sprites, a sprite mask that cuts inside and outside, a flipped and a mirrored sprite.
    auto* text = Make<TextRenderer>({2.9f, 3.9f});
    text->text = "In the level";
    text->fontSize = 0.6f;
    text->font = Font::Find("Title");
    text->color = Color::Hex(0x5c2a16);
    Make<SpriteMask>({-3.6f, 1.4f}, "Icons/Star")->object->SetLocalScale(1.6f);
    auto* inside = Make<SpriteRenderer>({-3.6f, 1.4f}, "Icons/Flag/BR");
    // The flag is scaled up more than the star that masks it, 2.4 against 1.6, so that the star's
    // outline cuts it. The next pair is the other way round, a star at 1 and a flag at 1.6, which
    // leaves flag to see around the hole.
    inside->object->SetLocalScale(2.4f);
    inside->maskInteraction = eMaskInteraction::VisibleInsideMask;
    Make<SpriteMask>({-0.6f, 1.4f}, "Icons/Star");
    auto* outside = Make<SpriteRenderer>({-0.6f, 1.4f}, "Icons/Flag/IT");
    outside->object->SetLocalScale(1.6f);
    outside->maskInteraction = eMaskInteraction::VisibleOutsideMask;
    Make<SpriteRenderer>({1.8f, 1.4f}, "Icons/Key");
    Make<SpriteRenderer>({3.2f, 1.4f}, "Icons/Key")->flipX = true;
    auto* card = Make<SpriteRenderer>({4.6f, 1.4f}, "Icons/Cards");
    // A turn about the upright axis. Past a quarter of it the card is seen from behind and looks
    // mirrored.
    Tweens::RotateAxes(card->object, {0, 360, 0}, 2).SetLoops(-1);
    // A comet with its trail, that flies to a widget and back.
    auto* trail = Make<TrailRenderer>({});
    trail->startWidth = 0.5f;
    // The second colour has no opacity, so the trail fades out towards its end.
    trail->colors = {Color::Hex(0xffd91f), Color::Hex(0xff8b17, 0)};
    comet = trail->object;
    // The glow is a child of the comet and moves along with it, hence comet is set first.
    Make<SpriteRenderer>({}, "Common/Glow", comet)->object->SetLocalScale(0.7f);
    // A second camera shows the first balls in a texture, on a widget.
    auto* camera = Object::Create("Second camera", home)->Add<Camera>();
    // 400 by 300 has the same proportions as the widget's 380 by 285, so nothing is stretched.
    camera->targetTexture = Texture::Target(400, 300);
    // Half the height: the camera sees 3 units by 4. From its place at -3.5, 7.2 this is x from
    // -5.5 to -1.5 and y from 5.7 to 8.7, where the line begins.
    camera->orthographicSize = 1.5f;
    camera->backgroundColor = Color::Hex(0x24123c);
    camera->object->SetLocalPosition({-3.5f, 7.2f});
    screen->texture = camera->targetTexture;
  }
  void OnDisable() override { Destroy(home); }

  // Takes a part from 0 to 1. x runs from -4.4 to 4.4, while the 9 radians make nearly one and a
  // half waves, 1.1 high and deep.
  static Vec2 Way(float part) { return {-4.4f + 8.8f * part, std::sin(part * 9) * 1.1f}; }
  void Update() override {
    float time = float(Clock::Time());
    for (size_t i = 0; i < balls.size(); i++) {
      // Balls lie 0.077 of the way apart, so the twelfth is 0.847 ahead of the first. A whole way
      // takes about 33 seconds, after which fmod puts the ball back at the beginning.
      float part = std::fmod(float(i) * 0.077f + time * 0.03f, 1.0f);
      // The line's object itself stands at 6.2, but the balls hang directly below home and need
      // that height added.
      balls[i]->object->SetLocalPosition(Way(part) + Vec2(0, 6.2f));
      // Rolling is a change of picture: the last two digits of the sprite's name are replaced by a
      // frame from 00 to 23. 300 frames fall on the whole way; at part 0.1 it is 30 % 24 = 6,
      // hence "06". The zero in front keeps the name's length, on which cutting off two characters
      // relies.
      balls[i]->sprite = Atlas::Find(balls[i]->sprite->name.substr(0, balls[i]->sprite->name.size() - 2) +
                                     (int(part * 300) % 24 < 10 ? "0" : "") + std::to_string(int(part * 300) % 24));
    }
    // Read anew in each frame, so the comet follows the widget if the layout moves it.
    Vec2 target = flyer->Position();
    // The cosine makes a soft swing from 0 to 1 and back: at the start point for time 0, at the
    // widget after about 1.57 seconds, back after 3.14. The sway of up to 0.8 to the sides comes
    // on top, so the comet can pass beside the widget.
    comet->SetPosition(Lerp(Vec2(0, -0.5f), target, 0.5f - 0.5f * std::cos(time * 2)) + Vec2(std::sin(time * 5) * 0.8f, 0));
  }
};
// screen and flyer carry the names of objects in the layout below; the other three are set by
// OnEnable.
FIELDS_OF(WorldPage, screen, flyer, home, balls, comet)

static GalleryPage page(80, "World", R"(
<WorldPage at="fill">
  <Image at="bottom" pos="-270,60" size="440,340" sprite="UI/Panel"><RawImage name="screen" size="380,285"/></Image>
  <Image name="flyer" at="bottom" pos="270,140" size="150,150" sprite="UI/RoundBlue"><Image sprite="Icons/Target" size="100,100"/></Image>
  <Label at="fillBottom" pos="0,10" size="-40,44" fontSize="30" color="#9c6c48" text="A second camera on a widget; a flight from the level to a widget"/>
</WorldPage>)",
                        1.2f);
