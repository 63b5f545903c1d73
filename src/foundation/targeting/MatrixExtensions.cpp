/*
 * Turns the place of a scene object into a matrix and back, and blends two such matrices. The way
 * back takes a matrix apart into position, rotation and scale, each read from its columns, and
 * Lerp() does this to both ends before it puts the blended parts together.
 */
#include "foundation/targeting/MatrixExtensions.h"

#include <algorithm>
#include <array>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

using engine::Matrix4;
using engine::Quaternion;
using engine::Vector3;

namespace {

// The numbers lie column by column, four to each, so column 2 starts at m[8]; the fourth number is
// left out.
Vector3 Column(const Matrix4& matrix, int column)
{
    const auto at = std::size_t(column) * 4;
    return {matrix.m[at], matrix.m[at + 1], matrix.m[at + 2]};
}

/// Looks along one direction, with the other one as nearly up as can be.
Quaternion LookRotation(Vector3 forward, Vector3 up)
{
    const Vector3 z = forward.Normalized();
    const Vector3 x = Cross(up, z).Normalized();
    // With up along forward there is no sideways axis to build on, so the default rotation is
    // returned.
    if (z == Vector3() || x == Vector3())
        return {};
    const Vector3 y = Cross(z, x);
    // Each part is told by its size, or by the others; the largest one is safe to divide by.
    const std::array<float, 4> sizes{1 + x.x - y.y - z.z, 1 - x.x + y.y - z.z, 1 - x.x - y.y + z.z,
                                     1 + x.x + y.y + z.z};
    const auto largest = std::ranges::max_element(sizes);
    // Each size is four times the square of one part, so its root is twice that part. Without any
    // turn the sizes are 0, 0, 0 and 4: twice is 2 and the last part 1.
    const float twice = std::sqrt(*largest), share = 0.5f / twice;
    switch (largest - sizes.begin()) {
        case 0:
            return {twice / 2, (x.y + y.x) * share, (x.z + z.x) * share, (y.z - z.y) * share};
        case 1:
            return {(x.y + y.x) * share, twice / 2, (y.z + z.y) * share, (z.x - x.z) * share};
        case 2:
            return {(x.z + z.x) * share, (y.z + z.y) * share, twice / 2, (x.y - y.x) * share};
        default:
            return {(y.z - z.y) * share, (z.x - x.z) * share, (x.y - y.x) * share, twice / 2};
    }
}

}  // namespace

Matrix4 MatrixExtensions::WorldToMatrix(const engine::SceneObject& object, bool lossyScale)
{
    return Matrix4::Place(object.Position(), object.Rotation(), lossyScale ? object.WorldScale() : object.LocalScale());
}

Matrix4 MatrixExtensions::LocalToMatrix(const engine::SceneObject& object)
{
    return Matrix4::Place(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
}

// Position and rotation are set in the world but the scale as the object's own, which matches
// WorldToMatrix() without lossyScale.
void MatrixExtensions::MatrixToTransform(const Matrix4& matrix, engine::SceneObject& object)
{
    object.SetPosition(GetPosition(matrix));
    object.SetRotation(GetRotation(matrix));
    object.SetLocalScale(GetScale(matrix));
}

// Column 0 isn't asked: LookRotation() rebuilds that axis from the other two, so a mirrored one
// doesn't disturb the rotation. GetScale() carries the mirroring as a negative x.
Quaternion MatrixExtensions::GetRotation(const Matrix4& matrix)
{
    return LookRotation(Column(matrix, 2), Column(matrix, 1));
}

Vector3 MatrixExtensions::GetScale(const Matrix4& matrix)
{
    const Vector3 x = Column(matrix, 0), y = Column(matrix, 1), z = Column(matrix, 2);
    const Vector3 across = Cross(y, z);
    // Lengths alone lose the sign. If x points against the cross product of y and z, the matrix
    // mirrors: x = (-2, 0, 0) with the usual y and z gives the scale (-2, 1, 1). Whichever axis
    // was mirrored, x gets the sign.
    const bool mirrored = x.x * across.x + x.y * across.y + x.z * across.z < 0;
    return {mirrored ? -x.Length() : x.Length(), y.Length(), z.Length()};
}

Matrix4 MatrixExtensions::Lerp(const Matrix4& from, const Matrix4& to, float t)
{
    const float share = std::clamp(t, 0.0f, 1.0f);
    const auto between = [share](Vector3 a, Vector3 b) { return a + (b - a) * share; };
    // Blending the columns number by number would shorten the axes during a turn: halfway through
    // 90 degrees they would be about 0.71 long.
    return Matrix4::Place(between(GetPosition(from), GetPosition(to)),
                          Quaternion::Slerp(GetRotation(from), GetRotation(to), share),
                          between(GetScale(from), GetScale(to)));
}

}  // namespace Tamsel
