#pragma once
// A canvas of 1000 x 1000 units on a screen of as many pixels, and a finger.

#include "engine/scene/world.h"
#include "engine/system/application.h"
#include "engine/system/frame.h"
#include "engine/system/time.h"
#include "engine/widgets/input.h"
#include "engine/widgets/widgets.h"

#include <gtest/gtest.h>

namespace Engine {

class PointerTest : public testing::Test {
protected:
    void SetUp() override {
        screen = std::exchange(Application::Get().screen, {1000, 1000});
        auto eye = SceneObject::Create("camera");
        eye->AddComponent<Camera>();
        canvas = SceneObject::Create("canvas");
        canvas->AddComponent<CanvasScaler>()->reference = {1000, 1000};
        canvas->AddComponent<Canvas>()->Fit();
        canvas->AddComponent<Raycaster>();
        system = SceneObject::Create("events")->AddComponent<EventSystem>();
    }
    void TearDown() override {
        Input::Reset();
        RunFrame(0);
        World::Get().Clear();
        Routines::Reset();
        Time::Reset();
        Application::Get().screen = screen;
    }

    // An image; the place is that of its middle, from the canvas's lower left corner.
    static Ref<SceneObject> Picture(std::string name, Ref<SceneObject> parent, Vec2 place, Vec2 size) {
        auto object = Box(std::move(name), parent, place, size);
        object->AddComponent<Image>();
        return object;
    }
    static Ref<SceneObject> Box(std::string name, Ref<SceneObject> parent, Vec2 place, Vec2 size) {
        auto object = SceneObject::Create(std::move(name), parent);
        object->SetSizeDelta(size);
        object->SetPosition((place - Vec2{500, 500}) / 100);
        return object;
    }

    static void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) RunFrame(1.0 / 60);
    }
    static void Down(Vec2 at, int finger = 0) {
        Input::FingerDown(finger, at);
        Step();
    }
    static void Move(Vec2 at, int finger = 0) {
        Input::FingerMove(finger, at);
        Step();
    }
    static void Up(Vec2 at, int finger = 0) {
        Input::FingerUp(finger, at);
        Step();
    }
    static void Tap(Vec2 at) {
        Down(at);
        Up(at);
    }

    Ref<SceneObject> canvas;
    Ref<EventSystem> system;
    Vec2 screen;
};

} // namespace Engine
