using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Dravo.Tests.Battle;

/// <summary>
/// Who wins is decided in Battle/Combat and Battle/Runtime. This reads what the compiler has made of them, so nothing hides behind
/// a property or a part of a class.
/// </summary>
public sealed class RulesTests
{
    private static readonly string[] s_rules = ["/Battle/Combat/", "/Battle/Runtime/"], s_listeners = ["/Battle/View/", "/Battle/Record/"];
    private static readonly string[] s_unsteady = ["Sin", "Cos", "SinCos", "Tan", "Asin", "Acos", "Atan", "Atan2", "Exp", "Log", "Pow", "Lerp", "Slerp", "CreateFromAxisAngle"];

    private static readonly Dictionary<short, OpCode> s_codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    /// <summary>A class that shows or writes down a battle could change it, and each new thing to be seen would be told by hand again.</summary>
    [Fact]
    public void No_rule_names_who_shows_the_battle()
    {
        (MethodBase Method, string File)[] all = [.. Methods()], rules = [.. all.Where(static m => IsIn(m.File, s_rules))];
        HashSet<Type> listeners = [.. all.Where(static m => IsIn(m.File, s_listeners)).Select(static m => Outermost(m.Method.DeclaringType!))];
        // Some classes have parts on both sides; each part answers for itself.
        listeners.ExceptWith(rules.Select(static m => Outermost(m.Method.DeclaringType!)));
        Assert.Contains(typeof(AvatarController), listeners);
        Assert.Contains(typeof(PlaybackRecorder), listeners);
        string[] found = [.. rules.SelectMany(m => Named(m.Method).Where(listeners.Contains).Select(named => $"{Path.GetFileName(m.File)} names {named.Name}")).Distinct()];
        Assert.True(found.Length == 0, string.Join("; ", found) + ". Tell it to BattleNews instead.");
    }

    /// <summary>The usual functions differ in their last bits from processor to processor, and a fight has to end the same on all.</summary>
    [Fact]
    public void Rules_reckon_the_same_everywhere()
    {
        (MethodBase Method, string File)[] rules = [.. Methods().Where(static m => IsIn(m.Item2, s_rules))];
        Assert.Contains(rules, static m => Members(m.Method).Any(static used => used.DeclaringType == typeof(Steady)));
        string[] found =
        [
            .. from rule in rules
               from used in Members(rule.Method)
               where s_unsteady.Contains(used.Name) && used.DeclaringType!.Assembly == typeof(Vector3).Assembly
               select $"{Path.GetFileName(rule.File)} uses {used.DeclaringType!.Name}.{used.Name}",
        ];
        Assert.True(found.Length == 0, string.Join("; ", found) + ". Take it from Steady.");
    }

    /// <summary>All methods with code, and the source file of each as the debugger knows it.</summary>
    private static IEnumerable<(MethodBase, string)> Methods()
    {
        Assembly client = typeof(BattleState).Assembly;
        using PEReader program = new PEReader(File.OpenRead(client.Location));
        Assert.True(program.TryOpenAssociatedPortablePdb(client.Location, File.OpenRead, out MetadataReaderProvider? provider, out _));
        using MetadataReaderProvider notes = provider!;
        MetadataReader reader = notes.GetMetadataReader();
        foreach (MethodDebugInformationHandle handle in reader.MethodDebugInformation)
        {
            MethodDebugInformation method = reader.GetMethodDebugInformation(handle);
            if (method.Document.IsNil) continue;
            int token = MetadataTokens.GetToken(handle.ToDefinitionHandle());
            yield return (client.ManifestModule.ResolveMethod(token)!, reader.GetString(reader.GetDocument(method.Document).Name).Replace('\\', '/'));
        }
    }

    private static bool IsIn(string file, string[] folders) => folders.Any(file.Contains);

    private static Type Outermost(Type type)
    {
        while (type.DeclaringType is { } outer) type = outer;
        return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }

    /// <summary>All types that a method takes, returns and uses. Whoever holds a field uses it somewhere.</summary>
    private static IEnumerable<Type> Named(MethodBase method) =>
        Members(method).SelectMany(TypesOf).Concat(method.GetParameters().Select(static p => p.ParameterType))
            .Append((method as MethodInfo)?.ReturnType).OfType<Type>().SelectMany(Parts);

    private static IEnumerable<Type?> TypesOf(MemberInfo member) =>
        [member as Type ?? member.DeclaringType, (member as FieldInfo)?.FieldType, .. member is MethodInfo { IsGenericMethod: true } made ? made.GetGenericArguments() : []];

    private static IEnumerable<Type> Parts(Type type) =>
        type.HasElementType ? Parts(type.GetElementType()!) : type.IsGenericParameter ? [] : [Outermost(type), .. type.GetGenericArguments().SelectMany(Parts)];

    /// <summary>Whatever a method's code calls, reads or asks for.</summary>
    private static IEnumerable<MemberInfo> Members(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        Type[]? ofType = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        Type[]? ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            short value = code[at++];
            if (value == 0xFE) value = (short)(0xFE00 | code[at++]);
            OpCode op = s_codes[value];
            if (op.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return method.Module.ResolveMember(BitConverter.ToInt32(code, at), ofType, ofMethod)!;
            at += SizeOf(op, code, at);
        }
    }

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
