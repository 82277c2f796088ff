#pragma once
// A text whose best fit is the largest size at which every character shows.

#include "engine/text/text.h"

namespace Velmira2::UI {

class ShrinkText : public Text {
public:
    SHARED_TYPE(ShrinkText, Text)
    int VisibleLines() const { return fitted.lines; } // as it was drawn last
    float ShownSize();                                // of the font, for the text and the rectangle as they are now
    void Draw(Painter& painter) override;

private:
    struct Fit {
        std::string text;
        TextStyle style;
        Vec2 box;
        bool operator==(const Fit&) const = default;
    };
    struct Fitted {
        float size = 0;
        int lines = 0;
    };
    Fit fittedFor;
    Fitted fitted;
};

} // namespace Velmira2::UI
