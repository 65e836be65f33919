// APIAdapter.cpp: the requests of the developers' file server.
#include "services/server/APIAdapter.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "services/server/OnlineConfig.h"
#include "startup/GameManager.h"

// The answer to a request for a folder's list, which GetListFiles reads. Of all its fields only
// `data.files` is handed on.
struct GetFilesDataResponse {
  FIELDS(GetFilesDataResponse)
  std::vector<std::string> files;
  std::string url;
};
struct GetFilesResponse {
  FIELDS(GetFilesResponse)
  std::string statusCode, message;
  GetFilesDataResponse data;
};
// The body of the request that deletes one file. DeleteFile writes it as JSON.
struct FileToDelete {
  FIELDS(FileToDelete)
  std::string name, path;
};
struct FolderToDelete {
  FIELDS(FolderToDelete)
  std::string path;
};
FIELDS_OF(GetFilesDataResponse, files, url)
FIELDS_OF(GetFilesResponse, statusCode, message, data)
FIELDS_OF(FileToDelete, name, path)
FIELDS_OF(FolderToDelete, path)

using enum eOnlineDomainKey;

namespace {
constexpr float PATIENCE = 20;  // seconds; the server is nearby, and its files are small

// Without a type no Content-Type is set, as for the GET requests, which have no body.
HttpRequest Request(const std::string& method, const std::string& address, const std::string& body = "",
                    const std::string& type = "") {
  HttpRequest request{address, method, body};
  request.timeout = PATIENCE;
  if (!type.empty()) request.headers.Set("Content-Type", type);
  return request;
}

// Turns the callback of Http::Send into something a routine can await. The callback belongs to the
// GameManager and not to the component that asked, so the answer can come after the asking routine
// has ended. That is why both share the place for the reply: it lives as long as either of them
// needs it.
Task<HttpReply> Send(HttpRequest request) {
  auto reply = std::make_shared<std::optional<HttpReply>>();
  Http::Send(request, Do(GameManager::I.Get(), [reply](const HttpReply& answer) { *reply = answer; }));
  co_await Until([&reply] { return reply->has_value(); });
  // The first star follows the shared pointer, the second opens the optional, which is filled once
  // Until has returned.
  co_return **reply;
}

// The server's own words come first. The error of the connection is used when the answer has no
// body.
std::string Why(const HttpReply& reply) { return reply.body.empty() ? reply.error : reply.body; }

// The body can be a whole file, so only its first 200 characters go to the log.
void TellSuccess(const HttpReply& reply) { Log::Info("Send success! " + reply.body.substr(0, 200)); }

// The address for a picture. The last part of its path is its name, and the rest is the folder.
std::string PlaceOf(const std::string& path) {
  // "Art/Menu/7.png" gives the name "7.png" and the folder "Art/Menu/". Without a slash, rfind
  // returns npos, and adding 1 makes it 0, so the whole path is the name and the folder is "".
  // After a closing slash the name is empty, and the path is kept whole as the folder.
  std::string name = path.substr(path.rfind('/') + 1);
  return APIAdapter::GetApiUpload(name, name.empty() ? path : Text::Replace(path, name, ""));
}

// Both kinds of deletion end here and differ in call and body. The result is only logged; the
// caller isn't told. The texts are taken by value, as in the other routines here, because a
// reference could outlive its text while the routine waits.
Routine Delete(std::string call, std::string body) {
  HttpRequest request = Request("DELETE", APIAdapter::UrlFileConfig() + call, body, "application/json");
  const HttpReply answer = co_await Send(request);
  if (answer.Ok()) Log::Info("[API Adapter] Delete success!");
  else Log::Warning("[API Adapter] Delete error " + Why(answer));
}
}  // namespace

// ---- Addresses

std::string APIAdapter::UrlFileConfig() { return OnlineConfig::GetURL(FILE_CONFIG_DOMAIN, eOnlineServerType::Dev); }

// The name fills {0} and the folder {1}, so their order in the list matters.
std::string APIAdapter::GETUri(const std::string& fileName, const std::string& folder) {
  return UrlFileConfig() + OnlineConfig::FillPath("/config/download?name={0}&path={1}", {fileName, folder});
}

