/*
 * Opens an SDL window with an OpenGL ES 2 context and turns what SDL reports into touches, keys
 * and text for the engine. After open() has succeeded, handleEvents() brings the keyboard state up
 * to date, empties the event queue into handle() and then polls the gamepad. Places arrive as
 * window points or fractions, become surface pixels in handle() and view points on their way to
 * the touches. typing_ and minimised_ remember what the engine was last told, so that it hears of
 * each change once.
 */
#include "engine/host/window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/surface.h"
#include "engine/nodes/ime.h"
#include "engine/run/application.h"
#include "engine/run/director.h"

namespace engine {
namespace {

constexpr int kMouse = 0;
constexpr int kWheelFinger = 1 << 25;  // beyond those of a touch screen

// Gives 1 to 16777216, so that no finger gets the number of the mouse, 0, or of the wheel,
// 33554432.
int fingerNumber(SDL_FingerID finger) { return static_cast<int>(finger & 0xFFFFFF) + 1; }

bool hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER"); }

Point toView(Point pixel) { return Director::get().surfaceToView(pixel); }

}  // namespace

Window::~Window() {
    // Without a window there is nothing to take down: open() has closed the subsystem itself if it
    // got no window.
    if (!window_) return;
    destroyContext();
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::open(int width, int height, bool offscreen) {
    if (offscreen || !hasDisplay()) {
        logInfo("drawing off-screen");
        // Must come before SDL_InitSubSystem(), which picks the driver. The override priority
        // beats an SDL_VIDEODRIVER in the environment.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    }
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // each finger comes once
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a click into the other player's window counts
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logError("no video: %s", SDL_GetError());
        return false;
    }
    if (!offscreen && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        logWarning("no display can be reached, so there is no window: the game is drawn into memory");
    // SDL may switch text input on by itself when video starts. typing_ begins as false, and
    // followKeyboard() switches only on a change, so the two must agree here.
    SDL_StopTextInput();
    if (!offscreen) gamepad_.open();
    // These count for the window as well as for the context, so they have to be set before
    // SDL_CreateWindow().
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window_ = SDL_CreateWindow("pelk", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window_) {
        logError("no window: %s", SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    if (!createContext()) return false;
    int pixelWidth = 0;
    int pixelHeight = 0;
    SDL_GL_GetDrawableSize(window_, &pixelWidth, &pixelHeight);
    const Size pixels{static_cast<float>(pixelWidth), static_cast<float>(pixelHeight)};
    // Asked for 960 points and given 1920 pixels, this is 2. Mouse places are multiplied by it,
    // and the caret's place is divided by it.
    pixelsPerPoint_ = {pixels.width / static_cast<float>(width), pixels.height / static_cast<float>(height)};
    Director::get().setSurfaceSize(pixels);
    return true;
}

bool Window::createContext() {
    context_ = SDL_GL_CreateContext(window_);
    if (!context_) {
        logError("no GL context: %s", SDL_GetError());
        return false;
    }
    SDL_GL_SetSwapInterval(0);  // the host keeps the frame rate, on displays of any speed
    restoreGL();
    return true;
}

void Window::destroyContext() {
    // Comes while the context still exists, as GL calls need one; restoreGL() is its counterpart
    // once createContext() has made a new one.
    dropGL();
    SDL_GL_DeleteContext(context_);
    context_ = nullptr;
}

void Window::loseContext() {
    destroyContext();
    if (!createContext()) Director::get().end();
}

void Window::show() { SDL_GL_SwapWindow(window_); }

bool Window::savePicture(const std::string& path) const {
    // Has to come before show(): after a swap the contents of the back buffer are undefined.
    const Size pixels = Director::get().getUISize();
    const Ref<Image> picture = readSurface(static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    if (picture->savePng(path)) return true;
    logError("can't write %s", path.c_str());
    return false;
}

void Window::handleEvents() {
    followKeyboard();
    SDL_Event event;
    while (SDL_PollEvent(&event)) handle(event);
    gamepad_.poll();
}

void Window::handle(const SDL_Event& event) {
    const auto pointOf = [this](int x, int y) {
        return Point{static_cast<float>(x) * pixelsPerPoint_.x, static_cast<float>(y) * pixelsPerPoint_.y};
    };
    // SDL gives fingers as fractions of the window, unlike the mouse: 0.5 across 1920 pixels is
    // 960.
    const auto placeOf = [](const SDL_TouchFingerEvent& finger) {
        const Size pixels = Director::get().getUISize();
        return Point{finger.x * pixels.width, finger.y * pixels.height};
    };
    switch (event.type) {
        case SDL_QUIT:
            return Director::get().end();
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) minimise();
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) restore();
            return;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) fingerDown(kMouse, pointOf(event.button.x, event.button.y));
            return;
        case SDL_MOUSEMOTION:
            return fingerMove(kMouse, pointOf(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) fingerUp(kMouse, pointOf(event.button.x, event.button.y));
            return;
        case SDL_MOUSEWHEEL:
            return turnWheel(pointOf(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
        case SDL_FINGERDOWN:
            return fingerDown(fingerNumber(event.tfinger.fingerId), placeOf(event.tfinger));
        case SDL_FINGERMOTION:
            return fingerMove(fingerNumber(event.tfinger.fingerId), placeOf(event.tfinger));
        case SDL_FINGERUP:
            return fingerUp(fingerNumber(event.tfinger.fingerId), placeOf(event.tfinger));
        case SDL_TEXTINPUT:
            return type(event.text.text);
        case SDL_TEXTEDITING:
            return ImeDispatcher::get().setComposition(event.edit.text);
        case SDL_KEYUP:
            return gamepad_.setKey(event.key.keysym.sym, /*held=*/false);
        case SDL_KEYDOWN:
            // While the player types, keys don't press the gamepad. Their release is passed on
            // above regardless, so that a key held when the text field opened doesn't stay
            // pressed.
            if (!typing_) gamepad_.setKey(event.key.keysym.sym, /*held=*/true);
            switch (event.key.keysym.sym) {
                case SDLK_ESCAPE:
                case SDLK_AC_BACK:
                    return press(Key::Back);
                case SDLK_MENU:
                case SDLK_APPLICATION:
                case SDLK_F1:
                    return press(Key::Menu);
                case SDLK_RETURN:
                case SDLK_KP_ENTER:
                    return press(Key::Return);
                case SDLK_BACKSPACE:
                    return press(Key::Delete);
                case SDLK_TAB:
                    if (typing_ && ImeDispatcher::goToNextField) ImeDispatcher::goToNextField();
                    return;
                case SDLK_v:
                    if (event.key.keysym.mod & KMOD_CTRL) paste();
                    return;
                default:
                    return;
            }
        default:
            return;
    }
}

void Window::fingerDown(int finger, Point pixel) { Director::get().touches().touchDown(finger, toView(pixel)); }
void Window::fingerMove(int finger, Point pixel) { Director::get().touches().touchMove(finger, toView(pixel)); }
void Window::fingerUp(int finger, Point pixel) { Director::get().touches().touchUp(finger, toView(pixel)); }

void Window::turnWheel(Point pixel, float notches) {
    constexpr float kApart = 400;
    constexpr float kNotch = 48;
    TouchDispatcher& touches = Director::get().touches();
    if (notches == 0 || touches.isCurTouchDown() || !openMessageBoxes().empty()) return;
    // Both come down on the same spot, so that what lies beside it takes neither.
    const Point at = toView(pixel);
    touches.touchDown(kMouse, at);
    touches.touchDown(kWheelFinger, at);
    // First to 400 apart, then to the distance that the notches ask for: 2 give 496, -2 give 304.
    // The limit of 8 keeps it between 16 and 784, so that the fingers neither meet nor cross. Each
    // move is flushed by itself, to keep the two distances apart.
    for (const float apart : {kApart, kApart + kNotch * std::clamp(notches, -8.0f, 8.0f)}) {
        if (touches.isAnyTouchHeld()) break;  // by a panel
        touches.touchMove(kWheelFinger, at + Point{apart, 0});
        touches.flushMoves();
    }
    touches.on_ccFreeAllTouch();
}

/// As one line: a line feed would end the input.
void Window::paste() {
    char* const clipboard = SDL_GetClipboardText();
    std::string text = clipboard;
    SDL_free(clipboard);
    // When there is nothing but line breaks, find_last_not_of() gives npos, and npos + 1 is 0: the
    // whole text goes.
    text.erase(text.find_last_not_of("\r\n") + 1);
    // A line feed between ab and cd becomes a space. The bytes are compared unsigned, as those of
    // UTF-8 beyond ASCII can be negative as char and would turn into spaces too.
    std::replace_if(
        text.begin(), text.end(), [](unsigned char c) { return c < ' '; }, ' ');
    if (!text.empty()) type(text);
}

void Window::press(Key key) {
    switch (key) {
        case Key::Back:
            if (ImeDelegate* const writer = ImeDispatcher::get().delegate(); writer && typing_)
                writer->detachWithIME();  // as on a phone, where it closes the keyboard first
            else
                Director::get().keyBack();
            return;
        case Key::Menu:
            return Director::get().keyMenu();
        case Key::Return:
            return type("\n");
        case Key::Delete:
            return ImeDispatcher::get().deleteBackward();
    }
}

void Window::type(const std::string& text) { ImeDispatcher::get().insertText(text); }

void Window::followKeyboard() {
    ImeDispatcher& ime = ImeDispatcher::get();
    // Compares what the engine wants with what SDL was last told, so the switch and the notices
    // come once for each opening or closing, not in each frame.
    if (ime.isKeyboardOpen() != typing_) {
        typing_ = !typing_;
        if (typing_) {
            SDL_StartTextInput();
            ime.keyboardWillShow({});
        } else {
            SDL_StopTextInput();
            ime.keyboardWillHide({});
            ime.keyboardDidHide({});
        }
    }
    if (!typing_) return;
    // The input method places its own window by this, and the caret moves, so it is set anew in
    // each frame while typing.
    const Rect caret = ime.caretRect();
    // The upper left corner of the caret, in surface pixels. SDL counts in window points, hence
    // the division below: pixel 600 at 2 pixels a point is 300.
    const Point corner = Director::get().viewToSurface(Director::get().convertToUI({caret.minX(), caret.maxY()}));
    const Point scale = Director::get().getViewScale();
    const SDL_Rect place{static_cast<int>(corner.x / pixelsPerPoint_.x), static_cast<int>(corner.y / pixelsPerPoint_.y),
                         static_cast<int>(caret.size.width * scale.x / pixelsPerPoint_.x),
                         static_cast<int>(caret.size.height * scale.y / pixelsPerPoint_.y)};
    SDL_SetTextInputRect(&place);
}

void Window::minimise() {
    // Both the system's event and a script come here, so a second call while minimised must tell
    // the application nothing.
    if (minimised_) return;
    minimised_ = true;
    // Leaving presses nothing: holders hear a cancel here, where cancelAll tells them of an end.
    Director::get().touches().on_ccFreeAllTouch();
    Director::get().touches().cancelAll();
    application_.applicationDidEnterBackground();
}

void Window::restore() {
    // Only undoes a minimise(), so the application hears of the foreground once for each time in
    // the background.
    if (!minimised_) return;
    minimised_ = false;
    application_.applicationWillEnterForeground();
}

}  // namespace engine
