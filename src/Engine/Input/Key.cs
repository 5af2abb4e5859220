/*
 * Names the keys an InputEvent can carry; None stands first and so is the enum's default value.
 */
namespace Dravo.Engine;

/// <summary>The keys that the game knows.</summary>
public enum Key
{
    None, Escape, Enter, Tab, Backspace, Delete, Home, End, Left, Right, Up, Down, Space, LeftShift, LeftControl, LeftAlt,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
