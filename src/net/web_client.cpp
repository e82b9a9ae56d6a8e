#include "net/web_client.h"

#include "engine/app/screen.h"
#include "engine/base/http.h"
#include "platform/application_version.h"
#include "platform/base_platform.h"
#include "texts/localisation_manager.h"

namespace {

constexpr int kOk = 200, kDataIncomplete = 406;

std::string SessionCookieName() {
  return BasePlatform::ActivePlatform().GetDeviceType() == "skarn" ? "skarn_session" : "session";
}

}  // namespace

void WebClient::SetSession(std::string session, std::string loadBalancerCookie) {
  if (session == mSession) return;
  mSession = std::move(session);
  mLoadBalancerCookie = std::move(loadBalancerCookie);
}

std::string WebClient::UserAgent(Target target) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  return Format("app={0}; ver={1}; dev={2}; os={3}; osver={4}; res={5}x{6}; uuid={7}",
                platform.GetApplicationName(), ApplicationVersion::Current(), platform.GetDeviceType(),
                EnumName(Endpoint::ServerTargetToPlatform(target)), platform.GetDeviceOSVersion(),
                Screen::Width(), Screen::Height(), platform.GetUUID());
}

eSigningType WebClient::GetSigningTypeForRequest(std::string_view name) {
  return name.starts_with("ziz_") ? eSigningType::Server_ZIZ : eSigningType::Server_Accounts;
}

// ---- Requests

WebRequestPtr WebClient::CreateRequest(Target target, std::string_view name, bool saveSession) const {
  const bool isForRaces = GetSigningTypeForRequest(name) == eSigningType::Server_ZIZ;
  const std::string host = isForRaces ? Endpoint::GetZizServer(target) : Endpoint::GetAccountsServer(target);
  return CreateRequestWithCustomURL(target, Format("{0}://{1}/{2}/", Endpoint::GetScheme(), host, name),
                                    saveSession);
}

WebRequestPtr WebClient::CreateRequestWithCustomURL(Target target, std::string url, bool saveSession) const {
  auto request = std::make_shared<WebRequest>();
  request->Url = std::move(url);
  request->HashPlatform = Endpoint::ServerTargetToPlatform(target);
  request->SavesSession = saveSession;
  request->Timeout = RequestTimeout;
  request->Headers = {
      {"Accept-Language", LocalisationManager::ISO6391ToString(LocalisationManager::GetSystemLanguage())},
      {"User-Agent", UserAgent(target)}};
  if (!mSession.empty()) {
    std::string cookie = SessionCookieName() + "=" + EscapeForUrl(mSession);
    if (!mLoadBalancerCookie.empty()) cookie += "; AWSELB=" + EscapeForUrl(mLoadBalancerCookie);
    request->Headers.emplace_back("Cookie", cookie);
  }
  return request;
}

WebRequestPtr WebClient::ServerFunction(Target target, std::string_view name,
                                        const JsonDict& parameters) const {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  const eSigningType signingType = GetSigningTypeForRequest(name);
  WebRequestPtr request = CreateRequest(target, name, signingType != eSigningType::Server_ZIZ);
  JsonList names;
  std::string values;
  for (const auto& [key, stored] : parameters.Keys()) {
    const std::string value = parameters.GetString(key);
    request->Form.emplace_back("d" + std::to_string(names.Count()), platform.TX(value));
    names.Add(key);
    values += value;
  }
  request->Form.emplace_back("param", platform.TX(names.ToString()));
  request->Hash = platform.HMACSHA1_Hash(values, signingType);
  request->Send();
  return request;
}

WebRequestPtr WebClient::StartFunctionCall(Target target, std::string_view name, const JsonDict& parameters,
                                           std::string_view textToHash) const {
  return SendPlain(CreateRequest(target, name, false), parameters, textToHash);
}

WebRequestPtr WebClient::StartFunctionCallWithHeadersAndURL(Target target, std::string url,
                                                            const JsonDict& headers,
                                                            const JsonDict& parameters,
                                                            std::string_view textToHash) const {
  WebRequestPtr request = CreateRequestWithCustomURL(target, std::move(url), false);
  for (const auto& [name, value] : headers.Keys())
    request->Headers.emplace_back(name, headers.GetString(name));
  return SendPlain(std::move(request), parameters, textToHash);
}

WebRequestPtr WebClient::SendPlain(WebRequestPtr request, const JsonDict& parameters,
                                   std::string_view textToHash) {
  for (const auto& [name, value] : parameters.Keys())
    request->Form.emplace_back(name, parameters.GetString(name));
  if (!textToHash.empty())
    request->Hash = BasePlatform::ActivePlatform().HMACSHA1_Hash(textToHash, eSigningType::Server_Accounts);
  request->Send();
  return request;
}

// ---- Answers

WebClient::Answer WebClient::ProcessObfuscatedResponse(const WebRequest& request, eSigningType signingType) {
  const Answer answer{request.Status, request.Error, request.Content};
  if (answer.Status != kOk || !answer.Error.empty()) return answer;
  const std::optional<JsonDict> json = JsonDict::TryRead(answer.Content);
  if (!json) return {kDataIncomplete, "invalid response, not a json dictionary", answer.Content};
  BasePlatform& platform = BasePlatform::ActivePlatform();
  std::string payload = platform.FX(json->GetString("d1"));
  const std::string signature = platform.HMACSHA1_Hash(payload + request.Hash, signingType);
  if (!BasePlatform::ChecksumsAreEqual(json->GetString("d3"), signature))
    return {kDataIncomplete, "hash mismatch in response", answer.Content};
  return {kOk, "", std::move(payload)};
}
