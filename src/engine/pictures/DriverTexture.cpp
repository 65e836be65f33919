/*
 * Makes textures of fixed size and fills them later through the 2D texture that is bound at that
 * moment. A new texture stays bound, so the functions that set pixels take no name; after work on
 * another one, Use has to bind the right one first. The calls need a current OpenGL context.
 */
#include "engine/pictures/DriverTexture.h"

#include <GLES3/gl3.h>

static GLuint NewTexture(GLint filterWhenSmaller) {
  GLuint name = 0;
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D, name);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filterWhenSmaller);
  return name;
}

uint32_t DriverTexture::NewPicture(const MipSizes& sizes) {
  const GLuint name = NewTexture(GL_LINEAR_MIPMAP_NEAREST);
  // Level 0 of the driver is size `first`: a picture 2048 wide with `first` 1 and `end` 3 gets two
  // levels, 1024 and 512 wide.
  glTexStorage2D(GL_TEXTURE_2D, sizes.end - sizes.first, GL_RGBA8, sizes.Width(sizes.first), sizes.Height(sizes.first));
  return name;
}

uint32_t DriverTexture::NewTarget(int width, int height) {
  const GLuint name = NewTexture(GL_LINEAR);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  return name;
}

uint32_t DriverTexture::NewDistances(int width, int height) {
  const GLuint name = NewTexture(GL_LINEAR);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, width, height);
  // Programs read white with the distance for alpha.
  for (GLenum color : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
    glTexParameteri(GL_TEXTURE_2D, color, GL_ONE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
  return name;
}

void DriverTexture::SetRows(int level, int firstRow, int width, int rows, const uint8_t* pixels) {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, level, 0, firstRow, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

void DriverTexture::SetDistances(int x, int y, int width, int height, const uint8_t* distances) {
  // By default GL expects rows to start at multiples of 4 bytes; with one byte a pixel, a row 5
  // wide would then take up 8.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RED, GL_UNSIGNED_BYTE, distances);
}

void DriverTexture::Use(uint32_t name) { glBindTexture(GL_TEXTURE_2D, name); }
void DriverTexture::Delete(uint32_t name) { glDeleteTextures(1, &name); }