// The folder is put below two others from the settings. If these are "A" and "B", the folder
// "Art/" becomes "A/B/Art/". The developers' value is used for the first of them.
std::string APIAdapter::GetApiUpload(const std::string& file, const std::string& folderName) {
  std::string top = OnlineConfig::GetValue(DLC_FOLDER_NAME, eOnlineServerType::Dev),
              below = OnlineConfig::GetSubFolder(eOnlineFolderKey::DLC);
  return UrlFileConfig() +
         OnlineConfig::FillPath("/res/uploadFile?name={0}&path={1}", {file, top + "/" + below + "/" + folderName});
}

// ---- Texts

Routine APIAdapter::UploadFileFile(std::string fileName, std::string folder, std::string content, Action<bool> done) {
  std::string address = UrlFileConfig() + OnlineConfig::FillPath("/config/upload?name={0}&path={1}", {fileName, folder});
  HttpRequest request = Request("POST", address, content, "text/plain");
  const HttpReply answer = co_await Send(request);
  if (!answer.Ok()) Log::Warning(fileName + " was not uploaded: " + Why(answer));
  // This is called after a failure as well, with false, so the caller needs no second callback.
  done(answer.Ok());
}

// This only builds the address. The other GET sends the request and calls exactly one of `done`
// and `failed`.
Routine APIAdapter::GET(std::string fileName, std::string folder, Action<const std::string&> done, Action<> failed) {
  std::string address = GETUri(fileName, folder);
  co_await GET(address, done, failed);
}

Routine APIAdapter::GET(std::string address, Action<const std::string&> done, Action<> failed) {
  HttpRequest request = Request("GET", address);
  const HttpReply answer = co_await Send(request);
  if (!answer.Ok()) {
    Log::Warning(address + ": " + Why(answer));
    failed();
    co_return;
  }
  TellSuccess(answer);
  done(answer.body);
}

Routine APIAdapter::GetListFiles(std::string folder, Action<const std::vector<std::string>&> done, Action<> failed) {
  HttpRequest request = Request("GET", UrlFileConfig() + OnlineConfig::FillPath("/config/filelist?path={0}", {folder}));
  const HttpReply answer = co_await Send(request);
  GetFilesResponse list;
  // A successful reply needn't be a list. One without "data" counts as a failure and not as an
  // empty folder, and so does one that can't be read as JSON.
  bool isList = answer.Ok() && Text::Contains(answer.body, "\"data\"");
  if (isList) isList = Guarded("the list of files", [&] { Json::Read(answer.body, list); });
  if (!isList) {
    Log::Warning("The files of " + folder + " can't be listed: " + Why(answer));
    failed();
    co_return;
  }
  TellSuccess(answer);
  done(list.data.files);
}

// ---- Pictures

Routine APIAdapter::UploadTexture(std::string path, Res<Texture> texture) {
  HttpRequest request = Request("PUT", PlaceOf(path), texture->ToPng(), "image/png");
  const HttpReply answer = co_await Send(request);
  if (answer.Ok()) Log::Info("Send success!");
  else Log::Warning(Why(answer));
}

Routine APIAdapter::UploadRawTexture(std::string path, Res<Texture> texture) {
  // The bytes are copied by their range, so zeros among the pixels don't cut the text short. The
  // request names neither width nor height; whoever reads the file must know them.
  std::vector<uint8_t> pixels = texture->Read();
  HttpRequest request = Request("PUT", PlaceOf(path), std::string(pixels.begin(), pixels.end()), "application/octet-stream");
  const HttpReply answer = co_await Send(request);
  if (answer.Ok()) Log::Info("Send success! " + path);
  else Log::Warning(path + ": " + Why(answer));
}

// ---- Deleting

Routine APIAdapter::DeleteFile(std::string folder, std::string fileName) {
  // The struct begins with the name, so the order is the reverse of this method's parameters.
  const std::string body = Json::Write(FileToDelete{fileName, folder});
  co_await Delete("/res/delFile", body);
}

Routine APIAdapter::DeleteFolderFile(std::string folder) {
  // The folder is sent with a slash in front: "Art" becomes "/Art". DeleteFile sends its folder as
  // it is.
  const std::string body = Json::Write(FolderToDelete{"/" + folder});
  co_await Delete("/res/delFolderFile", body);
}
