#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Classes/ui/kit/question.h"

/// Of pairs such as "mapid=5|cx=100|". A key counts at the start and behind a bar; its value ends with the next bar,
/// and is empty without one.
[[nodiscard]] std::string mailLinkValue(std::string_view link, std::string_view key);

/// Does what a link in a mail's text says. True when the mail window is to close.
[[nodiscard]] bool followMailLink(const std::string& link, const std::function<void(Question)>& ask);
