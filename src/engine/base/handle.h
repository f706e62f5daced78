#pragma once
#include <type_traits>
#include <utility>

// What may disappear while others still point at it: scene nodes, components, textures, meshes.
// A Handle to such a thing reads as none once the thing is gone. Main thread only.
class Tracked {
 public:
  Tracked() = default;
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

 protected:
  virtual ~Tracked() {
    if (!life) return;
    life->thing = nullptr;
    Release(life);
  }

 private:
  template <class T>
  friend class Handle;

  struct Life {
    Tracked* thing;
    int users;
  };
  static void Release(Life* life) {
    if (--life->users == 0) delete life;
  }
  Life* LifeOf() {
    if (!life) life = new Life{this, 1};
    return life;
  }
  Life* life = nullptr;  // shared with the handles; made when the first one is
};

template <class T>
class Handle {
 public:
  Handle() = default;
  Handle(std::nullptr_t) {}
  Handle(T* thing) { Take(thing ? static_cast<Tracked*>(thing)->LifeOf() : nullptr); }
  Handle(T& thing) : Handle(&thing) {}
  Handle(const Handle& other) { Take(other.life); }
  Handle(Handle&& other) noexcept : life(std::exchange(other.life, nullptr)) {}
  template <class U>
  requires(std::is_base_of_v<T, U> && !std::is_same_v<T, U>) Handle(const Handle<U>& other)
      : Handle(static_cast<T*>(other.Get())) {}
  ~Handle() { Drop(); }
  Handle& operator=(Handle other) noexcept {
    std::swap(life, other.life);
    return *this;
  }

  T* Get() const { return life ? static_cast<T*>(life->thing) : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }
  bool Lost() const { return life && !life->thing; }  // it held something, and that is gone
  friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }

 private:
  void Take(Tracked::Life* shared) {
    life = shared;
    if (life) ++life->users;
  }
  void Drop() {
    if (life) Tracked::Release(life);
  }
  Tracked::Life* life = nullptr;
};
