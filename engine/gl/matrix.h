#pragma once

#include <array>

#include "engine/base/geometry.h"

namespace engine {

/// Column-major, as GL takes it.
struct Matrix4 {
    std::array<float, 16> m = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 from(const AffineTransform& transform, float z = 0);
    static Matrix4 translation(float x, float y, float z);
    static Matrix4 rotationZ(float degrees);  // counter-clockwise with y up
    static Matrix4 scaling(float x, float y, float z);
    static Matrix4 orthographic(float left, float right, float bottom, float top, float near, float far);

    /// This one acts last: (a * b) applies b first.
    friend Matrix4 operator*(const Matrix4& a, const Matrix4& b);
};

/// The model-view stack that nodes and drawing classes share. Each step multiplies on the right, so the
/// last step acts on the vertices first.
void pushMatrix();
void popMatrix();
void translateMatrix(float x, float y, float z = 0);
void rotateMatrix(float degrees);
void scaleMatrix(float x, float y, float z = 1);
void multiplyMatrix(const Matrix4& matrix);
void loadMatrix(const Matrix4& matrix);
[[nodiscard]] const Matrix4& modelViewMatrix();

void setProjectionMatrix(const Matrix4& matrix);
[[nodiscard]] const Matrix4& projectionMatrix();

/// Restores the model-view matrix when it goes.
class MatrixScope {
  public:
    MatrixScope() { pushMatrix(); }
    ~MatrixScope() { popMatrix(); }
    MatrixScope(const MatrixScope&) = delete;
    MatrixScope& operator=(const MatrixScope&) = delete;
};

}  // namespace engine
