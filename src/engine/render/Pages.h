// Pages.h: brings pictures to the driver ahead of the frame that first draws them: a worker unpacks them, and each frame sends a
// portion. What is drawn earlier still comes in time, only the frame waits for it.
//
//   Pages::Fetch(sprite->texture);
#pragma once
#include "engine/render/Texture.h"

namespace Pages {
void Fetch(const Res<Texture>& page);
// A downloaded page, as Texture::FromPage, but it doesn't wait until its file is written.
Res<Texture> FromBlocks(const std::string& file, std::string blocks, int width, int height);
void OnWritten(const Res<Texture>& page);  // from now on it is read from there
bool Fetching();  // any
}  // namespace Pages
