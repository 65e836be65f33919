// BadLine.cpp: delays, breaks or drops answers of the server.
#include "support/BadLine.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "support/Bed.h"

namespace {
using Reply = HomeServer::Reply;

// `value` matters for "late", as the delay, and for "status", as the HTTP code.
struct Fault {
  std::string request, how;
  double value = 0;
  bool isAlways = false;
};
// In the order of the calls to Spoil. If several fit a request, the oldest is used.
std::vector<Fault> faults;

// A log-in page. Networks in hotels and trains send one in place of any answer.
constexpr const char* PAGE =
    "<!DOCTYPE html>\n<html>\n<head><title>Welcome on board</title></head>\n<body>\n<p>Accept, and surf.</p>\n</body>\n</html>\n";

struct Way {
  const char* name;
  // With true, the server may have stored something that the game never hears of. With false, the
  // request does not reach it.
  bool isAsked;  // The server gets the request, although its answer is spoiled.
  void (*spoil)(Reply& reply, double value);
};
const Way WAYS[] = {
    {"late", true, [](Reply& reply, double value) { reply.delay = value; }},
    {"lost", true, [](Reply& reply, double) { reply.silent = true; }},
    {"broken", true, [](Reply& reply, double) { reply = {.http = 0}; }},
    {"cut", true, [](Reply& reply, double) { reply.body.resize(reply.body.size() / 2); }},
    {"null", false, [](Reply& reply, double) { reply.body = "null"; }},
    {"page", false, [](Reply& reply, double) { reply = {.body = PAGE, .type = "text/html"}; }},
    {"status", false, [](Reply& reply, double value) { reply.http = int(value); }},
};
}  // namespace

void BadLine::Spoil(const std::string& request, const std::string& how, double value, bool isAlways) {
  if (how == "well") {
    // Here the fault's text must contain `request`, the other way round than in Pass: "POST" also
    // clears a fault for "POST /userData".
    std::erase_if(faults, [&](const Fault& fault) { return Text::Contains(fault.request, request); });
    return;
  }
  // Refusing unknown names here lets Pass use its search in WAYS without a check.
  if (std::ranges::none_of(WAYS, [&](const Way& way) { return way.name == how; }))
    throw BedError("an answer comes late, lost, broken, cut, null, page, status or well, not \"" + how + "\"");
  faults.push_back({request, how, value, isAlways});
}

Reply BadLine::Pass(const HomeServer::Request& request, const std::function<Reply(const HomeServer::Request&)>& ask) {
  std::string name = request.method + " " + request.target;
  auto fault = std::ranges::find_if(faults, [&](const Fault& each) { return Text::Contains(name, each.request); });
  // A repeated request goes through unspoiled, and does not use up a fault.
  if (request.again || fault == faults.end()) return ask(request);
  const Way& way = *std::ranges::find_if(WAYS, [&](const Way& each) { return each.name == fault->how; });
  // Copied because erasing the fault makes `fault` invalid. `way` stays valid, as it refers to the
  // fixed table.
  double value = fault->value;
  if (!fault->isAlways) faults.erase(fault);
  Reply reply;
  if (way.isAsked) reply = ask(request);
  way.spoil(reply, value);
  return reply;
}

// Writes four words for each fault, with a tab after each one, which FromText reads back in steps
// of four.
std::string BadLine::ToText() {
  std::string text;
  for (const Fault& fault : faults)
    text += Text::Format("{0}\t{1}\t{2}\t{3}\t", fault.request, fault.how, fault.value, fault.isAlways ? "always" : "once");
  return text;
}

void BadLine::FromText(const std::string& text) {
  std::vector<std::string> words = Text::Split(text, '\t');
  faults.clear();
  // The last tab may leave an empty word at the end. It makes no full group of four, so the loop
  // stops before it.
  for (size_t i = 0; i + 3 < words.size(); i += 4)
    Spoil(words[i], words[i + 1], Text::ToFloat(words[i + 2]).value_or(0), words[i + 3] == "always");
}
