#pragma once

#include <cmath>

#include "engine/base/Math.h"

namespace engine {
class SceneObject;
}

namespace Tamsel {

/// Places of objects as matrices: column 3 is where, column 2 looks forward, column 1 up.
struct MatrixExtensions {
    using Matrix4 = engine::Matrix4;
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    /// With the object's own scale, or the one that its parents make of it.
    static Matrix4 WorldToMatrix(const engine::SceneObject& object, bool lossyScale = false);
    static Matrix4 LocalToMatrix(const engine::SceneObject& object);
    static void MatrixToTransform(const Matrix4& matrix, engine::SceneObject& object);

    static Vector3 GetPosition(const Matrix4& matrix) { return {matrix.m[12], matrix.m[13], matrix.m[14]}; }
    static engine::Quaternion GetRotation(const Matrix4& matrix);
    static Vector3 GetScale(const Matrix4& matrix);
    /// Place, rotation and scale each for themselves, and never beyond the two.
    static Matrix4 Lerp(const Matrix4& from, const Matrix4& to, float t);

    /// Keeps the longer of the two parts, x if they are equal; without `preferX` always y.
    static Vector2 MapToCardinal(Vector2 direction, bool preferX = true)
    {
        return preferX && std::abs(direction.x) >= std::abs(direction.y) ? Vector2{direction.x, 0}
                                                                         : Vector2{0, direction.y};
    }
    static Vector3 MapToCardinal(Vector3 direction, bool preferX = true)
    {
        return Vector3(MapToCardinal(direction.XY(), preferX), direction.z);
    }

    template <class Action>
    static void ForEach(int range, Action action)
    {
        for (int i = 0; i < range; ++i)
            action(i);
    }
};

/// Something that keeps a place as a matrix.
class ITransformMatrix {
public:
    virtual ~ITransformMatrix() = default;
    virtual engine::Matrix4 Matrix() const = 0;
    virtual void SetMatrix(const engine::Matrix4& matrix) = 0;

    engine::Vector3 Position() const { return MatrixExtensions::GetPosition(Matrix()); }
    engine::Quaternion Rotation() const { return MatrixExtensions::GetRotation(Matrix()); }
    engine::Vector3 Scale() const { return MatrixExtensions::GetScale(Matrix()); }
    void ToTransform(engine::SceneObject& object) const { MatrixExtensions::MatrixToTransform(Matrix(), object); }
    void FromTransform(const engine::SceneObject& object) { SetMatrix(MatrixExtensions::WorldToMatrix(object)); }
};

}  // namespace Tamsel
