#include "core/update_module.h"

#include "engine/json/record.h"
#include "engine/modules/modules.h"

namespace {
constexpr const char* name = "hu.skelna.mobile.QzMobileUpdate";
}

void UpdateModule::begin() { modules.Find(name)->Call("begin", PhoneObject::Activity); }

QzUpdateSnapshot UpdateModule::snapshot() {
  auto snapshot = ReadRecord<QzUpdateSnapshot>(modules.Find(name)->Call<std::string>("snapshot"));
  if (!snapshot) throw InvalidDataError("The update module says nothing");
  return *snapshot;
}

void UpdateModule::refreshAccess248() { modules.Find(name)->Call("refreshAccess248", PhoneObject::Activity); }
void UpdateModule::installAutomatic() { modules.Find(name)->Call("installAutomatic", PhoneObject::Activity); }
void UpdateModule::install() { modules.Find(name)->Call("install", PhoneObject::Activity); }

bool UpdateModule::NativeButton248(const char* operation) {
  try {
    return modules.Find(name)->Call<bool>(operation, PhoneObject::Activity);
  } catch (const std::exception&) {
    return false;
  }
}
