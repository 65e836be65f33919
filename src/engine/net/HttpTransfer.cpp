/*
 * Carries one request through curl, from the first try to its reply. Whoever runs the curl handle
 * passes each result to PrepareNext; while that gives true, the handle is set up for another run,
 * and after that Finish yields the reply. A hop holds what is sent next, and a redirect changes it
 * while a new try goes back to the request itself. During a run, curl's callbacks fill the reply
 * or the download, and a text in `error` ends the whole request.
 */
#include "engine/net/HttpTransfer.h"

#include "engine/core/Text.h"
#include "engine/net/Tunnel.h"

// "https example.com 443 " for an address with or without its port. Empty when it is no address.
static std::string HostOf(const std::string& address) {
  std::string host;
  CURLU* url = curl_url();
  if (curl_url_set(url, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK) {
    // The scheme is part of the result, so a redirect from https to http on the same name counts
    // as another host and loses the secret headers.
    for (CURLUPart part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
      char* text = nullptr;
      if (curl_url_get(url, part, &text, CURLU_DEFAULT_PORT) == CURLUE_OK) host += std::string(text) + " ";
      curl_free(text);
    }
  }
  curl_url_cleanup(url);
  return Text::Lower(host);
}

HttpTransfer::HttpTransfer(std::shared_ptr<HttpWork> givenWork) : work(std::move(givenWork)) {
  // This must come before StartTry, which empties the download for the first run.
  if (!work->request.file.empty()) download = std::make_shared<Download>(work->request.file);
  StartTry();
}

HttpTransfer::~HttpTransfer() {
  curl_slist_free_all(headers);
  curl_easy_cleanup(curl);
}

// True means that the handle must be run again. Only curl's own failures are tried again: with
// retries = 2 there are up to three tries. A failure noted in `error`, such as a reply that is too
// large, is final.
bool HttpTransfer::PrepareNext(CURLcode curlResult) {
  result = curlResult;
  if (result == CURLE_OK) return FollowRedirect();
  const bool mayTryAgain = error.empty() && failedTries < work->request.retries;
  if (!mayTryAgain) return false;
  failedTries++;
  StartTry();
  return true;
}

HttpTransfer::Result HttpTransfer::Finish() {
  // An `error` set by a callback is kept, since curl would only report that writing failed.
  if (error.empty() && result != CURLE_OK) error = curl_easy_strerror(result);
  if (error.empty() && download && !download->Finish()) error = "the file can't be written";
  if (!error.empty()) return {FailureWith(error), nullptr};
  reply.end = eHttpEnd::Reply;
  reply.status = Status();
  // Both are moved out, so this can be called only once.
  return {std::move(reply), std::move(download)};
}

int HttpTransfer::Status() const {
  long status = 0;
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  return int(status);
}

// ---- Sending

void HttpTransfer::StartTry() {
  const HttpRequest& request = work->request;
  hop = {request.address, request.method, request.body};
  redirects = 0;
  tryStart = std::chrono::steady_clock::now();
  Prepare();
}

void HttpTransfer::Prepare() {
  // The reset clears every option but keeps open connections for reuse. That is why all options
  // are set again for each hop.
  curl_easy_reset(curl);
  reply = {};
  receivedBytes = 0;
  if (download) download->Restart();
  SetHeadersAndBody();
  SetConnection();
  SetCallbacks();
}

void HttpTransfer::SetHeadersAndBody() {
  const HttpRequest& request = work->request;
  // Curl doesn't copy this list, so it may be freed only now that the reset handle no longer
  // refers to it.
  curl_slist_free_all(headers);
  headers = nullptr;
  AddHeaders(request.headers);
  if (hop.withSecrets) AddHeaders(request.secretHeaders);
  headers = curl_slist_append(headers, "Expect:");  // without a value, curl leaves out a header that it would add itself
  if (hop.method != "GET") {
    if (hop.body.empty()) headers = curl_slist_append(headers, "Content-Type:");
    // Curl keeps just the pointer, so hop.body must stay unchanged until the run is over. The size
    // is given because a body may contain zero bytes.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, hop.body.c_str());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(hop.body.size()));
    // This only replaces the word POST, which the body has brought with it.
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, hop.method.c_str());
  }
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
}

void HttpTransfer::AddHeaders(const Map<std::string, std::string>& added) {
  for (const auto& [name, value] : added) {
    std::string line = name + (value.empty() ? ";" : ": " + value);  // the semicolon is curl's word for an empty value
    std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });  // a value must not add headers of its own
    headers = curl_slist_append(headers, line.c_str());
  }
}

