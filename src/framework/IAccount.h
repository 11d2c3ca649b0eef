#pragma once

namespace Kiv::Models {

/// What the framework and the network know of the account: a model that is found in the context.
class IAccount {
 public:
  virtual ~IAccount() = default;
  /// Logged in, and past the making of the first hero: the home base is open.
  virtual bool HasHeroes() const = 0;
  /// Clears the marks of new equipment.
  virtual void ResetNewEquip() = 0;
};

}  // namespace Kiv::Models
