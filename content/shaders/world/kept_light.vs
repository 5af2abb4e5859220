#version 330

// Things that stand still and have their light in their colours already: only the haze between them and the eye comes on top.
// GROUND takes its colours from a picture, so the haze has to wait for them.

in vec3 vertexPosition;
in vec4 vertexColor;

uniform mat4 mvp;
uniform float groundSize;

out vec4 colour;
#ifdef GROUND
out vec4 haze;
out vec2 place; // on the picture, from -1 to 1
#endif

#include "light.glsl"

void main()
{
#ifdef GROUND
    colour = vertexColor;
    haze = hazeAt(vertexPosition);
    place = vertexPosition.xz / groundSize * 2.0;
#else
    vec4 haze = hazeAt(vertexPosition);
    colour = vec4(sqrt(mix(vertexColor.rgb * vertexColor.rgb, haze.rgb, haze.a)), vertexColor.a);
#endif
    gl_Position = mvp * vec4(vertexPosition, 1.0);
}
