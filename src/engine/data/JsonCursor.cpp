/*
 * Moves a position through JSON text, either checking the grammar or taking values out. Skip
 * chooses by the first character and calls itself through SkipList for nested values; whatever
 * breaks the grammar ends in Fail, which throws a JsonError with line and column. TakeText and the
 * functions below it have no tests for the end of the text, so a Skip over the same text must have
 * succeeded before.
 */
#include "engine/data/JsonCursor.h"

#include <charconv>

#include "engine/core/Text.h"
#include "engine/data/Json.h"

JsonCursor::JsonCursor(std::string_view text) : text(text) {
  constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";  // some editors put it before the text
  if (text.starts_with(BYTE_ORDER_MARK)) at = BYTE_ORDER_MARK.size();
}

std::string JsonCursor::LineAndColumn(std::string_view text, size_t place) {
  const std::string_view before = text.substr(0, place);
  const auto line = 1 + std::count(before.begin(), before.end(), '\n');
  const size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
  const size_t column = Text::Characters(before.substr(lineStart)).size() + 1;
  return std::to_string(line) + ":" + std::to_string(column);
}

void JsonCursor::Fail(const char* what) const { throw JsonError(LineAndColumn(text, at) + ": " + what); }

// ---- Skipping

void JsonCursor::Skip(int depth) {
  switch (Peek()) {
    case '{': SkipList('{', '}', depth); break;
    case '[': SkipList('[', ']', depth); break;
    case '"': SkipText(); break;
    case 't': SkipWord("true"); break;
    case 'f': SkipWord("false"); break;
    case 'n': SkipWord("null"); break;
    default: SkipNumber();
  }
}

// A list, or an object, whose items have names.
void JsonCursor::SkipList(char open, char close, int depth) {
  constexpr int DEEPEST = 200;  // a text with more could use up the stack
  // The outermost list has depth 0, so 201 levels pass and the next one fails.
  if (depth > DEEPEST) Fail("too deep");
  const bool isObject = open == '{';
  Take(open);
  if (Take(close)) return;
  do {
    if (isObject) {
      if (Peek() != '"') Fail("a member's name is missing");
      SkipText();
      if (!Take(':')) Fail("a colon is missing");
    }
    // A value must follow each comma, so [1,] fails in SkipNumber, which finds no digit.
    Skip(depth + 1);
  } while (Take(','));
  if (!Take(close)) Fail(isObject ? "a comma or } is missing" : "a comma or ] is missing");
}

void JsonCursor::SkipText() {
  constexpr std::string_view ESCAPES = "\"\\/bfnrtu";
  // The first step passes the opening quote, on which the caller has left the position.
  for (at++; at < text.size(); at++) {
    const unsigned char c = text[at];
    if (c == '"') {
      at++;
      return;
    }
    if (c < 0x20) Fail("a text is not closed");  // a line break, for example
    if (c != '\\') continue;
    at++;
    if (at >= text.size() || ESCAPES.find(text[at]) == ESCAPES.npos) Fail("an unknown escape");
    if (text[at] != 'u') continue;
    // Ends on the last digit; the step of the outer loop then goes past it.
    for (int digit = 0; digit < 4; digit++) {
      at++;
      if (at >= text.size() || !std::isxdigit(static_cast<unsigned char>(text[at]))) Fail("an unknown escape");
    }
  }
  Fail("a text is not closed");
}

void JsonCursor::SkipWord(std::string_view word) {
  // Near the end substr gives a shorter piece, which differs from the word, so "tru" fails.
  if (text.substr(at, word.size()) != word) Fail("a value is missing");
  at += word.size();
}

// -12.5e+3: only the first digits must be there.
void JsonCursor::SkipNumber() {
  const auto skip = [&](char c) {
    const bool isHere = at < text.size() && text[at] == c;
    if (isHere) at++;
    return isHere;
  };
  const size_t start = at;
  skip('-');
  if (!SkipDigits()) {
    // Goes back to the minus, so that the message points to the start of the value.
    at = start;
    Fail("a value is missing");
  }
  if (skip('.') && !SkipDigits()) Fail("a number is broken");
  const bool hasPower = skip('e') || skip('E');
  if (!hasPower) return;
  const bool hasPlus = skip('+');
  // At most one sign is accepted: in 1e+-3 the minus stays and the digits are missing.
  if (!hasPlus) skip('-');
  if (!SkipDigits()) Fail("a number is broken");
}

// False when there are none.
bool JsonCursor::SkipDigits() {
  const size_t first = at;
  while (at < text.size() && text[at] >= '0' && text[at] <= '9') at++;
  return at > first;
}

// ---- Reading

std::string_view JsonCursor::TakeRaw() {
  // Passes the white space, so the view starts at the value itself. It points into the text and
  // copies nothing.
  Peek();
  const size_t start = at;
  Skip();
  return text.substr(start, at - start);
}

std::string_view JsonCursor::TakeText(std::string& space) {
  Take('"');
  const size_t start = at;
  while (text[at] != '"' && text[at] != '\\') at++;
  const std::string_view beforeEscape = text.substr(start, at - start);
  // Without escapes the view into the text is returned and `space` stays untouched.
  if (Take('"')) return beforeEscape;

  // From here the result is built in `space`, beginning with what stood before the first escape.
  // The returned view lasts only until `space` is changed.
  space = beforeEscape;
  while (text[at] != '"') {
    if (text[at] != '\\') {
      space += text[at];
      at++;
      continue;
    }
    const char escape = text[at + 1];
    at += 2;
    switch (escape) {
      case 'b': space += '\b'; break;
      case 'f': space += '\f'; break;
      case 'n': space += '\n'; break;
      case 'r': space += '\r'; break;
      case 't': space += '\t'; break;
      case 'u': AppendCodedCharacter(space); break;
      // A quote, a backslash or a slash, which stand for themselves.
      default: space += escape;
    }
  }
  at++;
  return space;
}

uint32_t JsonCursor::TakeFourDigits() {
  uint32_t code = 0;
  std::from_chars(text.data() + at, text.data() + at + 4, code, 16);
  at += 4;
  return code;
}

// The four digits behind \u. Characters from 0x10000 on are written as a pair of such codes.
void JsonCursor::AppendCodedCharacter(std::string& out) {
  constexpr uint32_t BROKEN = 0xFFFD;
  const auto isFirstOfPair = [](uint32_t code) { return code >= 0xD800 && code < 0xDC00; };
  const auto isSecondOfPair = [](uint32_t code) { return code >= 0xDC00 && code < 0xE000; };
  uint32_t code = TakeFourDigits();
  if (isFirstOfPair(code) && text.substr(at, 2) == "\\u") {
    const size_t behindFirst = at;
    at += 2;
    const uint32_t second = TakeFourDigits();
    if (isSecondOfPair(second)) code = 0x10000 + ((code - 0xD800) << 10) + (second - 0xDC00);
    else at = behindFirst;
  }
  if (isFirstOfPair(code) || isSecondOfPair(code)) code = BROKEN;  // half a pair
  Text::Append(out, code);
}
