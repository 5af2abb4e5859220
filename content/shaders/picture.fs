#version 330

// Lays a picture over another one.

in vec2 place;
out vec4 result;

uniform sampler2D picture;
uniform vec4 part; // of the picture: corner and size, as shares of it
uniform float strength;

void main()
{
    result = vec4(texture(picture, part.xy + place * part.zw).rgb, strength);
}
