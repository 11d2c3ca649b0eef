/*
 * Sends requests by way of the network thread and hands their answers to the main thread. Each
 * request gets a number, under which its maker waits in a table; progress and the answer come back
 * through toMain with that number alone, and finishing takes the entry out. While a twin function
 * is set, the answer is made inside the call to send, but still delivered through toMain.
 */
#include "engine/net/http.h"

#include "engine/net/exchange.h"
#include "engine/net/network.h"

namespace engine {
namespace {

struct Waiting {
  Maker<Ref<WebResponse>> maker;
  std::string what;
};

// Objects belong to the main thread, so the network thread knows a request by its number only.
std::unordered_map<int64_t, Waiting>& waiting() {
  static auto& all =
      *new std::unordered_map<int64_t, Waiting>;  // requests under way at the end are forgotten
  return all;
}

std::function<WebAnswer(const WebRequest&)>& twin() {
  static auto& function = *new std::function<WebAnswer(const WebRequest&)>;
  return function;
}

std::string nameOf(const WebRequest& request) {
  auto url = Url::parse(request.url);
  return request.method + " " + (url ? url->withoutQuery() : "of a broken address");
}

void finish(int64_t number, WebAnswer answer) {
  // Taking the entry out before finishing means a number is answered at most once, and a handler
  // that sends another request can't disturb this entry.
  auto entry = waiting().extract(number);
  if (!entry) return;
  Waiting& request = entry.mapped();
  if (answer.status == 0) logWarning(request.what + ": " + answer.error);
  request.maker.finish(make<WebResponse>(std::move(answer)));
}

void showProgress(int64_t number, float share) {
  auto entry = waiting().find(number);
  if (entry != waiting().end()) entry->second.maker.progress(share);
}

void answerFromTwin(int64_t number, const WebRequest& request) {
  WebAnswer answer = twin()(request);
  net::prepare(request, answer);
  toMain([number, answer = std::move(answer)] { finish(number, answer); });
}

}  // namespace

Operation<Ref<WebResponse>> send(WebRequest request) {
  static int64_t last = 0;
  int64_t number = ++last;
  // The entry is listed before the exchange begins, so that progress and answer can find it. The
  // name is made here because the request is moved away below.
  auto operation = waiting().emplace(number, Waiting{{}, nameOf(request)}).first->second.maker.operation();
  if (twin()) {
    answerFromTwin(number, request);
    return operation;
  }
  net::exchange(
      std::move(request), [number](float share) { toMain([=] { showProgress(number, share); }); },
      [number](WebAnswer answer) {
        // Sharing the answer lets the lambda be copied without copying a large body, which finish
        // then receives by a move.
        auto carried = std::make_shared<WebAnswer>(std::move(answer));
        toMain([number, carried] { finish(number, std::move(*carried)); });
      });
  return operation;
}

bool requestsAreUnderWay() { return !waiting().empty(); }

void answerRequests(std::function<WebAnswer(const WebRequest&)> answer) { twin() = std::move(answer); }

void allowPlainConnections(bool allowed) { net::Network::get().allowPlain(allowed); }

void trustCertificate(const std::string& certificate) { net::Network::get().trust(certificate); }

}  // namespace engine
