// Programs.cpp: all programs come from one text, whose parts are switched by #define. So no pixel pays for what its step
// doesn't need.
#include "engine/render/Programs.h"

#include <GLES3/gl3.h>

#include "engine/core/Log.h"
#include "engine/render/DrawSteps.h"
#include "engine/screen/DeviceSession.h"

namespace {
// The inputs are the fields of Vertex. `style` holds its last four: texture, look, edge and softness.
const char* const VERTEX_SHADER = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in uvec4 style;
uniform vec4 view;
uniform vec2 origin;
out vec2 place;
out vec4 color;
flat out int textureNumber;
flat out int look;
flat out vec2 edge;
void main() {
  gl_Position = vec4(view.xy * position.x + view.zw * position.y + origin, 0.0, 1.0);
  place = uv;
  color = tint;
  textureNumber = int(style.x);
  look = int(style.y);
  // Softness is sent as its square root: fine steps where edges are sharp.
  edge = vec2(float(style.z) / 255.0, float(style.w * style.w) / 65025.0);
}
)";

// `rows` holds three rows for each Look. The fades are start and slope of two Ramps each: below and above, left and right.
const char* const FRAGMENT_SHADER = R"(
precision highp float;
precision highp int;
uniform sampler2D textures[TEXTURES];
uniform Looks { vec4 rows[768]; };
uniform float cutoff;
uniform vec4 fadeByHeight;
uniform vec4 fadeByWidth;
in vec2 place;
in vec4 color;
out vec4 result;
#ifdef PLAIN
vec4 Colored() { return texture(textures[0], place, BIAS) * color; }
#else
flat in int textureNumber;
flat in int look;
flat in vec2 edge;
vec4 Texel() {
#if TEXTURES > 1
  if (textureNumber == 1) return texture(textures[1], place, BIAS);
#endif
#if TEXTURES > 2
  if (textureNumber == 2) return texture(textures[2], place, BIAS);
  if (textureNumber == 3) return texture(textures[3], place, BIAS);
#endif
#if TEXTURES > 4
  if (textureNumber == 4) return texture(textures[4], place, BIAS);
  if (textureNumber == 5) return texture(textures[5], place, BIAS);
  if (textureNumber == 6) return texture(textures[6], place, BIAS);
  if (textureNumber == 7) return texture(textures[7], place, BIAS);
#endif
  return texture(textures[0], place, BIAS);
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
  vec4 seen = clamp(vec4(fadeByHeight.xz + fadeByHeight.yw * gl_FragCoord.y, fadeByWidth.xz + fadeByWidth.yw * gl_FragCoord.x), 0.0, 1.0);
  c *= seen.x * seen.y * seen.z * seen.w;
#endif
  result = c;
}
)";

// ---- Making them

GLuint Compile(GLenum kind, const std::string& text) {
  const GLuint shader = glCreateShader(kind);
  const char* lines = text.c_str();
  glShaderSource(shader, 1, &lines, nullptr);
  glCompileShader(shader);
  return shader;
}

GLuint Link(const std::string& vertexText, const std::string& fragmentText) {
  const GLuint program = glCreateProgram();
  const GLuint vertexShader = Compile(GL_VERTEX_SHADER, vertexText), fragmentShader = Compile(GL_FRAGMENT_SHADER, fragmentText);
  glAttachShader(program, vertexShader);
  glAttachShader(program, fragmentShader);
  glLinkProgram(program);
  GLint isGood = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isGood);
  if (!isGood) {  // also if one of the shaders did not compile
    char ofVertices[1024] = "", ofPixels[1024] = "", ofBoth[1024] = "";
    glGetShaderInfoLog(vertexShader, sizeof ofVertices, nullptr, ofVertices);
    glGetShaderInfoLog(fragmentShader, sizeof ofPixels, nullptr, ofPixels);
    glGetProgramInfoLog(program, sizeof ofBoth, nullptr, ofBoth);
    Log::Error(std::string("A shader program can't be used: ") + ofVertices + ofPixels + ofBoth);
  }
  glDeleteShader(vertexShader);
  glDeleteShader(fragmentShader);
  return program;
}

// What a program does at last. Cut: it leaves out pixels with too little alpha, for masks. Fade: it fades towards the edges
// of a clip. One that cuts also fades.
enum class eEnd : uint8_t { Plain, Cut, Fade };
constexpr int ENDS = 3;

struct Program {
  GLuint name = 0;  // the driver's; 0: it isn't made yet
  GLint view = -1, origin = -1, cutoff = -1, fadeByHeight = -1, fadeByWidth = -1;  // the places of its settings

  void Make(int textures, bool isSimple, eEnd end) {
    // The bias makes pictures a little sharper than the driver would.
    std::string head = "#version 300 es\n#define BIAS -0.4\n#define TEXTURES " + std::to_string(textures) + "\n";
    if (isSimple) head += "#define PLAIN\n";
    if (end == eEnd::Cut) head += "#define CUT\n";
    if (end != eEnd::Plain) head += "#define FADE\n";

    name = Link(VERTEX_SHADER, head + FRAGMENT_SHADER);
    glUseProgram(name);
    for (int i = 0; i < textures; i++) glUniform1i(glGetUniformLocation(name, ("textures[" + std::to_string(i) + "]").c_str()), i);
    if (!isSimple) glUniformBlockBinding(name, glGetUniformBlockIndex(name, "Looks"), 0);
    view = glGetUniformLocation(name, "view");
    origin = glGetUniformLocation(name, "origin");
    cutoff = glGetUniformLocation(name, "cutoff");
    fadeByHeight = glGetUniformLocation(name, "fadeByHeight");
    fadeByWidth = glGetUniformLocation(name, "fadeByWidth");
  }
};

// ---- Choosing one

struct MadePrograms {
  int session = 0;  // the graphics context that has them
  Program simple[ENDS];
  Program forTextures[DrawStep::MOST_TEXTURES + 1][ENDS];  // for 1, 2, 4 and 8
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

int RoomFor(int textures) {
  if (textures > 4) return 8;
  return textures > 2 ? 4 : textures;
}

eEnd EndOf(const DrawState& state) {
  if (state.stencil != eStencil::Plain) return eEnd::Cut;
  return state.clip.Fades() ? eEnd::Fade : eEnd::Plain;
}
}  // namespace

void Programs::Use(const DrawStep& step) {
  const DrawState& state = step.state;
  const eEnd end = EndOf(state);
  const int textures = step.isPlain ? 1 : RoomFor(step.textureCount);
  Program& program = step.isPlain ? Made().simple[int(end)] : Made().forTextures[textures][int(end)];
  if (!program.name) program.Make(textures, step.isPlain, end);

  glUseProgram(program.name);
  glUniform4f(program.view, state.view.a, state.view.b, state.view.c, state.view.d);
  glUniform2f(program.origin, state.view.x, state.view.y);
  if (end == eEnd::Cut) glUniform1f(program.cutoff, state.cutoff);
  if (end == eEnd::Plain) return;
  const DrawClip& clip = state.clip;
  glUniform4f(program.fadeByHeight, clip.below.start, clip.below.slope, clip.above.start, clip.above.slope);
  glUniform4f(program.fadeByWidth, clip.left.start, clip.left.slope, clip.right.start, clip.right.slope);
}

void Programs::UseCover() {
  // One triangle that is so large that the target lies in it.
  constexpr const char* VERTICES =
      "#version 300 es\n"
      "void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }\n";
  GLuint& cover = Made().cover;
  if (!cover) cover = Link(VERTICES, "#version 300 es\nvoid main() {}\n");
  glUseProgram(cover);
}
