#include "engine/animation/Skeleton.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Log.h"
#include "engine/render/Sprite.h"

FIELDS_OF(Skeleton, skin, animation, loop)

// A bone as it was drawn up.
struct Skeleton::Bone {
  Ref<Object> object;
  Vec3 position, angles, scale;
  bool active;
  ClipProperty sprite, color;
  Res<Sprite> picture;
  std::array<float, 4> tint{};
};

void Skeleton::Awake() {
  setup.clear();
  auto visit = [&](auto& self, Object* at) -> void {
    for (Object* child : at->Children()) {
      Bone bone{child,
                child->LocalPosition(),
                child->LocalAngles(),
                child->LocalScale(),
                child->ActiveSelf(),
                ClipProperty(child, "sprite"),
                ClipProperty(child, "color"),
                nullptr};
      if (bone.sprite) bone.picture = bone.sprite.GetSprite();
      if (bone.color) bone.color.Get(bone.tint.data());
      setup.push_back(std::move(bone));
      self(self, child);
    }
  };
  visit(visit, object);
  if (!skin.empty()) SetSkin(skin);
}

void Skeleton::OnEnable() {
  if (!animation.empty()) Play(animation, loop);
}

Playing Skeleton::Play(std::string_view name, bool loop, int track) {
  Res<Clip> found = FindClip(name);
  return found ? Begin(track, found, loop ? eWrapMode::Loop : eWrapMode::Once) : Missing("has no clip", name);
}

void Skeleton::Clear(int track) { StopLayer(track); }

void Skeleton::ClearAll() {
  for (int track = 0; track < LayerCount(); track++) StopLayer(track);
}

void Skeleton::SetSkin(std::string_view name) {
  skin = name;
  const ClipSkin* found = clips ? clips->FindSkin(name) : nullptr;
  if (!found) {
    Missing("has no skin", name);
    return;
  }
  for (const auto& [path, sprite] : found->parts) {
    Object* part = object->Find(path);
    ClipProperty picture = part ? ClipProperty(part, "sprite") : ClipProperty();
    if (picture) picture.SetSprite(sprite);
    else Log::Warning("skin \"" + skin + "\" finds no sprite of \"" + path + "\" on \"" + object->Path() + "\"");
  }
}

void Skeleton::SetToSetupPose() {
  for (const Bone& bone : setup) {
    if (!bone.object) continue;
    bone.object->SetLocalPosition(bone.position);
    bone.object->SetLocalAngles(bone.angles);
    bone.object->SetLocalScale(bone.scale);
    bone.object->SetActive(bone.active);
    if (bone.sprite) bone.sprite.SetSprite(bone.picture);
    if (bone.color) bone.color.Set(bone.tint.data());
  }
  if (!skin.empty()) SetSkin(skin);
}
