/*
 * Clears the flag of a running contest when the store forgets the contest.
 */
#include "Classes/battlefield/kx_compare_icon.h"

#include "Classes/store/store_hooks.h"

namespace {

const HookFilling kForgetContestHook{hooks::forgetContest, [] { KXCompareIcon::s_bIsCompare = false; }};

}  // namespace
