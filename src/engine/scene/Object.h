// Object.h: a named thing in the tree of the world. It has a place, children in order, and components that act.
//
// Placement is flat: x, y and an angle, plus z as drawing depth. Turning about x or y squeezes the picture, for cards
// that flip. Interface objects also have a rectangle: anchors, pivot and size.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Component;
class Scene;

// Where a canvas gets its place and size from: the camera, asked whenever they are read.
class RootPlacement {
 public:
  virtual ~RootPlacement() = default;
  virtual Vec2 RootSize() const = 0;
  virtual Affine RootWorld(float& z) const = 0;
};

// The rectangle of an interface object. Anchors say which part of the parent's rectangle it keeps to, sizeDelta is what
// it has beyond that part; with equal anchors that is simply its size.
struct LayoutRect {
  Vec2 anchorMin = {0.5f, 0.5f};
  Vec2 anchorMax = {0.5f, 0.5f};
  Vec2 pivot = {0.5f, 0.5f};
  Vec2 position;  // of the pivot, from the anchors
  Vec2 sizeDelta = {100, 100};
  const RootPlacement* root = nullptr;
};

class Object final : public Tracked {
 public:
  std::string name;
  std::string tag;
  int physicsLayer = 0;

  // A new active object, in the parent or else at the top of the current scene.
  static Object* Create(std::string name, Object* parent = nullptr);
  // The same with an interface rectangle.
  static Object* CreateRect(std::string name, Object* parent);
  // The top of a template: it and all below it never wake, and are only copied.
  static Object* CreateTemplate(std::string name);
  ~Object() override;

  // ---- Activity
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInTree() const { return activeInTree; }
  void SetActive(bool active);
  // Destroyed at the end of this frame: still there for references, gone for layout, drawing and touches.
  bool Ending() const { return ending; }
  bool IsTemplate() const { return isTemplate; }

  // ---- Tree
  Object* Parent() const { return parent; }
  // Keeps its place in the world, or else its place relative to the parent. None moves it to the top of the current scene.
  void SetParent(Object* parent, bool keepWorld = true);
  // The list itself: a loop that moves, despawns or destroys children at once must run over a copy.
  const std::vector<Object*>& Children() const { return children; }
  int ChildCount() const { return int(children.size()); }
  Object* Child(int index) const { return children.at(size_t(index)); }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirst() { SetSiblingIndex(0); }
  void SetAsLast() { SetSiblingIndex(1 << 30); }
  bool IsChildOf(const Object* other) const;  // below it, or it itself
  // By name, or by path "a/b"; none when missing. FindDeep looks at all levels, depth first.
  Object* Find(std::string_view path) const;
  Object* FindDeep(std::string_view name) const;
  Scene* GetScene() const { return scene; }
  std::string Path() const;

  // ---- Components
  template <class T>
  T* Add() {
    using Owner = typename decltype(FieldsOwner(static_cast<const T*>(nullptr), Except<void>()))::Type;
    static_assert(std::is_same_v<Owner, T>, "this component lacks FIELDS(Name) in its class, and FIELDS_OF in its .cpp");
    return static_cast<T*>(AddByType(T::StaticType()));
  }
  Component* AddByType(const TypeInfo& type);
  // The first one of this type or interface.
  template <class T>
  T* Get() const;
  template <class T>
  T* GetOrAdd();
  template <class T>
  std::vector<T*> GetAll() const;
  // On this object or the nearest parent that has one.
  template <class T>
  T* GetInParents() const;
  // On this object or below, depth first in sibling order.
  template <class T>
  T* GetInChildren(bool inactive = false) const;
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactive = false) const;
  const std::vector<Component*>& Components() const { return components; }

  // ---- Placement
  Vec3 LocalPosition() const { return layout ? LayoutPosition() : localPosition; }
  void SetLocalPosition(Vec3 position) {
    localPosition = position;
    if (layout) TakeLayoutPosition();
    MarkMoved();
  }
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
  // How far it gives way under a finger: shown so much smaller, while its scale stays what others set.
  float Give() const { return give; }
  void SetGive(float part) {
    give = part;
    MarkMoved();
  }

  Vec3 Position() const {
    const Affine& place = World();
    return {place.x, place.y, worldZ};
  }
  void SetPosition(Vec3 position);
  float Angle() const;
  void SetAngle(float degrees);
  Vec2 Scale() const;  // as seen in the world
  // From this object's space to the world's.
  const Affine& World() const {
    if (moved) Place();
    return world;
  }
  Vec2 ToWorld(Vec2 local) const { return World().Apply(local); }
  Vec2 ToLocal(Vec2 point) const { return World().Inverse().Apply(point); }

  // ---- Interface rectangle; all but HasRect and MakeRect throw on an object without one
  bool HasRect() const { return bool(layout); }
  void MakeRect();
  const LayoutRect& Layout() const { return *NeedLayout(); }
  void SetAnchors(Vec2 min, Vec2 max);  // keeps position and sizeDelta as they are
  void SetPivot(Vec2 pivot);
  Vec2 AnchoredPosition() const { return NeedLayout()->position; }
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const { return NeedLayout()->sizeDelta; }
  void SetSizeDelta(Vec2 size);
  // The real size, whatever the anchors.
  Vec2 Size() const;
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }
  // Distances of the lower left and upper right corners from their anchors.
  Vec2 OffsetMin() const;
  Vec2 OffsetMax() const;
  void SetOffsets(Vec2 min, Vec2 max);
  Rect LocalRect() const;  // around the pivot
  Rect WorldBounds() const;
  // For canvases: placed by `root`, and moved whenever `source` (the camera's object) moves.
  void SetRoot(const RootPlacement* root, Object* source);

  // Call it when something that World depends on has changed elsewhere.
  void MarkMoved() const {
    if (!moved) MarkTreeMoved();
  }

 private:
  friend struct LifeCycle;
  friend class Scene;

  Object() = default;
  void MarkTreeMoved() const;
  void Place() const;
  LayoutRect* NeedLayout() const;
  Vec3 LayoutPosition() const;
  void TakeLayoutPosition();
  Vec2 AnchorPoint() const;

  // What a move touches lies together.
  std::unique_ptr<LayoutRect> layout;
  Vec3 localPosition;
  mutable bool moved = true;
  bool activeSelf = true;
  bool activeInTree = false;
  bool ending = false;
  bool destroyed = false;  // itself, not only what it lies in
  bool closed = false;  // its end has begun: nothing switches it on any more
  bool isTemplate = false;
  Object* parent = nullptr;
  std::vector<Object*> children;
  Vec3 localAngles, localScale = {1, 1, 1};
  mutable Affine world;
  mutable float worldZ = 0;
  float give = 1;
  Scene* scene = nullptr;
  std::vector<Component*> components;
  std::vector<Handle> followers;  // roots that are placed by this one

 public:
  std::vector<Handle> routines;  // running ones of its components; kept by the routines themselves
  uint32_t collider = 0;         // its first one in the physics world; kept by physics
  // The `collider` of those that have moved since they were last asked for their place. Physics takes them from here.
  static inline std::vector<uint32_t> movedColliders;
};

// Copies an object or a template with all below it. References inside the copy point to the copy's own parts. The
// copy is called "name(Clone)", keeps the active state of the original, and has woken when this returns.
Object* Instantiate(const Object* original, Object* parent = nullptr);

// At the end of the frame; DestroyNow at once.
void Destroy(Object* object);
void DestroyNow(Object* object);
void Destroy(Component* component);
void DestroyNow(Component* component);

#include "engine/scene/Component.h"
