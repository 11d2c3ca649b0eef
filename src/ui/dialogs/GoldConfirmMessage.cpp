#include "ui/dialogs/GoldConfirmMessage.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Controllers::GoldConfirmMessage, (), (moudle, msg, currency, money))
