#include "HomeServer.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

const std::vector<HomeServer::Route> HomeServer::ROUTES = {
    {"POST", "/user-guest/create", &HomeServer::CreateGuest, true},
    {"POST", "/user-guest/authenticate", &HomeServer::LoginGuest, true},
    {"POST", "/user-guest/authenticate/test", &HomeServer::LoginTester, true},
    {"GET", "/user-guest/nonce", &HomeServer::GetNonce, true},
    {"POST", "/user-gg/create", &HomeServer::CreateSocial, true},
    {"POST", "/user-gg/authenticate", &HomeServer::LoginSocial, true},
    {"GET", "/user-gg/nonce", &HomeServer::GetNonce, true},
    {"POST", "/home/signin", &HomeServer::SignIn, true},
    {"POST", "/user-test/register", &HomeServer::RegisterTester},
    {"GET", "/info/gamestate", &HomeServer::GetState, true},
    {"GET", "/info/gamestate/test", &HomeServer::GetState, true},
    {"GET", "/convert/ip", &HomeServer::GetCountry, true},
    {"GET", "/api/user", &HomeServer::GetProfile},
    {"POST", "/api/user/postUser", &HomeServer::PostProfile},
    {"GET", "/userData", &HomeServer::GetBackup},
    {"POST", "/userData", &HomeServer::PostBackup},
    {"POST", "/userData/resolveRestore", &HomeServer::TakeBackup},
    {"DELETE", "/userData", &HomeServer::DeleteBackup},
    {"POST", "/giftcode/apply", &HomeServer::ApplyCode},

    {"GET", "/api/leaderboards/info", &HomeServer::GetSeason},
    {"GET", "/api/leaderboards/getGlobalRankings", &HomeServer::GetGlobalRanking},
    {"GET", "/api/leaderboards/getLocalRankings", &HomeServer::GetLocalRanking},
    {"GET", "/api/leaderboards/historyFrames", &HomeServer::GetHallOfFame},
    {"POST", "/api/leaderboards/postScore", &HomeServer::PostScore},
    {"GET", "/api/user/levelScores", &HomeServer::GetLevelScores},
    {"GET", "/api/user/gift", &HomeServer::GetGifts},
    {"DELETE", "/api/user/gift", &HomeServer::DeleteGifts},
    {"POST", "/usercheat", &HomeServer::GiveVersionGift},

    {"GET", "/api/team/myTeam", &HomeServer::GetMyTeam},
    {"PUT", "/api/team/myTeam", &HomeServer::EditTeam},
    {"GET", "/api/team/info", &HomeServer::GetTeam},
    {"GET", "/api/team/find", &HomeServer::FindTeams},
    {"POST", "/api/team/create", &HomeServer::CreateTeam},
    {"POST", "/api/team/join", &HomeServer::JoinTeam},
    {"POST", "/api/team/leave", &HomeServer::LeaveTeam},
    {"POST", "/api/team/kick", &HomeServer::KickMember},
    {"GET", "/api/team/chestInfo", &HomeServer::GetTeamChest},
    {"GET", "/api/team/chestGift", &HomeServer::GetTeamChestGift},
    {"GET", "/event/leaderboard", &HomeServer::GetEventRanking},
    {"GET", "/api/gametoken", &HomeServer::GetChatToken},

    {"GET", "/eventlist", &HomeServer::GetEvents},
    {"GET", "/liveops/list", &HomeServer::GetLiveOps},
    {"POST", "/tracking/userlogs", &HomeServer::PostLogs},
};

