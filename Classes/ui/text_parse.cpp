#include "Classes/ui/text_parse.h"

std::string TextParse::getString(int table, int id) {
    return " null text " + std::to_string(table) + ":" + std::to_string(id);
}
