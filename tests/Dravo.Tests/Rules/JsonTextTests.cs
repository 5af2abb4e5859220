/*
 * Pins how JsonText and JsonTree turn text into values and back: which malformed input is
 * tolerated, which is refused, which .NET type a number or list becomes and how values are
 * written. The theories compare one text with a literal result. The other tests use generated
 * members, a large reply or an XRandom with a constant seed. Memory supplies the allocation
 * figures for the comparison with JsonNode.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Dravo.Bench.Documents;

namespace Dravo.Tests.Rules;

public sealed class JsonTextTests
{
    /// <summary>
    /// A repeated name keeps its first place and takes its last value, and stray commas, brackets
    /// and trailing text are skipped. The mixed list starting with "x" becomes strings throughout,
    /// so true turns into "True" and the object into its JSON text. 9007199254740993 is 2^53 + 1,
    /// which a double cannot hold, so whole numbers must not pass through one.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1,"a":2}""", """{"a":2}""")]
    [InlineData("""{"a":1,"b":3,"a":2}""", """{"a":2,"b":3}""")]
    [InlineData("""{,"a":1,,}""", """{"a":1}""")]
    [InlineData("""{"a":1}xyz""", """{"a":1}""")]
    [InlineData("""{[a":1}""", """{"a":1}""")]
    [InlineData(" { \"a\" : [ 1 , , 2 , ] } ", """{"a":[1,2]}""")]
    [InlineData("""["a",null,1]""", """["a",null,1]""")]
    [InlineData("""["x",1,true,{"a":2}]""", """["x","1","True","{\"a\":2}"]""")]
    [InlineData("""[1,10000000000]""", "[1,10000000000]")]
    [InlineData("9007199254740993", "9007199254740993")]
    [InlineData("-9223372036854775808", "-9223372036854775808")]
    [InlineData("0.3", "0.3")]
    [InlineData("1E-05", "1E-05")]
    [InlineData("1E+300", "1E+300")]
    [InlineData("2E3", "2000")]
    [InlineData("12E", "12")]
    [InlineData("12e", "12")]
    [InlineData("-", "0")]
    [InlineData("\"\\u0041\\q\\n\\u0001/\\uD83D\\uDE00\"", "\"A\\n\\u0001/\U0001F600\"")]
    public void ReadsAndWritesBack(string text, string expected) =>
        Assert.Equal(expected, JsonText.SerializeObject(JsonText.DeserializeObject(text)));

    /// <summary>
    /// Tolerance ends at names without double quotes, a missing colon, anything left unclosed, half
    /// a surrogate pair, and 1e999, which is beyond the range of a double.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{a:1}")]
    [InlineData("{'a':1}")]
    [InlineData("""{"a" 1}""")]
    [InlineData("""{"a":1""")]
    [InlineData("[1,2")]
    [InlineData("\"open")]
    [InlineData("\"open\\")]
    [InlineData("\"\\u12")]
    [InlineData("\"\\uDE00\"")]
    [InlineData("\"\\uD83Dx\"")]
    [InlineData("1-2")]
    [InlineData("1.2.3")]
    [InlineData("1e999")]
    [InlineData("tru")]
    public void RefusesBadText(string text)
    {
        Assert.False(JsonText.TryDeserializeObject(text, out _));
        Assert.Equal("Invalid JSON string" + text, Assert.Throws<FormatException>(() => JsonText.DeserializeObject(text)).Message);
    }

    /// <summary>
    /// The element type depends on the whole list: [1,2] gives ints, one fraction or exponent makes
    /// it floats, and a mixed or empty list holds objects. A number standing alone becomes a long
    /// or a double instead.
    /// </summary>
    [Theory]
    [InlineData("1", typeof(long))]
    [InlineData("1.0", typeof(double))]
    [InlineData("2e0", typeof(double))]
    [InlineData("[1,2]", typeof(List<int>))]
    [InlineData("[1,2.5]", typeof(List<float>))]
    [InlineData("[1e2]", typeof(List<float>))]
    [InlineData("[\"a\"]", typeof(List<string>))]
    [InlineData("[]", typeof(List<object>))]
    [InlineData("[1,\"x\"]", typeof(List<object>))]
    public void ChoosesTheValuesType(string text, Type type) => Assert.IsType(type, JsonText.DeserializeObject(text));

    [Fact]
    public void DeepNestingIsAnErrorNotACrash()
    {
        // Unbounded recursion over a million brackets would overflow the stack, which ends the
        // process and cannot be caught.
        Assert.False(JsonText.TryDeserializeObject(new string('[', 1_000_000), out _));
        JsonTree loop = new JsonTree();
        // The tree now contains itself, so a writer without a depth limit would never finish.
        loop.SetObject("self", loop);
        Assert.Throws<InvalidOperationException>(() => loop.ToString());
    }

    [Fact]
    public void WritesValuesOfTheProgram()
    {
        JsonTree tree = JsonTree.Create("f", 0.1f, "d", 0.1, "i", -5, "b", true, "n", null, "t", new DateTime(2024, 1, 1), "s", new JsonTree(),
            "big", 16777216f, "nan", float.NaN, "bytes", new byte[] { 1, 2 });
        // 0.1f is written with its own short digits; widened to a double first, it would show as
        // 0.10000000149011612. JSON has no NaN, hence null.
        Assert.Equal("""{"f":0.1,"d":0.1,"i":-5,"b":true,"n":null,"t":"not supported","s":{},"big":16777216,"nan":null,"bytes":[1,2]}""", tree.ToString());
    }

    [Fact]
    public void ObjectsWithManyOrChangingKeysKeepTheirMembers()
    {
        // The middle name changes from member to member and returns after twenty: 1 and 21 both
        // have id, x1 and last, while 2 has x2.
        string members = string.Join(",", Enumerable.Range(0, 300).Select(i => $"\"k{i}\":{{\"id\":{i},\"x{i % 20}\":{i},\"last\":1}}"));
        JsonTree tree = JsonTree.Parse("{" + members + "}")!;
        Assert.Equal("{" + members + "}", tree.ToString());
        Assert.All(Enumerable.Range(0, 300), i => Assert.Equal(i, tree.GetInt($"k{i}.x{i % 20}")));
    }

    [Fact]
    public void ALargeReplyTakesNoMoreMemoryThanALibraryDocument()
    {
        string text = HeroReply.Text;
        Assert.InRange(Memory(() => JsonTree.Parse(text)), 1, Memory(() => JsonNode.Parse(text)));
        Assert.Equal(text, JsonTree.Parse(Encoding.UTF8.GetBytes(text))!.ToString());
    }

    [Fact]
    public void FractionsAreWrittenShortAndReadExactly()
    {
        XRandom random = new XRandom(3);
        for (int i = 0; i < 20_000; i++)
        {
            double number = Math.Round(random.Range(-1, 1) * Math.Pow(10, random.GetRangedInt(-8, 16)), random.GetRangedInt(0, 9));
            string text = JsonText.SerializeObject(number);
            // Rounding can leave negative zero, which .NET writes as "-0", so for zero only the
            // value is compared, not the text.
            if (number != 0) Assert.Equal(number.ToString(CultureInfo.InvariantCulture), text);
            // Whole numbers come back as long, so both kinds are brought to double before
            // comparing.
            Assert.Equal(number, Convert.ToDouble(JsonText.DeserializeObject(text), CultureInfo.InvariantCulture));
        }
    }

    [Fact]
    public void DamagedTextsNeverCrash()
    {
        const string Good = """{"a":{"b":[1,2.5,-3e7,"x\u0041\\"],"c":null},"d":"é","e":[{"a":1},{"a":2,"b":true}],"f":[[],{}]}""";
        XRandom random = new XRandom(7);
        for (int run = 0; run < 20_000; run++)
        {
            char[] text = Good.ToCharArray();
            // Replacements come from the same text, so the damage consists of JSON's own
            // characters and gets further into the reader than random ones would.
            for (int i = random.GetRangedInt(1, 5); i > 0; i--) text[random.GetRangedInt(0, text.Length - 1)] = Good[random.GetRangedInt(0, Good.Length - 1)];
            if (!JsonText.TryDeserializeObject(new string(text, 0, random.GetRangedInt(0, text.Length)), out object? value)) continue;
            string written = JsonText.SerializeObject(value);
            // A damaged text that is still accepted may be written differently from how it came,
            // so only the written form has to survive another round unchanged.
            Assert.Equal(written, JsonText.SerializeObject(JsonText.DeserializeObject(written)));
        }
    }

    /// <summary>
    /// The first call is not measured, which keeps one-time costs such as static initialisation out
    /// of the result. The counter adds up what this thread allocates, so a garbage collection in
    /// between does not lower it.
    /// </summary>
    private static long Memory(Func<object?> work)
    {
        work();
        long before = GC.GetAllocatedBytesForCurrentThread();
        GC.KeepAlive(work());
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
