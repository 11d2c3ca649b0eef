/*
 * Keeps the names and values of a request in the order they were added and writes them as a web
 * form, as JSON or as plain text. Adding a field never looks for an earlier one, so a name may
 * occur twice. Headers lie in a map of their own that none of the writers reads. The two Redacted
 * functions share one list of secret names and change copies, so the data to be sent stays whole.
 */
#include "net/KivForm.h"

#include <boost/json.hpp>

namespace Kiv::Models {

KivForm::KivForm(std::initializer_list<FormValue> namesAndValues) {
  if (namesAndValues.size() % 2) throw Failure("a form takes a value for each name");
  // The check above makes item[1] exist at each step: four entries give the pairs 0-1 and 2-3.
  for (auto item = namesAndValues.begin(); item != namesAndValues.end(); item += 2)
    AddField(item[0].text(), item[1]);
}

void KivForm::Append(const KivForm& other) {
  fields_.insert(fields_.end(), other.fields_.begin(), other.fields_.end());
}

List<Value> KivForm::GetArgs() const {
  List<Value> args;
  for (const Field& field : fields_) args.addAll({field.name, field.value.value()});
  return args;
}

void KivForm::AddHeader(const std::string& name, std::string value) {
  if (headers_.has(name)) throw Failure("the form has this header already: " + name);
  headers_.set(name, std::move(value));
}

std::string KivForm::ToWWWForm() const {
  std::string body;
  auto add = [&](const std::string& name, const std::string& value) {
    if (!body.empty()) body += '&';
    body += percentEncode(name) + "=" + percentEncode(value);
  };
  for (const Field& field : fields_) {
    if (!field.value.value().isList()) add(field.name, field.value.text());
    // A list [1, 2] named "id" becomes id=1&id=2, and an empty list leaves no pair at all.
    for (const Value& item : field.value.value().items()) add(field.name, item.text());
  }
  return body;
}

std::string KivForm::ToJson() const {
  std::string members;
  for (const Field& field : fields_) {
    if (!members.empty()) members += ',';
    // The object is joined by hand, which keeps the order of the fields and writes a repeated name
    // twice.
    members += JsonNode(field.name) + ":" + JsonNode(field.value.value());
  }
  return "{" + members + "}";
}

std::string KivForm::JsonNode(const Value& value) { return writeJson(toJson(value)); }

std::string KivForm::ToString() const {
  std::string all;
  for (const Field& field : fields_) {
    if (!all.empty()) all += '&';
    const Value& value = field.value.value();
    all += field.name + "=" + (value.isList() ? JsonNode(value) : field.value.text());
  }
  return all;
}

KivForm KivForm::Redacted() const {
  KivForm copy = *this;
  for (Field& field : copy.fields_)
    if (IsSecret(field.name)) field.value = std::string("***");
  return copy;
}

bool IsSecret(std::string_view name) {
  static constexpr std::string_view secrets[] = {
      "uuid",      "deviceId", "authId",     "authToken", "accessToken", "pushToken",
      "accountId", "kiv_id",   "facebookId", "kiv_token", "purchaseData"};
  // The match is exact, case included, so a new secret must be listed in the very spelling it is
  // sent under.
  return std::ranges::find(secrets, name) != std::end(secrets);
}

namespace {

void redact(JsonValue& json) {
  if (json.is_array())
    for (JsonValue& item : json.as_array()) redact(item);
  if (json.is_object())
    for (auto& member : json.as_object()) {
      // A secret member is replaced whole, even if it holds an object; other members are searched
      // at any depth.
      if (IsSecret(std::string_view(member.key().data(), member.key().size())))
        member.value() = "***";
      else
        redact(member.value());
    }
}

}  // namespace

std::string Redacted(const JsonValue& json) {
  JsonValue copy = json;
  redact(copy);
  return writeJson(copy);
}

}  // namespace Kiv::Models
