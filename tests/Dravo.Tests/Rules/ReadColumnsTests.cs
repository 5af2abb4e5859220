/*
 * Fails when a property of a TableRow class is read by no program, judging by compiled assemblies
 * instead of source. NamesIn takes names from the metadata of the DLLs beside the tests, and
 * NamesInCode searches the method bodies of the assemblies that hold rows and records. Both yield
 * "Row.Column" for a getter and the bare text for a quoted string, and EveryColumnIsRead joins
 * them into one set. A column passes if it is read directly, through a related row class, by a
 * quoted name or by a piece of one.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Dravo.Tests.Rules;

/// <summary>A column that no program reads is a promise to whoever fills the tables that nothing keeps.</summary>
public sealed class ReadColumnsTests
{
    /// <summary>
    /// DeclaredOnly lists each member under the type that declares it, so an inherited column is
    /// not checked again for a derived row.
    /// </summary>
    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
    /// <summary>
    /// The first three are the IL opcodes call, callvirt and ldstr. The last two are the top byte
    /// of a metadata token, which tells a method definition from a string literal.
    /// </summary>
    private const byte Call = 0x28, CallVirtual = 0x6F, LoadString = 0x72, Methods = 0x06, Strings = 0x70;

    private static readonly Assembly[] s_withRecords = [typeof(TableRow).Assembly, typeof(FxRecord).Assembly];

    /// <summary>Tables that many records lie over. Their columns have to be read by property; a name in quotes is none.</summary>
    private static readonly Type[] s_strict = [typeof(FxRow), typeof(EffectRow), typeof(SkillRow), typeof(ObjectRow), typeof(ItemRow)];

    [Fact]
    public void EveryColumnIsRead()
    {
        // The test assembly is left out because a column that only a test reads would otherwise
        // pass.
        string[] readers = [.. Directory.GetFiles(AppContext.BaseDirectory, "Dravo.*.dll").Where(static file => Path.GetFileName(file) is not ("Dravo.Rules.dll" or "Dravo.Tests.dll"))];
        HashSet<string> read = [.. readers.SelectMany(NamesIn), .. s_withRecords.SelectMany(NamesInCode)];
        // Credits a read to the table beneath: if a class derived from ItemRow has a property for
        // the column "count" and that is read, "ItemRow count" goes into the set.
        HashSet<string> byProperty = [.. from row in s_withRecords.SelectMany(static one => one.GetTypes())
                                         where row.IsSubclassOf(typeof(TableRow))
                                         from column in row.GetProperties(All)
                                         where read.Contains($"{row.Name}.{column.Name}") && TableColumn.NameIn(column) is not null
                                         select $"{(row.BaseType == typeof(TableRow) ? row : row.BaseType)!.Name} {TableColumn.NameIn(column)}"];
        // Names that are put together leave their ends: "buy_" and "_count".
        string[] ends = [.. read.Where(static name => name.StartsWith('_') != name.EndsWith('_'))];
        // A property without a column name passes only by a direct read. Strict tables skip the
        // test for whole quoted names, but the ends of composed names count for them too: "buy_"
        // covers names that begin with it, "_count" those that end with it.
        bool IsRead(Type row, PropertyInfo column) => read.Contains($"{row.Name}.{column.Name}")
            || (TableColumn.NameIn(column) is { } name && (byProperty.Contains($"{row.Name} {name}") || (!s_strict.Contains(row) && read.Contains(name))
                || ends.Any(end => end[0] == '_' ? name.EndsWith(end) : name.StartsWith(end))));

        string[] unread = [.. from row in typeof(TableRow).Assembly.GetTypes()
                              where row.IsSubclassOf(typeof(TableRow))
                              from column in row.GetProperties(All)
                              where !IsRead(row, column)
                              select $"{row.Name}.{column.Name}"];
        Assert.True(unread.Length == 0, $"Nobody reads {string.Join(", ", unread)}");
    }

    /// <summary>The columns of other assemblies that this one reads, as "ItemRow.Quality", and all names that it has in quotes.</summary>
    private static IEnumerable<string> NamesIn(string assembly)
    {
        using PEReader file = new PEReader(File.OpenRead(assembly));
        MetadataReader names = file.GetMetadataReader();
        List<string> found = [];
        // Member references cover what an assembly uses from elsewhere, and a property read
        // appears there as a call to get_Quality. The check of the parent's kind must come first,
        // because the cast below fails for other kinds.
        foreach (MemberReference member in names.MemberReferences.Select(names.GetMemberReference))
            if (member.Parent.Kind == HandleKind.TypeReference && names.GetString(member.Name) is ['g', 'e', 't', '_', .. var column])
                found.Add($"{names.GetString(names.GetTypeReference((TypeReferenceHandle)member.Parent).Name)}.{column}");
        // Offset 0 of the string heap is the empty entry, so the walk starts at 1.
        for (UserStringHandle text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = names.GetNextHandle(text)) found.Add(names.GetUserString(text));
        return found;
    }

    /// <summary>The same for assemblies with rows or records, which name each column themselves.</summary>
    private static IEnumerable<string> NamesInCode(Assembly assembly)
    {
        // Row classes name their own columns, so counting their code would make every column look
        // read.
        Type[] readers = [.. assembly.GetTypes().Where(static type => !type.IsSubclassOf(typeof(TableRow)))];
        foreach (MethodBase method in readers.SelectMany(static type => type.GetMembers(All)).OfType<MethodBase>())
        {
            byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            // Each offset is tried as the start of an instruction, without decoding lengths. One
            // opcode byte and a four-byte token must fit, so a body of five bytes is tried once,
            // at 0.
            for (int at = 0; at + 4 < code.Length; at++)
                if (Name(method.Module, code[at], BitConverter.ToInt32(code, at + 1)) is { } name) yield return name;
        }
    }

    private static string? Name(Module module, byte instruction, int token)
    {
        try
        {
            if (instruction == LoadString && token >> 24 == Strings) return module.ResolveString(token);
            if (instruction is not (Call or CallVirtual) || token >> 24 != Methods) return null;
            // Only methods defined in the same module get this far, and of those only property
            // getters give a name.
            return module.ResolveMethod(token) is { Name: ['g', 'e', 't', '_', .. var column], DeclaringType: { } row } ? $"{row.Name}.{column}" : null;
        }
        catch (ArgumentException) // these bytes were a part of something else
        {
            return null;
        }
    }
}
