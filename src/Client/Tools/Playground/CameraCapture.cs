using System.Runtime.InteropServices;
using Dravo.Engine.Drawing;

namespace Dravo.Client;

/// <summary>Saves the next picture that the camera on its object draws into its target, as a TGA file.</summary>
public sealed class CameraCapture : Component
{
    public enum State { Idle = 0, Rendering = 1 }

    private const int HeaderLength = 18;
    private const byte TrueColour = 2;
    private const byte BitsPerPixel = 32;
    private const byte AlphaBits = 8;

    private int m_curFrame;

    public State m_s { get; private set; }

    /// <summary>The player's folder, unless somebody says otherwise.</summary>
    public string m_outputDir { get; set; } = World.Current.Device.DataFolder ?? Path.GetTempPath();

    public void SavePng()
    {
        m_curFrame = 0;
        if (m_s == State.Rendering) return;
        m_s = State.Rendering;
        StartRoutine(WaitForPicture());
    }

    private IEnumerator WaitForPicture()
    {
        yield return null;
        yield return WaitEndOfFrame.Instance;
        m_s = State.Idle;
        SaveRenderTexture();
    }

    private void SaveRenderTexture()
    {
        if (CameraScreenCapture.RTImage(Object.GetComponent<Camera>()!) is not { Pixels: { } pixels } picture) return;
        File.WriteAllBytes(Path.Combine(m_outputDir, $"{m_curFrame}.tga"), Encode(pixels, picture.Width, picture.Height));
    }

    /// <summary>Uncompressed, the upper row first, as the pixels come.</summary>
    /// <param name="pixels">Red, green, blue and opacity.</param>
    public static byte[] Encode(byte[] pixels, int width, int height)
    {
        const byte UpperRowFirst = 0x20;
        byte[] file = new byte[HeaderLength + pixels.Length];
        file[2] = TrueColour;
        MemoryMarshal.Cast<byte, short>(file.AsSpan(12))[0] = (short)width;
        MemoryMarshal.Cast<byte, short>(file.AsSpan(14))[0] = (short)height;
        (file[16], file[17]) = (BitsPerPixel, AlphaBits | UpperRowFirst);
        for (int i = 0; i < pixels.Length; i += 4)
            (file[HeaderLength + i], file[HeaderLength + i + 1], file[HeaderLength + i + 2], file[HeaderLength + i + 3]) = (pixels[i + 2], pixels[i + 1], pixels[i], pixels[i + 3]);
        return file;
    }
}
