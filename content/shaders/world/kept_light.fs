#version 330

// See kept_light.vs.

in vec4 colour;
#ifdef GROUND
in vec4 haze;
in vec2 place;
#endif

out vec4 result;

uniform sampler2D groundPicture;

void main()
{
#ifdef GROUND
    float outside = smoothstep(0.86, 0.99, max(abs(place.x), abs(place.y))); // beyond the painted square
    vec4 lit = mix(texture(groundPicture, place * 0.5 + 0.5), colour, outside);
    result = vec4(sqrt(mix(lit.rgb * lit.rgb, haze.rgb, haze.a)), lit.a);
#else
    result = colour;
#endif
}
