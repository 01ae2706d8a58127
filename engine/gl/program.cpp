/*
 * Builds GL programs from source text and hands them their matrix and uniform values. Objects with
 * equal sources share one Compiled record, which is built on first need and built again once the
 * context number has changed. Values set on an object stay on the CPU until apply() compares them
 * with what the shared record last sent and uploads the differences. Changing a value sends the
 * waiting batch first, so vertices already added are drawn with the old one.
 */
#include "engine/gl/program.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"

namespace engine {
namespace {

constexpr const char* kVertexSource = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_MVPMatrix;
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main() {
    gl_Position = u_MVPMatrix * a_position;
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
})";

// Places in a large texture need more than the smallest precision.
constexpr const char* kFragmentHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
#line 1
)";

// Ends in the middle of an expression: named() appends the factors and "; }". The mask program,
// for instance, ends up as v_fragmentColor times the picture times the mask's red channel.
constexpr const char* kBuiltInHead = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform sampler2D u_mask;
uniform vec4 u_color;
vec4 premultiplied(vec4 straight) { return vec4(straight.rgb * straight.a, straight.a); }
void main() { gl_FragColor = v_fragmentColor)";

// Each factor is either premultiplied or a single number, so their product with the premultiplied
// vertex colour is premultiplied as well. The strings stand before the map because its initialiser
// joins them.
const std::map<std::string, std::string>& builtInFactors() {
    static const std::string picture = " * texture2D(u_texture, v_texCoord)";
    static const std::string straight = " * premultiplied(texture2D(u_texture, v_texCoord))";
    static const std::string mask = " * texture2D(u_mask, v_texCoord).r";
    static const std::string color = " * premultiplied(u_color)";
    static const std::map<std::string, std::string> factors = {
        {Program::kPositionColor, ""},
        {Program::kPositionTextureColor, picture},
        {Program::kPositionTextureColorMask, picture + mask},
        {Program::kPositionTextureColorStraight, straight},
        {Program::kPositionTextureUColor, picture + color},
        {Program::kPositionTextureUColorMask, picture + mask + color},
        {Program::kPositionTextureUColorStraight, straight + color},
    };
    return factors;
}

// For an empty or blank log find_last_not_of gives npos, and npos + 1 is 0, so the whole string is
// erased.
void reportFailure(const char* what, std::string log) {
    log.erase(log.find_last_not_of(" \n") + 1);
    logError("%s: %s", what, log.c_str());
}

/// 0, with the compiler's log, when it fails.
GLuint compileShader(GLenum kind, std::initializer_list<const char*> parts) {
    const GLuint shader = glCreateShader(kind);
    // A null length array tells GL that each part ends at its zero byte; the parts are compiled as
    // if joined.
    glShaderSource(shader, static_cast<GLsizei>(parts.size()), parts.begin(), nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    char log[1024] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    reportFailure("shader doesn't compile", log);
    glDeleteShader(shader);
    return 0;
}

}  // namespace

/// One program in GL and what its uniforms hold there.
struct Program::Compiled {
    struct Slot {
        std::string name;
        GLint location;
        GLenum type;
        // What GL holds now, whichever object sent it. A linked program starts with zeros, and so
        // does a new slot.
        std::array<float, 4> value;
    };

    std::string vertex;
    std::string fragment;
    unsigned context = 0;  // the one that `name` belongs to
    GLuint name = 0;
    GLint matrixLocation = -1;
    Matrix4 matrix;
    bool usesMask = false;
    std::vector<Slot> slots;

    // Tries once per context: compile() notes the context number before it starts, so a program
    // that failed keeps answering 0 instead of compiling and logging at every draw.
    GLuint ready() {
        if (context != gl::context()) compile();
        return name;
    }
    void compile();
    void findUniforms();
};

void Program::Compiled::compile() {
    context = gl::context();
    // The old name is dropped without a delete call, since it belongs to a context that is gone
    // and could mean another program in this one.
    name = 0;
    slots.clear();
    if (!context) return;
    // Both shaders are compiled before either result is looked at, so one run logs the errors of
    // both.
    const GLuint vertexShader = compileShader(GL_VERTEX_SHADER, {vertex.c_str()});
    const GLuint fragmentShader = compileShader(GL_FRAGMENT_SHADER, {kFragmentHead, fragment.c_str()});
    if (vertexShader && fragmentShader) {
        name = glCreateProgram();
        glAttachShader(name, vertexShader);
        glAttachShader(name, fragmentShader);
        // Attribute places only take effect at the next link, so these calls must come before
        // glLinkProgram. They have to agree with the indices that enableAttributes() switches.
        glBindAttribLocation(name, gl::kPositionAttribute, "a_position");
        glBindAttribLocation(name, gl::kColorAttribute, "a_color");
        glBindAttribLocation(name, gl::kTexCoordAttribute, "a_texCoord");
        glLinkProgram(name);
        GLint linked = 0;
        glGetProgramiv(name, GL_LINK_STATUS, &linked);
        if (!linked) {
            char log[1024] = "";
            glGetProgramInfoLog(name, sizeof log, nullptr, log);
            reportFailure("shader program doesn't link", log);
            glDeleteProgram(name);
            name = 0;
        }
    }
    // GL ignores the name 0, so a shader that failed needs no check here.
    glDeleteShader(vertexShader);  // the program keeps what it needs
    glDeleteShader(fragmentShader);
    if (name) findUniforms();
}

