/*
 * Answers the calls of developers' tools: it keeps, gives, lists and deletes files in the shelf's
 * folder, serves tables from CSV files under the content folder, and logs events. Answer brings
 * the path into its short form, finds the method and path in a table and runs the handler named
 * there. Handlers turn what was asked into a place on disk first, and an empty place or a path
 * that IsSafePath turns down ends in status 400.
 */
#include "Tools.h"

#include <filesystem>
#include <set>

#include "World.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

// ---- Who answers what

struct Asked {
  std::string path;
  Query query;
};

// A table may be asked for as "/spreadsheets/d/KEY/export" or "/spreadsheets/d/KEY/edit". Gives the short form, as in the
// table below.
static Asked InShortForm(const std::string& path, Query query) {
  constexpr std::string_view SHEETS = "/spreadsheets/d/";
  const size_t end = path.rfind('/');
  // The second check asks for a key between the prefix and the last slash.
  // "/spreadsheets/d/KEY/edit" has that slash at 19, beyond the prefix's 16 letters, but in
  // "/spreadsheets/d/KEY" it is at 15, so that path stays as it is.
  const bool isLongForm = path.starts_with(SHEETS) && end > SHEETS.size();
  if (!isLongForm) return {path, query};
  query["key"] = path.substr(SHEETS.size(), end - SHEETS.size());
  const std::string action = path.substr(end);
  // Only "export" has another name in the short form. Other actions keep theirs, so "/edit"
  // becomes "/spreadsheet/edit", and an unknown one simply matches no tool.
  return {action == "/export" ? "/spreadsheet/ccc" : "/spreadsheet" + action, query};
}

// Gives nothing if no tool has this method and path, which differs from a tool's own reply of 404.
std::optional<Reply> Tools::Answer(const Request& request, const std::string& path) {
  struct Tool {
    const char *method, *path;
    Reply (Tools::*answer)(const Request&, const Query&);
  };
  static const Tool TOOLS[] = {
      {"POST", "/config/upload", &Tools::KeepFile},   {"PUT", "/res/uploadFile", &Tools::KeepFile},
      {"GET", "/config/download", &Tools::GiveFile},  {"GET", "/config/filelist", &Tools::ListFiles},
      {"DELETE", "/res/delFile", &Tools::DeleteFile}, {"DELETE", "/res/delFolderFile", &Tools::DeleteFolder},
      {"GET", "/spreadsheet/ccc", &Tools::GiveSheet}, {"GET", "/spreadsheet/edit", &Tools::ShowSheet},
      {"POST", "/tracking", &Tools::KeepEvents},
  };
  const Asked asked = InShortForm(path, ReadQuery(request.target));
  for (const Tool& tool : TOOLS) {
    if (request.method != tool.method || asked.path != tool.path) continue;
    try {
      return (this->*tool.answer)(request, asked.query);
    } catch (const Refusal& refusal) {
      return Reply{.http = 400, .body = refusal.message, .type = "text/plain"};
    } catch (const std::exception& error) {
      // The details go only to the server's error output, while the caller gets a general text.
      std::fprintf(stderr, "%s %s: %s\n", request.method.c_str(), path.c_str(), error.what());
      return Reply{.http = 500, .body = "it went wrong", .type = "text/plain"};
    }
  }
  return {};
}

static Reply Status(int http) { return {.http = http, .type = "text/plain"}; }
static Reply TextReply(const std::string& text, const char* type = "text/plain") { return {.body = text, .type = type}; }

static std::string ValueOf(const Query& query, const char* name) {
  const auto found = query.find(name);
  return found == query.end() ? "" : found->second;
}

// ---- The shelf

std::string Tools::FolderOnShelf(std::string folder) const {
  while (folder.ends_with('/')) folder.pop_back();
  // Without a shelf in the options the result is empty for each folder, so the calls for files
  // answer 400. An empty folder means the shelf itself, and "a/b/" becomes "/a/b" below it.
  const std::string& shelf = world.options.shelf;
  const std::string path = folder.empty() ? "" : "/" + folder;
  const bool isThere = !shelf.empty() && (path.empty() || IsSafePath(path));
  return isThere ? shelf + path : "";
}

std::string Tools::FileOnShelf(const std::string& folder, const std::string& name) const {
  const std::string place = FolderOnShelf(folder), file = "/" + name;
  // A slash in the name would lead into another folder than the one asked for, so folders may only
  // come in through their own parameter.
  const bool isName = name.find('/') == name.npos && IsSafePath(file);
  return isName && !place.empty() ? place + file : "";
}

Reply Tools::KeepFile(const Request& request, const Query& query) {
  const std::string file = FileOnShelf(ValueOf(query, "path"), ValueOf(query, "name"));
  if (file.empty()) return Status(400);
  // Here 500 means that the place was fine but the file couldn't be written.
  return Status(WriteFile(file, request.body) ? 200 : 500);
}

