#version 330

// Things that stand still and have their light in their colours already: only the haze between them and the eye comes on top.
// GROUND takes its colours from a picture, so the haze has to wait for them.

layout(location = 0) in vec3 cornerPosition;
layout(location = 5) in vec4 cornerColour;

uniform mat4 camera;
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
    colour = cornerColour;
    haze = hazeAt(cornerPosition);
    place = cornerPosition.xz / groundSize * 2.0;
#else
    vec4 haze = hazeAt(cornerPosition);
    colour = vec4(sqrt(mix(cornerColour.rgb * cornerColour.rgb, haze.rgb, haze.a)), cornerColour.a);
#endif
    gl_Position = camera * vec4(cornerPosition, 1.0);
}
