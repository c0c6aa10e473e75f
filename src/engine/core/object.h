#pragma once
#include "engine/core/ref.h"

/// What a Ref can point to: scene objects and components.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Unique as long as the program runs; never given twice.
    int instanceId() const { return _instanceId; }
    std::uint32_t slot() const { return _slot; }

protected:
    Object();
    virtual ~Object();
    /// From now on every Ref to this reads none.
    void Forget();
    bool forgotten() const { return g_objectSlots[_slot].object != this; }

private:
    friend class CloneMap;

    std::uint32_t _slot;
    int _instanceId;
    // The copy that the clone in progress made of this, and which clone that was.
    Object* _copy = nullptr;
    unsigned _copyRound = 0;
};

/// While a tree is being cloned: what became of its objects.
class CloneMap {
public:
    CloneMap() : _round(++s_rounds) {}

    void Set(Object& original, Object& copy) {
        original._copy = &copy;
        original._copyRound = _round;
    }
    /// References inside the cloned tree follow it; those to anything else stay.
    template <class T>
    Ref<T> Map(const Ref<T>& ref) const {
        Object* original = g_objectSlots[ref.slot()].object;
        if (!ref || original->_copyRound != _round) return ref;
        return Ref<T>(static_cast<T*>(original->_copy));
    }

private:
    inline static unsigned s_rounds = 0;
    unsigned _round;
};
