#version 330

in vec2 place;
in vec4 tint;
out vec4 result;

uniform sampler2D shape;

void main()
{
    result = texture(shape, place) * tint;
}
