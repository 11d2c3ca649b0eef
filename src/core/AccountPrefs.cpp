/*
 * Settings go through one shared store, and the id of the account is put before each key here, so
 * that two accounts can use the same key and never meet. The setters only change the store and
 * leave the writing to `Save`. The volumes pass by the prefix and are saved as soon as they are
 * set.
 */
#include "core/AccountPrefs.h"

#include "core/AccountModel.h"
#include "core/GameContext.h"
#include "engine/data.h"

namespace Kiv::Models {

// The static keeps the last id that was seen, so keys stay the same once the account is gone.
// Before the first login it is empty, and "x" becomes "#x".
std::string AccountPrefs::accountID() {
  static std::string last;
  auto account = GameContext::Instance()->Account();
  if (account && account->GameAccount) last = account->GameAccount->accountId;
  return last;
}

int AccountPrefs::GetInt(const std::string& key, int fallback) {
  return preferences().integer(RealKey(key), fallback);
}
float AccountPrefs::GetFloat(const std::string& key, float fallback) {
  return preferences().number(RealKey(key), fallback);
}
std::string AccountPrefs::GetString(const std::string& key, const std::string& fallback) {
  return preferences().text(RealKey(key), fallback);
}

void AccountPrefs::SetInt(const std::string& key, int value) { preferences().set(RealKey(key), value); }
void AccountPrefs::SetFloat(const std::string& key, float value) { preferences().set(RealKey(key), value); }
void AccountPrefs::SetString(const std::string& key, const std::string& value) {
  preferences().set(RealKey(key), value);
}

bool AccountPrefs::HasKey(const std::string& key) { return preferences().has(RealKey(key)); }
void AccountPrefs::DeleteKey(const std::string& key) { preferences().remove(RealKey(key)); }
// The volumes lie in the same store, so they go as well.
void AccountPrefs::DeleteAll() { preferences().removeAll(); }
void AccountPrefs::Save() { preferences().save(); }

float AccountPrefs::volume(const char* key) { return preferences().number(key); }
void AccountPrefs::volume(const char* key, float value) {
  preferences().set(key, value);
  preferences().save();
}

}  // namespace Kiv::Models