HomeServer::HomeServer(Options given) : options(std::move(given)), database(options.store) {
  std::error_code error;
  std::string beside = fs::read_symlink("/proc/self/exe", error).parent_path().string();
  if (options.content.empty()) options.content = beside + "/server/content";
  if (options.built.empty()) options.built = beside + "/server/files";
  if (options.assets.empty()) options.assets = beside + "/assets";
  database.Run("INSERT INTO world SELECT ?, 0 WHERE NOT EXISTS (SELECT 1 FROM world)", Now() / 86400 * 86400);
  database.Run("UPDATE world SET starts = starts + 1");
  json world = database.One("SELECT * FROM world");
  born = world["born"];
  seeded.seed(options.seed + world["starts"].get<uint64_t>());
  for (const json& list : ReadJson(options.assets + "/Configs/EventBotNameConfig.json").value("Items", json::array()))
    for (const json& name : list.at("NameList")) names.push_back(name);
  for (const char* file : {"events.json", "codes.json", "rewards.json", "teams.json", "chat.json"}) Content(file);  // tells at once what is wrong
}

// ---- Answers

static std::string Decode(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i] == '%' && i + 2 < text.size() && isxdigit(uint8_t(text[i + 1])) && isxdigit(uint8_t(text[i + 2]))) {
      plain += char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

// The reader takes any depth, the writer doesn't.
static bool IsTooDeep(const std::string& text) {
  int depth = 0;
  bool quoted = false;
  for (size_t i = 0; i < text.size(); i++) {
    if (quoted && text[i] == '\\') i++;
    else if (text[i] == '"') quoted = !quoted;
    else if (!quoted && (text[i] == '{' || text[i] == '[') && ++depth > 20) return true;
    else if (!quoted && (text[i] == '}' || text[i] == ']')) depth--;
  }
  return false;
}

json HomeServer::ReadBody(const std::string& text) {
  if (IsTooDeep(text)) throw Refusal{Invalid, "too deep"};
  json body = json::parse(text, nullptr, false);
  if (!body.is_object()) throw Refusal{Invalid, "no object"};
  return body;
}

std::map<std::string, std::string> HomeServer::ReadQuery(std::string_view target) {
  std::map<std::string, std::string> query;
  size_t begin = target.find('?');
  while (begin != target.npos) {
    size_t end = std::min(target.find('&', begin + 1), target.size());
    std::string_view pair = target.substr(begin + 1, end - begin - 1);
    size_t is = pair.find('=');
    if (is != pair.npos) query[Decode(pair.substr(0, is))] = Decode(pair.substr(is + 1));
    begin = end < target.size() ? end : target.npos;
  }
  return query;
}

HomeServer::Reply HomeServer::Handle(const Request& request) {
  std::lock_guard guard(lock);
  std::string path = Decode(std::string_view(request.target).substr(0, request.target.find('?')));
  Reply reply;
  if (!request.again) {
    if (options.remember) seen.push_back(request);
    if (TakeFault(path, reply)) return reply;
  }
  if (path == "/socket.io/") {
    Reply poll = Poll(request, ReadQuery(request.target));
    poll.delay = reply.delay, poll.silent = reply.silent;
    return poll;
  }
  if (options.developer && AnswerTool(request, path, reply)) return reply;
  auto route = std::find_if(ROUTES.begin(), ROUTES.end(), [&](const Route& each) { return path == each.path && request.method == each.method; });
  if (route == ROUTES.end()) {
    if (request.method != "GET" || !FindFile(path, reply)) reply.http = 404, reply.body = "";
    return reply;
  }

  json answer = {{"statusCode", 0}, {"message", ""}, {"error", ""}, {"attributes", {{"error", ""}}}};
  auto refuse = [&](int status, const std::string& message) {
    answer["statusCode"] = status;
    answer["message"] = answer["error"] = answer["attributes"]["error"] = message;
  };
  try {
    answer.update(Dispatch(request, *route, path));
  } catch (const Refusal& refusal) {
    if (refusal.status == Unknown) reply.http = 401;
    refuse(refusal.status, refusal.message);
  } catch (const std::exception& error) {
    // Never an HTTP error: the game would shut all online features for minutes.
    std::fprintf(stderr, "%s %s: %s\n", request.method.c_str(), path.c_str(), error.what());
    refuse(Failed, "it went wrong");
  }
  reply.body = answer.dump(-1, ' ', false, json::error_handler_t::replace);
  return reply;
}

json HomeServer::Dispatch(const Request& request, const Route& route, const std::string& path) {
  Call call{request, path, ReadQuery(request.target), ReadBody(request.body.empty() ? "{}" : request.body), "", ""};
  // The status must be told whatever has become of the database.
  if (route.handler == &HomeServer::GetState) return GetState(call);
  if (Content("state.json").value("status", "") == "maintenance") throw Refusal{Maintenance, "back soon"};

  if (auto token = tokens.find(request.token); token != tokens.end()) {
    json account = database.One("SELECT id, player FROM account WHERE id = ? AND kind = 'guest'", token->second);
    if (!account.is_null()) call.account = account["id"], call.player = account["player"];
  }
  if (!route.open && call.account.empty()) throw Refusal{Unknown, "log in first"};
  json answer;
  AsOne([&] {
    if (!route.open) EndSeason(call.player);
    answer = (this->*route.handler)(call);
  });
  return answer;
}

// ---- What a call brings

std::string HomeServer::Call::Text(const char* name, size_t longest) const {
  auto found = body.find(name);
  if (found == body.end() || found->is_null()) return "";
  if (!found->is_string() || found->get_ref<const std::string&>().size() > longest) throw Refusal{Invalid, name};
  return *found;
}
int64_t HomeServer::Call::Number(const char* name, int64_t least, int64_t most) const {
  auto found = body.find(name);
  int64_t number = found == body.end() || found->is_null() ? 0 : found->is_number_integer() ? found->get<int64_t>() : least - 1;
  if (number < least || number > most) throw Refusal{Invalid, name};
  return number;
}
std::string HomeServer::Call::Asked(const char* name) const {
  auto found = query.find(name);
  return found == query.end() ? "" : found->second.substr(0, 200);
}
int HomeServer::Call::AskedNumber(const char* name, int least, int most) const {
  return int(std::clamp(std::strtol(Asked(name).c_str(), nullptr, 10), long(least), long(most)));
}

// ---- Tools

std::string HomeServer::NewId(size_t letters) {
  static std::random_device device;
  std::string id;
  while (id.size() < letters) id += "0123456789abcdef"[(options.seed ? seeded() : device()) & 15];
  return id;
}

uint32_t HomeServer::Mix(int64_t first, int64_t second) {
  uint64_t mix = uint64_t(first) * 0x9e3779b97f4a7c15 + uint64_t(second) + 1;
  mix = (mix ^ mix >> 30) * 0xbf58476d1ce4e5b9;
  mix = (mix ^ mix >> 27) * 0x94d049bb133111eb;
  return uint32_t(mix >> 32);
}

// ---- For tests

void HomeServer::Next(const std::string& path, const Fault& fault) {
  std::lock_guard guard(lock);
  faults.emplace_back(path, fault);
}

bool HomeServer::TakeFault(const std::string& path, Reply& reply) {
  auto found = std::find_if(faults.begin(), faults.end(), [&](const auto& each) { return path.starts_with(each.first); });
  if (found == faults.end()) return false;
  Fault fault = found->second;
  if (--found->second.times <= 0) faults.erase(found);
  reply.delay = fault.delay;
  reply.silent = fault.silent;
  if (fault.http) reply.http = fault.http;
  if (!fault.body.empty()) reply.body = fault.body;
  else if (fault.status) reply.body = json{{"statusCode", fault.status}, {"message", ""}}.dump();
  return fault.http || !reply.body.empty();
}

std::vector<std::string> HomeServer::Seen() const {
  std::lock_guard guard(lock);
  std::vector<std::string> lines;
  for (const Request& each : seen) lines.push_back(each.method + " " + each.target);
  return lines;
}

std::vector<HomeServer::Request> HomeServer::Requests() const {
  std::lock_guard guard(lock);
  return seen;
}
