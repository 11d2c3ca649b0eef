#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

namespace Kiv::Models {

/// Who knows which functions of the game are open: a model that is found in the context.
class IFunctionLocks {
 public:
  virtual ~IFunctionLocks() = default;
  virtual bool IsFunctionLocked(FunctionID function) const = 0;
  virtual bool IsFunctionNew(FunctionID function) const = 0;  ///< open, but not visited yet
  virtual void MarkFunctionUnLocked(const List<FunctionID>& functions) = 0;
};

}  // namespace Kiv::Models
