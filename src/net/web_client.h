// Builds calls to the game's servers: their addresses, headers and fields, signed and scrambled where the
// server wants it. Calls go through the queues (web_request_queue.h), which ask for them here.
#pragma once

#include "engine/base/json.h"
#include "net/web_request.h"
#include "platform/endpoint.h"
#include "platform/signing.h"

class WebClient {
 public:
  using Target = Endpoint::eServerTarget;

  float RequestTimeout = 0;

  const std::string& Session() const { return mSession; }
  void SetSession(std::string session, std::string loadBalancerCookie);
  void EndSession() { SetSession({}, {}); }

  // Parameters are texts; anything else is sent as an empty one.
  WebRequestPtr ServerFunction(Target target, std::string_view name,
                               const JsonDict& parameters) const;  // signed
  WebRequestPtr StartFunctionCall(Target target, std::string_view name, const JsonDict& parameters,
                                  std::string_view textToHash) const;
  WebRequestPtr StartFunctionCallWithHeadersAndURL(Target target, std::string url, const JsonDict& headers,
                                                   const JsonDict& parameters,
                                                   std::string_view textToHash) const;

  // The answer to a signed call, made readable. One that isn't signed as it should be becomes an error.
  struct Answer {
    int Status;
    std::string Error, Content;
  };
  static Answer ProcessObfuscatedResponse(const WebRequest& request, eSigningType signingType);
  static eSigningType GetSigningTypeForRequest(std::string_view name);

  static std::string UserAgent(Target target);

 private:
  WebRequestPtr CreateRequest(Target target, std::string_view name, bool saveSession) const;
  WebRequestPtr CreateRequestWithCustomURL(Target target, std::string url, bool saveSession) const;
  static WebRequestPtr SendPlain(WebRequestPtr request, const JsonDict& parameters,
                                 std::string_view textToHash);

  std::string mSession, mLoadBalancerCookie;
};
