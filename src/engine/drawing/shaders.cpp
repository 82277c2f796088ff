#include "engine/drawing/shaders.h"

#include "engine/system/log.h"
#include "engine/system/time.h"

#include <GLES3/gl3.h>
#include <map>

namespace Engine::Shaders {

namespace {

constexpr const char* VertexCode = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 place;
uniform vec4 view; // scale, shift
out vec2 atUv;
out vec2 atPlace;
out vec4 tint;
void main() {
    gl_Position = vec4(position * view.xy + view.zw, 0.0, 1.0);
    atUv = uv;
    atPlace = place;
    tint = vec4(color.rgb * color.a, color.a);
})";

// Colours are multiplied by their alpha everywhere.
constexpr const char* FragmentStart = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform sampler2D mask;
uniform float amount;
in highp vec2 atUv;
in highp vec2 atPlace;
in vec4 tint;
out vec4 result;
void main() {
    result = texture(picture, atUv, -0.25) * tint; // rather sharp than soft
)";

struct Program {
    GLuint handle = 0;
    GLint view = -1, amount = -1;
};

const char* Code(Effect effect) {
    switch (effect) {
    case Effect::Gray:
        return "result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));";
    case Effect::Light:
        // The picture, not its tint: at the brightest it is a shape in the tint's colour.
        return "vec4 own = texture(picture, atUv, -0.25);"
               "result.rgb = min(own.rgb * amount, vec3(own.a)) * tint.rgb;";
    case Effect::Flash: // a slanted band of light, then a pause
        return "highp float off = abs(atPlace.x + atPlace.y * 0.4 - amount) / 0.18;"
               "result.rgb += (vec3(result.a) - result.rgb) * 0.6 * max(0.0, 1.0 - off);";
    case Effect::Masked:
        return "result *= 1.0 - texture(mask, atPlace).r;";
    case Effect::Inside:
        return "highp vec2 on = step(vec2(0.0), atPlace) * step(atPlace, vec2(1.0));"
               "result *= texture(mask, atPlace).a * on.x * on.y;";
    case Effect::Plain:
    case Effect::Additive:
        break;
    }
    return "";
}

GLuint Compile(GLenum kind, const std::string& code) {
    const GLuint shader = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isDone = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isDone);
    if (isDone) return shader;
    char why[1024] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    throw std::runtime_error(std::string("the graphics driver refuses a shader: ") + why);
}

Program Build(Effect effect, bool isShape) {
    const char* code = isShape ? "if (texture(picture, atUv).a < 0.5) discard;" : Code(effect);
    Program program{glCreateProgram()};
    for (GLuint shader : {Compile(GL_VERTEX_SHADER, VertexCode),
                          Compile(GL_FRAGMENT_SHADER, std::string(FragmentStart) + code + "}")}) {
        glAttachShader(program.handle, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program.handle);
    program.view = glGetUniformLocation(program.handle, "view");
    program.amount = glGetUniformLocation(program.handle, "amount");
    glUseProgram(program.handle);
    glUniform1i(glGetUniformLocation(program.handle, "picture"), 0);
    glUniform1i(glGetUniformLocation(program.handle, "mask"), 1);
    return program;
}

float Amount(Effect effect, const Material* material) {
    if (effect == Effect::Flash) {
        constexpr double Period = 2.4;
        return float(std::fmod(Time::Unscaled(), Period)) * 2 - 0.3f;
    }
    return material && material->numbers.contains("_Bright") ? material->GetFloat("_Bright") : 1;
}

} // namespace

void Use(Effect effect, bool isShape, const Material* material, Vec2 center, Vec2 half) {
    static std::map<std::pair<Effect, bool>, Program> programs;
    if (isShape || effect == Effect::Additive) effect = Effect::Plain;
    auto [found, isNew] = programs.try_emplace({effect, isShape});
    if (isNew) found->second = Build(effect, isShape);
    const Program& program = found->second;
    glUseProgram(program.handle);
    glUniform4f(program.view, 1 / half.x, 1 / half.y, -center.x / half.x, -center.y / half.y);
    if (program.amount >= 0) glUniform1f(program.amount, Amount(effect, material));
    if (effect != Effect::Masked) return;
    auto mask = material->textures.find("_MaskTex");
    // Without a mask nothing is scratched away: the whole picture shows.
    static const Ptr<Texture>& black = *new Ptr<Texture>(New<Texture>(Pixels(1, 1, {0, 0, 0, 255})));
    Bind(1, mask == material->textures.end() || !mask->second ? black.Get() : mask->second.Get());
}

void Bind(int unit, const Texture* texture) {
    static const Ptr<Texture>& white = *new Ptr<Texture>(New<Texture>(Pixels(4, 4, {255, 255, 255, 255})));
    const uint32_t handle = texture ? texture->Handle() : white->Handle(); // may upload: binds, too
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, handle);
    glActiveTexture(GL_TEXTURE0);
}

} // namespace Engine::Shaders