Reply Tools::GiveFile(const Request&, const Query& query) {
  const std::string file = FileOnShelf(ValueOf(query, "path"), ValueOf(query, "name"));
  std::error_code error;
  if (file.empty()) return Status(400);
  return fs::is_regular_file(file, error) ? TextReply(ReadFile(file)) : Status(404);
}

Reply Tools::ListFiles(const Request&, const Query& query) {
  const std::string folder = FolderOnShelf(ValueOf(query, "path"));
  if (folder.empty()) return Status(400);
  std::set<std::string> names;
  std::error_code none;
  // With an error code, a folder that isn't there gives an empty list instead of an exception. The
  // set puts the names in order, which the directory itself doesn't promise.
  for (const auto& entry : fs::directory_iterator(folder, none)) {
    const std::string name = entry.path().filename();
    if (entry.is_regular_file() && !name.starts_with('.')) names.insert(name);
  }
  const json answer = {{"statusCode", "0"}, {"message", ""}, {"data", {{"files", names}, {"url", ""}}}};
  // File names needn't be valid UTF-8, and dump would throw on such a name. With replace, the bad
  // bytes become replacement characters and the list still arrives.
  return TextReply(answer.dump(-1, ' ', false, json::error_handler_t::replace), "application/json");
}

Reply Tools::DeleteFile(const Request& request, const Query&) {
  const json body = ReadBody(request.body);
  const std::string file = FileOnShelf(body.value("path", ""), body.value("name", ""));
  std::error_code error;
  if (file.empty()) return Status(400);
  // The check for a regular file comes first because remove would also delete an empty folder.
  const bool isDeleted = fs::is_regular_file(file, error) && fs::remove(file, error);
  return Status(isDeleted ? 200 : 404);
}

// The path begins with a slash, which stands for the shelf itself.
Reply Tools::DeleteFolder(const Request& request, const Query&) {
  const std::string path = ReadBody(request.body).value("path", "");
  const std::string folder = IsSafePath(path) ? FolderOnShelf(path.substr(1)) : "";
  std::error_code error;
  if (folder.empty()) return Status(400);
  // The check for a folder comes first because remove_all would delete a single file just as well.
  const bool isDeleted = fs::is_directory(folder, error) && fs::remove_all(folder, error) > 0;
  return Status(isDeleted ? 200 : 404);
}

// ---- Shared tables

// The tools know the end of a line by its carriage return, so each line gets one.
Reply Tools::GiveSheet(const Request&, const Query& query) {
  // Key and tab are joined before the check, so that it sees the whole path that will be read.
  const std::string path = "/" + ValueOf(query, "key") + "/" + ValueOf(query, "gid") + ".csv";
  std::error_code error;
  if (!IsSafePath(path)) return Status(400);
  const fs::path file = world.options.content + "/sheets" + path;
  if (!fs::is_regular_file(file, error)) return Status(404);
  std::string written = ReadFile(file);
  while (written.ends_with('\n') || written.ends_with('\r')) written.pop_back();  // The tools would take them for one more row.
  std::string text;
  for (char letter : written) {
    // Turns "a\nb" into "a\r\nb" and leaves an existing "\r\n" alone, so files with either kind of
    // line end come out the same.
    if (letter == '\n' && !text.ends_with('\r')) text += '\r';
    text += letter;
  }
  return TextReply(text, "text/csv");
}

// Shows all tabs of a table in a browser. To change one, a designer edits its file.
Reply Tools::ShowSheet(const Request&, const Query& query) {
  const std::string path = "/" + ValueOf(query, "key");
  if (!IsSafePath(path)) return Status(400);
  const std::string folder = world.options.content + "/sheets" + path;
  std::string text;
  std::error_code error;
  // A folder that doesn't exist gives no tabs, so the text stays empty and the hint below is shown
  // instead.
  for (const auto& tab : fs::directory_iterator(folder, error)) text += tab.path().string() + "\n\n" + ReadFile(tab.path()) + "\n";
  if (text.empty()) text = "There is no such sheet yet. Its tabs belong into " + folder + " as NUMBER.csv\n";
  return TextReply(text);
}

// ---- Analytics of developers' games

Reply Tools::KeepEvents(const Request& request, const Query&) {
  constexpr int MOST = 10000;
  Transaction change(database);
  change.Run("INSERT INTO log VALUES(?, ?, ?)", Now(), "", ReadBody(request.body).dump());
  // Runs after the insert, so the new row counts as one of those kept. If the highest rowid is
  // 10005, rows up to 5 go and the last 10000 numbers stay.
  change.Run("DELETE FROM log WHERE rowid <= (SELECT MAX(rowid) FROM log) - ?", MOST);
  change.Commit();
  return Status(200);
}

}  // namespace home
