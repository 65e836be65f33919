#include "engine/text/RichText.h"

#include <charconv>

#include "engine/pictures/Atlas.h"

namespace {
constexpr char LITERAL = '\x1b';  // The next character begins no tag.
constexpr const char* PLACE_OF_PICTURE = "\xef\xbf\xbc";

// 0 if the text doesn't begin with a number.
float ToNumber(std::string_view text) {
  float value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

// "#rrggbb" or "#rrggbbaa". False if it is neither: `color` then stays as it is.
bool ReadColor(std::string_view text, Color& color) {
  const bool hasAlpha = text.size() == 9;
  if (!text.starts_with('#') || (text.size() != 7 && !hasAlpha)) return false;
  uint32_t value = 0;
  const char* end = text.data() + text.size();
  const bool isNumber = std::from_chars(text.data() + 1, end, value, 16).ptr == end;
  if (!isNumber) return false;
  color = hasAlpha ? Color::Hex(value >> 8, float(value & 255) / 255) : Color::Hex(value);
  return true;
}

std::string_view WithoutQuotes(std::string_view text) {
  const bool isQuoted = text.size() >= 2 && (text.front() == '"' || text.front() == '\'') && text.back() == text.front();
  return isQuoted ? text.substr(1, text.size() - 2) : text;
}

// By its name, by its name without "Inline/", or by its number among the pictures there.
Res<Sprite> FindPicture(std::string_view name) {
  const bool isNumber = !name.empty() && name.find_first_not_of("0123456789") == std::string_view::npos;
  if (isNumber) {
    const std::vector<std::string> pictures = Atlas::Names("Inline/");
    const size_t number = size_t(ToNumber(name));
    return number < pictures.size() ? Atlas::Find(pictures[number]) : nullptr;
  }
  Res<Sprite> found = Atlas::Find(name);
  return found ? found : Atlas::Find("Inline/" + std::string(name));
}

// Reads a text with tags into a RichText, from the start to the end.
class TagReader {
 public:
  explicit TagReader(RichText& to) : to(to) {}

  void Read(std::string_view text) {
    size_t at = 0;
    while (at < text.size()) {
      const bool isLiteral = text[at] == LITERAL && at + 1 < text.size();
      if (isLiteral) {
        to.plain += text[at + 1];
        at += 2;
        continue;
      }
      const size_t tagEnd = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
      const bool isTag = tagEnd != std::string_view::npos && ReadTag(text.substr(at + 1, tagEnd - at - 1));
      if (!isTag && text[at] != '\r') to.plain += text[at];
      at = isTag ? tagEnd + 1 : at + 1;
    }
  }

 private:
  struct OpenTag {
    std::string_view name;
    RichText::Run before;  // the look that comes back when the tag ends
  };

  // `tag` is what stands between < and >. False if there is no such tag: it is then a part of the text.
  bool ReadTag(std::string_view tag) {
    const std::string_view name = tag.substr(0, tag.find_first_of("= "));
    if (name.starts_with('/')) return Close(name.substr(1));
    const size_t equals = tag.find('=');
    const std::string_view value = equals == std::string_view::npos ? "" : WithoutQuotes(tag.substr(equals + 1));
    if (name == "br") {
      to.plain += '\n';
      return true;
    }
    return name == "sprite" ? AddSprite(value) : Open(name, value);
  }

  bool AddSprite(std::string_view name) {
    const RichText::Run around = to.runs.back();
    RichText::Run picture = around;
    picture.sprite = FindPicture(name);
    if (!picture.sprite) return false;
    BeginRun(picture);
    to.plain += PLACE_OF_PICTURE;
    BeginRun(around);
    return true;
  }

  bool Open(std::string_view name, std::string_view value) {
    RichText::Run run = to.runs.back();
    if (name == "color") {
      if (!ReadColor(value, run.color)) return false;
      run.isColored = true;
    } else if (name == "b") {
      run.isBold = true;
    } else if (name == "size") {
      const float size = ToNumber(value);
      if (size <= 0) return false;
      if (value.ends_with('%')) run.scale *= size / 100;
      else run.fixedSize = size;
    } else if (name == "link") {
      run.link = int(to.links.size());
      to.links.emplace_back(value);
    } else {
      return false;
    }
    open.push_back({name, to.runs.back()});
    BeginRun(run);
    return true;
  }

  // Tags that were opened inside of this one end with it. An end without a beginning isn't shown either.
  bool Close(std::string_view name) {
    for (size_t i = open.size(); i-- > 0;) {
      if (open[i].name != name) continue;
      BeginRun(open[i].before);
      open.resize(i);
      return true;
    }
    return name == "color" || name == "b" || name == "size" || name == "link";
  }

  // The text from here on looks so. A run that has no text yet is replaced.
  void BeginRun(RichText::Run run) {
    run.start = to.plain.size();
    const bool isFormerEmpty = to.runs.back().start == to.plain.size();
    if (isFormerEmpty) to.runs.back() = std::move(run);
    else to.runs.push_back(std::move(run));
  }

  RichText& to;
  std::vector<OpenTag> open;
};
}  // namespace

std::string RichText::Literal(std::string_view text) {
  std::string literal;
  for (char c : text) {
    if (c == '<') literal += LITERAL;
    if (c != LITERAL) literal += c;
  }
  return literal;
}

void RichText::Read(std::string_view text, eTags tags) {
  plain.clear();
  runs.assign(1, Run());
  links.clear();
  if (tags == eTags::Read) return TagReader(*this).Read(text);
  for (char c : text)
    if (c != '\r') plain += c;
}
