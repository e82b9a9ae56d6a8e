#include "engine/base/http.h"

#include <curl/curl.h>

#include <atomic>

#include "engine/base/background.h"
#include "engine/base/text.h"

struct HttpRequest::State {
  std::atomic<bool> Done{false}, Cancelled{false};
  std::atomic<float> Progress{0};
  std::string Error, Content, Headers;
  long Status = 0;
};

namespace {

constexpr size_t kLongest = 64 << 20;  // no answer that the game expects comes near this

size_t TakeHeader(char* text, size_t, size_t size, void* headers) {
  const std::string_view line(text, size);
  auto& all = *static_cast<std::string*>(headers);
  if (line.starts_with("HTTP/")) all.clear();  // a redirect was followed: only the last answer counts
  all += line;
  return size;
}

size_t TakeContent(char* bytes, size_t, size_t size, void* content) {
  auto& all = *static_cast<std::string*>(content);
  if (all.size() + size > kLongest) return 0;
  all.append(bytes, size);
  return size;
}

std::vector<std::string> ValuesOf(const std::string& headers, std::string_view name) {
  std::vector<std::string> values;
  for (const std::string& line : Split(headers, "\r\n")) {
    const size_t colon = line.find(':');
    if (colon != std::string::npos && EqualsIgnoringCase(line.substr(0, colon), name))
      values.emplace_back(Trim(std::string_view(line).substr(colon + 1)));
  }
  return values;
}

}  // namespace

HttpRequest::HttpRequest(Call call) : mState(std::make_shared<State>()) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  WaitForNetworkBeside([state = mState, call = std::move(call)] {
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    curl_slist* headers = nullptr;
    for (const std::string& header : call.Headers)  // a line break would begin another one
      headers = curl_slist_append(headers, header.substr(0, header.find_first_of("\r\n")).c_str());
    CURL* const c = curl.get();
    curl_easy_setopt(c, CURLOPT_URL, call.Url.c_str());
    curl_easy_setopt(c, CURLOPT_PROTOCOLS_STR, "http,https");
    // What began in safety stays so.
    curl_easy_setopt(c, CURLOPT_REDIR_PROTOCOLS_STR, call.Url.starts_with("http:") ? "http,https" : "https");
    curl_easy_setopt(c, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(c, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(c, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(c, CURLOPT_QUICK_EXIT, 1L);  // the program's end doesn't wait for the look-up of a name
    curl_easy_setopt(c, CURLOPT_CONNECTTIMEOUT, 15L);
    curl_easy_setopt(c, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(c, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(c, CURLOPT_TIMEOUT, static_cast<long>(call.TimeoutSeconds));
    curl_easy_setopt(c, CURLOPT_HTTPHEADER, headers);
    if (call.PostsBody) {
      curl_easy_setopt(c, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.Body.size()));
      curl_easy_setopt(c, CURLOPT_POSTFIELDS, call.Body.data());
    }
    curl_easy_setopt(c, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(c, CURLOPT_HEADERDATA, &state->Headers);
    curl_easy_setopt(c, CURLOPT_WRITEFUNCTION, &TakeContent);
    curl_easy_setopt(c, CURLOPT_WRITEDATA, &state->Content);
    curl_easy_setopt(c, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(c, CURLOPT_XFERINFODATA, state.get());
    curl_easy_setopt(
        c, CURLOPT_XFERINFOFUNCTION,
        +[](void* data, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
          auto& progress = *static_cast<State*>(data);
          if (total > 0) progress.Progress = static_cast<float>(now) / static_cast<float>(total);
          return progress.Cancelled || IsProgramEnding();
        });
    const CURLcode result = ready == CURLE_OK ? curl_easy_perform(c) : ready;
    curl_slist_free_all(headers);
    if (result == CURLE_OK) {
      curl_easy_getinfo(c, CURLINFO_RESPONSE_CODE, &state->Status);
    } else {
      state->Error = curl_easy_strerror(result);
    }
    state->Progress = 1;
    state->Done.store(true, std::memory_order_release);
  });
}

bool HttpRequest::IsDone() const {
  return mState && mState->Done.load(std::memory_order_acquire);
}
float HttpRequest::Progress() const {
  return mState ? mState->Progress.load() : 0;
}
void HttpRequest::Cancel() {
  if (mState) mState->Cancelled = true;
}

const std::string& HttpRequest::Error() const {
  return mState->Error;
}
int HttpRequest::Status() const {
  return static_cast<int>(mState->Status);
}
const std::string& HttpRequest::Content() const {
  return mState->Content;
}

std::string HttpRequest::Header(std::string_view name) const {
  const std::vector<std::string> values = ValuesOf(mState->Headers, name);
  return values.empty() ? std::string() : values.front();
}

std::string HttpRequest::Cookie(std::string_view name) const {
  for (const std::string& cookie : ValuesOf(mState->Headers, "Set-Cookie"))
    if (cookie.starts_with(std::string(name) + "="))
      return cookie.substr(0, cookie.find(';')).substr(name.size() + 1);
  return {};
}

std::string EscapeForUrl(std::string_view text) {
  if (text.empty()) return {};  // curl would look for its end
  const std::unique_ptr<char, void (*)(void*)> escaped(
      curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), &curl_free);
  return escaped.get();
}
