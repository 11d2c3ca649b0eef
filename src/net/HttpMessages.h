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
  Refused,   // any other reply, also one that cannot be read: nobody sends the request again
  NoAnswer,  // none, or an http error: the player is asked, and it may be sent again
  Dropped,   // not sent, or given up with the connection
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
  Action<RequestEnd> OnFinish;     ///< once for every time it was sent, whatever happened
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
