#version 330

// For passes over a whole picture. Places go from (0, 0) at the lower left to (1, 1).

out vec2 place;

void main()
{
    place = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}
