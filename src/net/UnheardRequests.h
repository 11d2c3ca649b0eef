#pragma once
#include "framework/mvc/MVCComponents.h"
#include "net/HttpMessages.h"

namespace Kiv::Networking {

/// What must arrive although the player has gone on without an answer: results of battles and deliveries. It
/// is sent again by itself, and he is told what became of it when he arrives somewhere.
class UnheardRequests : public MVCService {
 public:
  void Keep(const Ref<HttpRequest>& request);
  void TellOnArrival();
  /// At a logout. The next arrival tells of a lost result.
  void LeaveBehind() { requests_.clear(); }

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void onEnded(const Ref<HttpRequest>& request, RequestEnd end);
  void sendAll();
  void forgetResults();
  void noteResults();
  bool isResultLeftBehind() const;

  List<Ref<HttpRequest>> requests_;
  std::string wordOnArrival_;  // he would not see it while a scene changes
};

}  // namespace Kiv::Networking
