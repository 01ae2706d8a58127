#pragma once

#include <functional>
#include <string>

#include "Classes/ui/kit/question.h"

/// Does what a link in a mail's text says: pairs such as "mapid=5|cx=100|". True when the mail window is to close.
[[nodiscard]] bool followMailLink(const std::string& link, const std::function<void(Question)>& ask);
