#pragma once

#include <GLES2/gl2.h>

#include <array>
#include <initializer_list>
#include <string>
#include <vector>

#include "engine/base/object.h"

namespace engine {

struct Matrix4;

/// A shader program with uniform values of its own. Objects made from the same sources share the compiled
/// program, so tinting thirty figures compiles nothing new.
///
/// What a fragment source of one's own finds (precision is set, a "#version" line is not allowed):
///   varying vec2 v_texCoord;          // place in the texture, v down
///   varying vec4 v_fragmentColor;     // colour of the draw, premultiplied; white when it has none
///   uniform sampler2D u_texture;      // the picture
///   uniform sampler2D u_mask;         // its alpha in the red channel; white when the picture has no mask
/// texture2D(u_texture, v_texCoord) * texture2D(u_mask, v_texCoord).r is premultiplied for every picture but those that
/// are compressed with their alpha (see gl::isStraight), and so is what gl_FragColor must hold. Any other uniform is
/// set with setUniform and is 0 until then.
/// A vertex source has the attributes a_position, a_color and a_texCoord and the uniform mat4 u_MVPMatrix.
class Program : public Object {
  public:
    // Names of the built-in programs. "_uColor" ones multiply by the uniform "u_color" too, a straight colour that is
    // white until set; "_Mask" ones take alpha from the mask, "_Straight" ones are for pictures that aren't
    // premultiplied.
    static constexpr const char* kPositionColor = "ShaderPositionColor";
    static constexpr const char* kPositionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* kPositionTextureColorMask = "ShaderPositionTextureColor_Mask";
    static constexpr const char* kPositionTextureColorStraight = "ShaderPositionTextureColor_Straight";
    static constexpr const char* kPositionTextureUColor = "ShaderPositionTexture_uColor";
    static constexpr const char* kPositionTextureUColorMask = "ShaderPositionTexture_uColor_Mask";
    static constexpr const char* kPositionTextureUColorStraight = "ShaderPositionTexture_uColor_Straight";

    /// The shared program object of a built-in name; null for an unknown one. Whoever sets uniforms other
    /// than "u_color" makes an own object with fromSource or copy().
    [[nodiscard]] static Program* named(const std::string& name);
    /// An own object in the pool; null, with the compiler's log, when it doesn't compile. An empty vertex
    /// source stands for the one that all textured programs use.
    [[nodiscard]] static Program* fromSource(const std::string& vertex, const std::string& fragment);
    /// The same with the fragment source read by name through readFile.
    [[nodiscard]] static Program* fromFragmentFile(const std::string& fragmentFile);

    ~Program() override;
    [[nodiscard]] Object* copy() const override;  // same sources, own uniform values

    /// One to four floats, or one int for a sampler. An unknown name is ignored.
    void setUniform(const std::string& name, std::initializer_list<float> values);
    void setUniform(const std::string& name, int value);

    /// Sends the batch and makes the program current with the matrices of this moment and its uniform values; no array
    /// buffer is bound then. For the drawing classes that call GL themselves, before each draw: their vertices are
    /// transformed by u_MVPMatrix.
    void use();

    [[nodiscard]] GLuint glName() const;  // 0 without a context

  private:
    friend class Batch;
    struct Compiled;
    struct Uniform {
        std::string name;
        std::array<float, 4> value;
    };
    explicit Program(Compiled& compiled) : compiled_(&compiled) {}
    Program(const Program&) = default;

    static Compiled& compiledFrom(const std::string& vertex, const std::string& fragment);
    void set(const std::string& name, const std::array<float, 4>& value);
    /// Makes it current. False when it can't be: there is no context.
    bool apply(const Matrix4& matrix) const;
    [[nodiscard]] bool usesMask() const;

    Compiled* compiled_;  // lives as long as the process
    std::vector<Uniform> uniforms_;
};

}  // namespace engine
