// NetPicture.h: pictures from servers, kept in memory and on the device.
//
//   NetPicture::Show(avatar, profile.avatarUrl);          // on an Image; until it is there the image keeps its picture
//   NetPicture::Show(avatar, "");                         // no longer
//   NetPicture::Load(address, Do(this, [=](const Res<Sprite>& picture) { … }));
//
// A row that is used again may ask for another picture at any time: only the last call counts, late answers are dropped.
#pragma once
#include "engine/core/Event.h"
#include "engine/render/Sprite.h"

class Image;

namespace NetPicture {
// PNG or JPEG. Answers once, at once when the picture is in memory; with none when it can't be had.
void Load(const std::string& address, const Action<const Res<Sprite>&>& done);
void Show(Image* image, const std::string& address);
}  // namespace NetPicture
