/*
 * Fills the settings panel from the account and the stored preferences, and turns taps into
 * actions for whoever opened it. `OnInitialize` attaches the handlers once, while `Refresh`
 * redraws the card, the Facebook button, the languages and the switches. Sound and music are
 * applied and stored right here; renaming, language, logout and the like go out through the public
 * actions. The community popup and the language cell for scripts are defined here too.
 */
#include "features/settings/SettingPanel.h"

#include "assets/SoundManager.h"
#include "core/AccountPrefs.h"
#include "core/AppConfig.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "engine/app/device.h"
#include "features/services/shared/SocialBinding.h"
#include "features/settings/Lang.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {
namespace {

/// Has a button open one of the application's addresses in the browser.
void linkTo(const Ref<Button>& button, std::string AppConfig::*address) {
  // Captures which field to read, not its text, so the address is looked up in `AppConfig` at the
  // moment of the tap.
  auto open = [address] {
    if (!device().openAddress((*AppConfig::Instance()).*address)) Ask::Tell("This page cannot be opened.");
  };
  OnTap(button, {button, open});
}

// A switch knows just these two volumes, with nothing in between.
float volumeOf(bool on) { return on ? SoundUtils::VolumeUpper : SoundUtils::VolumeLower; }

std::string pictureOf(const Ref<ConfigPlayerAvatar>& row) { return row ? "PlayerIcon/" + row->icon : ""; }

}  // namespace

void SettingPanel::OnInitialize() {
  OnTap(BtnClose, {this, &SettingPanel::OnCloseClick});
  accountModel = mvc->Find<AccountModel>();

  OnTap(BtnRename, {this, &SettingPanel::OnRenameClick});
  // The lambdas read the public actions when tapped, so the opener can still assign them after
  // this method has run.
  OnTap(ImageVip, {this, [this] { GotoVip(); }});
  OnTap(BtnPhoto, {this, [this] { OnEditPlayerIcon(); }});
  OnTap(ImageCopy, {this, [this] { OnCopyAccountId(); }});

  OnTap(ExchangeBtn, {this, [this] { OnRedemptionCode(); }});
  OnTap(ComminutyBtn, {this, [this] { ShowComminuty(); }});
  OnTap(FaceBookBtn, {this, &SettingPanel::OnFacebookConnectClick});
  linkTo(BtnPrivacy, &AppConfig::TermsOfServiceURL);
  linkTo(BtnHelp, &AppConfig::SupportURL);

  ToggleSfx->OnChange = {this, &SettingPanel::switchSounds};
  ToggleBgm->OnChange = {this, &SettingPanel::switchMusic};
  DpdLanguage->chosen.set({this, [this](int index) { OnChangeLanguage(index); }});
  OnTap(BtnLogout, {this, [this] { OnLogout(); }});

  toggleMgr = make<ToggleMgr>(TabGroup.all());
  // Set before the first tab is activated, so that this activation can already reach `showPage`.
  toggleMgr->OnActive = {this, &SettingPanel::showPage};
  toggleMgr->Active(0);
  EnableUpdateHook();
}

// Reads the account without a test, so one must be loaded before the panel is refreshed.
void SettingPanel::Refresh() {
  const DAOGameAccount& account = *accountModel->GameAccount;
  showCard(account);
  showBinding(!account.facebookId.empty());
  showLanguages();
  // Anything above the lower volume counts as on, so a stored value between the two bounds shows a
  // switched-on toggle.
  ToggleSfx->Checked(AccountPrefs::soundEffectVolume() > volumeOf(false), false);
  ToggleBgm->Checked(AccountPrefs::musicVolume() > volumeOf(false), false);
  TextVersion->setText(AppConfig::Instance()->VersionLine());
}

void SettingPanel::OnUpdate() {
  TextTime->setText(ToLang("Server time:") + GameContext::Instance()->ServerTime().text());
}

void SettingPanel::showPage(const Ref<UIToggle>&, int index) {
  // Tabs beyond the second have no page here and leave the current one standing.
  if (index > 1) return;
  MainPage->setActive(index == 0);
  Setting->setActive(index == 1);
}

