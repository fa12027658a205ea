using System.Numerics;
using Engine.Networking;

namespace Engine.Tests.Networking;

public sealed class WireTests
{
    [Fact]
    public void What_is_written_is_read_back()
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

    [Fact]
    public void Numbers_that_no_game_can_count_with_are_refused()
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
