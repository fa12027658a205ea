using System.Numerics;
using Engine.Networking;

namespace Engine.Tests.Networking;

public sealed class WireTests
{
    [Fact]
    public void Values_written_to_a_message_are_read_back_unchanged()
    {
        WireWriter to = new();
        foreach (var number in (long[])[0, -1, 63, -64, 64, long.MaxValue, long.MinValue]) to.Signed(number);
        to.Unsigned(ulong.MaxValue);
        to.Text("Борз ӏ");
        to.List([1.5f, -2]);
        Codecs.Of<Quaternion>().Write(to, new(0, .6f, 0, -.8f));
        WireReader from = new(to.Written.ToArray());
        foreach (var number in (long[])[0, -1, 63, -64, 64, long.MaxValue, long.MinValue]) Assert.Equal(number, from.Signed());
        Assert.Equal(ulong.MaxValue, from.Unsigned());
        Assert.Equal("Борз ӏ", from.Text());
        Assert.Equal([1.5f, -2], from.List<float>());
        var turn = Codecs.Of<Quaternion>().Read(from);
        Assert.Equal((-.6f, .8f), (turn.Y, MathF.Round(turn.W, 5)));
        from.End();
    }

    [Theory]
    [InlineData(240, "F0")]
    [InlineData(241, "F101")]
    [InlineData(2287, "F8FF")]
    [InlineData(2288, "F90000")]
    [InlineData(67823, "F9FFFF")]
    [InlineData(67824, "FAF00801")]
    [InlineData(1 << 24, "FB00000001")]
    [InlineData(ulong.MaxValue, "FFFFFFFFFFFFFFFFFF")]
    public void A_number_takes_as_many_bytes_as_it_needs(ulong number, string bytes)
    {
        WireWriter to = new();
        to.Unsigned(number);
        Assert.Equal(bytes, Convert.ToHexString(to.Written));
        Assert.Equal(number, new WireReader(to.Written.ToArray()).Unsigned());
    }

    [Fact]
    public void Messages_distinguish_empty_values_from_missing_ones()
    {
        WireWriter to = new();
        to.Text("");
        to.Text("abc");
        to.Bytes([]);
        to.List([-1, 300]);
        Assert.Equal("0100" + "0400616263" + "01" + "0301F268", Convert.ToHexString(to.Written));

        WireReader nothing = new(new byte[3]);
        Assert.Equal("", nothing.Text());
        Assert.Empty(nothing.List<int>());
    }

    [Fact]
    public void A_text_that_is_too_long_leaves_nothing_behind()
    {
        WireWriter to = new();
        Assert.Throws<ArgumentException>(() => to.Text(new('a', WireWriter.LongestText + 1)));
        Assert.Equal(0, to.Length);
        to.Text(new('a', WireWriter.LongestText));
        Assert.Equal(WireWriter.LongestText, new WireReader(to.Written.ToArray()).Text().Length);
    }

    [Fact]
    public void Invalid_numbers_in_a_network_message_are_refused()
    {
        Refused(static to => to.Float(float.NaN), static from => from.Float());
        Refused(static to => to.Float(float.PositiveInfinity), static from => from.Float());
        Refused(static to => to.Float(1e30f), static from => from.Float());
        Refused(static to => to.Double(1e300), static from => from.Double());
        Refused(static to => to.Vector(new(0, 2e6f, 0)), static from => from.Vector());
        Refused(static to => to.Byte(77), static from => from.OneOf<CallWay>());
        Refused(static to => to.Signed(1L << 40), static from => from.Int());
        Refused(static to => to.Unsigned(1L << 40), static from => from.UInt());
        Refused(static to => to.Byte(2), static from => from.Bool());
        Refused(static to => to.Vector(new(1, 1, 0)), static from => Codecs.Of<Quaternion>().Read(from));
        Refused(static to => to.Unsigned(int.MaxValue), static from => from.List<int>());
    }

    private static void Refused(Action<WireWriter> write, Func<WireReader, object> read)
    {
        WireWriter to = new();
        write(to);
        Assert.Throws<WireException>(() => read(new(to.Written.ToArray())));
    }
}