void Program::Compiled::findUniforms() {
    // glUniform calls act on the current program, hence this comes before any value is sent.
    gl::useProgram(name);
    usesMask = false;
    matrixLocation = glGetUniformLocation(name, "u_MVPMatrix");
    // Sent at once, so that the remembered matrix and GL's agree and apply() can rely on comparing
    // them.
    matrix = {};
    glUniformMatrix4fv(matrixLocation, 1, GL_FALSE, matrix.m.data());
    GLint count = 0;
    glGetProgramiv(name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char uniform[256] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(name, static_cast<GLuint>(i), sizeof uniform, nullptr, &size, &type, uniform);
        const GLint location = glGetUniformLocation(name, uniform);
        if (uniform == std::string("u_MVPMatrix") || uniform == std::string("u_texture")) continue;  // 0 is right
        if (uniform == std::string("u_mask")) {
            usesMask = true;
            glUniform1i(location, 1);
            continue;
        }
        slots.push_back({uniform, location, type, {}});
    }
}

// Programs keep bare pointers to these records. Each record has its own allocation, so it stays
// put when the vector grows, and none is ever removed.
Program::Compiled& Program::compiledFrom(const std::string& vertex, const std::string& fragment) {
    static auto* const all = new std::vector<std::unique_ptr<Compiled>>;
    for (const auto& compiled : *all)
        if (compiled->fragment == fragment && compiled->vertex == vertex) return *compiled;
    all->push_back(std::make_unique<Compiled>());
    all->back()->vertex = vertex;
    all->back()->fragment = fragment;
    return *all->back();
}

Program* Program::named(const std::string& name) {
    static auto* const programs = new std::map<std::string, Ref<Program>>;
    // An unknown name leaves an empty entry behind, which leads to the same null at the next call.
    Ref<Program>& program = (*programs)[name];
    if (program) return program.get();
    const auto factors = builtInFactors().find(name);
    if (factors == builtInFactors().end()) return nullptr;
    program = Ref<Program>::adopt(new Program(compiledFrom(kVertexSource, kBuiltInHead + factors->second + "; }")));
    // A uniform that was never set counts as 0, which would make the _uColor programs draw nothing
    // visible. In the others the value matches no slot and is not sent.
    program->setUniform("u_color", {1, 1, 1, 1});
    return program.get();
}

Program* Program::fromSource(const std::string& vertex, const std::string& fragment) {
    Compiled& compiled = compiledFrom(vertex.empty() ? kVertexSource : vertex, fragment);
    // Without a context nothing can be tried: the object is returned anyway, and errors are logged
    // when it is first used in one.
    if (gl::context() && !compiled.ready()) {
        compiled.context = 0;  // whoever tries it again is told again
        return nullptr;
    }
    return autoreleased(new Program(compiled));
}

Program* Program::fromFragmentFile(const std::string& fragmentFile) {
    const auto source = readFile(fragmentFile);
    if (!source) return nullptr;
    return fromSource("", std::string(source->begin(), source->end()));
}

Program::~Program() = default;

Object* Program::copy() const { return new Program(*this); }

void Program::setUniform(const std::string& name, std::initializer_list<float> values) {
    // Missing values are 0 and those after the fourth are dropped: {0.5f} is kept as 0.5, 0, 0, 0.
    std::array<float, 4> value{};
    std::copy_n(values.begin(), std::min(values.size(), value.size()), value.begin());
    set(name, value);
}

void Program::setUniform(const std::string& name, int value) { set(name, {static_cast<float>(value)}); }

void Program::set(const std::string& name, const std::array<float, 4>& value) {
    const auto known =
        std::find_if(uniforms_.begin(), uniforms_.end(), [&](const Uniform& uniform) { return uniform.name == name; });
    // Setting the same value again, as code may do each frame, returns here and doesn't split the
    // batch.
    if (known != uniforms_.end() && known->value == value) return;
    Batch::flush();  // what waits was added with the old value
    if (known != uniforms_.end())
        known->value = value;
    else
        uniforms_.push_back({name, value});
}

void Program::use() {
    // Goes first because drawing the batch may change the buffer, textures and program that are
    // set below.
    Batch::flush();
    gl::bindArrayBuffer(0);
    if (usesMask()) gl::bindTexture(0, 1);
    apply(projectionMatrix() * modelViewMatrix());
}

bool Program::apply(const Matrix4& matrix) const {
    const GLuint name = compiled_->ready();
    if (!name) return false;
    gl::useProgram(name);
    if (matrix.m != compiled_->matrix.m) {
        compiled_->matrix = matrix;
        glUniformMatrix4fv(compiled_->matrixLocation, 1, GL_FALSE, matrix.m.data());
    }
    // Say one object set a uniform to 1 and another of the same sources never did. When the second
    // is applied, the slot still holds 1 and wanted is 0, so 0 is sent.
    for (Compiled::Slot& slot : compiled_->slots) {
        // Another object of the same sources may have left its values: what this one never set is 0.
        std::array<float, 4> wanted{};
        for (const Uniform& uniform : uniforms_)
            if (uniform.name == slot.name) wanted = uniform.value;
        if (wanted == slot.value) continue;
        slot.value = wanted;
        // The call must fit the declared type, and only as many of the four floats are read as
        // that type has.
        switch (slot.type) {
            case GL_FLOAT:
                glUniform1fv(slot.location, 1, wanted.data());
                break;
            case GL_FLOAT_VEC2:
                glUniform2fv(slot.location, 1, wanted.data());
                break;
            case GL_FLOAT_VEC3:
                glUniform3fv(slot.location, 1, wanted.data());
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(slot.location, 1, wanted.data());
                break;
            default:
                // Samplers and ints come here: setUniform(name, 2) stored 2.0f, which turns back
                // into 2.
                glUniform1i(slot.location, static_cast<GLint>(wanted[0]));
                break;
        }
    }
    return true;
}

bool Program::usesMask() const { return compiled_->usesMask; }

// May compile, as it goes through ready().
GLuint Program::glName() const { return compiled_->ready(); }

}  // namespace engine
