/*
 * Keeps the model-view stack and the projection that drawing shares. Steps change the top matrix
 * in place; a push copies it, and a pop returns to the one below. Model-view changes need no
 * flush, because Batch multiplies vertices as they are added, but a new projection first sends
 * what waits.
 */
#include "engine/gl/matrix.h"

#include <cassert>
#include <cmath>
#include <vector>

#include "engine/gl/batch.h"

namespace engine {
namespace {

std::vector<Matrix4>& stack() {
    // One identity to start with, so that there is a top before the first push.
    static std::vector<Matrix4> matrices(1);
    return matrices;
}
Matrix4& top() { return stack().back(); }
Matrix4 projection;

}  // namespace

Matrix4 Matrix4::from(const AffineTransform& t, float z) {
    // x becomes a * x + c * y + tx, and y becomes b * x + d * y + ty.
    return {{t.a, t.b, 0, 0, t.c, t.d, 0, 0, 0, 0, 1, 0, t.tx, t.ty, z, 1}};
}

Matrix4 Matrix4::translation(float x, float y, float z) { return {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, z, 1}}; }

Matrix4 Matrix4::rotationZ(float degrees) {
    const float radians = degrees * 0.017453292f;
    const float c = std::cos(radians);
    const float s = std::sin(radians);
    return {{c, s, 0, 0, -s, c, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};
}

Matrix4 Matrix4::scaling(float x, float y, float z) { return {{x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1}}; }

Matrix4 Matrix4::orthographic(float left, float right, float bottom, float top, float near, float far) {
    const float w = right - left;
    const float h = top - bottom;
    const float d = far - near;
    // Maps the box to -1..1: with x from 0 to 960, 960 gives 2 - 1 = 1. No side may have length 0.
    return {{2 / w, 0, 0, 0, 0, 2 / h, 0, 0, 0, 0, -2 / d, 0, -(right + left) / w, -(top + bottom) / h,
             -(far + near) / d, 1}};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
    // A separate result, so multiplyMatrix can assign it to one of the factors.
    Matrix4 product;
    for (std::size_t column = 0; column < 16; column += 4)
        for (std::size_t row = 0; row < 4; ++row)
            product.m[column + row] = a.m[row] * b.m[column] + a.m[4 + row] * b.m[column + 1] +
                                      a.m[8 + row] * b.m[column + 2] + a.m[12 + row] * b.m[column + 3];
    return product;
}

void pushMatrix() { stack().push_back(Matrix4(top())); }

void popMatrix() {
    assert(stack().size() > 1 && "more pops than pushes");
    stack().pop_back();
}

// The frequent steps touch only the columns that change.
void translateMatrix(float x, float y, float z) {
    auto& m = top().m;
    // Equals a translation multiplied on the right: after a scale of 2, a step of 5 adds 10.
    for (std::size_t row = 0; row < 4; ++row) m[12 + row] += m[row] * x + m[4 + row] * y + m[8 + row] * z;
}

void scaleMatrix(float x, float y, float z) {
    auto& m = top().m;
    for (std::size_t row = 0; row < 4; ++row) {
        m[row] *= x;
        m[4 + row] *= y;
        m[8 + row] *= z;
    }
}

void rotateMatrix(float degrees) { multiplyMatrix(Matrix4::rotationZ(degrees)); }

void multiplyMatrix(const Matrix4& matrix) { top() = top() * matrix; }

void loadMatrix(const Matrix4& matrix) { top() = matrix; }

const Matrix4& modelViewMatrix() { return top(); }

void setProjectionMatrix(const Matrix4& matrix) {
    Batch::flush();  // what waits belongs to the old one
    projection = matrix;
}

const Matrix4& projectionMatrix() { return projection; }

}  // namespace engine
