using System.Numerics;
using Dravo.Engine;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window.Input;

/// <summary>Asks the system for letters while a field has the focus, and shows its input method where the cursor stands.</summary>
internal sealed unsafe class FieldWriter
{
    private CaretPlace? _caret;

    /// <summary>What is typed comes as text, else only as keys.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Call it each frame.</summary>
    public void Follow(CaretPlace? caret)
    {
        IsOpen = caret is not null;
        if (InputService.HasEnded) return;
        if (caret is { } place && place != _caret) Place(place);
        _caret = caret;
        bool isOpen = SDL_TextInputActive(GameWindow.Handle);
        if (caret is null && isOpen) SDL_StopTextInput(GameWindow.Handle);
        if (caret is not null && !isOpen) SDL_StartTextInput(GameWindow.Handle);
    }

    /// <summary>
    /// Call it when a click has come from the system, before the game sees it: who clicks on a field may type at once. If there was none, the next frame ends it;
    /// without a keyboard one would appear on the screen meanwhile.
    /// </summary>
    public static void Expect()
    {
        if (!InputService.HasEnded && SDL_HasKeyboard() && !SDL_TextInputActive(GameWindow.Handle)) SDL_StartTextInput(GameWindow.Handle);
    }

    /// <summary>The input method forgets the word that it is working on; nothing else makes it. The next frame goes on.</summary>
    public static void Break()
    {
        if (!InputService.HasEnded) SDL_StopTextInput(GameWindow.Handle);
    }

    private static void Place(CaretPlace caret)
    {
        Vector2 head = GameWindow.ToUnits(caret.Foot + new Vector2(0, caret.Height)), foot = GameWindow.ToUnits(caret.Foot);
        SDL_Rect area = new SDL_Rect { x = (int)head.X, y = (int)head.Y, w = 1, h = (int)MathF.Ceiling(foot.Y - head.Y) };
        SDL_SetTextInputArea(GameWindow.Handle, &area, 0);
    }
}
