/*
 * Builds requests for two web handlers and the form fields that describe player and build. Nothing
 * is sent here. The fields take their values from GlobalUserItem when called, so a form should be
 * put together after the log-on has filled it.
 */
#include "plaza/user/WebActions.h"

#include "client/Profile.h"
#include "plaza/user/GlobalUserItem.h"

namespace funex {

WebAction proService(const std::string& action, Form form) {
  return {webUrl("/Ashx/ProService.ashx?action=" + action), std::move(form)};
}
WebAction groService(const std::string& action, Form form) {
  return {webUrl("/Ashx/GroService.ashx?action=" + action), std::move(form)};
}

Field userid(const char* key) { return {key, GlobalUserItem.dwUserID}; }
// Takes the digest szLogonPass, not szPassword, which holds the password as typed.
Field password(const char* key) { return {key, GlobalUserItem.szLogonPass}; }
Field stationid(const char* key) { return {key, appdf.STATION_ID}; }
Field accounts() { return {"accounts", GlobalUserItem.szAccount}; }
Field machineid() { return {"machineid", GlobalUserItem.szMachine}; }
Field deviceid() { return {"deviceid", appdf.DEVICE_TYPE}; }
Field version() { return {"version", df::LUA_VERSION}; }

}  // namespace funex
