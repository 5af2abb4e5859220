// What light and air do at a place: computed for each point of the picture, or only for each corner of a mesh.

uniform vec3 eye;
uniform vec3 toSun;
uniform vec4 pool;          // sunlight on the stage: x, z, radius, share left outside

uniform vec3 fogColour;
uniform vec3 fogTowardsSun;
uniform vec4 fog;           // start, density, falloff with height, most

uniform vec4 lampPlaces[8]; // place and radius
uniform vec4 lampColours[8];
uniform int lampCount;

float poolOfLight(vec3 at)
{
    vec2 away = (at.xz - pool.xy) * vec2(0.62, 1.0);
    float leaves = sin(at.x * 1.3 + sin(at.z * 1.9)) * sin(at.z * 1.6 + sin(at.x * 1.1) * 1.2);
    float inside = smoothstep(pool.z + 2.2, pool.z, length(away) + leaves * 0.9);
    float distant = smoothstep(pool.y - 11.0, pool.y - 13.0, at.z); // the background keeps its sun
    return mix(pool.w, 1.0, max(inside, distant));
}

vec3 lampLight(vec3 at, vec3 normal)
{
    vec3 light = vec3(0.0);
    for (int i = 0; i < lampCount; i++)
    {
        vec3 toLamp = lampPlaces[i].xyz - at;
        float near = max(0.0, 1.0 - dot(toLamp, toLamp) / (lampPlaces[i].w * lampPlaces[i].w));
        light += lampColours[i].rgb * near * near * (0.45 + 0.55 * max(0.0, dot(normal, normalize(toLamp))));
    }
    return light;
}

// Colour and strength.
vec4 hazeAt(vec3 at)
{
    float away = length(at - eye);
    float towardsSun = max(dot(at - eye, toSun) / away, 0.0);
    float strength = (1.0 - exp(-max(away - fog.x, 0.0) * fog.y)) * fog.w * exp(-max(at.y, 0.0) * fog.z);
    vec3 colour = mix(fogColour * fogColour, fogTowardsSun * fogTowardsSun, towardsSun * towardsSun * towardsSun);
    return vec4(colour, clamp(strength, 0.0, 1.0));
}
