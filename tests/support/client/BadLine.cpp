#include "tests/support/client/BadLine.h"

#include <boost/json.hpp>

using namespace engine;
namespace json = boost::json;

BadLine::BadLine(Kind kind, int seed)
    : kind_(kind), percent_(10 + seed % 5 * 10), dice_(uint64_t(seed) * 104729) {}

WebAnswer BadLine::carry(const Server& server, bool routine) {
  fault.clear();
  if (outage_ > 0) {
    --outage_;
    fault = "the line is dead";
    return {.error = "no answer"};
  }
  if (kind_ == Kind::Good || dice_.between(0, routine ? 400 : 100) >= percent_) return server();
  return kind_ == Kind::Failing ? fail(server) : spoil(server());
}

WebAnswer BadLine::fail(const Server& server) {
  int roll = dice_.between(0, 10);
  if (roll < 3) {
    fault = roll == 0 ? "done, but no answer" : "no answer";
    if (roll == 0) server();
    outage_ = dice_.between(0, 8);
    return {.error = "no answer"};
  }
  if (roll < 5) {
    int status = oneOf({500, 500, 502, 401, 404});
    fault = format("status {0}", status);
    return {.status = status, .body = "trouble"};
  }
  fault =
      roll < 8 ? json::serialize(
                     json::object{{"code", oneOf({1, 1, 3, 3, 777, 1120, 80000, 90001})}, {"data", nullptr}})
               : oneOf({"<html>", " ", "[]", "{\"code\":0,\"da", "\xff\xfe"});
  return {.status = 200, .body = fault};
}

/// Walks into the reply at random, and removes or replaces what it arrives at.
WebAnswer BadLine::spoil(WebAnswer good) {
  json::error_code error;
  json::value reply = json::parse(good.body, error);
  if (error) return good;

  json::value* place = &reply;
  while (place && (place == &reply || dice_.between(0, 100) < 80)) {
    if (auto* object = place->if_object(); object && !object->empty()) {
      auto member = object->begin() + dice_.between(0, int(object->size()));
      if (place == &reply && member->key() == "code" && object->size() > 1) continue;
      fault += "/" + std::string(member->key());
      place = dice_.between(0, 12) == 0 ? nullptr : &member->value();
      if (!place) object->erase(member);
    } else if (auto* array = place->if_array(); array && !array->empty()) {
      fault += "/#";
      place = &(*array)[dice_.between(0, int(array->size()))];
    } else {
      break;
    }
  }
  if (place)
    *place = json::parse(
        oneOf({"null", "null", "null", "\"x\"", "-1", "2147483647", "[]", "{}", "[null]", "true"}));
  fault += place ? " is " + json::serialize(*place) : " is absent";
  good.body = json::serialize(reply);
  return good;
}
