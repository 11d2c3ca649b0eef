/*
 * Packs a confirm message into a list for a view and reads it back by position.
 */
#include "ui/dialogs/Question.h"

namespace Kiv::UI {

Values Question::ToData(const ConfirmMessage& message) {
  return {message.type, message.msg, message.yes, message.cancel, message.data, message.tips};
}

Question Question::FromData(const Value& data) {
  Values entries = data.items();
  // Pads a short list so the fixed indices hold.
  entries.resize(6);
  Question question{
      entries[0].to<ShowDialogType>().orElse({}), entries[1].text(), entries[2].text(), entries[3].text()};
  if (!entries[5].none()) question.tips = entries[5].text();
  return question;
}

}  // namespace Kiv::UI
