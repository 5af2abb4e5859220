/*
 * Sends requests and replies through WireFormat and back, and checks that damaged or oversized
 * ones are refused. An encoded request is a JSON object whose first name, cipher or compress,
 * tells how its data was packed. DecodeRequest returns null on failure, while DecodeReply returns
 * a message, "ok" on success, and hands out the tree. The last tests call Codec directly, and
 * s_key is the one key for all encoding here.
 */
using System.Text;

namespace Dravo.Tests.Rules;

public sealed class WireFormatTests
{
    private static readonly WireKey s_key = new("0123456789abcdef0123456789abcdef", "fedcba9876543210");

    /// <summary>
    /// The limit counts characters, not bytes: 1015 times é plus eight makes 1023 characters but
    /// 2038 bytes in UTF-8, and that is still not compressed.
    /// </summary>
    [Theory]
    [InlineData(1023, "cipher")]
    [InlineData(1024, "compress")]
    public void LongRequestsAreCompressed(int length, string kind)
    {
        // {"a":"…"} has eight characters around the text.
        JsonTree body = JsonTree.Create("a", new string('é', length - 8));
        string sent = WireFormat.EncodeRequest(body, s_key);
        Assert.Equal([kind, "data"], JsonTree.Parse(sent)!.Keys);
        Assert.Equal(body.ToString(), WireFormat.DecodeRequest(sent, s_key, static _ => true)!.ToString());
    }

    [Theory]
    [InlineData(10)]
    [InlineData(100_000)]
    public void RepliesComeBack(int length)
    {
        JsonTree reply = JsonTree.Create("body.text", new string('x', length));
        Assert.Equal("ok", WireFormat.DecodeReply(WireFormat.EncodeReply(reply, s_key), s_key, out JsonTree read));
        Assert.Equal(reply.ToString(), read.ToString());
    }

    [Fact]
    public void DamagedTextsAreErrors()
    {
        string good = WireFormat.EncodeReply(JsonTree.Create("a", new string('x', 3000)), s_key);
        // The last two are enciphered with the right key, so deciphering succeeds and the content
        // itself has to be refused.
        string[] bad = ["", "{}", good[..40], Codec.AesCipher("no json", s_key.Key, s_key.IV), Codec.AesCipher("""{"compress":true,"data":"eJw="}""", s_key.Key, s_key.IV)];
        Assert.All(bad, text =>
        {
            Assert.NotEqual("ok", WireFormat.DecodeReply(text, s_key, out JsonTree read));
            // Even after an error the caller gets an empty tree, not null.
            Assert.True(read.IsEmpty());
            Assert.Null(WireFormat.DecodeRequest(text, s_key, static _ => true));
        });
    }

    /// <summary>Eighty kilobytes can grow to more than a gigabyte.</summary>
    [Fact]
    public void OnlyWhoHasASessionIsReadAtLength()
    {
        JsonTree battle = JsonTree.Create("report", Enumerable.Repeat(1_234_567, 90_000).ToList(), "session_id", "mine");
        string sent = WireFormat.EncodeRequest(battle, s_key);
        // This report has more elements than the one above but far less text, about 220,000
        // characters against 720,000, so its refusal below does not come from text length.
        string endless = WireFormat.EncodeRequest(JsonTree.Create("report", Enumerable.Repeat(1, 110_000).ToList(), "session_id", "mine"), s_key);
        string unpacked = $"[{string.Join(',', Enumerable.Repeat(1, 700_000))}]";
        string enciphered = JsonTree.Create("cipher", true, "data", Codec.AesCipher(unpacked, s_key.Key, s_key.IV)).ToString();

        // The inputs are built before this point, so only decoding counts. Unpacked alone has
        // 1,400,001 characters, and building its list in full would add to the bill.
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Without a known session the report is dropped and only session_id is kept, although it
        // comes after the report in the text.
        Assert.Equal("""{"session_id":"mine"}""", WireFormat.DecodeRequest(sent, s_key, static _ => false)!.ToString());
        Assert.Null(WireFormat.DecodeRequest(unpacked, s_key, static _ => false));
        Assert.Null(WireFormat.DecodeRequest(enciphered, s_key, static _ => false));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 5_000_000);

        Assert.Equal(battle.ToString(), WireFormat.DecodeRequest(sent, s_key, static session => session == "mine")!.ToString());
        Assert.Null(WireFormat.DecodeRequest(endless, s_key, static _ => true));
    }

    [Fact]
    public void DamagedCompressionNeverPasses()
    {
        byte[] packed = Codec.Deflate(Encoding.UTF8.GetBytes(string.Join(",", Enumerable.Range(0, 500))));
        // Each shortened copy has to throw; a partial result must not pass for the whole.
        for (int cut = 0; cut < packed.Length; cut += 7) Assert.ThrowsAny<Exception>(() => Codec.Inflate(packed[..cut]));
        for (int i = 2; i < packed.Length; i += 7)
        {
            byte[] broken = [.. packed];
            // One flipped bit can leave data that still unpacks, only to other bytes, so Inflate
            // has to notice that as well. The change is made in a copy, which keeps packed intact
            // for the next turn.
            broken[i] ^= 0x10;
            Assert.Throws<InvalidDataException>(() => Codec.Inflate(broken));
        }
    }

    [Fact]
    public void CodecsFollowTheStandards()
    {
        // These are the well-known digests of empty input and of "abc", so a round trip within
        // Codec could not stand in for them.
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Codec.CalMD5([]));
        Assert.Equal("a9993e364706816aba3e25717850c26c9cd0d89d", Codec.CalSHA1("abc"u8.ToArray()));
        Assert.Equal("\U0001F600", Codec.Decompress(Codec.Compress("\U0001F600")));
        Assert.Equal("", Codec.Decompress(Codec.Compress("")));
        Assert.Equal("text", Codec.DesDecipher(Codec.DesCipher("text", "12345678", "87654321"), "12345678", "87654321"));
        // The text form of a key must not reveal the key, since such text easily ends up in logs
        // and messages.
        Assert.DoesNotContain("0123", s_key.ToString());
    }
}
