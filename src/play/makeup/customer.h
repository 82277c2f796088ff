#pragma once
// The customer on the play screen: her model and its parts, where she stands and how close, her eyes, and the picture
// behind her.

#include "engine/motion/tween.h"
#include "game/tables/config_rows.h"

namespace Velmira2::UI::MainMenu {

class MainUI;

class Customer {
public:
    explicit Customer(MainUI& screen) : screen(screen) {}

    // Loads her, puts her below "ModelRoot" and hands over to the game control. Absent until then.
    void LoadCharacterModel();
    Ref<SceneObject> model;

    // Parts by their path below the model; one that isn't there is absent, or passed over.
    Ref<SceneObject> Part(const std::string& path) const;
    void ShowPart(const std::string& path, bool isShown) const;
    void HideChildren(const std::string& group) const;
    void SetBodyPartOpacity(const std::string& path, float alpha) const;

    // Her place, which the step asks for. `then` runs when she stands there, at once when nothing is to be moved.
    using Then = std::function<void()>;
    void UpdateCharacterPosition(Then then);
    void UpdateCharacterFocus(Ref<SceneObject> part, Then then);
    void UpdateCharacterFocus(const std::string& part, Then then) { UpdateCharacterFocus(Part(part), std::move(then)); }
    void UpdateCharacterBodyCenterPosition(Then then); // the whole body, for the photo
    void CharacterPositionReset(Then then);            // the half body

    void EyesFollowFinger(float screenX);
    void EyePositionReset();
    void PlayBlinkAnimation(); // slowly: the old make-up is done
    void Wave();
    void Feel(const char* mood);          // a clip of hers: "tickle", "wow"; "shut" eyes stay so until "open"
    void PutOn(const std::string& group); // something new of this group of parts: it moves, and she is glad
    void SeeHerself();                    // a step is done: she opens her eyes and marvels
    void KeepStill();                     // with open eyes, for the photo
    void EndBlink();                      // for a picture of her

    // The picture behind her, by its texture in "PhotoBackground/"
    void LoadPhotoBackground(const std::string& name);
    void LoadDefaultPhotoBackground();                    // the scene that is hers, or the season's
    Color BackgroundColor(const std::string& name) const; // that a picture is given

private:
    struct Stand {
        Vec3 place;
        float scale = 1;
    };
    using View = std::function<Stand()>; // computed anew when the window changes
    Stand StandFor(Ref<SceneObject> part, float scale) const;
    Stand StandFor(const MakeupStepParamConfig& step) const;
    void Install(Ref<SceneObject> figure);
    void PlaceAtFirst();
    void Go(View where, float seconds, Then then);
    Routine Live();
    void FollowWindow();
    bool IsEyeClosed() const; // one of them, by a step
    bool MayBlink() const;
    Routine Blink();
    void ShadeLids(bool areClosed);
    Routine EyeBlinkRoutine();

    MainUI& screen;
    View view;
    Tween move, zoom;
    Vec2 canvasSize;
    bool isStill = false;
    double nextBlink = 0;
};

} // namespace Velmira2::UI::MainMenu
