#pragma once
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// Works out expressions such as "(+ 1 (* 2 x))" without the x: every value is a number, 1 and 0 stand for
/// true and false. Whatever is wrong with an expression is thrown.
///
/// Only spaces divide words; what follows the outer list is not read.
class Racket {
 public:
  static double Eval(std::string expr);
  /// One operator by its name.
  static double Eval(const std::string& procedure, const List<double>& args);
};

}  // namespace Kiv::Battle3
