#version 330

// The flat pieces of effects.

layout(location = 0) in vec3 position;
layout(location = 1) in vec2 at;
layout(location = 2) in vec4 colour;

uniform mat4 camera;

out vec2 place;
out vec4 tint;

void main()
{
    place = at;
    tint = colour;
    gl_Position = camera * vec4(position, 1.0);
}
