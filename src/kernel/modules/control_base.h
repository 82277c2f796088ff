#pragma once
// Logic controllers: the game's own singletons, initialised and stepped by MineGameLogicModule.

#include "engine/base/type.h"

namespace GameFrame {

class IControl : public Counted {
public:
    SHARED_TYPE(IControl, Counted)
    bool ActiveUpdate = true; // the controller's own switch
    virtual void OnInit() {}
    virtual void Updata(float frameTime, float unscaledFrameTime) {}
    virtual void OnDispose() {}
};

// class GameControl : public ControlBase<GameControl> { TYPE(GameControl, IControl) … }; GameControl::I()->…
template <class T> class ControlBase : public IControl {
public:
    static Ptr<T> I() {
        if (!Instance()) Instance() = New<T>();
        return Instance();
    }

protected:
    // For OnDispose of a controller that starts afresh in the next game. Whoever disposes of it still holds it.
    static void ForgetInstance() { Instance() = nullptr; }

private:
    static Ptr<T>& Instance() {
        static auto& instance = *new Ptr<T>;
        return instance;
    }
};

// Marks a controller's class, in its Attributes, with a place among the others. Their module goes by registration.
struct ControlOrder {
    int Order = 0;
    const Type* ControlType = nullptr;
};

// The same for plain managers.
template <class T> class BaseInstance {
public:
    static T& Instance() {
        static auto& instance = *new T;
        return instance;
    }
};

} // namespace GameFrame
