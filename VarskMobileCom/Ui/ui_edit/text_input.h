/*
 * A layout's text input whose opacity actions can fade.
 */
#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/text_input.h"

class KXUITextInputExt : public Fading<KXUITextInput> {};
