/*
 * Turns a recording's float samples into the bytes of a WAV file in memory. Pack sizes one array
 * for header and samples, lets WriteHeader fill the front, then writes left and right in turn
 * behind it. Numbers are little-endian, as the format demands, whatever the processor.
 */
using System.Buffers.Binary;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Desktop.Sound;

/// <summary>Packs a recording as a WAV file: 16 bits, stereo. Raylib reads it from memory as well.</summary>
public static class WaveFile
{
    private const int HeaderLength = 44;
    /// <summary>
    /// Two channels of two bytes each. The byte rate and block size in the header rest on it too.
    /// </summary>
    private const int BytesPerMoment = 4;

    public static byte[] Pack(Recording recording)
    {
        int dataLength = recording.Length * BytesPerMoment;
        var file = new byte[HeaderLength + dataLength];
        WriteHeader(file, dataLength);
        Span<byte> data = file.AsSpan(HeaderLength);
        for (int i = 0; i < recording.Length; i++)
        {
            BinaryPrimitives.WriteInt16LittleEndian(data[(i * BytesPerMoment)..], ToShort(recording.Left[i]));
            BinaryPrimitives.WriteInt16LittleEndian(data[(i * BytesPerMoment + 2)..], ToShort(recording.Right[i]));
        }
        return file;
    }

    private static void WriteHeader(Span<byte> file, int dataLength)
    {
        "RIFF"u8.CopyTo(file);
        // Counts only what follows this field, so the first 8 bytes are left out: a single moment
        // gives 4 + 44 - 8 = 40.
        BinaryPrimitives.WriteInt32LittleEndian(file[4..], dataLength + HeaderLength - 8);
        "WAVEfmt "u8.CopyTo(file[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[16..], 16); // length of this part
        BinaryPrimitives.WriteInt16LittleEndian(file[20..], 1); // plain numbers, not compressed
        BinaryPrimitives.WriteInt16LittleEndian(file[22..], 2); // channels
        BinaryPrimitives.WriteInt32LittleEndian(file[24..], Recording.SampleRate);
        BinaryPrimitives.WriteInt32LittleEndian(file[28..], Recording.SampleRate * BytesPerMoment);
        BinaryPrimitives.WriteInt16LittleEndian(file[32..], BytesPerMoment);
        BinaryPrimitives.WriteInt16LittleEndian(file[34..], 16); // bits
        "data"u8.CopyTo(file[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[40..], dataLength);
    }

    /// <summary>
    /// Clamped before the cast, so that what is too loud stays at the top instead of wrapping: 1.5
    /// becomes 49150 and ends as 32767.
    /// </summary>
    private static short ToShort(float sample) => (short)Math.Clamp(MathF.Round(sample * 32767), -32768, 32767);
}
