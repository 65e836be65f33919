// Object.h: a named thing in the tree of the world, such as a ball, a button or a whole menu.
//
// An object has a place, and children in order. What it shows and does comes from its components (see Component.h).
//
//   Object* ball = Object::Create("Ball", chain);   // below the object `chain`
//   ball->Add<Image>();
//   ball->SetPosition({100, 50});                   // in the world; SetLocalPosition is relative to the parent
//   Destroy(ball);                                  // at the end of this frame, with all below it
//
// The world is flat: a place is x and y, and an angle. z decides only what is drawn in front of what. Turning about the x or
// y axis squeezes the picture, for cards that flip.
//
// Objects of menus also have a rectangle, which follows that of their parent: see LayoutRect.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/types/Fields.h"

class Component;
class RootPlacement;
class Scene;

// The rectangle of an object in a menu.
//
// The anchors choose a part of the parent's rectangle, from (0, 0), its lower left corner, to (1, 1), its upper right one.
// The object is as large as that part, plus `sizeDelta`:
//
//   anchorMin (0, 0), anchorMax (1, 1), sizeDelta (-20, -20)   fills the parent, but for a margin of 10 on each side
//   anchorMin (1, 1), anchorMax (1, 1), sizeDelta (80, 80)     is always 80 x 80, and keeps to the upper right corner
//
// The pivot is the point of the object's own rectangle that `position` places, and about which the object turns and grows.
struct LayoutRect {
  Vec2 anchorMin = {0.5f, 0.5f};
  Vec2 anchorMax = {0.5f, 0.5f};
  Vec2 pivot = {0.5f, 0.5f};
  Vec2 position;  // of the pivot, seen from the anchors
  Vec2 sizeDelta = {100, 100};
  const RootPlacement* root = nullptr;  // only for a canvas, the topmost object of a menu
};

// Where a canvas gets its place and size from: what the camera sees. It is asked whenever they are read.
class RootPlacement {
 public:
  virtual ~RootPlacement() = default;
  virtual Vec2 RootSize() const = 0;
  // The placement in the world; also sets the drawing depth `z`.
  virtual Affine RootWorld(float& z) const = 0;
};

// What an object keeps when it gets another parent.
enum class eKeep : uint8_t { WorldPlace, LocalPlace };

class Object final : public Tracked {
 public:
  std::string name;
  std::string tag;
  int physicsLayer = 0;  // Physics.h says which layers touch each other

  // A new active object below the parent, or at the top of the current scene.
  static Object* Create(std::string name, Object* parent = nullptr);
  // The same with a rectangle, for menus.
  static Object* CreateRect(std::string name, Object* parent);
  // The top of a template, which is a pattern for Instantiate: it and all below it never wake, and are only copied.
  static Object* CreateTemplate(std::string name);
  ~Object() override;

  // ---- Activity

  // The object's own switch. The object is active only if the switches of all its parents are on, too.
  void SetActive(bool active);
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInTree() const { return activeInTree; }
  // True after Destroy, until the frame ends: references still find the object, but layout, drawing and touches pass it over.
  bool Ending() const { return ending; }
  bool IsTemplate() const { return isTemplate; }

  // ---- Tree

  Object* Parent() const { return parent; }
  // Without a parent, the object moves to the top of the current scene. It keeps its place in the world, or else its place relative
  // to the parent.
  void SetParent(Object* parent, eKeep keep = eKeep::WorldPlace);
  // The list itself, not a copy. A loop that moves or destroys children at once must run over a copy.
  const std::vector<Object*>& Children() const { return children; }
  int ChildCount() const { return int(children.size()); }
  Object* Child(int index) const { return children.at(size_t(index)); }
  // The place among the parent's children.
  int SiblingIndex() const;
  // Moves the object there; an index beyond the last one means the last place.
  void SetSiblingIndex(int index);
  void SetAsFirst() { SetSiblingIndex(0); }
  void SetAsLast() { SetSiblingIndex(INT32_MAX); }
  // True for all that is below the other object, and for that object itself.
  bool IsChildOf(const Object* other) const;
  // A child by its name, or a deeper one by its path: "Window/Title", "../Next". Null when there is none.
  Object* Find(std::string_view path) const;
  // The first object of this name below this one, at any depth.
  Object* FindDeep(std::string_view name) const;
  Scene* GetScene() const { return scene; }
  // The names from the top down to this object, as in "Menu/Window/Title".
  std::string Path() const;

  // ---- Components

  template <class T>
  T* Add() {
    static_assert(std::is_same_v<NearestFields<T>, T>, "this component lacks FIELDS(Name) in its class, and FIELDS_OF in its .cpp");
    return static_cast<T*>(AddByType(T::StaticType()));
  }
  Component* AddByType(const TypeInfo& type);
  // The first component of this type, which may also be a base or an interface. Null when there is none.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetOrAdd();
  template <class T>
  std::vector<T*> GetAll() const;
  // Looks at this object first, then at its parent, and so on up.
  template <class T>
  T* GetInParents() const;
  // Looks at this object first, then at each child with all below it. Passes over inactive objects, unless told otherwise.
  template <class T>
  T* GetInChildren(bool includeInactive = false) const;
  template <class T>
  std::vector<T*> GetAllInChildren(bool includeInactive = false) const;
  const std::vector<Component*>& Components() const { return components; }

  // ---- Placement, relative to the parent

