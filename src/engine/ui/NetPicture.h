// NetPicture.h: pictures from servers, such as the photos of players. They are kept in memory and on the device.
//
//   NetPicture::Show(avatar, profile.avatarUrl);  // on an Image, which keeps its picture until the new one is there
//   NetPicture::Show(avatar, "");                 // The image no longer waits for one.
//   NetPicture::Load(address, Do(this, [=](const Res<Sprite>& picture) { … }));
//
// A row of a list that is used again may ask for another picture at any time: only the last call counts, and late answers
// are dropped.
#pragma once
#include "engine/core/Event.h"
#include "engine/pictures/Sprite.h"

class Image;

namespace NetPicture {
// Calls `done` once with the picture, a PNG or JPEG, or with none if it can't be had. It does so at once if the picture is
// in memory.
void Load(const std::string& address, const Action<const Res<Sprite>&>& done);
void Show(Image* image, const std::string& address);
}  // namespace NetPicture
