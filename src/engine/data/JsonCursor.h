// JsonCursor.h: walks over a JSON text, for Json.Read.cpp. It makes no tree of values: the reader asks for one thing after
// another, and puts it straight into its field.
//
// Skip checks the grammar. The reader skips over the whole text once, before it reads anything; all other functions rely on
// that.
#pragma once
#include <string>
#include <string_view>

struct JsonMember {
  std::string_view name;
  size_t place;  // where the name begins
};

class JsonCursor {
 public:
  explicit JsonCursor(std::string_view text);

  // The next character that is no blank, without moving on. '\0' at the end of the text.
  char Peek() {
    while (at < text.size() && (text[at] == ' ' || text[at] == '\n' || text[at] == '\r' || text[at] == '\t')) at++;
    return at < text.size() ? text[at] : '\0';
  }
  // Moves behind this character if it comes next, and tells whether it did.
  bool Take(char c) {
    if (Peek() != c) return false;
    at++;
    return true;
  }
  // Reads a text in quotes. If it has escapes such as \n, the result is in `space`; otherwise it is a part of the JSON text
  // itself.
  std::string_view TakeText(std::string& space);
  // The next value as it stands in the JSON text.
  std::string_view TakeRaw();
  // Moves behind the next value, with all that is in it. Throws JsonError if it isn't correct.
  void Skip(int depth = 0);

  // These two walk through the object or list that comes next. `take` must take each value: that of a JsonMember, or the next
  // item.
  template <class F>
  void ForEachMember(F&& take);
  template <class F>
  void ForEachItem(F&& take);

  bool AtEnd() { return Peek() == '\0' && at >= text.size(); }
  // Where the next character stands that is no blank.
  size_t Place() {
    Peek();
    return at;
  }
  [[noreturn]] void Fail(const char* what) const;
  // A place in a text as people count it: line:column, both from 1.
  static std::string LineAndColumn(std::string_view text, size_t place);

 private:
  void SkipList(char open, char close, int depth);
  void SkipText();
  void SkipWord(std::string_view word);
  void SkipNumber();
  bool SkipDigits();
  uint32_t TakeFourDigits();
  void AppendCodedCharacter(std::string& out);

  std::string_view text;
  size_t at = 0;
};

template <class F>
void JsonCursor::ForEachMember(F&& take) {
  Take('{');
  if (Take('}')) return;
  std::string space;
  do {
    const size_t place = Place();
    const std::string_view name = TakeText(space);
    Take(':');
    take(JsonMember{name, place});
  } while (Take(','));
  Take('}');
}

template <class F>
void JsonCursor::ForEachItem(F&& take) {
  Take('[');
  if (Take(']')) return;
  do take();
  while (Take(','));
  Take(']');
}
