namespace Dravo.Rules;

public static class ObjectEx
{
    /// <summary>Whether a value can be reckoned with. Texts that look like numbers and booleans can't.</summary>
    public static bool IsNumber(object? value) =>
        value is int or long or float or double or uint or ulong or short or ushort or byte or sbyte or decimal;
}
