#include "foundation/targeting/MatrixExtensions.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

using engine::Matrix4;
using engine::Quaternion;
using engine::Vector3;

namespace {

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
    if (z == Vector3() || x == Vector3())
        return {};
    const Vector3 y = Cross(z, x);
    const float w = std::sqrt(std::max(0.0f, 1 + x.x + y.y + z.z)) / 2;
    const auto part = [](float size, float sign) { return std::copysign(std::sqrt(std::max(0.0f, size)) / 2, sign); };
    return {part(1 + x.x - y.y - z.z, y.z - z.y), part(1 - x.x + y.y - z.z, z.x - x.z),
            part(1 - x.x - y.y + z.z, x.y - y.x), w};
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

void MatrixExtensions::MatrixToTransform(const Matrix4& matrix, engine::SceneObject& object)
{
    object.SetPosition(GetPosition(matrix));
    object.SetRotation(GetRotation(matrix));
    object.SetLocalScale(GetScale(matrix));
}

Quaternion MatrixExtensions::GetRotation(const Matrix4& matrix)
{
    return LookRotation(Column(matrix, 2), Column(matrix, 1));
}

Vector3 MatrixExtensions::GetScale(const Matrix4& matrix)
{
    return {Column(matrix, 0).Length(), Column(matrix, 1).Length(), Column(matrix, 2).Length()};
}

Matrix4 MatrixExtensions::Lerp(const Matrix4& from, const Matrix4& to, float t)
{
    const float share = std::clamp(t, 0.0f, 1.0f);
    const auto between = [share](Vector3 a, Vector3 b) { return a + (b - a) * share; };
    return Matrix4::Place(between(GetPosition(from), GetPosition(to)),
                          Quaternion::Slerp(GetRotation(from), GetRotation(to), share),
                          between(GetScale(from), GetScale(to)));
}

}  // namespace Tamsel
