/*
 * Reads what a game has sent into plain values: the query by ReadQuery and Decode, the body by
 * ReadBody, and single members by TextOf and NumberOf. Bad bodies and members end the call with a
 * Refusal, whereas Asked and AskedNumber bend query values until they fit.
 */
#include "calls/Call.h"

#include <algorithm>

namespace home {

std::string Decode(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); i++) {
    // A broken escape stays as it is: "50%" is still "50%". The casts matter because isxdigit
    // isn't defined for negative chars.
    if (text[i] == '%' && i + 2 < text.size() && isxdigit(uint8_t(text[i + 1])) && isxdigit(uint8_t(text[i + 2]))) {
      plain += char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

// The JSON library reads lists within lists to any depth, but it fails when it writes very deep ones.
static bool IsTooDeep(const std::string& text) {
  constexpr int DEEPEST = 20;
  int depth = 0, deepest = 0;
  bool isQuoted = false;
  for (size_t i = 0; i < text.size(); i++) {
    char letter = text[i];
    if (isQuoted && letter == '\\') i++;  // the next letter belongs to the quoted text, also if it is a quote
    else if (letter == '"') isQuoted = !isQuoted;
    else if (isQuoted) continue;
    else if (letter == '{' || letter == '[') depth++;
    else if (letter == '}' || letter == ']') depth--;
    deepest = std::max(deepest, depth);
  }
  return deepest > DEEPEST;
}

json ReadBody(const std::string& text) {
  if (IsTooDeep(text)) throw Refusal{Invalid, "too deep"};
  // Without exceptions, broken JSON gives a discarded value, which is no object and so is refused
  // below.
  json body = json::parse(text, nullptr, false);
  if (!body.is_object()) throw Refusal{Invalid, "no object"};
  return body;
}

Query ReadQuery(std::string_view target) {
  Query query;
  size_t mark = target.find('?');  // before each pair stands a "?" or a "&"
  while (mark < target.size()) {
    size_t end = std::min(target.find('&', mark + 1), target.size());
    std::string_view pair = target.substr(mark + 1, end - mark - 1);
    size_t equals = pair.find('=');
    // Pairs are split before they are decoded, so an escaped "&" or "=" stays within its value. A
    // pair without "=" is dropped, and of two with the same name the later one counts.
    if (equals != pair.npos) query[Decode(pair.substr(0, equals))] = Decode(pair.substr(equals + 1));
    mark = end;
  }
  return query;
}

std::string TextOf(const json& record, const char* name, size_t longest) {
  auto found = record.find(name);
  if (found == record.end() || found->is_null()) return "";
  if (!found->is_string() || found->get_ref<const std::string&>().size() > longest) throw Refusal{Invalid, name};
  return *found;
}

int64_t NumberOf(const json& record, const char* name, int64_t least, int64_t most) {
  auto found = record.find(name);
  int64_t number = 0;
  if (found != record.end() && !found->is_null()) {
    if (!found->is_number_integer()) throw Refusal{Invalid, name};
    number = *found;
  }
  // A missing number is checked as 0, so with `least` 1 it is refused too.
  if (number < least || number > most) throw Refusal{Invalid, name};
  return number;
}

std::string Call::Asked(const char* name) const {
  auto found = query.find(name);
  return found == query.end() ? "" : found->second.substr(0, 200);
}

int Call::AskedNumber(const char* name, int least, int most) const {
  // Text without digits counts as 0 before it is clamped: "abc" between 1 and 50 gives 1.
  return int(std::clamp(std::strtol(Asked(name).c_str(), nullptr, 10), long(least), long(most)));
}

}  // namespace home
