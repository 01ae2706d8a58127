/*
 * A layout's text box whose opacity actions can fade.
 */
#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/text_box.h"

class KXUITextBoxExt : public Fading<KXUITextBox> {};
