#pragma once
#include "engine/net.h"
#include "net/KivForm.h"
#include "net/ProtocolValue.h"

namespace Kiv::Networking {

using Impl::ProtocolValue;
using Models::KivForm;
struct HttpResponse;

/// How a request ended, as far as the caller is concerned.
enum class RequestEnd {
  Success,   // a reply with code 0
  Refused,   // any other reply: nobody sends the request again
  NoAnswer,  // none, an http error, or a page that answered in place of the game: it may be sent again
  Dropped,   // not sent, or given up by the player or with the connection
};

/// What the failure of a request does to the player.
enum class RequestKind {
  Asked,     ///< he waits for the answer, and decides what becomes of the request
  Poll,      ///< comes by itself, and again: nobody waits for it
  Result,    ///< of a battle: he waits, and it must arrive also when he goes on without an answer
  Delivery,  ///< of what he has bought: the same
};

/// One request of the game. It can be sent again as it is, and then keeps its serial, time and signature.
struct HttpRequest : Object {
  int Protocol = 0;
  std::string Url;
  std::string Method = "POST";
  std::string ContentType;
  WebHeaders Headers;
  std::variant<KivForm, std::string> Rawdata;
  Action<HttpResponse&> Callback;  ///< for every reply that could be read
  /// Once for every time it was sent, whatever happened, and once more when the player has given it up.
  Action<RequestEnd> OnFinish;
  RequestKind Kind = RequestKind::Asked;
  bool IsAwaited = true;  ///< by the player: the screen is closed meanwhile, and he is asked about a failure
  int64_t Turn = 0;       ///< in which the game may first have heard it, counted from 1
  bool IsHeard = false;   ///< it may have reached the game, not only others who answer in its place
  int Failures = 0;       ///< of which he was told
  int Sendings = 0;       ///< that have not ended
  bool IsOver = false;    ///< nobody sends it any more; an answer that is on its way still counts

  bool MustArrive() const { return Kind == RequestKind::Result || Kind == RequestKind::Delivery; }
};

/// What came of a request.
struct HttpResponse : Object {
  bool IsError = false;  ///< no answer, or an http error
  int Protocol = 0;
  int64_t ResponseCode = 0;  ///< the http status, 0 without an answer
  Ref<ProtocolValue> Body;   ///< none when there was nothing to read
  std::string ErrorText;
  WebHeaders Headers;
  Ref<HttpRequest> Request;  ///< none when the server could not be reached at all

  RequestEnd End() const;
};

}  // namespace Kiv::Networking