  Vec3 LocalPosition() const { return layout ? LayoutPosition() : localPosition; }
  void SetLocalPosition(Vec3 position) {
    localPosition = position;
    if (layout) TakeLayoutPosition();
    MarkMoved();
  }
  // Only the angle about z turns the picture; the other two squeeze it.
  Vec3 LocalAngles() const { return localAngles; }
  void SetLocalAngles(Vec3 degrees) {
    localAngles = degrees;
    MarkMoved();
  }
  float LocalAngle() const { return localAngles.z; }
  void SetLocalAngle(float degrees) { SetLocalAngles({localAngles.x, localAngles.y, degrees}); }
  Vec3 LocalScale() const { return localScale; }
  void SetLocalScale(Vec3 scale) {
    localScale = scale;
    MarkMoved();
  }
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale, scale, scale)); }
  // A second factor of the size, which leaves the scale to others. By it a button shrinks under a finger while a clip may
  // change its scale.
  float ExtraScale() const { return extraScale; }
  void SetExtraScale(float factor) {
    extraScale = factor;
    MarkMoved();
  }

  // ---- Placement in the world

  Vec3 Position() const {
    const Affine& place = World();
    return {place.x, place.y, worldZ};
  }
  void SetPosition(Vec3 position);
  float Angle() const;
  void SetAngle(float degrees);
  Vec2 Scale() const;
  // Turns points of this object's own space into points of the world. Worked out anew when it is read after a move.
  const Affine& World() const {
    if (moved) UpdateWorld();
    return world;
  }
  Vec2 ToWorld(Vec2 local) const { return World().Apply(local); }
  Vec2 ToLocal(Vec2 point) const { return World().Inverse().Apply(point); }

  // ---- The rectangle, for objects in menus. All but the first two functions throw when the object has none.

  bool HasRect() const { return bool(layout); }
  // Gives the object a rectangle, unless it has one.
  void MakeRect();
  const LayoutRect& Layout() const { return *NeedLayout(); }
  // Keeps position and sizeDelta as they are, so the rectangle may move and grow.
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);
  Vec2 AnchoredPosition() const { return NeedLayout()->position; }
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const { return NeedLayout()->sizeDelta; }
  void SetSizeDelta(Vec2 size);
  // The real size, whatever the anchors are.
  Vec2 Size() const;
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }
  // Distances of the lower left and upper right corners from their anchors.
  Vec2 OffsetMin() const;
  Vec2 OffsetMax() const;
  void SetOffsets(Vec2 min, Vec2 max);
  // In the object's own space, whose origin is the pivot.
  Rect LocalRect() const;
  // The smallest upright rectangle in the world around the object's own, which may be turned.
  Rect WorldBounds() const;
  // For a canvas: `root` places it from now on, and it moves whenever `source`, the camera's object, moves. `root` must live until
  // the object's end, or until somebody sets another one.
  void SetRoot(const RootPlacement* root, Object* source);

  // ---- For other parts of the engine

  // This object and all below it work out their placement anew. For changes that the object can't notice itself.
  void MarkMoved() const {
    if (!moved) MarkTreeMoved();
  }
  // The running routines of this object's components. Routine.cpp keeps the list.
  std::vector<Handle> routines;
  // The place of this object's first collider in the physics world, 0 for none. Physics.cpp sets it.
  uint32_t collider = 0;
  // The `collider` of each object that has moved. Physics.cpp takes them from here.
  static inline std::vector<uint32_t> movedColliders;

 private:
  friend struct LifeCycle;
  friend struct FrameCalls;
  friend struct ObjectTree;
  friend class TreeCopier;
  friend class Scene;

  Object() = default;
  void MarkTreeMoved() const;
  void UpdateWorld() const;
  LayoutRect* NeedLayout() const;
  Vec2 AnchorPoint() const;
  Vec3 LayoutPosition() const;
  void TakeLayoutPosition();
  template <class T>
  void AddAllInChildren(bool includeInactive, std::vector<T*>& all) const;

  // What every move reads or writes comes first, so that it lies together in memory.
  std::unique_ptr<LayoutRect> layout;
  Vec3 localPosition;  // with a layout only z counts: x and y follow from the rectangle
  mutable bool moved = true;  // `world` is out of date
  bool activeSelf = true;
  bool activeInTree = false;
  bool ending = false;  // this object or a parent will be destroyed at the end of the frame
  bool destroyed = false;  // Destroy was called for this very object
  bool closed = false;  // its end has begun: nothing makes it active any more
  bool isTemplate = false;
  Object* parent = nullptr;
  std::vector<Object*> children;
  Vec3 localAngles;  // degrees
  Vec3 localScale = {1, 1, 1};
  mutable Affine world;
  mutable float worldZ = 0;
  float extraScale = 1;
  Scene* scene = nullptr;
  std::vector<Component*> components;
  std::vector<Handle> followers;  // canvases that move with this object, if it holds a camera
};

// Copies an object or a template with all below it. Where parts of the original refer to each other, the copied parts do the
// same among themselves. The copy is called "name(Clone)" and is active if the original's own switch is on; then its
// components have woken when this returns.
Object* Instantiate(const Object* original, Object* parent = nullptr);

// Destroy takes effect at the end of the frame, DestroyNow at once. Neither does anything with a null pointer. In both cases the memory
// stays until the frame ends. So a method may destroy its own object, or call others that do, and still return as usual.
void Destroy(Object* object);
void DestroyNow(Object* object);
void Destroy(Component* component);
void DestroyNow(Component* component);

#include "engine/scene/Component.h"
