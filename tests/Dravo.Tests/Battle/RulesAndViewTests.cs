/*
 * Checks a compiled assembly for forbidden dependencies between source folders. The test first has
 * Homes map outermost classes to source files through the debug symbols, then asks Named for the
 * types that each class from a rule folder mentions, and reports those whose home is a listener
 * folder. Named joins signatures, fields and base types with what Used reads out of the method
 * bodies, byte by byte. Both sides of the comparison go through Outermost, so nested and generic
 * types meet under one key.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Dravo.Tests.Battle;

/// <summary>
/// Who wins is decided in Battle/Combat and Battle/Runtime. What the compiler made of them must not name a class that shows or
/// writes down a battle: such a class could change a fight, and each new thing to be seen would be told by hand again.
/// </summary>
public sealed class RulesAndViewTests
{
    /// <summary>
    /// The slashes on both sides match whole folder names anywhere in a path. They rely on Homes
    /// turning backslashes into forward slashes.
    /// </summary>
    private static readonly string[] s_rules = ["/Battle/Combat/", "/Battle/Runtime/"], s_listeners = ["/Battle/View/", "/Battle/Record/"];
    /// <summary>
    /// Opcodes by their numeric value, taken from the public fields of OpCodes. Two-byte opcodes
    /// have negative keys here, because their value is a signed short: 0xFE01 is -511.
    /// </summary>
    private static readonly Dictionary<short, OpCode> s_codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    private static readonly Assembly s_client = typeof(BattleState).Assembly;

    [Fact]
    public void No_rule_names_who_shows_the_battle()
    {
        Dictionary<Type, string> homes = Homes();
        // Without a class from the listener folders the search below could find nothing and would
        // pass for the wrong reason.
        Assert.Contains(homes, static home => IsIn(home.Value, s_listeners));
        SortedSet<string> found = new SortedSet<string>(StringComparer.Ordinal);
        foreach ((Type rule, string home) in homes)
        {
            if (!IsIn(home, s_rules)) continue;
            foreach (Type named in Named(rule))
                if (homes.TryGetValue(named, out string? other) && IsIn(other, s_listeners)) found.Add($"{rule.Name} names {named.Name}");
        }
        Assert.True(found.Count == 0, string.Join("; ", found) + ". Tell it to BattleNews instead.");
    }

    /// <summary>The source file of each class, as the debugger knows it.</summary>
    private static Dictionary<Type, string> Homes()
    {
        using PEReader program = new PEReader(File.OpenRead(s_client.Location));
        // The test needs the symbols, embedded or beside the assembly; without them it fails here.
        Assert.True(program.TryOpenAssociatedPortablePdb(s_client.Location, File.OpenRead, out MetadataReaderProvider? provider, out _));
        using MetadataReaderProvider notes = provider!;
        MetadataReader reader = notes.GetMetadataReader();
        Dictionary<Type, string> homes = [];
        foreach (MethodDebugInformationHandle handle in reader.MethodDebugInformation)
        {
            MethodDebugInformation method = reader.GetMethodDebugInformation(handle);
            // There is no single document for a method without sequence points, or for one that
            // spans several files.
            if (method.Document.IsNil) continue;
            int token = System.Reflection.Metadata.Ecma335.MetadataTokens.GetToken(handle.ToDefinitionHandle());
            Type type = Outermost(s_client.ManifestModule.ResolveMethod(token)!.DeclaringType!);
            // The first method with a document settles the home of its class. A class with parts
            // in several folders therefore counts for one of them only.
            homes.TryAdd(type, reader.GetString(reader.GetDocument(method.Document).Name).Replace('\\', '/'));
        }
        return homes;
    }

    private static bool IsIn(string file, string[] folders) => folders.Any(file.Contains);

    /// <summary>
    /// Climbs to the class that isn't nested in another, then drops type arguments, so that a
    /// constructed generic type equals its definition as a dictionary key.
    /// </summary>
    private static Type Outermost(Type type)
    {
        while (type.DeclaringType is { } outer) type = outer;
        return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }

    /// <summary>All that a class and those within it inherit, hold, take, return and use.</summary>
    private static IEnumerable<Type> Named(Type type)
    {
        // DeclaredOnly keeps inherited members out; they are charged to the class that declares
        // them.
        const BindingFlags own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        IEnumerable<Type?> named = [type.BaseType, .. type.GetInterfaces(), .. type.GetFields(own).Select(static field => field.FieldType)];
        foreach (MethodBase method in type.GetMethods(own).Concat<MethodBase>(type.GetConstructors(own)))
            named = named.Concat(method.GetParameters().Select(static p => p.ParameterType)).Append((method as MethodInfo)?.ReturnType).Concat(Used(method));
        // Lambdas, iterators and async methods are compiled into nested types, so the recursion is
        // needed to see their code too.
        return named.OfType<Type>().SelectMany(Parts).Concat(type.GetNestedTypes(own).SelectMany(Named)).ToHashSet();
    }

    /// <summary>
    /// Takes a type apart into what can have a home: Dictionary&lt;string, Foo[]&gt; gives
    /// Dictionary&lt;,&gt;, string and Foo. Generic parameters stand for no class and give nothing.
    /// </summary>
    private static IEnumerable<Type> Parts(Type type) =>
        type.HasElementType ? Parts(type.GetElementType()!) : type.IsGenericParameter ? [] : [Outermost(type), .. type.GetGenericArguments().SelectMany(Parts)];

    private static IEnumerable<Type?> Used(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        // Tokens inside generic code can refer to type parameters, and ResolveMember needs these
        // arguments to resolve them. Both are null for code that isn't generic.
        Type[]? ofType = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        Type[]? ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            short value = code[at++];
            // 0xFE announces a two-byte opcode. The cast wraps to the same negative short that
            // s_codes has as its key.
            if (value == 0xFE) value = (short)(0xFE00 | code[at++]);
            OpCode op = s_codes[value];
            if (op.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
            {
                MemberInfo? member = method.Module.ResolveMember(BitConverter.ToInt32(code, at), ofType, ofMethod);
                // A type stands for itself; a field or method stands for the class that declares
                // it.
                yield return member as Type ?? member?.DeclaringType;
                if (member is MethodInfo { IsGenericMethod: true } generic)
                    foreach (Type argument in generic.GetGenericArguments()) yield return argument;
            }
            // The step must be exactly the operand's length, or operand bytes would be read as
            // opcodes from here on.
            at += SizeOf(op, code, at);
        }
    }

    /// <summary>
    /// Bytes that follow the opcode. A switch holds a count and then as many four-byte targets, so
    /// three targets take 4 + 4 * 3 = 16. Tokens, long branches, strings and short floats fall
    /// under the four of the last arm.
    /// </summary>
    private static int SizeOf(OpCode op, byte[] code, int at) => op.OperandType switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
        _ => 4,
    };
}
