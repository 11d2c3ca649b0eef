/*
 * Reads lists of numbers and points out of table texts, and writes attribute values as text for
 * display. Each point is cut out by its parentheses and goes through the list reader, so a bad
 * number fails there in both cases.
 */
#include "config/Values.h"

namespace Kiv::Config {
namespace {

std::string withoutSpaces(std::string text) {
  std::erase(text, ' ');
  return text;
}

}  // namespace

List<int> ConfigValueParser::IntArrayParse(const std::string& text) {
  if (text.empty()) return {};
  auto numbers = parseNumbers(text);
  if (!numbers) throw Failure("not a list of numbers: \"" + text + "\"");
  return std::move(*numbers);
}

List<Vec2> ConfigValueParser::PonitsParse(const std::string& text) {
  List<Vec2> points;
  // Whatever stands outside the parentheses is skipped.
  for (size_t from = text.find('('); from != text.npos; from = text.find('(', from + 1)) {
    List<int> pair = IntArrayParse(text.substr(from + 1, text.find(')', from) - from - 1));
    if (pair.size() != 2) throw Failure("not a list of points: \"" + text + "\"");
    points.add(Vec2(pair[0], pair[1]));
  }
  return points;
}

std::string ConfigExtentions::ToNumString(const Ref<ConfigAttrName>& attribute, int value) {
  // Percentages are kept in ten-thousandths: 1250 reads 12.5% as THOUSAND, and 2500 reads 25% as
  // PERCENT.
  switch (attribute->forceValue) {
    case NUMBER_TYPES::THOUSAND:
      return withoutSpaces(format("{0:P1}", value / 10000.0));
    case NUMBER_TYPES::PERCENT:
      return withoutSpaces(format("{0:P0}", value / 10000.0));
    default:
      return withoutSpaces(format("{0:N0}", value));
  }
}

std::string ConfigExtentions::ToNumString(const Ref<ConfigAttrName>& attribute, float value) {
  // Unlike the overload for int, THOUSAND gets no decimal place here.
  bool percentage =
      attribute->forceValue == NUMBER_TYPES::PERCENT || attribute->forceValue == NUMBER_TYPES::THOUSAND;
  return withoutSpaces(percentage ? format("{0:P0}", value / 10000) : format("{0:N0}", value));
}

}  // namespace Kiv::Config
