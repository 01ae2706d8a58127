/*
 * Creates pooled text fields and passes keyboard news on to a callback, together with the kind of
 * news. A field has a single callback: setting another replaces it, and without one the news goes
 * nowhere.
 */
#include "kxtek/ui/text/text_field_ext.h"

CCTextFieldTTFExt* CCTextFieldTTFExt::textFieldWithPlaceHolder(const std::string& placeHolder, const std::string& font,
                                                               float size) {
    return textFieldWithPlaceHolder(placeHolder, {}, engine::HAlign::Center, font, size);
}

CCTextFieldTTFExt* CCTextFieldTTFExt::textFieldWithPlaceHolder(const std::string& placeHolder,
                                                               const engine::Size& dimensions, engine::HAlign alignment,
                                                               const std::string& font, float size) {
    // In the pool before it is set up: a caller that wants to keep the field must hold a
    // reference.
    auto* const field = engine::autoreleased(new CCTextFieldTTFExt);
    field->initWithPlaceHolder(placeHolder, dimensions, alignment, font, size);
    return field;
}

void CCTextFieldTTFExt::notify(const engine::KeyboardInfo& info, KeyboardNotification::Type type) const {
    if (const NotifyCallBack call = notify_) call({info, type});  // a copy: the call may end the field
}
