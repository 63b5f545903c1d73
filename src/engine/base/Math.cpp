/*
 * Computes rotations, transforms and projections, and moves values smoothly over time. Matrices
 * are stored column by column with the translation in elements 12 to 14, and in a product the
 * right factor applies first. Angles are degrees outside and radians only within a calculation.
 * The scalar damping goes through the vector one, and the angle helpers build on one wrap-around
 * function.
 */
#include "engine/base/Math.h"

namespace engine {

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis)
{
    // A quaternion holds half the angle: 90 degrees around y give y = w = 0.707.
    const float half = degrees * kRadians / 2;
    const Vector3 a = axis.Normalized() * std::sin(half);
    return {a.x, a.y, a.z, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 degrees)
{
    // The right factor acts first: the turn is around z, then x, then y. EulerAngles undoes this
    // very order, so change both together.
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Vector3 Quaternion::EulerAngles() const
{
    const auto positive = [](float degrees) {
        const float turned = Repeat(degrees, 360);
        // Rounding can leave -0.00001 instead of 0, which would wrap to about 360.
        return turned > 359.9999f ? 0.0f : turned;
    };
    // Rounding may push this past 1, where asin gives NaN; the test below catches those values as
    // well.
    const float sinX = 2 * (w * x - y * z);
    if (std::abs(sinX) > 0.99999f)  // looking straight up or down: y and z turn around the same axis
        return {positive(std::copysign(90.0f, sinX)), positive(2 * std::atan2(y, w) * kDegrees), 0};
    return {positive(std::asin(sinX) * kDegrees),
            positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * kDegrees),
            positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * kDegrees)};
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t)
{
    t = Clamp01(t);
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    // A quaternion and its negative are the same rotation. Flipping one takes the shorter way
    // round.
    if (cosine < 0) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float wa = 1 - t, wb = t;
    // Below about 1.8 degrees between the two, the sine comes close to 0 and dividing by it loses
    // precision. The plain mix is near enough there, and is brought back to length 1 below.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine), sine = std::sin(angle);
        wa = std::sin((1 - t) * angle) / sine;
        wb = std::sin(t * angle) / sine;
    }
    const Quaternion q{a.x * wa + b.x * wb, a.y * wa + b.y * wb, a.z * wa + b.z * wb, a.w * wa + b.w * wb};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Matrix4 Matrix4::operator*(const Matrix4& o) const
{
    Matrix4 r;
    for (int c = 0; c < 4; ++c)
        for (int row = 0; row < 4; ++row)
            r.m[c * 4 + row] = m[row] * o.m[c * 4] + m[4 + row] * o.m[c * 4 + 1] + m[8 + row] * o.m[c * 4 + 2] +
                               m[12 + row] * o.m[c * 4 + 3];
    return r;
}

Vector3 Matrix4::Point(Vector3 p) const
{
    // Only points are moved by the translation. The bottom row is ignored, so this doesn't suit a
    // perspective matrix.
    return Direction(p) + Vector3{m[12], m[13], m[14]};
}

Vector3 Matrix4::Direction(Vector3 d) const
{
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 Matrix4::Inverse() const
{
    const Vector3 a{m[0], m[1], m[2]}, b{m[4], m[5], m[6]}, c{m[8], m[9], m[10]};
    // Divided by the determinant, these cross products are the rows of the inverse. The bottom row
    // is taken to be 0 0 0 1.
    const Vector3 bc = Cross(b, c), ca = Cross(c, a), ab = Cross(a, b);
    const float determinant = Dot(a, bc);
    // A scale of 0 can't be undone; the result is then zeros instead of infinities.
    const float k = determinant != 0 ? 1 / determinant : 0;
    Matrix4 r;
    r.m = {bc.x * k, ca.x * k, ab.x * k, 0, bc.y * k, ca.y * k, ab.y * k, 0,
           bc.z * k, ca.z * k, ab.z * k, 0, 0,        0,        0,        1};
    // The way back has to pass through the inverse too: with scale 2 and position 6 it is -3.
    const Vector3 back = r.Direction({m[12], m[13], m[14]});
    r.m[12] = -back.x;
    r.m[13] = -back.y;
    r.m[14] = -back.z;
    return r;
}

Matrix4 Matrix4::Place(Vector3 position, Quaternion q, Vector3 scale)
{
    // The columns are the scaled axes after turning, so a point is scaled first, then turned, then
    // moved.
    const Vector3 x = q * Vector3{scale.x, 0, 0}, y = q * Vector3{0, scale.y, 0}, z = q * Vector3{0, 0, scale.z};
    Matrix4 r;
    r.m = {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1};
    return r;
}

Matrix4 Matrix4::Ortho(float left, float right, float bottom, float top, float nearZ, float farZ)
{
    Matrix4 r;
    // Maps each range to -1 up to 1: from 0 to 800, x = 800 gives 2 - 1 = 1. The two ends of a
    // range must differ.
    r.m = {2 / (right - left),
           0,
           0,
           0,
           0,
           2 / (top - bottom),
           0,
           0,
           0,
           0,
           2 / (farZ - nearZ),
           0,
           -(right + left) / (right - left),
           -(top + bottom) / (top - bottom),
           -(farZ + nearZ) / (farZ - nearZ),
           1};
    return r;
}

float Repeat(float value, float length)
{
    // Rounding down rather than towards 0 keeps negative values in range: -30 in 360 gives 330.
    return length != 0 ? value - std::floor(value / length) * length : 0;
}

float PingPong(float value, float length)
{
    // Goes up and back down: 5 with length 3 gives 3 - |5 - 3| = 1.
    return length - std::abs(Repeat(value, length * 2) - length);
}

float DeltaAngle(float from, float to)
{
    // From 350 to 10 gives 20, from 10 to 350 gives 340 and so -20. Exactly opposite counts as
    // +180.
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float MoveTowards(float from, float to, float step)
{
    // Within one step it lands on the target exactly instead of swinging around it.
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float maxSpeed, float seconds)
{
    if (seconds <= 0)
        return from;
    smoothTime = std::max(smoothTime, 0.0001f);
    const float omega = 2 / smoothTime;
    const float x = omega * seconds;
    // A close rational fit of e^-x, stable for any length of frame.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

    Vector3 change = from - to;
    const float longest = maxSpeed * smoothTime;
    // Limiting the distance limits the speed: at most 10 per second and a smooth time of 0.5 allow
    // a pull from 5 away.
    if (change.LengthSquared() > longest * longest)
        change = change.Normalized() * longest;
    const Vector3 target = from - change;
    // The motion of a critically damped spring, solved for the whole frame at once. `pull` needs
    // the old velocity, so it is computed before that changes.
    const Vector3 pull = (velocity + change * omega) * seconds;
    velocity = (velocity - pull * omega) * decay;
    const Vector3 result = target + (change + pull) * decay;
    // Positive once the result lies beyond the target as seen from the start. It then stops there,
    // with no speed left to carry it on.
    if (Dot(to - from, result - to) > 0) {
        velocity = {};
        return to;
    }
    return result;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float seconds)
{
    Vector3 v{velocity, 0, 0};
    const float result = SmoothDamp(Vector3{from, 0, 0}, Vector3{to, 0, 0}, v, smoothTime, maxSpeed, seconds).x;
    velocity = v.x;
    return result;
}

}  // namespace engine
