#pragma once

#include <memory>
#include <utility>
#include <vector>

namespace Tamsel {

template <class T>
class IEnumerator {
public:
    virtual ~IEnumerator() = default;
    /// False at the end. Before the first call there is no `Current`.
    virtual bool MoveNext() = 0;
    virtual T Current() const = 0;
};

template <class T>
class ListEnumerator final : public IEnumerator<T> {
public:
    explicit ListEnumerator(std::vector<T> items) : items_(std::move(items)) {}
    bool MoveNext() override { return next_ < items_.size() && ++next_; }
    T Current() const override { return items_.at(next_ - 1); }

private:
    std::vector<T> items_;
    std::size_t next_ = 0;
};

template <class T>
class UtilityEnum;

/// An element that stands for others: it is left out of the walk and adds what is below it.
template <class T>
class IEnumNode {
public:
    virtual ~IEnumNode() = default;
    virtual void AddToEnumerator(UtilityEnum<T>& existing) = 0;
};

/// Walks nested enumerators, the inner ones first. T is a pointer to a class.
template <class T>
class UtilityEnum final : public IEnumerator<T> {
public:
    void Add(std::unique_ptr<IEnumerator<T>> root) { open_.push_back(std::move(root)); }

    bool MoveNext() override
    {
        while (!open_.empty()) {
            if (!open_.back()->MoveNext()) {
                open_.pop_back();
                continue;
            }
            T element = open_.back()->Current();
            if (auto* node = dynamic_cast<IEnumNode<T>*>(&*element)) {
                node->AddToEnumerator(*this);
                continue;
            }
            current_ = std::move(element);
            return true;
        }
        return false;
    }
    T Current() const override { return current_; }

private:
    std::vector<std::unique_ptr<IEnumerator<T>>> open_;
    T current_{};
};

}  // namespace Tamsel
