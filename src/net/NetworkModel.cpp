#include "net/NetworkModel.h"

namespace Kiv::Models {

void NetworkModel::Post(
    int protocol, KivForm form, Action<const JsonValue&> onData, Action<RequestEnd> onFinish,
    std::string contentType) {
  Action<HttpResponse&> callback{
      this, [this, onData](HttpResponse& response) {
        if (response.End() != RequestEnd::Success) return;
        guard(this, Networking::Impl::ProtocolText(response.Protocol) + "回调函数错误执行", [&] {
          onData(response.Body->data);
        });
      }};
  Http()->Send(protocol, form, std::move(callback), std::move(contentType), std::move(onFinish));
}

void NetworkModel::PostRaw(
    int protocol, KivForm form, Action<HttpResponse&> onReply, Action<RequestEnd> onFinish) {
  Http()->Send(protocol, form, std::move(onReply), {}, std::move(onFinish));
}

}  // namespace Kiv::Models
