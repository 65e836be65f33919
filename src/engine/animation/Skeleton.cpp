/*
 * Records the child objects on waking, then plays clips by name on tracks and swaps sprites by
 * skin. Each track is a layer of the MotionPlayer beneath, so starting and stopping are passed on
 * to it. The recorded state serves SetToSetupPose, which writes it back and then applies the
 * current skin again.
 */
#include "engine/animation/Skeleton.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Log.h"
#include "engine/pictures/Sprite.h"

FIELDS_OF(Skeleton, skin, animation, loop)

struct Skeleton::Bone {
  Ref<Object> object;
  Vec3 position, angles, scale;  // within its parent
  bool isActive;
  ClipProperty spriteProperty, colorProperty;
  Res<Sprite> sprite;
  std::array<float, 4> color{};
};

// The bones must be recorded before the skin goes on, so that setup keeps the sprites the figure
// had without it.
void Skeleton::Awake() {
  setup.clear();
  RememberBones(object);
  if (!skin.empty()) SetSkin(skin);
}

// Goes down the whole tree, each parent before its children. The figure's own object is not
// recorded, so its placement survives SetToSetupPose.
void Skeleton::RememberBones(Object* parent) {
  for (Object* child : parent->Children()) {
    Bone bone{.object = child,
              .position = child->LocalPosition(),
              .angles = child->LocalAngles(),
              .scale = child->LocalScale(),
              .isActive = child->ActiveSelf(),
              .spriteProperty = ClipProperty(child, "sprite"),
              .colorProperty = ClipProperty(child, "color")};
    if (bone.spriteProperty) bone.sprite = bone.spriteProperty.GetSprite();
    if (bone.colorProperty) bone.colorProperty.Get(bone.color.data());
    setup.push_back(std::move(bone));
    RememberBones(child);
  }
}

void Skeleton::OnEnable() {
  if (!animation.empty()) Play(animation, loop);
}

Playing Skeleton::Play(std::string_view name, bool loop, int track) {
  const Res<Clip> found = FindClip(name);
  return found ? Begin(track, found, loop ? eWrapMode::Loop : eWrapMode::Once) : Missing("has no clip", name);
}

void Skeleton::Clear(int track) { StopLayer(track); }

void Skeleton::ClearAll() {
  for (int track = 0; track < LayerCount(); track++) StopLayer(track);
}

void Skeleton::SetSkin(std::string_view name) {
  // Kept even if the lookup fails, so SetToSetupPose will try the same name again.
  skin = name;
  const ClipSkin* found = clips ? clips->FindSkin(name) : nullptr;
  if (!found) {
    Missing("has no skin", name);
    return;
  }
  // Changes just the parts the skin lists; others keep the sprite of an earlier skin unless
  // SetToSetupPose runs first.
  for (const auto& [path, sprite] : found->parts) {
    Object* part = object->Find(path);
    const ClipProperty property = part ? ClipProperty(part, "sprite") : ClipProperty();
    if (property) property.SetSprite(sprite);
    else Log::Warning("skin \"" + skin + "\" finds no sprite of \"" + path + "\" on \"" + object->Path() + "\"");
  }
}

void Skeleton::SetToSetupPose() {
  for (const Bone& bone : setup) {
    if (!bone.object) continue;
    bone.object->SetLocalPosition(bone.position);
    bone.object->SetLocalAngles(bone.angles);
    bone.object->SetLocalScale(bone.scale);
    bone.object->SetActive(bone.isActive);
    if (bone.spriteProperty) bone.spriteProperty.SetSprite(bone.sprite);
    if (bone.colorProperty) bone.colorProperty.Set(bone.color.data());
  }
  // Has to come last, since the loop has just put the undressed sprites back.
  if (!skin.empty()) SetSkin(skin);
}
