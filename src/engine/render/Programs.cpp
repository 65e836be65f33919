// Programs.cpp: all programs come from one text, whose parts are switched by #define.
#include "engine/render/Programs.h"

#include <GLES3/gl3.h>

#include <cstring>
#include <string>

#include "engine/core/Log.h"
#include "engine/render/DeviceSession.h"

namespace {
// The inputs are the fields of Vertex. `how` holds its last four: texture, look, edge and softness.
const char* const VERTEX_SHADER = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in uvec4 how;
uniform vec4 view;
uniform vec2 origin;
out vec2 at;
out vec4 color;
flat out int unit;
flat out int look;
flat out vec2 edge;
void main() {
  gl_Position = vec4(view.xy * position.x + view.zw * position.y + origin, 0.0, 1.0);
  at = uv;
  color = tint;
  unit = int(how.x);
  look = int(how.y);
  // Softness is sent as its square root: fine steps where edges are sharp.
  edge = vec2(float(how.z) / 255.0, float(how.w * how.w) / 65025.0);
}
)";

const char* const FRAGMENT_SHADER = R"(
precision highp float;
precision highp int;
uniform sampler2D textures[UNITS];
uniform Looks { vec4 rows[768]; };
uniform float cutoff;
uniform vec4 fade;
uniform vec4 sides;
in vec2 at;
in vec4 color;
out vec4 result;
#ifdef PLAIN
vec4 Colored() { return texture(textures[0], at, BIAS) * color; }
#else
flat in int unit;
flat in int look;
flat in vec2 edge;
vec4 Texel() {
#if UNITS > 1
  if (unit == 1) return texture(textures[1], at, BIAS);
#endif
#if UNITS > 2
  if (unit == 2) return texture(textures[2], at, BIAS);
  if (unit == 3) return texture(textures[3], at, BIAS);
#endif
#if UNITS > 4
  if (unit == 4) return texture(textures[4], at, BIAS);
  if (unit == 5) return texture(textures[5], at, BIAS);
  if (unit == 6) return texture(textures[6], at, BIAS);
  if (unit == 7) return texture(textures[7], at, BIAS);
#endif
  return texture(textures[0], at, BIAS);
}
vec4 Colored() {
  vec4 c = Texel();
  if (edge.y > 0.0) c = vec4(clamp((c.a - edge.x) / edge.y + 0.5, 0.0, 1.0));
  c *= color;
  if (look > 0) c.rgb = vec3(dot(rows[look * 3], c), dot(rows[look * 3 + 1], c), dot(rows[look * 3 + 2], c));
  return c;
}
#endif
void main() {
  vec4 c = Colored();
#ifdef CUT
  if (c.a < cutoff) discard;
#endif
#ifdef FADE
  vec4 left = clamp(vec4(fade.xz + fade.yw * gl_FragCoord.y, sides.xz + sides.yw * gl_FragCoord.x), 0.0, 1.0);
  c *= left.x * left.y * left.z * left.w;
#endif
  result = c;
}
)";

GLuint Compile(GLenum kind, const std::string& text) {
  const GLuint shader = glCreateShader(kind);
  const char* lines = text.c_str();
  glShaderSource(shader, 1, &lines, nullptr);
  glCompileShader(shader);
  GLint isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  if (!isGood) {
    char message[1024];
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    Log::Error(std::string("A shader does not compile: ") + message);
  }
  return shader;
}

GLuint Link(const std::string& vertexText, const std::string& fragmentText) {
  const GLuint program = glCreateProgram();
  const GLuint vertexShader = Compile(GL_VERTEX_SHADER, vertexText), fragmentShader = Compile(GL_FRAGMENT_SHADER, fragmentText);
  glAttachShader(program, vertexShader);
  glAttachShader(program, fragmentShader);
  glLinkProgram(program);
  glDeleteShader(vertexShader);
  glDeleteShader(fragmentShader);
  return program;
}

Programs::Program MakeProgram(int units, Programs::eEnd end) {
  const bool isSimple = units == 0;
  const int textureCount = std::max(units, 1);
  // The bias makes pictures a little sharper than the driver would.
  std::string head = "#version 300 es\n#define BIAS -0.4\n#define UNITS " + std::to_string(textureCount) + "\n";
  if (isSimple) head += "#define PLAIN\n";
  if (end == Programs::eEnd::Cut) head += "#define CUT\n";
  if (end != Programs::eEnd::Plain) head += "#define FADE\n";

  Programs::Program program;
  program.name = Link(VERTEX_SHADER, head + FRAGMENT_SHADER);
  glUseProgram(program.name);
  for (int i = 0; i < textureCount; i++)
    glUniform1i(glGetUniformLocation(program.name, ("textures[" + std::to_string(i) + "]").c_str()), i);
  if (!isSimple) glUniformBlockBinding(program.name, glGetUniformBlockIndex(program.name, "Looks"), 0);
  program.view = glGetUniformLocation(program.name, "view");
  program.origin = glGetUniformLocation(program.name, "origin");
  program.cutoff = glGetUniformLocation(program.name, "cutoff");
  program.fade = glGetUniformLocation(program.name, "fade");
  program.sides = glGetUniformLocation(program.name, "sides");
  return program;
}

struct MadePrograms {
  int session = 0;  // the graphics context that has them
  Programs::Program programs[9][3];  // by their textures and their end
  GLuint cover = 0;
};

// Forgets those of a graphics context that is gone.
MadePrograms& Made() {
  static MadePrograms made;
  if (made.session != DeviceSession()) {
    made = {};
    made.session = DeviceSession();
  }
  return made;
}

// There are programs for 0, 1, 2, 4 and 8 textures.
int UnitsFor(int textureCount) {
  if (textureCount > 4) return 8;
  return textureCount > 2 ? 4 : textureCount;
}
}  // namespace

const Programs::Program& Programs::For(int textureCount, eEnd end) {
  const int units = UnitsFor(textureCount);
  Program& program = Made().programs[units][size_t(end)];
  if (!program.name) program = MakeProgram(units, end);
  return program;
}

uint32_t Programs::Cover() {
  // One triangle that is so large that the target lies in it.
  constexpr const char* VERTICES =
      "#version 300 es\n"
      "void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }\n";
  GLuint& cover = Made().cover;
  if (!cover) cover = Link(VERTICES, "#version 300 es\nvoid main() {}\n");
  return cover;
}

bool Programs::AreSlow() {
  const char* driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  if (!driver) return false;
  for (const char* software : {"llvmpipe", "softpipe", "SwiftShader"})
    if (std::strstr(driver, software)) return true;
  return false;
}
