// Answers a call as the game's servers do: signed and scrambled.
#pragma once

#include "engine/base/json.h"
#include "net/web_request.h"
#include "platform/base_platform.h"

inline void AnswerSigned(WebRequest& request, const std::string& payload, eSigningType type) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  JsonDict answer;
  answer.Set("d1", platform.TX(payload));
  answer.Set("d3", platform.HMACSHA1_Hash(payload + request.Hash, type));
  request.Answer(200, answer.ToString());
}
