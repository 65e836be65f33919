// Pages.h: the pictures of the game lie together on large textures, the pages. A page is read from its file when it is first
// drawn, and the frame waits for that. To avoid the wait, fetch it ahead: a worker then unpacks it, and each frame sends a
// portion of it to the graphics driver.
//
//   Pages::Fetch(sprite->texture);
#pragma once
#include "engine/pictures/Texture.h"

namespace Pages {
// A page that the art compiler has made (AtlasFormat.h), or one that was downloaded, whose name ends with ".byte".
Res<Texture> FromFile(const std::string& file, int width, int height);
// A page that has just been downloaded, and whose file is still being written. `blocks` are the bytes of that file.
Res<Texture> FromBlocks(const std::string& file, std::string blocks, int width, int height);
// The file is written: from now on the page is read from there, and its blocks are forgotten.
void OnWritten(const Res<Texture>& page);

// Does nothing if the driver has the page, or if the texture is no page.
void Fetch(const Res<Texture>& page);
// True while any page that was fetched is on its way.
bool Fetching();
// What was sent of those pages is lost: they are sent from the beginning.
void SendAgain();
}  // namespace Pages
