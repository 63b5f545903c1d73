/*
 * Averages a sliding window of floats in constant time, by keeping a running sum over a ring
 * buffer.
 */
#pragma once

#include <cstddef>
#include <stdexcept>
#include <vector>

namespace Sonwick {

/// The last so many numbers, and their sum.
class FixedSizeFloatQueue {
public:
    explicit FixedSizeFloatQueue(int size)
    {
        // The index arithmetic takes remainders by the size, which must not be 0.
        if (size <= 0)
            throw std::invalid_argument("Size must be greater than zero.");
        ring_.resize(std::size_t(size));
    }

    void Enqueue(float value)
    {
        // When full, `next_` is at the oldest number. With size 3 holding 1, 2, 3, adding 4 gives
        // 6 - 1 + 4 = 9.
        if (count_ == ring_.size())
            sum_ -= ring_[next_];
        else
            ++count_;
        ring_[next_] = value;
        sum_ += value;
        next_ = (next_ + 1) % ring_.size();
    }
    // The old numbers may stay, since nothing is subtracted until the ring has filled again.
    void Clear() { sum_ = 0, count_ = 0; }

    float Sum() const { return float(sum_); }
    float Average() const { return count_ ? float(sum_ / double(count_)) : 0; }
    int Count() const { return int(count_); }
    int Capacity() const { return int(ring_.size()); }
    // Adding the size first keeps the unsigned index from wrapping below 0.
    float PeekNewest() const { return ring_[(next_ + ring_.size() - 1) % ring_.size()]; }
    float PeekOldest() const { return ring_[(next_ + ring_.size() - count_) % ring_.size()]; }

private:
    std::vector<float> ring_;
    std::size_t next_ = 0, count_ = 0;
    double sum_ = 0;  // or the rounding errors of hours would add up
};

}  // namespace Sonwick
