using System.Numerics;
using Content.Effects;

namespace Content.Tests.Effects;

public sealed class StoneTests
{
    /// <summary>Only the outside of a mesh is drawn. If this fails, players look through a stone and see what is behind it.</summary>
    [Fact]
    public void Stones_show_their_outsides()
    {
        foreach (var stone in new[] { Stones.Boulder, Stones.Millstone })
        {
            var (volume, at) = (0f, stone.Positions);
            for (var i = 0; i < stone.Triangles.Length; i += 3)
                volume += Vector3.Dot(
                    at[stone.Triangles[i]], Vector3.Cross(at[stone.Triangles[i + 1]], at[stone.Triangles[i + 2]])) / 6;
            Assert.True(volume > .1f, $"{stone.Name} holds {volume} cubic metres");
        }
    }
}