void HttpTransfer::SetConnection() {
  const HttpRequest& request = work->request;
  curl_easy_setopt(curl, CURLOPT_URL, hop.address.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // a request that is stopped doesn't wait for a slow name server
  curl_easy_setopt(curl, CURLOPT_TCP_KEEPALIVE, 1L);
  curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, long(request.isSentOnce));
  curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");  // all that curl can unpack
  if (request.timeout > 0) {
    const std::chrono::duration<float> used = std::chrono::steady_clock::now() - tryStart;
    // All hops of a try share its time: with a timeout of 10 and 4 seconds used, 6000 ms are left.
    // The minimum is 1 because curl takes 0 as no limit.
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::max(1L, long((request.timeout - used.count()) * 1000)));
  }
  // The space at the end keeps out names that merely begin like this, such as
  // 127.0.0.1.example.com.
  const bool isToThisMachine = HostOf(hop.address).starts_with("http 127.0.0.1 ");
  if (isToThisMachine) {
    curl_easy_setopt(curl, CURLOPT_PROXY, "");  // the proxy of a school or company could not find this machine
    if (!Tunnel::Path().empty()) curl_easy_setopt(curl, CURLOPT_UNIX_SOCKET_PATH, Tunnel::Path().c_str());
  }
}

void HttpTransfer::SetCallbacks() {
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &TakeHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_PRIVATE, this);  // by which HttpNetwork.cpp finds the transfer again
}

bool HttpTransfer::FollowRedirect() {
  constexpr int MOST_REDIRECTS = 5;
  const int status = Status();
  char* next = nullptr;
  curl_easy_getinfo(curl, CURLINFO_REDIRECT_URL, &next);
  const bool isRedirect = next && status >= 300 && status < 400;
  if (!isRedirect) return false;
  // Copied, because the text belongs to the handle and Prepare resets that.
  const std::string target = next;
  const std::string targetHost = HostOf(target);
  if (redirects >= MOST_REDIRECTS) error = "too many redirects";
  else if (!targetHost.starts_with("http")) error = "a redirect leads to no web address";
  if (!error.empty()) return false;

  redirects++;
  // Later hops stay without them too, even if one leads back to the first host.
  if (targetHost != HostOf(hop.address)) hop.withSecrets = false;
  hop.address = target;
  // As browsers do it: 303 always becomes a GET, 301 and 302 only after a POST. 307 and 308 repeat the request as it is.
  const bool becomesGet = status == 303 || (status < 303 && hop.method == "POST");
  if (becomesGet) {
    hop.method = "GET";
    hop.body.clear();
  }
  Prepare();
  return true;
}

// ---- Receiving

bool HttpTransfer::TakeBytes(std::string_view bytes) {
  // These bytes are already unpacked, so a small packed reply can't grow past the limit.
  receivedBytes += bytes.size();
  if (receivedBytes > work->request.largest) {
    error = "too large";
    return false;
  }
  // The status is known here, since the headers come before the body.
  const bool isForFile = download && Status() < 300;  // error pages never go there
  if (!isForFile) {
    reply.body += bytes;
    return true;
  }
  if (!download->Add(bytes)) error = "the file can't be written";
  return error.empty();
}

size_t HttpTransfer::TakeBody(char* data, size_t size, size_t count, void* user) {
  const size_t bytes = size * count;
  // Any count other than the one given makes curl break off the transfer.
  return static_cast<HttpTransfer*>(user)->TakeBytes({data, bytes}) ? bytes : 0;
}

// Curl calls this for each line, the status line and the empty last one included; those without a
// colon add nothing. If a name comes twice, the later value stays.
size_t HttpTransfer::TakeHeader(char* data, size_t size, size_t count, void* user) {
  const std::string_view line(data, size * count);
  HttpReply& reply = static_cast<HttpTransfer*>(user)->reply;
  const bool isNewReply = Text::StartsWith(line, "HTTP/");  // a server may send a preliminary reply first
  if (isNewReply) reply.headers.Clear();
  const size_t colon = line.find(':');
  if (colon != line.npos) reply.headers[Text::Lower(Text::Trim(line.substr(0, colon)))] = Text::Trim(line.substr(colon + 1));
  return line.size();
}

int HttpTransfer::TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
  HttpWork& work = *static_cast<HttpTransfer*>(user)->work;
  // The total is 0 while the length is unknown, and then the progress stays as it was.
  if (total > 0) work.progress = float(double(now) / double(total));
  // Anything but 0 makes curl abort the transfer.
  return work.isStopped ? 1 : 0;
}
