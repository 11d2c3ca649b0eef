#pragma once
#include "engine/core.h"
#include "engine/loop.h"
#include "engine/net/web_message.h"

namespace engine {

/// An answer on the main thread.
struct WebResponse : Object, WebAnswer {
  explicit WebResponse(WebAnswer answer) : WebAnswer(std::move(answer)) {}
};

/// Sends a request. The operation never fails: when nobody answered, the response has status 0 and says why.
Operation<Ref<WebResponse>> send(WebRequest request);

bool requestsAreUnderWay();

/// Answers all requests from a function instead of the network, until it is given none. For tests.
void answerRequests(std::function<WebAnswer(const WebRequest&)> answer);

/// Plain connections go to this machine only, unless the project file allows more.
void allowPlainConnections(bool allowed);

/// Trusts a certificate (PEM) besides those that the system trusts.
void trustCertificate(const std::string& certificate);

}  // namespace engine
