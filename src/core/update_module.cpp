/*
 * Passes each request on to the phone's update module, which is looked up by name for every call.
 * Most methods let an exception through to the caller, while the two that answer a button turn it
 * into false.
 */
#include "core/update_module.h"

#include "engine/json/record.h"
#include "engine/modules/modules.h"

namespace {
constexpr const char* name = "hu.skelna.mobile.QzMobileUpdate";
}

void UpdateModule::begin() { modules.Find(name)->Call("begin", PhoneObject::Activity); }

QzUpdateSnapshot UpdateModule::snapshot() {
  // An unreadable snapshot becomes an exception, so callers treat it like a failed call.
  auto snapshot = ReadRecord<QzUpdateSnapshot>(modules.Find(name)->Call<std::string>("snapshot"));
  if (!snapshot) throw InvalidDataError("The update module says nothing");
  return *snapshot;
}

void UpdateModule::refreshAccess248() { modules.Find(name)->Call("refreshAccess248", PhoneObject::Activity); }
void UpdateModule::installAutomatic() { modules.Find(name)->Call("installAutomatic", PhoneObject::Activity); }
void UpdateModule::install() { modules.Find(name)->Call("install", PhoneObject::Activity); }

bool UpdateModule::takeReused250() { return modules.Find(name)->Call<bool>("takeReused250"); }
std::string UpdateModule::phase250() { return modules.Find(name)->Call<std::string>("phase250"); }

// False may mean a refusal or a failed call; the caller can't tell them apart.
bool UpdateModule::relaunch250(bool english) {
  try {
    return modules.Find(name)->Call<bool>("relaunch250", PhoneObject::Activity, english);
  } catch (const std::exception&) {
    return false;
  }
}

bool UpdateModule::NativeButton248(const char* operation, bool withActivity) {
  try {
    const auto module = modules.Find(name);
    // The operation is the name of the module's method. The flag decides whether the activity goes
    // along as an argument, so it must fit that method.
    return withActivity ? module->Call<bool>(operation, PhoneObject::Activity)
                        : module->Call<bool>(operation);
  } catch (const std::exception&) {
    return false;
  }
}
