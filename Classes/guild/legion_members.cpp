/*
 * Registers a hook that makes an open members' panel look at the applicants again when their
 * number changes.
 */
#include "Classes/guild/legion_members.h"

#include "Classes/store/store_hooks.h"

namespace {

const HookFilling kApplicantsHook{hooks::guildApplicantsChanged, [] {
                                      if (LegionMembers* const members = LegionMembers::getInstance())
                                          members->updateMemberCheck();
                                  }};

}  // namespace
