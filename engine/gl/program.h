#pragma once

#include <GLES2/gl2.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/base/object.h"

namespace engine {

/// A shader program with uniform values of its own. Objects made from the same sources share the compiled
/// program, so tinting thirty figures compiles nothing new. Vertices carry their colour, already multiplied
/// by its alpha: attributes a_position (0), a_color (1), a_texCoord (2). The layer sets "u_MVPMatrix",
/// "u_texture" (unit 0) and "u_mask" (unit 1) by itself.
class Program : public Object {
  public:
    // Names of the built-in programs. "_uColor" ones multiply by the uniform "u_color" too; "_Mask" ones
    // take alpha from the red channel of the mask texture.
    static constexpr const char* kPositionColor = "ShaderPositionColor";
    static constexpr const char* kPositionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* kPositionTextureColorMask = "ShaderPositionTextureColor_Mask";
    static constexpr const char* kPositionTextureUColor = "ShaderPositionTexture_uColor";
    static constexpr const char* kPositionTextureUColorMask = "ShaderPositionTexture_uColor_Mask";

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

    /// Makes it current with the matrices of this moment and its uniform values: for the drawing classes
    /// that call GL themselves. The vertices are then transformed by u_MVPMatrix.
    void use();

    [[nodiscard]] GLuint glName() const;
    [[nodiscard]] GLint uniformLocation(const std::string& name) const;  // -1 when unknown

    /// For the director after a lost context: every compiled program is made again on its next use.
    static void forgetAll();

  private:
    friend class Batch;
    struct Compiled;
    struct Uniform;
    explicit Program(std::shared_ptr<Compiled> compiled);
    Program(const Program&);

    std::shared_ptr<Compiled> compiled_;
    std::vector<Uniform> uniforms_;
};

}  // namespace engine
