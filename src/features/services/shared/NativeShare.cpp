/*
 * Joins text and link with a space, shares them, and shows a notice only when the device answers
 * Copied.
 */
#include "features/services/shared/NativeShare.h"

#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "ui/dialogs/Ask.h"

ENGINE_CLASS(NativeShare, (), ())

using namespace Kiv;

void NativeShare::ShareLink(const std::string& link, const std::string& body) {
  if (device().share(format("{0} {1} ", body, link)) == ShareResult::Copied)
    Ask::Tell("Copied. Paste it wherever you like.");
}
