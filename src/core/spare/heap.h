// A heap with the smallest item on top, and the queue that is made of it; and a sorted list of the smallest
// items. Items need only "<". Which of several equal items comes first depends on the heap's shape, always in
// the same way.
// Would be used by whoever needs the nearest or cheapest few of many.
#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/base/text.h"

template <class T>
class Heap {
 public:
  Heap() = default;
  explicit Heap(std::vector<T> items) : mItems(std::move(items)) {
    for (size_t i = mItems.size() / 2; i-- > 0;) SiftDown(i);
  }

  size_t Size() const { return mItems.size(); }
  const std::vector<T>& List() const { return mItems; }  // the top first, the others in the heap's order
  const T& Peek() const {
    RequireItems();
    return mItems.front();
  }
  void Insert(T item) {
    mItems.push_back(std::move(item));
    for (size_t i = mItems.size() - 1; i > 0 && mItems[i] < mItems[(i - 1) / 2]; i = (i - 1) / 2)
      std::swap(mItems[i], mItems[(i - 1) / 2]);
  }
  // "[Heap: Size=2]" and, in the next line, "{ 1, 5 }".
  std::string ToString() const {
    std::vector<std::string> items;
    for (const T& item : mItems) items.push_back(FormatValue(item).ToString());
    return Format("[Heap: Size={0}]\n{{ {1} }}\n", Size(), Join(items, ", "));
  }
  T Remove() {
    RequireItems();
    std::swap(mItems.front(), mItems.back());
    T top = std::move(mItems.back());
    mItems.pop_back();
    SiftDown(0);
    return top;
  }

 private:
  void RequireItems() const {
    if (mItems.empty()) throw std::logic_error("Heap is empty.");
  }
  void SiftDown(size_t i) {
    for (size_t child = 2 * i + 1; child < mItems.size(); child = 2 * i + 1) {
      if (child + 1 < mItems.size() && mItems[child + 1] < mItems[child]) ++child;
      if (!(mItems[child] < mItems[i])) return;
      std::swap(mItems[i], mItems[child]);
      i = child;
    }
  }

  std::vector<T> mItems;
};

// Hands over the items from the smallest on, and leaves the list with the greatest first.
template <class T, class Action>
void HeapSort(std::vector<T>& list, Action action) {
  Heap<T> heap(std::move(list));
  list.clear();
  while (heap.Size() > 0) action(list.emplace_back(heap.Remove()));
  std::ranges::reverse(list);
}

template <class T>
class PriorityQueue {
 public:
  void Push(T item) { mHeap.Insert(std::move(item)); }
  T Pop() { return mHeap.Remove(); }
  const T& Top() const { return mHeap.Peek(); }
  bool IsEmpty() const { return mHeap.Size() == 0; }
  size_t Size() const { return mHeap.Size(); }
  const std::vector<T>& GetList() const { return mHeap.List(); }

 private:
  Heap<T> mHeap;
};

// Keeps the smallest items in their order, at most so many; 0 for all of them.
template <class T>
class TopList {
 public:
  explicit TopList(size_t maxItems = 0) : mMaxItems(maxItems) {}

  void Insert(T item) {
    mItems.insert(std::lower_bound(mItems.begin(), mItems.end(), item), std::move(item));
    if (mMaxItems > 0 && mItems.size() > mMaxItems) mItems.pop_back();
  }
  const std::vector<T>& Items() const { return mItems; }

 private:
  size_t mMaxItems;
  std::vector<T> mItems;
};
