using System.Numerics;
using Engine.Networking;

namespace Engine.Tests.Networking;

public class RecordCodecTests
{
    private enum Trade : byte
    {
        Builder,
        Archer,
    }

    private readonly record struct Nothing;

    private readonly record struct Man(Trade Trade, int Age);

    private sealed record Village(string Name, bool Stands, Vector3 At, Man Elder, Man[] People, int[] Houses);

    [Fact]
    public void A_record_travels_as_its_parts_one_after_the_other()
    {
        RecordCodec.Register<Nothing>(10);
        RecordCodec.Register<Man>(10);
        RecordCodec.Register<Village>(10);
        WireWriter to = new();
        Codecs.Of<Nothing>().Write(to, default);
        Codecs.Of<Village>().Write(to, new("Shatoy", true, Vector3.Zero, new(Trade.Archer, 30), [new(Trade.Builder, -1)], [2, 3]));
        Assert.Equal([7, 0, .. "Shatoy"u8, 1, .. new byte[12], 1, 60, 2, 0, 1, 3, 4, 6], to.Written.ToArray());

        var read = Codecs.Of<Village>().Read(new(to.Written.ToArray()));
        Assert.Equal(("Shatoy", new Man(Trade.Archer, 30), 3), (read.Name, read.Elder, read.Houses[1]));
        Assert.Equal([new(Trade.Builder, -1)], read.People);
    }

    [Fact]
    public void Oversized_and_malformed_network_records_are_cut_or_refused()
    {
        RecordCodec.Register<Man>(3);
        Assert.Throws<WireException>(() => Codecs.Of<Man>().Read(new(new byte[] { 7, 2 })));
        RecordCodec.Register<Village>(3);
        WireWriter to = new();
        Codecs.Of<Village>().Write(to, new("Shatoy", true, default, default, [], []));
        Assert.Equal("Sha", Codecs.Of<Village>().Read(new(to.Written.ToArray())).Name);
    }
}
