#include "plaza/user/GlobalUserItem.h"

#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "floor/store/Secret.h"
#include "floor/store/Settings.h"
#include "phone/Device.h"

static const char* const SavedAccount = "user_gameconfig.plist";

uint32_t stationID() { return uint32_t(df::STATION_ID.value_or(appdf.STATION_ID)); }

std::optional<int64_t> readBalance(const Value& number) {
  auto balance = number.number(INT64_MIN);
  return isWealth(balance) ? std::optional(balance) : std::nullopt;
}

static bool hasPassword(int platform) { return platform == df::ACCOUNT_TYPE_SELF || platform == df::ACCOUNT_TYPE_PHONE; }

void LoggedOnUser::reset() {
  LoggedOnUser fresh;
  fresh.bSavePassword = bSavePassword;
  fresh.szUserUin = szUserUin;
  *this = fresh;
}

void LoggedOnUser::loadData() {
  auto saved = [](const char* key) { return readByDecrypt(SavedAccount, key); };
  nPlatform = int(setting("platformlogon").number(df::ACCOUNT_TYPE_SELF));
  szAccount = saved("code_1");
  auto secret = saved("code_2");
  bAutoLogon = setting("autologon").yes() && !secret.empty();
  szMachine = dc::GetMachineID();
  if (secret.empty()) {
    szPassword.clear();
    szLogonPass.clear();
  } else if (hasPassword(nPlatform)) {
    szPassword = secret;
    if (nPlatform == df::ACCOUNT_TYPE_PHONE) szMobilePhone = saved("code_5");
  } else {
    szLogonPass = secret;
    szHeadUrlEx = saved("code_4");
    szIconImage = saved("code_6");
  }
}

void LoggedOnUser::onSaveAccountConfig() const {
  auto save = [](const char* key, const std::string& text) { saveByEncrypt(SavedAccount, key, text); };
  keepSetting("autologon", bAutoLogon);
  keepSetting("platformlogon", nPlatform);
  save("code_1", szAccount);
  save("code_2", hasPassword(nPlatform) ? szPassword : szLogonPass);
  if (nPlatform == df::ACCOUNT_TYPE_WECHAT) save("code_4", szHeadUrlEx);
  if (nPlatform == df::ACCOUNT_TYPE_PHONE) save("code_5", szMobilePhone);
  if (nPlatform == df::ACCOUNT_TYPE_HUAWEI) save("code_6", szIconImage);
}

void LoggedOnUser::onLoadData(const LogonSuccess& record) {
  static_cast<LogonSuccess&>(*this) = record;
  if (cbGender > df::GENDER_FEMALE) cbGender = df::GENDER_SECRET;
  szBindMobilePhone = record.blocks.text(df::DTP_BIND_MOBILEPHONE);
  szUserUin = record.blocks.text(df::DTP_USER_UIN);
  WealthChanged();
}

static constexpr int64_t LoggedOnUser::* Purses[] = {&LoggedOnUser::lUserScore, &LoggedOnUser::lUserIngot,
                                                     &LoggedOnUser::lUserMedal, &LoggedOnUser::lUserRoomCard,
                                                     &LoggedOnUser::lUserInsure};

int64_t LoggedOnUser::wealth(Wealth kind) const { return this->*Purses[int(kind)]; }
void LoggedOnUser::setWealth(Wealth kind, int64_t amount) {
  if (std::exchange(this->*Purses[int(kind)], amount) != amount) WealthChanged();
}

void LoggedOnUser::apply(const UserWealth& wealth) {
  if (wealth.cbMask & df::WEALTH_MASK_INGOT) setWealth(Wealth::Diamonds, wealth.lUserIngot);
  if (wealth.cbMask & df::WEALTH_MASK_MEDAL) setWealth(Wealth::Medals, wealth.lUserMedal);
  if (wealth.cbMask & df::WEALTH_MASK_SCORE) setWealth(Wealth::Coins, wealth.lUserScore);
  if (wealth.cbMask & df::WEALTH_MASK_ROOMCARD) setWealth(Wealth::RoomCards, wealth.lUserRoomCard);
}

static const bool begins = PlazaConfig::step("GlobalUserItem", [] { GlobalUserItem.reset(); }) &&
                           PlazaConfig::step("GlobalUserItem.loadData", [] { GlobalUserItem.loadData(); });