void SettingPanel::showCard(const DAOGameAccount& account) {
  auto config = GameConfigMgr::Instance();
  ShowChosenName(PlayerName, account.name);
  SetLevel(*TxtLevel, account.level);
  TextID->setText(lowerCase(account.idCode));
  ShowPicture(BtnPhoto, pictureOf(config->FindConfigPlayerAvatar(account.icon)));
  ShowPicture(ImagePhotoBox, pictureOf(config->FindConfigPlayerAvatarFrame(account.border)));
  // Gray marks a player without VIP; the tap that leads to the VIP page is attached either way.
  showGray(ImageVip->node(), !accountModel->IsVip());
}

// The gem and the reward text advertise binding, so they show only while no Facebook id is stored.
// Where `SocialBinding` offers nothing, the whole button is hidden.
void SettingPanel::showBinding(bool isBound) {
  FaceBookBtn->node().setActive(SocialBinding::IsOffered());
  TextFacebook->setText(isBound ? "TEXT_SETTINGS_FACKBOOK_CONNECT" : "TEXT_SETTINGS_FACKBOOK_REWARD");
  ImageGem->node().setActive(!isBound);
  ImageExtentions::Disabled(FaceBookBtn->node().component<Image>(), isBound);
}

void SettingPanel::showLanguages() {
  auto languages = LanguageMgr::Instance();
  // The options keep the order of `supportedLanguage`, because `OnChangeLanguage` passes on a bare
  // index into it: the third option arrives as 2. Sorting or filtering here alone would select the
  // wrong language.
  DpdLanguage->setOptions(languages->supportedLanguage.map([](SystemLanguage language) {
    // A supported language may lack a row in `Lang`; its enum name then stands in for the native
    // one.
    auto known = Lang::GetLang(language);
    return Dropdown::Option{known ? known->nativeName : nameOf(language), language};
  }));
  DpdLanguage->setIndex(languages->supportedLanguage.indexOf(languages->currenLang()));
}

// One switch drives two volumes, effects and battle effects. `Refresh` reads back just the first,
// so both have to be written together. `SoundManager` gets the value for now, `AccountPrefs` for
// the next time the panel is filled.
void SettingPanel::switchSounds(UIToggle&, bool on) {
  SoundManager::Instance()->SetFloat(AccountPrefs::SOUND_EFFECT_VOLUME, volumeOf(on));
  SoundManager::Instance()->SetFloat(AccountPrefs::BATTLE_SFX_VOLUME, volumeOf(on));
  AccountPrefs::soundEffectVolume(volumeOf(on));
  AccountPrefs::battleSfxVolume(volumeOf(on));
}

void SettingPanel::switchMusic(UIToggle&, bool on) {
  SoundManager::Instance()->SetFloat(AccountPrefs::MUSIC_VOLUME, volumeOf(on));
  AccountPrefs::musicVolume(volumeOf(on));
}

void SettingPanel::OnNotification(UIToggle&, bool) { logInfo("TODO"); }

void SettingComminutyPopup::OnInitialize() {
  OnTap(ButtonClose, {this, [this] { viewManager()->CloseView(*this); }});
  linkTo(ButtonFaceBook, &AppConfig::facebookURL);
  linkTo(ButtonDiscord, &AppConfig::DiscordURL);
  linkTo(ButtonIns, &AppConfig::InstagramURL);
  linkTo(ButtonReddit, &AppConfig::RedditURL);
  linkTo(ButtonTwitter, &AppConfig::TwitterURL);
  linkTo(ButtonYouTube, &AppConfig::YouTubeURL);
}

void SettingLanguageItem::OnInitialize() {
  OnTap(root(), {this, [this] { callbackClick(*this); }});
}

// The text is taken from `data` before the base class receives it by move; the other order would
// read a moved-from value. Without data the old name stays. A `Lang` appears in its `ToString`
// form, such as "ietf-German-Deutsch-de" for the English name "German", and other values as their
// own text.
void SettingLanguageItem::SetData(Value data) {
  auto language = data.to<Ref<Lang>>();
  if (!data.none()) Name->setText(language ? language->ToString() : data.text());
  UILanguageItem::SetData(std::move(data));
}

}  // namespace Kiv::UI
