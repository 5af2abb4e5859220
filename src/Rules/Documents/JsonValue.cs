/*
 * Packs a value into a reference and 64 bits. When the reference is one of the private markers,
 * the marker names the type and the bits hold the value; otherwise the reference is the value
 * itself, and a null reference means null. The Of methods encode, the Is properties compare
 * markers, and ToObject turns the pair back into an ordinary object. The conversions read the bits
 * directly where they can and otherwise go through ToObject and Convert. The raw accessors check
 * nothing, so callers test the type first.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Dravo.Rules;

/// <summary>
/// One value of a document in 16 bytes. Numbers, booleans and times lie in the bits, with a marker in place of the
/// reference, so that a document of a thousand numbers is no thousand objects.
/// </summary>
internal readonly struct JsonValue
{
    private sealed class Marker;

    /// <summary>
    /// Markers are told apart by identity alone, so each type needs its own instance; the private
    /// class keeps them from being mistaken for a stored object.
    /// </summary>
    private static class Markers
    {
        public static readonly Marker Int32 = new(), UInt32 = new(), Int64 = new(), Single = new(), Double = new(), Bool = new(), Time = new();
    }

    /// <summary>
    /// Boxed once, so that handing out a boolean as an object allocates nothing.
    /// </summary>
    private static readonly object s_true = true, s_false = false;

    private readonly object? _reference;
    private readonly long _bits;

    /// <summary>
    /// A default value has no reference and so reads as null, which is why cleared array slots need
    /// no further setup.
    /// </summary>
    private JsonValue(object? reference, long bits = 0)
    {
        _reference = reference;
        _bits = bits;
    }

    public static JsonValue Of(int v) => new(Markers.Int32, v);
    public static JsonValue Of(uint v) => new(Markers.UInt32, v);
    public static JsonValue Of(long v) => new(Markers.Int64, v);
    /// <summary>
    /// The 32 bits are sign-extended into the long; Single casts them back to int, which drops the
    /// extension again.
    /// </summary>
    public static JsonValue Of(float v) => new(Markers.Single, BitConverter.SingleToInt32Bits(v));
    public static JsonValue Of(double v) => new(Markers.Double, BitConverter.DoubleToInt64Bits(v));
    public static JsonValue Of(bool v) => new(Markers.Bool, v ? 1 : 0);
    /// <summary>
    /// Takes all eight bytes of the time, its kind included, so Same tells apart equal ticks of
    /// different kinds.
    /// </summary>
    public static JsonValue Of(DateTime v) => new(Markers.Time, Unsafe.BitCast<DateTime, long>(v));

    /// <summary>For what is no plain value: texts, trees, lists and objects of the program.</summary>
    public static JsonValue OfReference(object? v) => new(v);

    /// <summary>
    /// Types without a marker, such as decimal or short, stay boxed as references. A TypedTree is
    /// stored as its Tree, so reading gives that tree and not the wrapper.
    /// </summary>
    public static JsonValue Of(object? value) => value switch
    {
        null or string or JsonTree => new JsonValue(value),
        int v => Of(v),
        long v => Of(v),
        float v => Of(v),
        double v => Of(v),
        bool v => Of(v),
        uint v => Of(v),
        DateTime v => Of(v),
        TypedTree v => new JsonValue(v.Tree),
        _ => new JsonValue(value)
    };

    public bool IsNull => _reference is null;
    public bool IsInt32 => _reference == Markers.Int32;
    public bool IsInt64 => _reference == Markers.Int64;
    public bool IsSingle => _reference == Markers.Single;
    public bool IsDouble => _reference == Markers.Double;
    public bool IsBool => _reference == Markers.Bool;
    public bool IsTime => _reference == Markers.Time;
    /// <summary>
    /// The last test catches numbers that were left boxed, such as a decimal.
    /// </summary>
    public bool IsNumber => IsWhole || IsSingle || IsDouble || (_reference is not Marker && ObjectEx.IsNumber(_reference));

    /// <summary>A whole number that lies in the bits.</summary>
    public bool IsWhole => _reference == Markers.Int64 || _reference == Markers.Int32 || _reference == Markers.UInt32;

    public long Whole => _bits;
    public float Single => BitConverter.Int32BitsToSingle((int)_bits);
    public double Double => BitConverter.Int64BitsToDouble(_bits);
    public bool Bool => _bits != 0;
    public DateTime Time => Unsafe.BitCast<long, DateTime>(_bits);

    /// <summary>The text, tree, list or object; none for plain values.</summary>
    public object? Reference => _reference is Marker ? null : _reference;

    public JsonTree? Tree => _reference as JsonTree;

    /// <summary>
    /// Each number returns on its own line so that it is boxed as its own type; one conditional
    /// over int and long would widen both to long.
    /// </summary>
    public object? ToObject()
    {
        if (_reference is not Marker) return _reference;
        if (IsInt64) return _bits;
        if (IsInt32) return (int)_bits;
        if (IsDouble) return Double;
        if (IsSingle) return Single;
        if (IsBool) return Bool ? s_true : s_false;
        return IsTime ? Time : (uint)_bits;
    }

    /// <summary>Fractions go to the nearest whole number, halves to the even one.</summary>
    public int ToInt32()
    {
        // Whole numbers in range need no boxing. A uint of 4294967295 falls through, overflows in
        // Convert, is logged and comes back as -1, its low 32 bits.
        if (IsWhole && _bits is >= int.MinValue and <= int.MaxValue) return (int)_bits;
        try
        {
            // Convert rounds where a cast would cut off: 2.5 gives 2 and 3.5 gives 4.
            if (IsDouble) return Convert.ToInt32(Double);
            if (IsSingle) return Convert.ToInt32(Single);
            return Convert.ToInt32(ToObject(), CultureInfo.InvariantCulture);
        }
        catch (OverflowException)
        {
            RulesHost.LogError($"{ToObject()} is too large for a 32-bit number");
            return unchecked((int)ToInt64());
        }
    }

    public long ToInt64() => IsWhole ? _bits : Convert.ToInt64(ToObject(), CultureInfo.InvariantCulture);

    public double ToDouble()
    {
        if (IsDouble) return Double;
        if (IsSingle) return Single;
        return IsWhole ? _bits : Convert.ToDouble(ToObject(), CultureInfo.InvariantCulture);
    }

    public float ToSingle()
    {
        if (IsSingle) return Single;
        if (IsWhole) return _bits;
        return IsDouble ? (float)Double : Convert.ToSingle(ToObject(), CultureInfo.InvariantCulture);
    }

    public bool ToBool() => IsBool ? Bool : Convert.ToBoolean(ToObject(), CultureInfo.InvariantCulture);

    /// <summary>
    /// Texts and trees can be enumerated too, so they must be matched before the list case. Null
    /// gives an empty text.
    /// </summary>
    public string ToText() => _reference switch
    {
        string text => text,
        JsonTree tree => tree.ToString(),
        System.Collections.IEnumerable list => JsonText.SerializeObject(list),
        _ => Convert.ToString(ToObject(), CultureInfo.InvariantCulture) ?? ""
    };

    /// <summary>Same type and same value; lists and trees equal only themselves.</summary>
    public bool Same(in JsonValue other) =>
        _reference is Marker ? _reference == other._reference && _bits == other._bits : Equals(_reference, other._reference);
}
